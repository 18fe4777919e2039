import { drawing } from './pictures.ts';

const HALF = 30;
const EDGE = 12;

/** The pips of each number, as places of a grid of three by three. */
const PIPS = ['', '4', '08', '048', '0268', '02468', '023568'];

/** Tiles on the felt. `25>0,1` lies with its first half at that place, counted in halves; `66v2,0.5` stands there. */
export function drawDomino(notation: string): string {
  const tiles = notation.split(' ').map((word) => {
    const [, first, second, way, x, y] = /^([0-6])([0-6])([>v])([\d.]+),([\d.]+)$/.exec(word) ?? [];
    if (!way) throw new Error(`The help shows the tile "${word}", which does not exist`);
    return { halves: [Number(first), Number(second)], stands: way === 'v', x: Number(x), y: Number(y) };
  });
  const width = Math.max(...tiles.map(({ x, stands }) => x + (stands ? 1 : 2))) * HALF + 2 * EDGE;
  const height = Math.max(...tiles.map(({ y, stands }) => y + (stands ? 2 : 1))) * HALF + 2 * EDGE;
  const laid = tiles.map(({ halves, stands, x, y }) => {
    const turn = stands ? ` translate(${HALF}) rotate(90)` : '';
    return `<g transform="translate(${EDGE + x * HALF} ${EDGE + y * HALF})${turn}">${drawTile(halves)}</g>`;
  });
  return drawing(width, height, [`<rect width="${width}" height="${height}" rx="8" fill="#225a51"/>`, ...laid]);
}

function drawTile(halves: readonly number[]): string {
  const pips = halves.flatMap((number, half) =>
    [...PIPS[number]].map(Number).map((place) => {
      const [x, y] = [half * HALF + 7.5 * (1 + Math.floor(place / 3)), 7.5 * (1 + (place % 3))];
      return `<circle cx="${x}" cy="${y}" r="2.6" fill="#1c2431"/>`;
    }),
  );
  const body = `<rect x=".7" y=".7" width="${2 * HALF - 1.4}" height="${HALF - 1.4}" rx="4" fill="#fdfbf5"/>`;
  return `${body}<path d="M${HALF} 4V${HALF - 4}" stroke="#8a8577"/>${pips.join('')}`;
}
