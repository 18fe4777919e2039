import type { Random } from '../../Random';
import { emptyLine, endsFor, fits, type Line, lay, type Move, mayLock } from './line';
import { allTiles, pointsOf, type Tile } from './tiles';

export interface Variant {
  /** Tiles of a hand when more than two play. */
  readonly handOfMany: number;
  /** The first double opens four ends, and later ones may be laid locked. */
  readonly hasCross: boolean;
  /** Less than this is not written while a seat has no points. */
  readonly firstEntry: number;
}

export const variants = {
  kozel: { handOfMany: 7, hasCross: false, firstEntry: 13 },
  osel: { handOfMany: 5, hasCross: true, firstEntry: 0 },
} as const satisfies Record<string, Variant>;

/** One round. Seats count from 0; in pairs the even ones play against the odd ones. */
export interface Domino {
  readonly variant: Variant;
  readonly isTeam: boolean;
  readonly hands: readonly (readonly Tile[])[];
  /** The first one is drawn next. */
  readonly bazaar: readonly Tile[];
  readonly line: Line;
  readonly turn: number;
  /** What the seat on turn has drawn in this turn; it is in the hand already. */
  readonly drawn: readonly Tile[];
  /** The tile that has to open the first round. */
  readonly opening: Tile | null;
  /** As they stood when the round began. */
  readonly scores: readonly number[];
}

const HAND = 7;
const OPENING_DOUBLES = ['11', '22', '33', '44', '55', '66', '00'];

export const handSize = ({ handOfMany }: Variant, seats: number): number => (seats > 2 ? handOfMany : HAND);

/** A round for as many seats as there are scores. Without a `leader` the tiles decide who begins. */
export function deal(
  table: Pick<Domino, 'variant' | 'isTeam' | 'scores'>,
  leader: number | null,
  random: Random,
): Domino {
  const bazaar = random.shuffle(allTiles);
  const hands = table.scores.map(() => bazaar.splice(0, handSize(table.variant, table.scores.length)).sort());
  return { ...table, hands, bazaar, line: emptyLine, drawn: [], ...beginning(hands, leader) };
}

export function beginning(hands: Domino['hands'], leader: number | null): Pick<Domino, 'turn' | 'opening'> {
  if (leader !== null) return { turn: leader, opening: null };
  const held = hands.flat();
  const [heaviest = ''] = [...held].sort((a, b) => pointsOf(b) - pointsOf(a) || a.localeCompare(b));
  const opening = OPENING_DOUBLES.find((tile) => held.includes(tile)) ?? heaviest;
  return { turn: hands.findIndex((hand) => hand.includes(opening)), opening };
}

export const handOf = ({ hands }: Domino, seat: number): readonly Tile[] => hands[seat] ?? [];

/** The seat that has laid its last tile, or -1. */
export const winnerOf = ({ hands }: Domino): number => hands.findIndex((hand) => hand.length === 0);

/** Fish: nothing outside the line fits any more. */
export function isBlocked({ hands, bazaar, line }: Domino): boolean {
  return ![...hands.flat(), ...bazaar].some((tile) => fits(line, tile));
}

export const isOver = (game: Domino): boolean => winnerOf(game) >= 0 || isBlocked(game);

/** All that the seat on turn may lay. */
export function movesOf(game: Domino): Move[] {
  const tiles = game.opening ? [game.opening] : handOf(game, game.turn);
  return tiles.flatMap((tile) => {
    const locks = mayLock(game.line, tile) ? [false, true] : [false];
    return endsFor(game.line, tile).flatMap((end) => locks.map((isLocked) => ({ tile, end, isLocked })));
  });
}

/** The seat on turn draws until a tile fits or the bazaar is empty. */
export function draw(game: Domino): Domino {
  if (isOver(game) || movesOf(game).length > 0) return game;
  const count = game.bazaar.findIndex((tile) => fits(game.line, tile)) + 1 || game.bazaar.length;
  const drawn = game.bazaar.slice(0, count);
  const hands = withHand(game, [...handOf(game, game.turn), ...drawn]);
  return { ...game, hands, bazaar: game.bazaar.slice(count), drawn: [...game.drawn, ...drawn] };
}

/** The seat on turn lays a tile, or passes with null. Null when it may not. */
export function play(game: Domino, move: Move | null): Domino | null {
  const next = { ...game, turn: (game.turn + 1) % game.hands.length, drawn: [], opening: null };
  const moves = movesOf(game);
  if (isOver(game)) return null;
  if (!move) return moves.length === 0 && game.bazaar.length === 0 ? next : null;
  const line = moves.some(({ tile }) => tile === move.tile) && lay(game.line, move, game.variant.hasCross);
  const hand = handOf(game, game.turn).filter((tile) => tile !== move.tile);
  return line ? { ...next, line, hands: withHand(game, hand) } : null;
}

function withHand({ hands, turn }: Domino, hand: readonly Tile[]): Domino['hands'] {
  return hands.map((other, seat) => (seat === turn ? hand : other));
}
