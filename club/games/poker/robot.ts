import type { Random } from '../../Random';
import { type Card, fullPack, rankOf, suitOf } from '../cards';
import type { Player } from './Betting';
import type { Hand, Move } from './Hand';
import { bestValue, handValue, isStraightOrBetter, pairedCards } from './handValue';
import { sum } from './variants';

const TRIALS = 60;

/** What a robot keeps when it may exchange cards. */
export function keptCards(cards: readonly Card[]): readonly Card[] {
  if (isStraightOrBetter(handValue(cards))) return cards;
  const paired = pairedCards(cards);
  if (paired.length > 0) return paired;
  const suits = cards.map((card) => cards.filter((other) => suitOf(other) === suitOf(card)));
  return suits.find((suit) => suit.length === 4) ?? [...cards].sort((a, b) => rankOf(b) - rankOf(a)).slice(0, 2);
}

/** Plays the hand out once with random cards for all that the robot can't see. Gives its share of the win. */
function trial(hand: Hand, own: Player, random: Random): number {
  const { variant } = hand.deal;
  const known = hand.inPlay.map((player) => (player === own ? own.cards : hand.seen(player).filter(Boolean)));
  const taken = [...known.flat(), ...hand.board];
  const pack = random.shuffle(fullPack.filter((card) => !taken.includes(card)));
  const fill = (cards: readonly Card[], count: number): Card[] => [...cards, ...pack.splice(0, count - cards.length)];
  const board = fill(hand.board, sum(variant.board));
  const values = known.map((cards, index) => {
    const dealt = fill(cards, sum(variant.own));
    const draws = variant.hasExchange && (hand.round === 1 || hand.inPlay[index] !== own);
    return bestValue(draws ? fill(keptCards(dealt), dealt.length) : dealt, board, variant.ownCount);
  });
  const winners = hand.inPlay.filter((_player, index) => values[index] === Math.max(...values));
  return winners.includes(own) ? 1 / winners.length : 0;
}

function exchange({ cards }: Player): Move {
  const kept = keptCards(cards);
  const positions = cards.flatMap((card, index) => (kept.includes(card) ? [] : [index + 1]));
  return positions.length > 0 ? { action: 'replace_card', positions } : { action: 'noreplace_card' };
}

function raise({ choices: { actions, amounts, call }, pot }: Hand): Move | null {
  const action = actions.find((one) => one === 'bet' || one === 'raise');
  if (!action) return actions.includes('all_in') ? { action: 'all_in' } : null;
  const distance = (coins: number): number => Math.abs(coins - call - 0.6 * (pot + call));
  return { action, coins: amounts.reduce((best, next) => (distance(next) < distance(best) ? next : best)) };
}

/** The move of a robot that is to act. It weighs its chances against what staying costs, and bluffs now and then. */
export function think(hand: Hand, own: Player, random: Random): Move {
  const { actions, call } = hand.choices;
  if (hand.state === 'replace') return exchange(own);
  if (actions.length === 1) return { action: actions[0] };
  const share = sum(Array.from({ length: TRIALS }, () => trial(hand, own, random))) / TRIALS;
  const strength = share * hand.inPlay.length;
  const need = 0.7 + call / (hand.pot + call) + 0.2 * hand.betting.raises + (call > own.balance / 3 ? 0.3 : 0);
  const isBold = (strength > need + 0.6 && random.below(4) > 0) || (call === 0 && random.below(12) === 0);
  const bold = isBold ? raise(hand) : null;
  if (bold) return bold;
  if (call === 0) return { action: 'check' };
  if (strength <= need && share <= 0.58) return { action: 'fold' };
  return { action: actions.includes('call') ? 'call' : 'all_in' };
}

/** What a robot does instead of what it was told, when that is not offered. */
const INSTEAD: Readonly<Record<string, readonly string[]>> = {
  fold: ['fold', 'check'],
  call: ['call', 'check', 'all_in'],
  all_in: ['all_in', 'raise', 'bet', 'call', 'check'],
};

export const isOrder = (word: string): boolean => Object.hasOwn(INSTEAD, word);

/** The move of a robot that a position has told to fold, to call or to go all in; none where that means nothing. */
export function obey({ choices: { actions, amounts } }: Hand, order: string): Move | null {
  const action = INSTEAD[order]?.find((one) => actions.includes(one));
  return action ? { action, coins: amounts.at(-1) } : null;
}
