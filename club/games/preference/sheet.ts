import type { Conditions } from '../../tables/Conditions';
import type { Result } from '../../tables/Game';
import { isMisere, levelOf, type Order, worthOf } from './orders';

export const SEATS = [0, 1, 2] as const;

export const nextOf = (seat: number): number => (seat + 1) % SEATS.length;

/** The other two seats in the order of play. */
export const othersOf = (seat: number): [number, number] => [nextOf(seat), nextOf(nextOf(seat))];

/** A seat's part of the sheet; it writes `vistleft` on the next seat and `vistright` on the one before. */
export interface Column {
  bullet: number;
  mount: number;
  vistleft: number;
  vistright: number;
}

export type Sheet = readonly Readonly<Column>[];

/** How a deal has gone. */
export type Outcome =
  | { readonly kind: 'passRound'; readonly before: number; readonly tricks: readonly number[] }
  | { readonly kind: 'withoutThree'; readonly declarer: number; readonly order: Order }
  | { readonly kind: 'unplayed'; readonly declarer: number; readonly order: Order; readonly halfWhister: number }
  | Played;

interface Played {
  readonly kind: 'played';
  readonly declarer: number;
  readonly order: Order;
  readonly tricks: readonly number[];
  /** In the order in which they were asked. */
  readonly whisters: readonly number[];
}

const MISERE_WORTH = 10;
const HALF_WHIST_WORTH = 4;
const DEAREST_PASS_ROUND = 3;
/** Whists for a point of bullet or mount. */
const WHISTS_A_POINT = 10;

export const emptySheet: Sheet = SEATS.map(() => ({ bullet: 0, mount: 0, vistleft: 0, vistright: 0 }));

const sum = (values: readonly number[]): number => values.reduce((all, value) => all + value, 0);

/** The sheet after a deal; `size` is that of a full bullet. */
export function writeDeal(before: Sheet, outcome: Outcome, size: number): Sheet {
  const sheet = before.map((column) => ({ ...column }));
  const bullets = writeMountsAndWhists(sheet, outcome);
  for (const seat of SEATS) fillBullet(sheet, seat, bullets[seat] ?? 0, size);
  return sheet;
}

/** Gives what each seat has earned for its bullet. */
function writeMountsAndWhists(sheet: Column[], outcome: Outcome): number[] {
  if (outcome.kind === 'passRound') {
    const price = Math.min(outcome.before + 1, DEAREST_PASS_ROUND);
    for (const seat of SEATS) add(sheet, seat, 'mount', price * (outcome.tricks[seat] ?? 0));
    return outcome.tricks.map((tricks) => (tricks === 0 ? price : 0));
  }
  const { declarer, order } = outcome;
  let earned = worthOf(order);
  if (outcome.kind === 'withoutThree') {
    add(sheet, declarer, 'mount', 3 * earned);
    earned = 0;
  } else if (outcome.kind === 'played') earned = (isMisere(order) ? writeMisere : writeContract)(sheet, outcome);
  else if (outcome.halfWhister >= 0) addWhists(sheet, outcome.halfWhister, declarer, HALF_WHIST_WORTH);
  return SEATS.map((seat) => (seat === declarer ? earned : 0));
}

function writeMisere(sheet: Column[], { declarer, tricks }: Played): number {
  const taken = tricks[declarer] ?? 0;
  add(sheet, declarer, 'mount', MISERE_WORTH * taken);
  return taken === 0 ? MISERE_WORTH : 0;
}

function writeContract(sheet: Column[], { declarer, order, tricks, whisters }: Played): number {
  const [level, worth] = [levelOf(order), worthOf(order)];
  const short = Math.max(0, level - (tricks[declarer] ?? 0));
  add(sheet, declarer, 'mount', worth * short);
  for (const seat of othersOf(declarer)) addWhists(sheet, seat, declarer, worth * short);
  const owed = [4, 2][level - 6] ?? 1;
  const together = sum(othersOf(declarer).map((seat) => tricks[seat] ?? 0));
  for (const [index, seat] of whisters.entries()) {
    const isAlone = whisters.length === 1;
    const taken = isAlone ? together : (tricks[seat] ?? 0);
    const duty = isAlone ? owed : Math.floor((owed + index) / 2); // a single trick is owed by the second
    addWhists(sheet, seat, declarer, worth * taken);
    add(sheet, seat, 'mount', worth * Math.max(0, Math.min(duty - taken, owed - together)));
  }
  return short === 0 ? worth : 0;
}

/** What does not fit helps the others, for whists; what is left then comes off the mount. */
function fillBullet(sheet: Column[], seat: number, points: number, size: number): void {
  const bulletOf = (one: number): number => sheet[one]?.bullet ?? 0;
  let left = points;
  for (const one of [seat, ...othersOf(seat).sort((a, b) => bulletOf(b) - bulletOf(a))]) {
    const written = Math.min(left, size - bulletOf(one));
    add(sheet, one, 'bullet', written);
    if (one !== seat) addWhists(sheet, seat, one, WHISTS_A_POINT * written);
    left -= written;
  }
  add(sheet, seat, 'mount', -Math.min(left, sheet[seat]?.mount ?? 0));
}

function addWhists(sheet: Column[], seat: number, on: number, whists: number): void {
  add(sheet, seat, on === nextOf(seat) ? 'vistleft' : 'vistright', whists);
}

function add(sheet: Column[], seat: number, field: keyof Column, points: number): void {
  const column = sheet[seat];
  if (column) column[field] += points;
}

/** Each seat's balance in whists if the game ended now; they add up to 0. */
export function scoresOf(sheet: Sheet): number[] {
  const all = sum(sheet.map(({ bullet, mount }) => bullet - mount));
  const scores = sheet.map(({ bullet, mount, vistleft, vistright }, seat) => {
    const [next, before] = othersOf(seat);
    const against = (sheet[next]?.vistright ?? 0) + (sheet[before]?.vistleft ?? 0);
    return Math.floor((WHISTS_A_POINT * (3 * (bullet - mount) - all)) / 3) + vistleft + vistright - against;
  });
  const missing = -sum(scores);
  return scores.map((score, seat) => score + Number(seat < missing));
}

/** Nobody loses more than the bet; the winners share what is lost by their scores. */
export function settle(scores: readonly number[], { chpr, chcn }: Pick<Conditions, 'chpr' | 'chcn'>): Result {
  const losses = scores.map((score) => chpr * Math.min(chcn, Math.max(0, -score)));
  const won = sum(scores.filter((score) => score > 0));
  const shares = scores.map((score) => (score > 0 ? Math.floor((sum(losses) * score) / won) : 0));
  const best = scores.indexOf(Math.max(...scores));
  const rest = sum(losses) - sum(shares);
  return {
    outcomes: scores.map((score) => (score > 0 ? 'win' : score < 0 ? 'lose' : 'draw')),
    cash: shares.map((share, seat) => chpr * chcn - (losses[seat] ?? 0) + share + (seat === best ? rest : 0)),
    points: scores,
  };
}
