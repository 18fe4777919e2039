/*
 * Chooses a move for the seat in turn by the phase of the deal. Bids, discards, contracts and
 * answers rest on an estimate of the tricks in the hand; in the play a card is chosen either to
 * take tricks or to avoid them. Candidates come from `choicesOf` or the hand itself, so the choice
 * stays within the rules. Nothing is remembered between moves.
 */
import { type Card, packFrom, rankOf, suitOf, without } from '../cards';
import { takerOf } from '../tricks';
import { bestOf, bestTrump, dangerOf, expectedTricks } from './handWorth';
import { contracts, HALF_WHIST, isMisere, levelOf, MISERE, type Order, PASS, trumpOf, WHIST } from './orders';
import {
  choicesOf,
  type Deal,
  handOf,
  isPassRound,
  ledSuitOf,
  MYSELF,
  OPEN,
  PARTNER,
  partnerOf,
  phases,
  rankingOf,
  trickOf,
} from './rules';
import { othersOf } from './sheet';

const PACK = packFrom('7');
/** Tricks that a bidder hopes to find in the talon. */
const TALON_HOPE = 1.5;

/** A robot's move for the seat that is asked. It looks into no closed hand. */
export function chooseMove(deal: Deal): number[] {
  switch (deal.phase) {
    case phases.bid:
      return [chooseBid(deal)];
    case phases.talon:
      return chooseDiscard(deal);
    case phases.declare:
      return [chooseContract(deal)];
    case phases.choice:
      // The first defender finds no wish yet and names the partner; the second then says "myself",
      // and both agree.
      return [deal.wish === PARTNER ? MYSELF : PARTNER];
    case phases.whist:
      return [chooseAnswer(deal)];
    case phases.open:
      return [OPEN];
    default:
      return [isMisere(deal.order) || isPassRound(deal) ? avoidTrick(deal) : takeTrick(deal)];
  }
}

const worthOfHand = (hand: readonly Card[]): number => expectedTricks(hand, bestTrump(hand));

function chooseBid(deal: Deal): Order {
  const [hand, choices] = [handOf(deal), choicesOf(deal)];
  // At most one card may be too high for its place in the suit.
  if (choices.includes(MISERE) && hand.filter((card) => dangerOf(card, hand) > 0).length <= 1) return MISERE;
  const lowest = choices.find((bid) => contracts.includes(bid));
  // Bids no higher than it must. A hand worth 4.5 reaches 6 with the talon and may bid at level
  // six; one worth 4.25 passes.
  return lowest && levelOf(lowest) <= worthOfHand(hand) + TALON_HOPE ? lowest : PASS;
}

/** Of discards that leave the same, the lowest cards; for a misere the highest. */
function chooseDiscard(deal: Deal): Card[] {
  const hand = handOf(deal);
  // Every pair once: twelve cards give 66.
  const pairs = hand.flatMap((one, index) => hand.slice(index + 1).map((two) => [one, two]));
  return bestOf(pairs, (pair) => {
    const kept = without(hand, pair);
    // Made small by the division, so that it mainly settles ties between equal hands.
    const height = kept.reduce((sum, card) => sum + rankOf(card), 0) / 1000;
    if (!isMisere(deal.order)) return worthOfHand(kept) + height;
    // Negated as a whole, because `bestOf` seeks the largest: least danger wins, then the lowest
    // cards kept.
    return -kept.reduce((sum, card) => sum + dangerOf(card, kept), height);
  });
}

function chooseContract(deal: Deal): Order {
  const hand = handOf(deal);
  const open = choicesOf(deal).filter((order) => contracts.includes(order));
  const level = Math.floor(worthOfHand(hand));
  // With a worth of 7.5, diamonds as best trump and 6 as the lowest contract, this finds 8, seven
  // diamonds. If the best suit has nothing high enough, the lowest open contract is taken.
  return open.find((order) => trumpOf(order) === bestTrump(hand) && levelOf(order) >= level) ?? open[0] ?? deal.order;
}

function chooseAnswer(deal: Deal): Order {
  const hasPassed = deal.answers[partnerOf(deal, deal.turn)] === PASS;
  // Against six a whist needs 2 expected tricks, or 1 after the partner's pass; against higher
  // contracts 1, or 0.5.
  const needed = (levelOf(deal.order) === 6 ? 2 : 1) / (hasPassed ? 2 : 1);
  if (expectedTricks(handOf(deal)) >= needed) return WHIST;
  return choicesOf(deal).includes(HALF_WHIST) ? HALF_WHIST : PASS;
}

/**
 * The negated rank turns the search for the best into one for the lowest.
 */
const lowestOf = (cards: readonly Card[]): Card => bestOf(cards, (card) => -rankOf(card));

/** Whether this card would lie highest in the trick. */
function wouldLead(deal: Deal, card: Card): boolean {
  const trick = trickOf(deal);
  // The card is added last, so it leads if the taker's index is the old length. When no suit is
  // led, its own counts as led.
  return takerOf([...trick, card], rankingOf(deal), ledSuitOf(deal) || suitOf(card)) === trick.length;
}

/** The cards that other hands may still hold. */
function cardsOut(deal: Deal): Card[] {
  // Only the declarer knows the discard; for a defender those two cards may still be in a hand.
  const known = [...deal.played, ...handOf(deal), ...(deal.turn === deal.declarer ? deal.talon : [])];
  return without(PACK, known);
}

function takeTrick(deal: Deal): Card {
  const [cards, trick] = [choicesOf(deal), trickOf(deal)];
  if (trick.length === 0) return chooseLead(deal, cards);
  const winners = cards.filter((card) => wouldLead(deal, card));
  // Once two cards lie, the other seats stand here in the order in which they played, so the
  // taker's index finds the holder. With one card the result is not used.
  const holder = othersOf(deal.turn)[takerOf(trick, rankingOf(deal))];
  const isPartners = deal.turn !== deal.declarer && holder !== deal.declarer;
  // Only the last hand tries to win, with its cheapest winner, and not over its own partner.
  return lowestOf(trick.length === 2 && !isPartners && winners.length > 0 ? winners : cards);
}

function chooseLead(deal: Deal, cards: readonly Card[]): Card {
  const out = cardsOut(deal);
  const isTrump = (card: Card): boolean => suitOf(card) === trumpOf(deal.order);
  const trumps = cards.filter(isTrump);
  // The declarer draws trumps from the top as long as others may hold one.
  if (deal.turn === deal.declarer && trumps.length > 0 && out.some(isTrump)) return bestOf(trumps, rankOf);
  // A card is highest when no unseen card of its suit has a larger number.
  const isHighest = (card: Card): boolean => !out.some((other) => suitOf(other) === suitOf(card) && other > card);
  const side = cards.filter((card) => !isTrump(card));
  return side.find(isHighest) ?? lowestOf(side.length > 0 ? side : cards);
}

function avoidTrick(deal: Deal): Card {
  const [cards, led] = [choicesOf(deal), ledSuitOf(deal)];
  // A hand that cannot follow throws its most dangerous card; among equals the higher rank goes.
  if (led > 0 && !cards.some((card) => suitOf(card) === led)) {
    return bestOf(cards, (card) => dangerOf(card, cards) + rankOf(card) / 100);
  }
  const below = cards.filter((card) => !wouldLead(deal, card));
  // Gets rid of the highest card that stays below the trick. On a free lead every card would lie
  // highest, so the lowest is played.
  return below.length > 0 ? bestOf(below, rankOf) : lowestOf(cards);
}
