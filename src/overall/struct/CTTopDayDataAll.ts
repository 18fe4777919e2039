import type { CTTopDayData } from './CTTopDayData';

/** The best players of one game, today and yesterday. */
export interface CTTopDayDataAll {
  readonly m_top: readonly CTTopDayData[];
  readonly m_last: readonly CTTopDayData[];
  /** What the player has reached today. */
  readonly m_value: number;
  /** The day as the server writes it. */
  readonly m_day: string;
  /** The day's bank. */
  readonly m_profit: number;
  /** Name of the game's handler. */
  readonly m_gid: string;
}
