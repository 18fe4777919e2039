import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTBaseGame } from '../../games/sdk/CTBaseGame';
import { CTConstGames } from '../../games/sdk/CTConstGames';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { holdAnswers } from '../../overall/elements/windows/unasked';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTControlGame } from '../../overall/struct/games/CTControlGame';
import { CVLobbyConst } from '../CVLobbyConst';
import { closeWindow, newBox } from '../lobbyWindows';
import type { IStayHost } from './IStayHost';
import { markTable } from './markTable';
import { getChatRoom, getGameId, type TTableEntry } from './TTableEntry';
import { tellLeave } from './tellLeave';

type TNext = (() => void) | null;

interface TStay {
  readonly control: CTControlGame;
  readonly entry: TTableEntry;
  readonly table: number;
}

/** The stay at one table after another, for whichever tab hosts it: runs the game and brings the player back. */
export class CTTableStay extends CTObject {
  /** The game has started, to play or to watch. */
  static readonly EVENT_ENTER = 'event_stay_enter';
  /** The table is left; what follows has not begun yet. */
  static readonly EVENT_LEAVE = 'event_stay_leave';

  private m_stay: TStay | null = null;
  /** Asks whether to leave a game that runs. */
  private m_question: CEDialogWinBase | null = null;

  constructor(private readonly m_host: IStayHost) {
    super();
  }

  override onDestroy(): void {
    this.finish(false);
    this.closeQuestion();
    super.onDestroy();
  }

  /** The game that runs at the table. */
  get control(): CTControlGame | null {
    return this.m_stay?.control ?? null;
  }

  /** The table's id; 0: the player is at none. */
  get table(): number {
    return this.m_stay?.table ?? 0;
  }

  /** The own player sits at a game that runs. */
  isPlaying(): boolean {
    const { control } = this;
    return !!control && control.isPlayer(control.getUID()) && !control.isExit();
  }

  /** What it costs to leave a game that runs. */
  getWarning(): string {
    return this.control?.getExitWarning() || CELanguageConst.getLanguageStr(this.m_host.m_exit_text);
  }

  /** For `CTTableEntries`. `answer`: what the server has told of the place. */
  start(entry: TTableEntry, game: CTBaseGame, table: number, answer: CTNode | null): void {
    const lobby = this.m_host.m_view.lobby();
    const tableIO = lobby.session?.handler(`/${entry.m_handler}/${entry.m_room}/${table}/`);
    if (!tableIO) return;
    this.drop();
    const control = new CTControlGame(getGameId(entry), entry.m_room, tableIO, game, lobby, entry.m_currency);
    this.m_stay = { control, entry, table };
    this.m_host.m_view.m_sign_out.m_stays.add(this);
    this.listenControl(control);
    const layer = this.m_host.openTable(control, entry, table);
    control.run(layer, entry.m_watch, entry.m_replace, answer, !!entry.m_turnir, entry.m_turnir);
    markTable(this.m_host.m_view);
    this.eventCast(CTTableStay.EVENT_ENTER);
  }

  /** Leaves by the player's wish, after a question when a game runs, and then goes on. */
  askLeave(next: TNext = null): void {
    const { control } = this;
    if (!control) next?.();
    else if (control.isExit()) this.leave(true, next);
    else this.m_host.addWindow(this.newQuestion(this.getWarning(), () => this.leave(true, next)));
  }

  /**
   * Asks over whatever tab is shown whether to go elsewhere. With `warn` it says what that costs, and goes when the
   * game ends.
   */
  askAnywhere(question: string, warn: boolean, onOk: () => void): void {
    this.m_host.m_view.m_windows.open(this.newQuestion(warn ? `${question} ${this.getWarning()}` : question, onOk));
  }

  /**
   * Leaves later than this returns: the game still gets the message that ends the stay. `tell`: the server does not
   * know yet.
   */
  leave(tell: boolean, next: TNext = null): void {
    const stay = this.m_stay;
    CTBaseConst.addFunRunQueryFreeCursor(() => {
      if (!stay || stay !== this.m_stay) return;
      this.end(tell);
      if (next) next();
      else this.m_host.onReturn();
    }, null);
  }

