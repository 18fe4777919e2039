import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEGameResultWin } from '../../overall/elements/tables/CEGameResultWin';
import { CEWinGameScore, type TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import { CEDialogWinAvatar } from '../../overall/elements/windows/CEDialogWinAvatar';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CEDialogWinWait } from '../../overall/elements/windows/CEDialogWinWait';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import type { CVObject } from '../../visuals/CVObject';
import { CETableButtons } from './CETableButtons';
import type { TGamePost } from './CTBaseGame';
import type { ResultUserGame } from './ResultUserGame';
import { resultTable } from './resultTable';

/** A message box by text keys. Without `no` it has only OK. Countdowns are seconds. */
interface TBox {
  readonly name: string;
  readonly text: string;
  readonly yes: string;
  readonly no?: string;
  readonly timeYes?: number;
  readonly timeNo?: number;
  readonly onYes?: TListener | null;
  readonly onNo?: TListener | null;
}

/** What another player asks for, as players and as watchers see it. */
type TAsk = Pick<TBox, 'name' | 'text' | 'timeNo'> & { readonly watch: string };

const SURRENDER: TAsk = {
  name: 'GAMES_WIN_SURRENDER_NAME',
  text: 'GAMES_WIN_SURRENDER_TEXT',
  watch: 'GAMES_WIN_SURRENDER_TEXT_WATCH',
  timeNo: 15,
};
const DRAW: TAsk = {
  name: 'GAMES_WIN_DRAW_NAME',
  text: 'GAMES_WIN_DRAW_TEXT',
  watch: 'GAMES_WIN_DRAW_TEXT_WATCH',
  timeNo: 15,
};
const FINISH: TAsk = {
  name: 'GAMES_WIN_FINISH_NAME',
  text: 'GAMES_WIN_FINISH_TEXT',
  watch: 'GAMES_WIN_FINISH_TEXT_WATCH',
  timeNo: 30,
};

/**
 * The windows of a table. One dialog is open at a time, and the next one takes its place; the result and the score
 * stand beside it. The table logic decides when, and gives the operations that the buttons call.
 */
export abstract class CETableDialogs extends CETableButtons {
  /** The current dialog. A game may put a window of its own here. */
  m_win_dialog: CVObject | null = null;
  protected m_win_game_end: CEGameResultWin | null = null;
  protected m_win_game_score: CEWinGameScore | null = null;
  /** The result that waits for the last move to be seen. */
  private m_game_end_rows: readonly ResultUserGame[] | null = null;
  /** The current dialog, when it is a question or waits for an answer. */
  private m_win_request: CVObject | null = null;
  /** All windows that were opened here and may still be there. */
  private m_windows: CVObject[] = [];

  override onDestroy(): void {
    for (const win of this.m_windows) win.destroy();
    super.onDestroy();
  }

  private copyWindow(id: string): HTMLElement {
    const element = this.m_base.getHtmlTemlate(id);
    if (!element) throw new Error(`No template ${id}`);
    return element;
  }

  private openWin<W extends CVObject>(win: W): W {
    this.m_windows = this.m_windows.filter((other) => !other.isDestroy());
    this.m_windows.push(win);
    this.m_layer_dialog.addChild(win.display() as Element);
    return win;
  }

  /** Takes the current dialog off the screen; none of its buttons acts any more. */
  closeWinDialog(): void {
    const win = this.m_win_dialog;
    this.m_win_dialog = this.m_win_request = null;
    win?.removeParentChild();
    if (win && this.m_windows.includes(win)) win.destroy();
  }

  /** The game goes on, so whatever was asked before is over. A game's own window stays. */
  closeRequestWin(): void {
    if (this.m_win_request && this.m_win_request === this.m_win_dialog) this.closeWinDialog();
  }

  /** A message box of a game's own. The caller plays a sound and keeps the box, if that is wanted. */
  showDialogWin(
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    time_ok = 0,
    time_cancle = 0,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): CEDialogWinBase {
    const win = new CEDialogWinBase(this.copyWindow(CElementsConst.VM_DIALOG_WIN_BASE));
    win.initBase(name, text, one_ok, text_ok, text_cancle, time_ok, time_cancle, true, fun_ok, fun_cancle);
    return this.openWin(win);
  }

  private readBox(box: TBox) {
    const { yes, no = '', timeYes = 0, timeNo = 0, onYes = null, onNo = null } = box;
    const [ok, cancel] = [yes, no].map((key) => key && this.m_base.getLanguageStr(key));
    return [!no, ok, cancel, timeYes, timeNo, onYes, onNo] as const;
  }

  private openBox(sound: number, box: TBox, text = this.m_base.getLanguageStr(box.text)): void {
    CTSoundConst.playSoundType(sound);
    this.closeWinDialog();
    this.m_win_dialog = this.showDialogWin(this.m_base.getLanguageStr(box.name), text, ...this.readBox(box));
    if (box.no || box.onYes) this.m_win_request = this.m_win_dialog;
  }

