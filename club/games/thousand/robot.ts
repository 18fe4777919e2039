/*
 * Picks a move for each phase from simple estimates. Bidding weighs the dealt hand, while passing
 * and playing share one order of need, in which the least needed card comes first. Leading and
 * following both look for cards that no unseen card of the same suit can beat, and fall back on
 * the least needed card. Nothing is remembered between calls: everything is worked out from the
 * game.
 */
import { type Card, cardOf, rankOf, suitOf, without } from '../cards';
import { beats, pointsOf, takerOf } from '../tricks';
import {
  ACE,
  betsOf,
  declaredBy,
  handOf,
  type Move,
  marriageOf,
  marriagesIn,
  pack,
  playableCards,
  rankingOf,
  TEN,
  type Thousand,
} from './rules';

/** A robot knows its own hand and the cards that were played, no more. */
export function chooseMove(game: Thousand): Move {
  const { phase } = game;
  if (phase === 'torg') return { phase, bet: chooseBid(game) };
  // The least bet is the bid already made, so the robot neither raises it nor writes the deal off.
  if (phase === 'setbet') return { phase, bet: betsOf(game).min };
  if (phase === 'redeal') return { phase, isWanted: true };
  if (phase === 'play') return { phase, card: game.trick.length > 0 ? follow(game) : lead(game) };
  // One card for each other seat. The cheapest goes to the seat that follows.
  return { phase, cards: byNeed(game, handOf(game)).slice(0, game.hands.length - 1) };
}

/** For a player whose time is up: nothing is risked in that player's name. */
export function idleMove(game: Thousand): Move {
  const { phase } = game;
  if (phase === 'torg') return { phase, bet: 0 };
  return phase === 'redeal' ? { phase, isWanted: false } : chooseMove(game);
}

const isGuardedTen = (card: Card, hand: readonly Card[]): boolean =>
  rankOf(card) === TEN && hand.includes(cardOf(suitOf(card), ACE));

/** The points that a dealt hand should make with the talon. */
export function estimate(hand: readonly Card[]): number {
  const aces = hand.filter((card) => rankOf(card) === ACE).length;
  const tens = hand.filter((card) => isGuardedTen(card, hand)).length;
  // A marriage counts for less than its worth: king and queen of hearts add 80 of their 100.
  return 30 + 30 * aces + 10 * tens + 0.8 * marriagesIn(hand);
}

function chooseBid(game: Thousand): number {
  const { min, max } = betsOf(game);
  const dared = estimate(handOf(game)) + (game.barrels[game.turn] ? 15 : -10);
  // The robot never bids above the minimum. When that exceeds the hand's limit or the estimate, it
  // passes.
  return min <= Math.min(max, dared) ? min : 0;
}

/** The card that is missed least comes first. */
function byNeed(game: Thousand, cards: readonly Card[]): Card[] {
  const hand = handOf(game);
  // A part of a marriage carries the whole marriage's worth, so it is given up late. Before a
  // trump is named `game.trump` is 0 and matches no suit.
  const need = (card: Card): number =>
    pointsOf([card]) +
    marriageOf(card, hand) +
    (rankOf(card) === ACE || isGuardedTen(card, hand) ? 20 : 0) +
    (suitOf(card) === game.trump ? 12 : 0);
  return [...cards].sort((a, b) => need(a) - need(b));
}

function unseen(game: Thousand): Card[] {
  // Cards passed to others count as out, and so does the second talon with two seats, until it
  // goes with the last trick.
  return without(pack, [...handOf(game), ...game.trick, ...game.gone]);
}

/** No card of its suit that is still out is higher. */
function isHighest(game: Thousand, card: Card): boolean {
  // Trumps are left out of this: a highest plain card can still be trumped.
  return !unseen(game).some((other) => suitOf(other) === suitOf(card) && beats(other, card, rankingOf(game)));
}

/**
 * The sort is stable, so between equals the earlier card wins. Callers pass cards in order of
 * need, which is why the queen is declared and the king kept.
 */
const best = (cards: readonly Card[], worth: (card: Card) => number): Card | undefined =>
  [...cards].sort((a, b) => worth(b) - worth(a))[0];

function lead(game: Thousand): Card {
  const cards = byNeed(game, handOf(game));
  const worth = (card: Card): number => declaredBy(game, card);
  const marriage = best(cards.filter(worth), worth);
  const highest = cards.filter((card) => isHighest(game, card));
  const hasTrumpsOut = unseen(game).some((card) => suitOf(card) === game.trump);
  const trump = hasTrumpsOut ? highest.find((card) => suitOf(card) === game.trump) : undefined;
  // A marriage comes first, then a highest trump while others have trumps left, then the least
  // needed card that is highest in its suit.
  return marriage ?? trump ?? highest[0] ?? cards[0] ?? 0;
}

function follow(game: Thousand): Card {
  const { trick } = game;
  const cards = byNeed(game, playableCards(game));
  // Aces stay in even when all four make a marriage. If only parts of marriages can be played,
  // they are all considered.
  const unwed = cards.filter((card) => rankOf(card) === ACE || !marriageOf(card, handOf(game)));
  const winning = (unwed.length > 0 ? unwed : cards).filter(
    (card) => takerOf([...trick, card], rankingOf(game)) === trick.length,
  );
  const isLast = trick.length === game.hands.length - 1;
  // The last to play needs only to win; earlier seats must also fear the cards still out.
  const safe = isLast ? winning : winning.filter((card) => isHighest(game, card));
  // Trumps count negatively, so a plain winner with points goes before them, and among trumps the
  // cheapest is taken.
  return best(safe, (card) => pointsOf([card]) * (suitOf(card) === game.trump ? -1 : 1)) ?? cards[0] ?? 0;
}
