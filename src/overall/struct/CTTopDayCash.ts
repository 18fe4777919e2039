import type { CTNode } from '../object/CTNode';
import { CTTopDayData } from './CTTopDayData';
import type { CTTopDayDataAll } from './CTTopDayDataAll';
import { childNode, readInt } from './requestNode';

interface TToday {
  m_top: CTTopDayData[];
  m_day: string;
  m_profit: number;
  /** When it came, in milliseconds. */
  m_time: number;
}

const LIFETIME = 1_200_000;

/** Keeps the tops of the day of all games for a while, so that they are asked for seldom. */
export class CTTopDayCash {
  /** Game → when it was last asked for, in milliseconds; 0 once the answer was complete. */
  readonly m_time_send = new Map<string, number>();

  private readonly m_today = new Map<string, TToday>();
  private readonly m_last = new Map<string, CTTopDayData[]>();
  private readonly m_values = new Map<string, number>();
  private m_day = '';
  /** When an own value last came. */
  private m_time_value = 0;

  constructor(
    /** Milliseconds for which today's lists and the own values count. */
    private readonly m_life_today = LIFETIME,
    private readonly m_life_value = LIFETIME,
  ) {}

  /** What is known of a game, when it is complete and fresh. */
  isTop(game: string): CTTopDayDataAll | null {
    const today = this.m_today.get(game);
    if (today && today.m_day !== this.m_day) this.forget(game);
    if (!today || Date.now() - today.m_time > this.m_life_today) return null;
    const last = this.m_last.get(game);
    const value = this.m_values.get(game);
    if (!last || value === undefined || Date.now() - this.m_time_value > this.m_life_value) return null;
    const { m_top, m_day, m_profit } = today;
    return { m_top, m_last: last, m_value: value, m_day, m_profit, m_gid: game };
  }

  /** Nothing has come for the game yet. */
  isBadLast(game: string): boolean {
    return !this.m_today.has(game);
  }

  /** The day of the latest answer. */
  getCurDate(): string {
    return this.m_day;
  }

  /** Takes the `ok` element of an answer. */
  setData(answer: CTNode, uid: number): CTTopDayDataAll | null {
    const day = childNode(answer, 'topday');
    if (!day) return null;
    const game = day.getAttr('code');
    const before = this.m_today.get(game)?.m_day;
    const top = CTTopDayData.parseList(day);
    this.m_day = day.getAttr('date');
    this.m_time_value = Date.now();
    this.m_today.set(game, {
      m_top: top,
      m_day: this.m_day,
      m_profit: readInt(day, 'profit'),
      m_time: this.m_time_value,
    });
    this.m_values.set(game, ownValue(top, uid, readInt(day, 'val')));
    const last = childNode(answer, 'lastday');
    if (last) this.m_last.set(game, CTTopDayData.parseList(last));
    else if (before !== undefined && before !== this.m_day) this.forget(game);
    return this.isTop(game);
  }

  /** After midnight both days have to be asked for anew. */
  private forget(game: string): void {
    this.m_today.delete(game);
    this.m_last.delete(game);
  }
}

/** A player who is not in the list has less than its best, whatever the server counted meanwhile. */
function ownValue(top: readonly CTTopDayData[], uid: number, value: number): number {
  const own = top.find((entry) => Number(entry.m_uid) === uid);
  if (own) return own.m_value;
  const highest = Math.max(0, ...top.map((entry) => entry.m_value));
  return highest > 0 && value >= highest ? highest - 1 : value;
}
