/*
 * Where things lie on a backgammon board. The server counts positions, the same for both colours: 0 is a colour's
 * tray, 1 to 24 are the points, 25 is its bar. The screen counts stacks, as the player at the bottom sees them: 1 to 24
 * from the lower right round to the upper right, 0 and 25 that player's tray and bar, 26 and 27 the other's.
 */

export const WHITE = 1;
export const BLACK = 2;

export const TRAY = 0;
export const BAR = 25;
export const TOP_TRAY = 26;
export const TOP_BAR = 27;

export function isPosition(position: number): boolean {
  return position >= TRAY && position <= BAR;
}

export function isPoint(position: number): boolean {
  return position > TRAY && position < BAR;
}

export function otherColor(color: number): number {
  return color === BLACK ? WHITE : BLACK;
}

/** The first and the last of the points from which a colour bears off. */
export function homeOf(color: number, isShort: boolean): [number, number] {
  if (color === WHITE) return [1, 6];
  return isShort ? [19, 24] : [13, 18];
}

/** The stack that shows a position of a colour. */
export function stackOf(position: number, color: number, bottom: number): number {
  if (isPoint(position) || color === bottom) return positionOf(position, bottom);
  return position === TRAY ? TOP_TRAY : TOP_BAR;
}

/** The position that a stack shows. For black the board is turned by half. */
export function positionOf(stack: number, bottom: number): number {
  if (bottom !== BLACK || !isPoint(stack)) return stack;
  return stack > 12 ? stack - 12 : stack + 12;
}

/** The places of the trays, two of which are in use. */
export const CORNERS = {
  lowerRight: 'matrix( 1, 0, 0, 1, 730, 608)',
  lowerLeft: 'matrix( 1, 0, 0, 1, 42, 608)',
  upperLeft: 'matrix( -1, 0, 0, -1, 42, 61)',
  upperRight: 'matrix( -1, 0, 0, -1, 730, 61)',
} as const;

const COLUMN = { first: 114, width: 44.7, bar: 97 };

/** The transform of a point or a bar in the board's picture. Upper stacks stand on their heads. */
export function placeOf(stack: number): string {
  if (stack === BAR) return 'matrix( 1, 0, 0, 1, 385.5, 528)';
  if (stack === TOP_BAR) return 'matrix( -1, 0, 0, -1, 385.5, 141)';
  const column = stack > 12 ? stack - 13 : 12 - stack;
  const x = (COLUMN.first + column * COLUMN.width + (column < 6 ? 0 : COLUMN.bar - COLUMN.width)).toFixed(2);
  return stack > 12 ? `matrix(-1, 0, 0, -1, ${x}, 61.00)` : `matrix(1, 0, 0, 1, ${x}, 608.00)`;
}
