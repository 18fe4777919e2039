import type { CTPokersPlace } from './CTPokersPlace';

/** What may be bet: coins from `min` to `max` in steps, or with a list its positions. */
export interface TAmounts {
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly list: readonly number[] | null;
}

/** The amounts that the own seat may bet or raise, or the only one. */
export function offeredAmounts(place: CTPokersPlace, isRaise: boolean): TAmounts | number {
  const list = isRaise ? place.m_arr_raise : place.m_arr_bet;
  if (list?.length) return list.length > 1 ? { min: 0, max: list.length - 1, step: 1, list } : list[0];
  const step = place.chipPrice();
  const min = isRaise ? (Math.floor(place.m_call / step) + 1) * step : place.m_min_bet;
  const max = isRaise ? place.m_max_raise : place.m_max_bet;
  if (min < max) return { min, max, step, list: null };
  return isRaise ? max : min;
}
