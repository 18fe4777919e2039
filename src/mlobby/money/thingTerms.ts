import type { CTThing } from '../../overall/struct/CTThing';

/** Seconds. */
export const DAY = 86_400;
/** By how many units each period on offer is longer than the one before. */
const STEPS = [
  [9, 1],
  [5, 10],
  [5, 15],
  [5, 20],
  [5, 30],
].flatMap(([count, step]) => Array<number>(count).fill(step));

export function getUnitDays(thing: CTThing): number {
  return Math.floor(thing.m_period / DAY);
}

/** The numbers of units that a thing can be bought for; none when its terms give no whole day. */
export function getUnitChoices(thing: CTThing): number[] {
  if (getUnitDays(thing) < 1) return [];
  const units = [Math.max(thing.m_period_min, 1)];
  for (const [place, step] of STEPS.entries()) units.push(units[place] + step);
  return units.filter((count) => count <= thing.m_period_max);
}

export function getThingPrice(thing: CTThing, days: number): number {
  return thing.m_period_price * Math.floor(days / getUnitDays(thing));
}

/** What the market sells, the cheapest first; of equal things the one with the lower number. */
export function listForSale(things: Iterable<CTThing>): CTThing[] {
  const rank = ({ m_id }: CTThing): number => (/^\d+$/.test(m_id) ? Number(m_id) : Number.MAX_SAFE_INTEGER);
  const sold = [...things].filter((thing) => getUnitChoices(thing).length > 0);
  return sold.sort((a, b) => sortCompare(a, b) || rank(a) - rank(b));
}

function sortCompare(a: CTThing, b: CTThing): number {
  return a.m_period_price - b.m_period_price || a.m_period - b.m_period;
}
