import { type Card, cardOf, rankOf, suitOf } from '../cards';
import { heightOf, takerOf } from '../tricks';
import { ACE, choiceOf, type Debertz, isSecondAsking, JACK, type Move, rankingOf, TEN, worthOf } from './rules';

/** The strength at which a robot names a suit, in the first asking and in the second. */
const ENOUGH = [40, 36];

/** It sees only its own hand and the table. */
export function chooseMove(game: Debertz, seat: number): Move | null {
  const choice = choiceOf(game, seat);
  if (!choice) return null;
  const { action, values } = choice;
  if (action === 'replace') return { action, value: Math.max(...values) };
  if (action === 'suit') return { action, value: chooseSuit(game, game.hands[seat] ?? [], values.filter(Boolean)) };
  const cards = byPrice(values, game.trump);
  const good = game.trick.length === 0 ? chooseLead(game, seat, cards) : chooseWinner(game, cards);
  return { action, value: good ?? cards[0] ?? 0 };
}

/** For a player whose time is up: a pass, no exchange, the cheapest card. */
export function idleMove(game: Debertz, seat: number): Move {
  const { action, values } = choiceOf(game, seat) ?? { action: 'suit', values: [] };
  return { action, value: action === 'set_card' ? (byPrice(values, game.trump)[0] ?? 0) : 0 };
}

function strengthOf(hand: readonly Card[], trump: number): number {
  const plain = (rank: number): number => (rank === ACE ? 11 : rank === TEN ? 4 : 0);
  return hand.reduce((sum, card) => sum + (suitOf(card) === trump ? worthOf(card, trump) + 4 : plain(rankOf(card))), 0);
}

function chooseSuit(game: Debertz, hand: readonly Card[], suits: number[]): number {
  const [best = 0] = suits.sort((a, b) => strengthOf(hand, b) - strengthOf(hand, a));
  return strengthOf(hand, best) >= (ENOUGH[Number(isSecondAsking(game))] ?? 0) ? best : 0;
}

/** The cheapest first; any trump is dearer than a plain card. */
function byPrice(cards: readonly Card[], trump: number): Card[] {
  const priceOf = (card: Card): number => heightOf(card, rankingOf(trump)) + (suitOf(card) === trump ? 100 : 0);
  return [...cards].sort((a, b) => priceOf(a) - priceOf(b));
}

function chooseLead({ trump, maker }: Debertz, seat: number, cards: readonly Card[]): Card | undefined {
  const jack = cardOf(trump, JACK);
  if (seat === maker && cards.includes(jack)) return jack;
  return cards.find((card) => rankOf(card) === ACE && suitOf(card) !== trump);
}

/** The dearest plain card that takes the trick so far, else the lowest such trump. */
function chooseWinner({ trump, trick }: Debertz, cards: readonly Card[]): Card | undefined {
  const winners = cards.filter((card) => takerOf([...trick, card], rankingOf(trump)) === trick.length);
  return winners.filter((card) => suitOf(card) !== trump).at(-1) ?? winners[0];
}
