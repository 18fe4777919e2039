import type { CEGameResultWin } from '../../overall/elements/tables/CEGameResultWin';
import type { CEWinGameScore } from '../../overall/elements/tables/CEWinGameScore';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CETableGame } from './CETableGame';
import type { CETableWindows } from './CETableWindows';
import type { ResultUserGame } from './ResultUserGame';
import { resultWindow, scoreWindow } from './resultWindows';

/** The windows with the result of a game and with its score, one of each. They belong to the table's view. */
export class CETableResults {
  private m_win_game_end: CEGameResultWin | null = null;
  private m_win_game_score: CEWinGameScore | null = null;
  /** The result that waits for the last move to be seen. */
  private m_game_end_rows: readonly ResultUserGame[] | null = null;

  constructor(
    private readonly m_table_v: CETableGame,
    private readonly m_windows: CETableWindows,
  ) {}

  showEnd(rows: readonly ResultUserGame[], sparing: number): void {
    this.m_windows.closeDialog();
    this.m_game_end_rows = rows;
    this.m_table_v.addStep(() => {
      if (this.m_game_end_rows === rows) this.openEnd(rows, sparing);
    });
  }

  dropEnd(): void {
    this.m_win_game_end?.removeParentChild();
    this.m_win_game_end?.destroy();
    this.m_win_game_end = this.m_game_end_rows = null;
  }

  /** The result that nobody has closed yet, in words. */
  getUnread(): string {
    return this.m_win_game_end?.parent ? this.m_win_game_end.m_words : '';
  }

  showScore(): void {
    this.m_win_game_score?.removeParentChild();
    this.m_win_game_score?.destroy();
    this.m_win_game_score = this.m_windows.open(scoreWindow(this.m_table_v));
  }

  private openEnd(rows: readonly ResultUserGame[], sparing: number): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    this.dropEnd();
    this.m_win_game_end = this.m_windows.openBeneathQuestion(resultWindow(this.m_table_v, rows, sparing));
  }
}
