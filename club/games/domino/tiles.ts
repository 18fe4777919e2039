/** Two digits, the smaller half first: "25". */
export type Tile = string;

const HALVES = [0, 1, 2, 3, 4, 5, 6];

export const allTiles: readonly Tile[] = HALVES.flatMap((low) => HALVES.slice(low).map((high) => `${low}${high}`));

export const halvesOf = (tile: Tile): [number, number] => [Number(tile[0]), Number(tile[1])];
export const pointsOf = (tile: Tile): number => Number(tile[0]) + Number(tile[1]);
export const isDouble = (tile: Tile): boolean => tile[0] === tile[1];
export const hasHalf = (tile: Tile, half: number): boolean => halvesOf(tile).includes(half);

/** The half that stays free when the tile is laid against this one. */
export const otherHalf = (tile: Tile, half: number): number => pointsOf(tile) - half;

/** Takes the halves in either order, with or without a dash; null for what is no tile. */
export function readTile(text: string): Tile | null {
  const tile = [...text.replace('-', '')].sort().join('');
  return allTiles.includes(tile) ? tile : null;
}
