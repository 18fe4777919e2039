import type { Conditions } from '../../tables/Conditions';
import { type Card, fullPack, readCards, restOf } from '../cards';
import { readBySeat, readFields, readSeat } from '../position';
import type { Stacked } from './Deck';
import { isOrder } from './robot';
import { sum, type Variant } from './variants';

/** How the next hand begins. Lists are by seat; what is not given is left to chance, or stays as it is. */
export interface Position {
  readonly stacked: Stacked;
  readonly stacks: readonly (number | null)[];
  readonly dealer: number | null;
  /** What each robot does whenever it is to bet. */
  readonly orders: readonly string[];
  /** Where the blinds rise: the number of the hand, from 1. */
  readonly number: number | null;
}

/**
 * Reads "hands: As Ah / Ks Kh /; board: 2c 7d 9h Js 3c; stacks: 100 / 250 / 500; dealer: 1; robots: / call / all_in;
 * number: 9". A hand is given in the order of the deal, in draw poker followed by the cards that an exchange brings.
 */
export function readPosition(text: string, { places, chpr }: Conditions, variant: Variant): Position {
  const fields = readFields(text, ['hands', 'board', 'stacks', 'dealer', 'robots', 'number']);
  const bySeat = (field?: string): string[] => (field === undefined ? [] : readBySeat(field, places));
  const hands = bySeat(fields.hands).map((hand) => readSome(hand, sum(variant.own) * (variant.hasExchange ? 2 : 1)));
  const board = readSome(fields.board ?? '', sum(variant.board));
  const orders = bySeat(fields.robots);
  const wrong = orders.find((order) => order && !isOrder(order));
  if (wrong) throw new Error(`"${wrong}" is none of fold, call, all_in`);
  restOf(fullPack, [...hands.flat(), ...board]);
  return {
    stacked: new Map<number | 'board', Card[]>([...hands.entries(), ['board', board]]),
    stacks: bySeat(fields.stacks).map((stack) => (stack ? readMultiple(stack, chpr) : null)),
    dealer: fields.dealer === undefined ? null : readSeat(fields.dealer, places),
    orders,
    number: fields.number === undefined ? null : readMultiple(fields.number, 1),
  };
}

function readSome(text: string, most: number): Card[] {
  const cards = readCards(text);
  if (cards.length > most) throw new Error(`"${text}" has more than ${most} cards`);
  return cards;
}

function readMultiple(text: string, unit: number): number {
  const value = Number(text);
  if (!(value > 0) || value % unit !== 0) throw new Error(`"${text}" is none of ${unit}, ${2 * unit} and so on`);
  return value;
}
