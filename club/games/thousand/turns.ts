/*
 * Translates between the state of a game and the turn nodes that players exchange. An offer is
 * written from the current state, and a report from the states before and after a move, since each
 * holds a part of what must be told. writeMove and readMove mirror each other, with the phase as
 * the state attribute, so a change to one needs the same change in the other.
 */
import { codes, Refusal } from '../../Refusal';
import type { Offer, Report } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { CLEARING } from '../cardTimes';
import {
  ACE_MARRIAGE,
  betsOf,
  declaredBy,
  HIGHEST_BID,
  handOf,
  type Move,
  marriagesIn,
  mayWriteOff,
  playableCards,
  STEP,
  type Thousand,
} from './rules';

// Seconds for which players see the talon, passed cards, a played card, and the second talon turn.
const TALON = 5.7;
const PASSING = 0.9;
const FLIGHT = 0.2;
const TURNING = 0.3;

/** What the seat to move is asked. */
export function writeOffer(game: Thousand): Offer {
  const state = game.phase;
  // The choices would give away the hand, so the others learn only the phase. The talon is the
  // exception: everybody gets the same node with its cards.
  if (state !== 'talon') return { own: el('turn', { state, ...choicesOf(game) }), others: el('turn', { state }) };
  const turn = el('turn', { state, cards: game.talon.join() });
  return { own: turn, others: turn, robotSeconds: TALON };
}

function choicesOf(game: Thousand): Record<string, number | string> {
  if (game.phase === 'redeal') return {};
  if (game.phase === 'play') return { cards: playableCards(game).join() };
  const { min, max } = betsOf(game);
  if (game.phase === 'setbet') return { min, max, step: STEP, write: Number(mayWriteOff(game)) };
  const lack = marriagesIn(handOf(game)) > 0 ? 'noscore' : 'marriage';
  // A min above max means that the seat can only pass, and the reason tells why. After a bid of
  // 300 the min is 305, which gives setmax; below that limit it depends on whether the hand has a
  // marriage.
  return { min, max, step: STEP, ...(min > max && { reason: min > HIGHEST_BID ? 'setmax' : lack }) };
}

/** The move that has led from `before` to `game`, as the players are told. */
export function writeReport(before: Thousand, move: Move, game: Thousand): Report {
  const { turn: seat, phase: state, hands, talon2 } = before;
  if (move.phase === 'redeal') return { seat, turn: writeMove(move) };
  if (move.phase === 'talon') {
    // The first card goes to the next seat and the second to the one after it. Each receiver sees
    // its own card, the giver sees both, and anyone else gets 0.
    const seen = (viewer: number): number[] =>
      move.cards.map((card, i) => (viewer === seat || viewer === (seat + i + 1) % hands.length ? card : 0));
    return { seat, turn: (viewer) => writeMove({ ...move, cards: seen(viewer) }), seconds: PASSING };
  }
  if (move.phase !== 'play') {
    const write = game.ending === 'written' && { write: 1 };
    // The bet comes from the orders after the move, because move.bet is 0 for a write-off while
    // the order still stands, as in bet=100 write=1.
    return { seat, turn: el('turn', { state, bet: game.orders[seat] ?? 0, ...write }) };
  }
  const declared = declaredBy(before, move.card);
  const isClosed = game.trick.length === 0;
  // In the last trick with a second talon, the card that empties a hand without closing the trick
  // opens that talon; the closing card carries end instead.
  const isLast = talon2.length > 0 && handOf(game, seat).length === 0;
  const marks = {
    ...(declared > 0 && { [declared === ACE_MARRIAGE ? 'isace' : 'marriage']: 1 }),
    ...(isClosed && { clear: 1 }),
    ...(isLast && (isClosed ? { end: 1 } : { talon2: talon2.join() })),
  };
  const seconds = FLIGHT + (isClosed ? CLEARING : 0) + (isLast ? TURNING : 0);
  return { seat, turn: el('turn', { state, card: move.card, ...marks }), seconds };
}

/** As a client writes it. */
export function writeMove(move: Move): XmlNode {
  const state = move.phase;
  if (move.phase === 'play') return el('turn', { state, card: move.card });
  if (move.phase === 'redeal') return el('turn', { state, set: Number(move.isWanted) });
  if (move.phase === 'talon') {
    return el('turn', { state, ...Object.fromEntries(move.cards.map((card, i) => [`c${i + 1}`, card])) });
  }
  return el('turn', { state, ...(move.bet > 0 ? { bet: move.bet } : { [state === 'torg' ? 'pass' : 'write']: 1 }) });
}

export function readMove(turn: XmlNode): Move {
  const phase = turn.get('state');
  if (phase === 'play') return { phase, card: turn.int('card') };
  if (phase === 'redeal') return { phase, isWanted: turn.int('set') > 0 };
  if (phase === 'talon') return { phase, cards: [turn.int('c1'), turn.int('c2')].filter(Boolean) };
  if (phase === 'torg' || phase === 'setbet') {
    // Giving up is looked at first, so it wins over a bet in the same turn. Both ways of giving up
    // become a bet of 0, which writeMove turns back into pass or write.
    if (turn.int(phase === 'torg' ? 'pass' : 'write') > 0) return { phase, bet: 0 };
    if (turn.int('bet') > 0) return { phase, bet: turn.int('bet') };
  }
  throw new Refusal(codes.badRequest, `a turn that says nothing: ${turn}`);
}
