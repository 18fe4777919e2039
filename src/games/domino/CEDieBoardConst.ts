/** The grid, in cells. */
export const DC_W = 44;
export const DC_H = 26;
/** The side of a cell, in the board's own units. */
export const DC_CELL = 17.88;
/** Half of a tile's length and width, in cells. */
export const DOMINO_H_2 = 2;
export const DOMINO_W_2 = 1;

// What a cell adds to the score of a place.
/** Outside the grid. */
export const VES_STENA = 45;
/** On an edge that the tile heads for, and on the line before it. */
export const VES_STENA_1 = 10;
export const VES_STENA_2 = 0;
/** Under a laid tile, and under the place that another branch has for the same tile. */
export const VES_DOMINO = 100;
export const VES_DOMINO_N = 20;
/** Added once for going straight on. */
export const VES_LINE = -9;
