/*
 * Turns the text of a position into the start of a deal and its sheet. What the text leaves out
 * comes from `usual` or, for cards, from the shuffled rest of the pack. Text that does not fit
 * throws, so no half-read position is returned.
 */
import type { Random } from '../../Random';
import { type Card, packFrom, readCards, restOf } from '../cards';
import { readBySeat, readFields, readScores, readSeat } from '../position';
import { HAND, type Start } from './rules';
import { type Column, SEATS, type Sheet } from './sheet';

const COLUMNS = ['bullet', 'mount', 'vistleft', 'vistright'] as const;

/** What a deal takes over from those before it. */
export interface Standing extends Pick<Start, 'first' | 'passRounds'> {
  readonly sheet: Sheet;
}

/**
 * Deals, with what a position gives: "hands: As Ks / / 7h; talon: 8d 9d; first: 2; passround: 1; bullet: 9 / 10 / 4",
 * and `mount`, `vistleft`, `vistright` like `bullet`. Hands and talon are filled up at random.
 */
export function readPosition(text: string, usual: Standing, size: number, random: Random) {
  const fields = readFields(text, ['hands', 'talon', 'first', 'passround', ...COLUMNS]);
  // Without the field, "//" stands for three empty hands.
  const hands = readBySeat(fields.hands ?? '//', SEATS.length).map(readCards);
  const talon = readCards(fields.talon ?? '');
  // The given cards are taken out first, so that none is dealt a second time.
  const rest = random.shuffle(restOf(packFrom('7'), [...hands.flat(), ...talon]));
  const fill = (cards: readonly Card[], count: number): Card[] => {
    if (cards.length > count) throw new Error(`${cards.length} cards are more than ${count}`);
    // `splice` removes what it deals, so hands and talon draw from one rest without sharing a
    // card.
    return [...cards, ...rest.splice(0, count - cards.length)];
  };
  return {
    hands: hands.map((hand) => fill(hand, HAND).sort((a, b) => a - b)),
    talon: fill(talon, 2),
    first: fields.first ? readSeat(fields.first, SEATS.length) : usual.first,
    passRounds: fields.passround ? (readPoints(fields.passround, 1)[0] ?? 0) : usual.passRounds,
    sheet: readSheet(fields, usual.sheet, size),
  };
}

function readSheet(fields: Partial<Record<keyof Column, string>>, usual: Sheet, size: number): Sheet {
  const sheet = usual.map((column, seat) => {
    const given = { ...column };
    // Each text holds the points of all seats, of which this column takes its own. An empty field
    // leaves the old value.
    for (const name of COLUMNS) if (fields[name]) given[name] = readPoints(fields[name], SEATS.length)[seat] ?? 0;
    return given;
  });
  // A bullet equal to the size is full and allowed.
  if (sheet.some(({ bullet }) => bullet > size)) throw new Error(`a bullet holds no more than ${size}`);
  return sheet;
}

function readPoints(text: string, count: number): number[] {
  const points = readScores(text, count);
  if (points.some((one) => one < 0)) throw new Error(`"${text}" goes below 0`);
  return points;
}
