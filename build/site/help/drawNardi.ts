import { arrow, chip, drawing, MARK, type Point } from './pictures.ts';

const STEP = 24;
const BAR = 16;
const EDGE = 20;
const WIDTH = 12 * STEP + BAR + 2 * EDGE;
const HEIGHT = 290;
const TALLEST = 5;

/** A backgammon board as White sees it, with White's way and home. `w:24x2,13x5 b:1x2` puts checkers on points. */
export function drawNardi(notation: string): string {
  const stacks = notation.split(' ').flatMap((word) => {
    const [side, list] = word.split(':');
    return list.split(',').map((stack) => drawStack(side === 'w', stack));
  });
  const [top, bottom] = [HEIGHT / 2 - 9, HEIGHT / 2 + 9];
  const way = arrow([
    [xOf(23), top],
    [xOf(13), top],
    [xOf(12), bottom],
    [xOf(1), bottom],
  ]);
  return drawing(WIDTH, HEIGHT, [...emptyBoard(), way, ...stacks]);
}

/** Points 1 to 12 run along the lower edge from the right, 13 to 24 back along the upper one. */
function xOf(point: number): number {
  const column = point > 12 ? point - 13 : 12 - point;
  return EDGE + (column + 0.5) * STEP + (column > 5 ? BAR : 0);
}

function yOf(point: number, depth: number): number {
  return point > 12 ? EDGE + depth : HEIGHT - EDGE - depth;
}

function emptyBoard(): string[] {
  const half = (point: number): string => `x="${xOf(point) - STEP / 2}" width="${6 * STEP}"`;
  const points = Array.from({ length: 24 }, (_, index) => {
    const point = index + 1;
    const shape = `M${xOf(point) - STEP / 2} ${yOf(point, 0)}h${STEP}L${xOf(point)} ${yOf(point, 100)}Z`;
    const number = `<text x="${xOf(point)}" y="${yOf(point, -10) + 4}" fill="#ebdbc0">${point}</text>`;
    return `<path d="${shape}" fill="${point % 2 ? '#a87e5f' : '#d2b48f'}"/>${number}`;
  });
  return [
    `<rect width="${WIDTH}" height="${HEIGHT}" rx="8" fill="#46332a"/>`,
    ...[12, 6].map((point) => `<rect ${half(point)} y="${EDGE}" height="${HEIGHT - 2 * EDGE}" fill="#ebdbc0"/>`),
    ...points,
    `<rect ${half(6)} y="${yOf(1, 105)}" height="105" fill="${MARK}" fill-opacity=".25"/>`,
  ];
}

function drawStack(isWhite: boolean, stack: string): string {
  const [point, count] = stack.split('x').map(Number);
  const places = Array.from(
    { length: Math.min(count, TALLEST) },
    (_, n): Point => [xOf(point), yOf(point, 11 + n * 21)],
  );
  const [x, y] = places[places.length - 1];
  const [fill, ink] = isWhite ? ['#fffaf0', '#2a211c'] : ['#2a211c', '#fffaf0'];
  const number = `<circle cx="${x}" cy="${y}" r="9" fill="${fill}"/><text x="${x}" y="${y + 4}" fill="${ink}" font-weight="700">${count}</text>`;
  return places.map((place) => chip(place, 10.5, isWhite)).join('') + (count > TALLEST ? number : '');
}