  /** Forgets the table without a word to the server, which has moved the player. */
  drop(): void {
    if (this.m_stay) this.end(false);
  }

  private end(tell: boolean): void {
    this.finish(tell);
    this.eventCast(CTTableStay.EVENT_LEAVE);
  }

  private finish(tell: boolean): void {
    if (!this.m_stay) return;
    const { control, entry, table } = this.m_stay;
    this.m_stay = null;
    this.m_host.m_view.m_sign_out.m_stays.delete(this);
    this.closeQuestion();
    control.exit();
    control.destroy();
    this.m_host.closeTable();
    markTable(this.m_host.m_view);
    this.m_host.m_view.m_windows.followGames();
    if (tell) tellLeave(this.m_host, entry, table);
  }

  /** One question at a time: the newest. */
  private newQuestion(text: string, onOk: () => void): CEDialogWinBase {
    const { LOBBY_NAME_WINDOW_WARNING: name, LOBBY_WINDOW_BUTTON_CANCEL: cancel } = CELanguageConst;
    const answer = (): void => {
      this.m_question = null; // it goes by itself
      onOk();
    };
    this.closeQuestion();
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
    this.m_question = newBox(this.m_host.m_view, { name, text, cancel, onOk: answer });
    return this.m_question;
  }

  private closeQuestion(): void {
    this.m_question = closeWindow(this.m_question);
  }

  private listenControl(control: CTControlGame): void {
    const { m_view } = this.m_host;
    const events = new Map<string, (event: CTEvent<never>) => void>([
      [CElementsConst.EVENT_EXIT, ({ context: isLate }: CTEvent<boolean | null>) => this.onExit(control, !!isLate)],
      [CTControlGame.EVENT_PLAYER_DEL, () => this.onRemoved(control)],
      [CTControlGame.EVENT_GAME_EVENTS, () => m_view.m_windows.followGames()],
      [CTControlGame.EVENT_GAME_END, () => this.onGameEnd()],
      [CTConstGames.EVENT_OPEN_CONTACTS, () => m_view.showFriends()],
      [CTConstGames.EVENT_GET_FRIENDS, () => CTBaseConst.isSocials() && m_view.showAddSocialFriends()],
      [CTConstGames.EVENT_GAME_ERROR, ({ context }: CTEvent<number>) => this.onGameError(context)],
    ]);
    for (const [type, method] of events) this.listenTo(control, type, method);
  }

  private onGameEnd(): void {
    this.closeQuestion(); // there is nothing left to lose by leaving
    this.m_host.m_view.m_windows.followGames();
  }

  /** Whose silence gives the seat up, or whose table is gone, learns it like one whose seat the club has taken. */
  private onExit(control: CTControlGame, isLate: boolean): void {
    if (isLate) this.sayFarewell(control);
    this.askLeave();
  }

  private onRemoved(control: CTControlGame): void {
    this.sayFarewell(control);
    this.leave(false);
  }

  /**
   * The player may be in another tab, or about to press a button of the table, or writing there: so it comes before the
   * table goes. The line waits for the next stay.
   */
  private sayFarewell(control: CTControlGame): void {
    const { m_view } = this.m_host;
    if (this.m_stay) m_view.m_forms.putAway(getChatRoom(this.m_stay.entry, this.m_stay.table));
    const text = control.getFarewell();
    if (!text) return;
    const box = newBox(m_view, { text });
    holdAnswers(box.display() as Element);
    m_view.m_windows.openUnasked(box, { name: CVLobbyConst.WIN_SEAT_LOST });
  }

  /** A seat that the server gave is never given up by itself: a game may be running there. */
  private onGameError(error: number): void {
    const entry = this.m_stay?.entry;
    if (!entry) return;
    const isHeld = !entry.m_request && !entry.m_watch;
    this.leave(!isHeld, () => this.m_host.onFail(entry, error));
  }
}
