import type { CEFrameTurns } from '../lists/CEFrameTurns';
import { CVListTables } from './CVListTables';

/** The tables of a tournament: those of the current step in the first column, those of the next in the second. */
export class CVTurListTables extends CVListTables {
  private m_step = 0;
  private m_next = 0;

  shareFrames(turns: CEFrameTurns): void {
    for (const column of this.m_columns) column.shareFrames(turns);
  }

  /** Other steps empty the list. */
  initStep(step: number, next: number): void {
    if (step === this.m_step && next === this.m_next) return;
    this.m_step = step;
    this.m_next = next;
    this.clearTable();
  }

  /** `wait`: somebody plays there whom the own player waits for. `num` is the number that players see. */
  override setEl(
    id: string,
    places: number,
    players: number,
    grates: readonly number[],
    exiters: number,
    robots: number,
    see: boolean,
    step: number,
    wait: boolean,
    friend: boolean,
    social: boolean,
    num: number | boolean,
  ): void {
    const column = [this.m_step, this.m_next].indexOf(step);
    this.putTable(this.m_columns[column], id, {
      m_places: places,
      m_players: players,
      m_grates: grates,
      m_exiters: exiters,
      m_robots: robots,
      m_see: see,
      m_step: step,
      m_wait: wait,
      m_friend: friend,
      m_social: social,
      m_num: Number(num),
    });
  }
}