  /** A box with the player whom the message names. */
  private openUserBox(data: CTNode, box: TBox): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    this.closeWinDialog();
    const user = childNode(data, 'user');
    const nick = user ? readText(user, 'nick') : '';
    const uid = user ? readInt(user, 'uid') : 0;
    const url = user ? this.m_base.getUrlAvatar(user.getAttr('icon'), uid) : '';
    const [one_ok, ok, cancel, timeYes, timeNo, onYes, onNo] = this.readBox(box);
    const name = this.m_base.getLanguageStr(box.name);
    const text = this.m_base.getLanguageStr(box.text).replace('{nick}', () => nick);
    const win = new CEDialogWinAvatar(this.copyWindow(CElementsConst.VM_LIB_DIALOG_AVATAR));
    const things = user?.getAttr('things') ?? '';
    win.initAvatar(nick, url, `${uid}`, things, name, text, one_ok, ok, cancel, timeYes, timeNo, true, onYes, onNo);
    this.m_win_dialog = this.openWin(win);
    if (box.name !== 'LOBBY_NAME_WINDOW_MESSAGE') this.m_win_request = win;
  }

  showGameErrorWin(text: string): void {
    const box = { name: 'LOBBY_NAME_WINDOW_ERROR', text: '', yes: 'LOBBY_WINDOW_BUTTON_OK' };
    this.openBox(CTSoundConst.SOUND_TYPE_ERROR, box, text);
  }

  /** Waits for the other players; the next message about the game takes it away. */
  showWaitAnswerWin(name: string, text: string): void {
    this.closeWinDialog();
    const win = new CEDialogWinWait(this.copyWindow(CElementsConst.VM_LIB_DIALOG_WAIT));
    win.initWait(name, text);
    this.m_win_dialog = this.m_win_request = this.openWin(win);
  }

  /** A tournament game begins by itself when nobody answers; elsewhere silence means no. */
  showGameOfferWin(onYes: TListener | null, onNo: TListener | null): void {
    const box = { name: 'GAMES_WIN_OFFER_NAME', yes: 'GAMES_WIN_OFFER_OK', onYes };
    const isTurnir = this.m_base.isTurnir();
    const answer = isTurnir
      ? { ...box, text: 'TURNIR_GAMES_WIN_OFFER_TEXT', timeYes: 40 }
      : { ...box, text: 'GAMES_WIN_OFFER_TEXT', no: 'GAMES_WIN_OFFER_CANCEL', timeNo: 20, onNo };
    this.openBox(CTSoundConst.SOUND_TYPE_WIN_MESSAGE, answer);
  }

  showGameAcceptWin(data: CTNode, onYes: TListener | null, onNo: TListener | null): void {
    const texts = { name: 'GAMES_WIN_OFFER_NAME', text: 'GAMES_WIN_ACCEPT_TEXT', yes: 'GAMES_WIN_ACCEPT_OK' };
    this.openUserBox(data, { ...texts, no: 'GAMES_WIN_OFFER_CANCEL', timeNo: 20, onYes, onNo });
  }

  showGameSurrenderWin(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.ask(data, SURRENDER, onYes, onNo, watch);
  }

  showGameDrawWin(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.ask(data, DRAW, onYes, onNo, watch);
  }

  showGameFinish(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.ask(data, FINISH, onYes, onNo, watch);
  }

  private ask(data: CTNode, ask: TAsk, onYes: TListener | null, onNo: TListener | null, watch: boolean): void {
    const { name, text, timeNo } = ask;
    if (watch) this.openUserBox(data, { name, text: ask.watch, yes: 'LOBBY_WINDOW_BUTTON_OK' });
    else {
      const answers = { yes: 'GAMES_WIN_ALL_ACCEPT', no: 'GAMES_WIN_ALL_DICLAIN' };
      this.openUserBox(data, { name, text, ...answers, timeNo, onYes, onNo });
    }
  }

  showGameMessDecline(data: CTNode): void {
    const text = 'GAMES_WIN_DECLINE_TEXT_OFFER';
    this.openUserBox(data, { name: 'LOBBY_NAME_WINDOW_MESSAGE', text, yes: 'LOBBY_WINDOW_BUTTON_OK' });
  }

  showGameSurrenderDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  showGameDrawDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  showGameFinishDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  /** With an error the seat was refused; without one the players are only warned. */
  showWinDoibleIP(error = 0): void {
    const [name, text] = error
      ? ['LOBBY_NAME_WINDOW_ERROR', 'GAMES_TEXT_BLOCK_IP']
      : ['LOBBY_NAME_WINDOW_WARNING', 'GAMES_TEXT_WARNING_IP'];
    this.showDialogWin(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr(text), true);
  }

  // ---------- the own player's requests ----------

  override onDraw(_event: CTEvent | null = null): void {
    const texts = { name: 'GAMES_WIN_DRAW_NAME', text: 'GAMES_WIN_DRAW_TEXT_SET', yes: 'GAMES_WIN_DRAW_OK_SET' };
    this.confirm({ ...texts, onYes: CTEvent.CBind(this, this.onClickDraw) });
  }

  onClickDraw(): void {
    if (this.m_table.sendDrawRequest() > 0) this.waitForAnswer('GAMES_WIN_DRAW_NAME');
  }

  override onSurrender(_event: CTEvent | null = null): void {
    const name = 'GAMES_WIN_SURRENDER_NAME';
    const texts = { name, text: 'GAMES_WIN_SURRENDER_TEXT_SET', yes: 'GAMES_WIN_SURRENDER_OK_SET' };
    this.confirm({ ...texts, onYes: CTEvent.CBind(this, this.onClickSurrender) });
  }

  onClickSurrender(): void {
    if (this.m_table.sendSurrenderRequest() > 0) this.waitForAnswer('GAMES_WIN_SURRENDER_NAME');
  }

  override onFinishGame(_event: CTEvent | null = null): void {
    if (this.m_table.sendFinishRequest() > 0) this.waitForAnswer('GAMES_WIN_FINISH_NAME');
  }

  private confirm(box: TBox): void {
    this.openBox(CTSoundConst.SOUND_TYPE_WARNING, { ...box, no: 'LOBBY_WINDOW_BUTTON_CANCEL', timeNo: 20 });
  }

  private waitForAnswer(name: string): void {
    this.showWaitAnswerWin(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_OFFER'));
  }

  // ---------- result and score ----------

  /**
   * Waits for what still moves, so that the last move can be seen. `sparing`: 0 a game is over, 1 a tournament match, 2 a
   * match with ratings of its own.
   */
  showGameEnd(rows: readonly ResultUserGame[], sparing = 0): void {
    this.closeWinDialog();
    this.m_game_end_rows = rows;
    this.addStep(() => {
      if (this.m_game_end_rows === rows) this.openGameEnd(rows, sparing);
    });
  }

  /** The result is out of date, whether it is open or still waits. */
  dropGameEnd(): void {
    this.m_win_game_end?.removeParentChild();
    this.m_win_game_end?.destroy();
    this.m_win_game_end = this.m_game_end_rows = null;
  }

  private openGameEnd(rows: readonly ResultUserGame[], sparing: number): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    this.dropGameEnd();
    const turnir = this.m_base.isTurnir();
    const getText = (key: string): string => this.m_base.getLanguageStr(key);
    const [name, text] = turnir ? matchTexts(sparing) : ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_GAME_END_TEXT'];
    const bank = this.m_table.getConvention().getBet() * this.m_table.getPlaceCount();
    const table = { turnir, kind: sparing, single: CTBaseConst.isSingleGame(), bank, getText };
    const lines = resultTable(this.getDocument(), rows, table);
    const post = turnir ? null : this.offerPost(rows);
    const win = new CEGameResultWin(this.copyWindow(CElementsConst.VM_LIB_WIN_GAME_RESULT));
    const ok = getText('LOBBY_WINDOW_BUTTON_OK');
    win.initResult(getText(name), getText(text), ok, lines, post?.m_fun, post?.m_name, post?.m_data);
    this.m_win_game_end = this.openWin(win);
  }

  /** A good win may be told to others, when the host knows a way. */
  private offerPost(rows: readonly ResultUserGame[]): TGamePost | null {
    const own = rows.find((row) => CTFunStat.parseIntDef(row.m_id) === this.m_base.getUID());
    const isWin = !!own && own.m_reason === 'win' && CTFunStat.parseIntDef(own.m_cash) > 0 && own.m_rate.m_grch > 0;
    CTBaseConst.logDEB(`fpost = ${isWin}`)();
    return isWin ? this.m_base.getIsPostGame() : null;
  }

  /** The columns of the score window. The seats' records have a text for each code. */
  createColumsScoreGame(): TScoreColumn[] {
    return [
      { code: 'name', name: this.m_base.getLanguageStr('GAMES_TEXT_PLAYER') },
      { code: 'score', name: this.m_base.getLanguageStr('GAMES_TEXT_SCORE') },
    ];
  }

  override onScoreGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_win_game_score?.removeParentChild();
    this.m_win_game_score?.destroy();
    const rows = this.m_places_v.filter((seat) => seat.isGame()).map((seat) => seat.getObjDataScore());
    const win = new CEWinGameScore(this.copyWindow(CElementsConst.VM_LIB_WIN_GAME_RESULT));
    const [name, ok] = ['GAMES_TEXT_SCORE_GAME', 'LOBBY_WINDOW_BUTTON_OK'].map((key) =>
      this.m_base.getLanguageStr(key),
    );
    win.initScore(name, ok, this.createColumsScoreGame(), rows);
    this.m_win_game_score = this.openWin(win);
  }
}

function matchTexts(sparing: number): [name: string, text: string] {
  if (sparing === 0) return ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_SPARING_NEXT_TEXT'];
  if (sparing === 1 || sparing === 2) return ['GAMES_WIN_SPARING_END_NAME', 'GAMES_WIN_SPARING_END_TEXT'];
  return ['GAMES_WIN_GAME_END_NAME', 'GAMES_WIN_GAME_END_TEXT'];
}
