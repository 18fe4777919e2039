import { BAR, CHECKERS, HEAD, type Move, type Side, sideOf, TRAY, type Variant } from './rules';

// Distances as the clients know them: by the numbers on the board, which are the same for both colours.

export const WHITE = 1;
export const BLACK = 2;
export type Color = typeof WHITE | typeof BLACK;

/** A colour in one kind of the game. */
export interface Player {
  readonly variant: Variant;
  readonly color: Color;
}

/** The board's number of a distance, and the distance of a board's number: the board is numbered as white goes. */
export function translate({ variant, color }: Player, number: number): number {
  return color === WHITE || number === TRAY || number === BAR ? number : variant.facing(number);
}

/** "24:2,13:5" */
export function writeSide(player: Player, side: Side): string {
  return side.flatMap((count, distance) => (count ? [`${translate(player, distance)}:${count}`] : [])).join();
}

/** Checkers that the text does not name are borne off. Null for a text that is no side. */
export function readSide(player: Player, text: string): Side | null {
  const counts: Record<number, number> = {};
  for (const entry of text.split(',')) {
    const [, point, count] = /^(\d+):(\d+)$/.exec(entry) ?? [];
    if (!point || Number(point) > (player.variant.isShort ? BAR : HEAD)) return null;
    counts[translate(player, Number(point))] = Number(count);
  }
  const inPlay = sideOf({ ...counts, [TRAY]: 0 }).reduce((sum, count) => sum + count);
  return inPlay > 0 && inPlay <= CHECKERS ? sideOf({ ...counts, [TRAY]: CHECKERS - inPlay }) : null;
}

/** "8,5:1,7;6,3": each source with its targets, of which those with ":1" hit. */
export function writeOffer(player: Player, moves: readonly Move[]): string {
  const sources = [...new Set(moves.map(({ from }) => from))];
  const entries = sources.map((source) => {
    const targets = moves.filter(({ from }) => from === source).sort((a, b) => b.die - a.die);
    const names = targets.map(({ to, isHit }) => `${translate(player, to)}${isHit ? ':1' : ''}`);
    return [translate(player, source), ...new Set(names)].join();
  });
  return entries.join(';');
}

/** The steps of a turn, and the points where they hit. */
export function writeMoves(player: Player, moves: readonly Move[]): { set: string; del?: string } {
  const set = moves.map(({ from, to }) => `${translate(player, from)},${translate(player, to)}`).join(';');
  const del = moves.flatMap(({ to, isHit }) => (isHit ? [translate(player, to)] : [])).join();
  return del ? { set, del } : { set };
}
