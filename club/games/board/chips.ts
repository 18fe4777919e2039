import { el, type XmlNode } from '../../wire/XmlNode';
import { BLACK, CELLS, type Cell, type Color, cellOf, WHITE } from './cells';

/** What stands on each cell in draughts and corners: 0 nothing, a colour its man, four times the colour its king. */
export type Chips = readonly number[];

export const kingOf = (color: Color): number => 4 * color;
export const isOf = (chip: number | undefined, color: Color): boolean => chip === color || chip === kingOf(color);
export const cellsOf = (chips: Chips, color: Color): Cell[] => CELLS.filter((cell) => isOf(chips[cell], color));

/** White's men on these cells, and black's opposite them. */
export function facing(white: readonly Cell[]): Chips {
  return CELLS.map((cell) => (white.includes(cell) ? WHITE : white.includes(63 - cell) ? BLACK : 0));
}

/** The fields of a position: "white: c3 Ka1; black: b4; side: black; turn: 1". K makes a king; white moves by default. */
export const CHIP_FIELDS = ['white', 'black', 'side', 'turn'] as const;

export function readSide(side = 'white'): Color {
  if (side !== 'white' && side !== 'black') throw new Error(`"${side}" is neither white nor black`);
  return side === 'white' ? WHITE : BLACK;
}

/** Null when the position names no pieces. */
export function readChips({ white = '', black = '' }: { white?: string; black?: string }): Chips | null {
  if (!white && !black) return null;
  const chips = CELLS.map(() => 0);
  for (const [color, names] of [
    [WHITE, white],
    [BLACK, black],
  ] as const) {
    for (const name of names.split(/[\s,]+/)) {
      const [, king, cell] = /^(K?)([a-h][1-8])$/.exec(name) ?? [];
      if (!cell || chips[cellOf(cell)]) throw new Error(`"${name}" is no free cell`);
      chips[cellOf(cell)] = king ? kingOf(color) : color;
    }
  }
  return chips;
}

export function writeChips(chips: Chips): XmlNode {
  const kinds = [WHITE, BLACK, kingOf(WHITE), kingOf(BLACK)].filter((color) => chips.includes(color));
  const set = (color: number): string => CELLS.filter((cell) => chips[cell] === color).join();
  return el('board', {}, ...kinds.map((color) => el('chip', { color, set: set(color) })));
}
