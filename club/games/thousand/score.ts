import { STEP, type Thousand } from './rules';

/** What a seat carries from deal to deal. */
export interface Standing {
  readonly score: number;
  readonly sticks: number;
  /** How often it has climbed on the barrel. */
  readonly barrels: number;
  /** The deals that it has sat out on the barrel as a defender. */
  readonly waited: number;
}

/** A standing after a deal, with what has just happened to it. */
export interface Settled extends Standing {
  readonly isFined?: boolean;
  readonly isDumped?: boolean;
  /** It has met another seat on the barrel. */
  readonly isPushed?: boolean;
}

export type Outcome = Pick<Thousand, 'ending' | 'declarer' | 'orders' | 'points' | 'tricks' | 'isGolden'>;

export const BARREL = 880;
export const GOAL = 1000;
export const STICK_FINE = 120;
const BELOW_BARREL = 760;
const DUMP = 555;
const WRITE_OFF_SHARE = 60;
/** Of sticks, of barrels, and of deals on one barrel. */
const LIMIT = 3;

export const fresh: Standing = { score: 0, sticks: 0, barrels: 0, waited: 0 };

export const isOnBarrel = ({ score }: Standing): boolean => score === BARREL;

export function settle(standings: readonly Standing[], deal: Outcome): Settled[] {
  const before = standings.map(({ score, sticks, barrels, waited }) => ({ score, sticks, barrels, waited }));
  if (deal.ending === 'redealt') return before;
  const after = before.map((one, seat) => (isOnBarrel(one) ? sit(one, deal, seat) : count(one, deal, seat)));
  const isCrowded = after.filter(isOnBarrel).length > 1;
  return after.map((one, seat) => {
    if (!isOnBarrel(one)) return one;
    if (isCrowded) return { ...fall(one, BELOW_BARREL), isPushed: true };
    return before[seat]?.score === BARREL ? one : { ...one, barrels: one.barrels + 1 };
  });
}

function gainOf({ ending, declarer, orders, points, isGolden }: Outcome, seat: number): number {
  const [bet = 0, made = 0] = [orders[seat], points[seat]];
  if (ending === 'written') return seat === declarer ? -bet : WRITE_OFF_SHARE;
  const times = isGolden ? 2 : 1;
  if (seat === declarer) return times * (made >= bet ? bet : -bet);
  return times * Math.round(made / STEP) * STEP;
}

function count(standing: Standing, deal: Outcome, seat: number): Settled {
  const sticks = standing.sticks + Number(deal.ending === 'played' && seat !== deal.declarer && !deal.tricks[seat]);
  const isFined = sticks >= LIMIT;
  const score = standing.score + gainOf(deal, seat) - (isFined ? STICK_FINE : 0);
  const isDumped = score === DUMP;
  return { ...standing, score: isDumped ? 0 : Math.min(score, BARREL), sticks: sticks % LIMIT, isFined, isDumped };
}

function sit(standing: Standing, deal: Outcome, seat: number): Standing {
  const gain = gainOf(deal, seat);
  if (seat === deal.declarer) return gain > 0 ? { ...standing, score: GOAL } : fall(standing, BARREL + gain);
  const waited = standing.waited + 1;
  return waited < LIMIT ? { ...standing, waited } : fall(standing, BELOW_BARREL);
}

function fall<S extends Standing>(standing: S, score: number): S {
  return { ...standing, waited: 0, ...(standing.barrels >= LIMIT ? { score: 0, barrels: 0 } : { score }) };
}
