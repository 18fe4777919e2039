import { chessPiece, type PieceSource } from '../packages/chessPiece.ts';
import { arrow, chip, drawing, MARK, type Point } from './pictures.ts';

const CELL = 30;
const EDGE = 16;
const SIZE = 8 * CELL + 2 * EDGE;
const FILES = 'abcdefgh';

/**
 * A board of eight by eight. `w:c3,a1-c2` puts white men on a cell and a block of cells, `b:` black ones, `W:` and `B:`
 * kings, `wN:` or `bQ:` chessmen; `dot:` and `zone:` mark cells, and `way:a1,c3,e1` draws a move.
 */
export function drawBoard(notation: string): string {
  const marks = notation.split(' ').flatMap((word) => {
    const [kind, list] = word.split(':');
    const points = list.split(',').flatMap(cellsOf);
    return kind === 'way' ? [arrow(points)] : [...shapeOf(kind), ...points.map((point) => drawMark(kind, point))];
  });
  return drawing(SIZE, SIZE, [...emptyBoard(), ...marks]);
}

function centre(file: number, rank: number): Point {
  return [EDGE + (file + 0.5) * CELL, SIZE - EDGE - (rank + 0.5) * CELL];
}

function cellsOf(block: string): Point[] {
  if (!/^[a-h][1-8](-[a-h][1-8])?$/.test(block)) throw new Error(`A board of the help has no cell "${block}"`);
  const [from, to = from] = block.split('-').map(([file, rank]) => [FILES.indexOf(file), Number(rank) - 1]);
  const span = (axis: number): number[] => Array.from({ length: to[axis] - from[axis] + 1 }, (_, n) => from[axis] + n);
  return span(0).flatMap((file) => span(1).map((rank) => centre(file, rank)));
}

function emptyBoard(): string[] {
  const dark = [...FILES].flatMap((_name, file) =>
    [0, 2, 4, 6].map((rank) => square(centre(file, rank + (file % 2)), 'fill="#b58c6b"')),
  );
  const names = [...FILES].map((name, line) => {
    const [x, y] = centre(line, line);
    return `<text x="${x}" y="${SIZE - 4}">${name}</text><text x="${EDGE / 2}" y="${y + 4}">${line + 1}</text>`;
  });
  return [
    `<rect width="${SIZE}" height="${SIZE}" rx="8" fill="#46332a"/><g fill="#ebdbc0">${names.join('')}</g>`,
    `<rect x="${EDGE}" y="${EDGE}" width="${8 * CELL}" height="${8 * CELL}" fill="#ebdbc0"/>`,
    ...dark,
  ];
}

function square([x, y]: Point, paint: string): string {
  return `<rect x="${x - CELL / 2}" y="${y - CELL / 2}" width="${CELL}" height="${CELL}" ${paint}/>`;
}

const isChessman = (kind: string): boolean => /^[wb][KQRBNP]$/.test(kind);

/** A chessman is drawn once and shown on all its cells. */
function shapeOf(kind: string): string[] {
  const color: PieceSource['color'] = kind[0] === 'w' ? 'white' : 'black';
  return isChessman(kind) ? [chessPiece(kind, { piece: kind[1], color, viewBox: '0 0 45 45' })] : [];
}

function drawMark(kind: string, point: Point): string {
  const [x, y] = point;
  if (kind === 'dot') return `<circle cx="${x}" cy="${y}" r="5.5" fill="${MARK}"/>`;
  if (kind === 'zone') return square(point, `fill="${MARK}" fill-opacity=".35"`);
  if (isChessman(kind))
    return `<use href="#${kind}" x="${x - CELL / 2}" y="${y - CELL / 2}" width="${CELL}" height="${CELL}"/>`;
  if (!/^[wb]$/i.test(kind)) throw new Error(`A board of the help has no mark "${kind}"`);
  const crown = `<path d="M${x - 7} ${y + 5}v-10l4 4l3 -6l3 6l4 -4v10z" fill="#d99a1c" stroke="#6b4a08"/>`;
  return chip(point, 12, /w/i.test(kind)) + (/[WB]/.test(kind) ? crown : '');
}
