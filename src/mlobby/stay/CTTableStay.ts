import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTBaseGame } from '../../games/sdk/CTBaseGame';
import { CTConstGames } from '../../games/sdk/CTConstGames';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import {
  CTControlGame,
  type TGameUserAdd,
  type TGameUsers,
  type TRatingRefusal,
} from '../../overall/struct/games/CTControlGame';
import { requestNode } from '../../overall/struct/requestNode';
import type { CVNavigatorGames } from '../games/CVNavigatorGames';
import { CTStayTables } from './CTStayTables';
import { CTTableChat } from './CTTableChat';
import type { TTableEntry } from './TTableEntry';

type TNext = (() => void) | null;

/** The stay at one table: runs the game, feeds the panel beside it and brings the player back. */
export class CTTableStay extends CTObject {
  private m_control: CTControlGame | null = null;
  private m_entry: TTableEntry | null = null;
  private m_chat: CTTableChat | null = null;
  private m_tables: CTStayTables | null = null;
  /** Asks whether to leave a game that runs. */
  private m_question: CEDialogWinBase | null = null;

  constructor(private readonly m_tab: CVNavigatorGames) {
    super();
    const tools = m_tab.m_screen.m_game_tools;
    m_tab.m_people.listen(tools);
    this.listenTo(tools, CElementsConst.EVENT_SEND_MESSAGE, () => this.m_chat?.send());
    this.listenTo(tools, CElementsConst.EVENT_CLICK_SHOW_TABLES, this.onShowTables);
    this.listenTo(tools, CTEvent.EVENT_RESIZE, () => this.m_control?.onResize());
  }

  override onDestroy(): void {
    this.finish(false);
    super.onDestroy();
  }

  /** The game that runs at the table. */
  get control(): CTControlGame | null {
    return this.m_control;
  }

  /** The panel in the window of the other tables. */
  get tables(): CTStayTables | null {
    return this.m_tables;
  }

  /** The own player sits at a game that runs. */
  isPlaying(): boolean {
    const control = this.m_control;
    return !!control && control.isPlayer(this.m_tab.m_people.getSelfId()) && !control.isExit();
  }

  start(entry: TTableEntry, game: CTBaseGame, table: number, answer: CTNode | null): void {
    const { m_handler: handler, m_room: room } = entry;
    const { lobby, m_location, m_rooms, m_screen, m_session } = this.m_tab;
    const tableIO = m_session.handler(`/${handler.m_name}/${room}/${table}/`);
    const chatIO = m_session.handler('/chat/');
    if (!tableIO || !chatIO) return;
    const data = handler.findRoom(room);
    m_rooms.suspend(data);
    Object.assign(m_location, { m_handler: handler.m_name, m_room: room, m_table: table });
    const control = new CTControlGame(handler.m_name, room, tableIO, game, lobby, data?.m_currency);
    this.m_control = control;
    this.m_entry = entry;
    this.m_tables = data && new CTStayTables(this.m_tab, data);
    m_screen.showTable();
    const tools = m_screen.m_game_tools;
    const tookSeat = entry.m_request !== null && !entry.m_watch;
    tools.setLockTablse(!(handler.m_fseetables && tookSeat));
    tools.clearGame();
    this.listenControl(control);
    tools.updateLanguage();
    tools.visibleChat(!CTBaseConst.isDisableChat());
    this.m_chat = new CTTableChat(this.m_tab, chatIO, `${handler.m_name}${table}`);
    control.run(m_screen.m_table, entry.m_watch, entry.m_replace, answer);
    this.m_tab.castInGame();
  }

  /** Leaves by the player's wish, after a question when a game runs, and then goes on. */
  askLeave(next: TNext = null): void {
    const control = this.m_control;
    if (!control) next?.();
    else if (control.isExit()) this.leave(true, next);
    else this.ask(() => this.leave(true, next));
  }

  /** Asks before a game that runs is given up; one question at a time. */
  ask(onOk: () => void): void {
    if (this.m_question) return;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
    const answer = (action: TNext) => (): void => {
      this.m_question = null;
      action?.();
    };
    this.m_question = this.m_tab.m_screen.showBox({
      text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_GAME_TEXT_EXIT),
      title: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
      onOk: answer(onOk),
      onCancel: answer(null),
    });
  }

  /**
   * Leaves later than this returns: the game still gets the message that ends the stay. `tell`: the server does not
   * know yet.
   */
  leave(tell: boolean, next: TNext = null): void {
    const control = this.m_control;
    CTBaseConst.addFunRunQueryFreeCursor(() => {
      if (control && control === this.m_control) this.end(tell, next);
    }, null);
  }

  /** Forgets the table without a word to the server, which has moved the player. */
  drop(): void {
    if (!this.m_control) return;
    this.finish(false);
    this.m_tab.castOutGame();
  }

  updateLanguage(): void {
    this.m_control?.updateLanguage();
    if (this.m_control?.getConvention()) this.showConvention(this.m_control);
    this.m_tables?.updateLanguage();
  }

  openChat(): void {
    this.m_chat?.subscribe();
    this.m_tab.m_screen.m_game_tools.updateSelfId(this.m_tab.m_people.getSelfId());
  }

  private end(tell: boolean, next: TNext): void {
    this.m_tab.m_entry.cancel();
    this.finish(tell);
    this.m_tab.castOutGame();
    if (next) next();
    else this.m_tab.m_rooms.enterAgain();
  }

  private finish(tell: boolean): void {
    const control = this.m_control;
    if (!control) return;
    const { m_location, m_requests, m_screen } = this.m_tab;
    const { m_handler: handle, m_room: room, m_table: id } = m_location;
    this.m_control = null;
    this.closeQuestion();
    this.m_chat = CTObject.destroyCVObject(this.m_chat);
    this.m_tables = CTObject.destroyCVObject(this.m_tables);
    control.exit();
    control.destroy();
    m_screen.m_game_tools.clearGame();
    m_screen.showRoom();
    m_location.m_table = -1;
    if (tell) m_requests.tell(CNConst.METHOD_TABLE_LEAVE, requestNode('table', { id, room, handle }));
  }

  private closeQuestion(): void {
    this.m_question?.removeParentChild();
    this.m_question = CTObject.destroyCVObject(this.m_question);
  }

  private onShowTables(): void {
    if (this.m_tables?.open()) this.m_control?.sendNotify();
  }

  private setLock(lock: boolean): void {
    this.m_tab.m_screen.m_game_tools.setLockTablse(lock);
    if (lock) this.m_tables?.close();
  }

  private listenControl(control: CTControlGame): void {
    const { m_people, m_screen, m_view } = this.m_tab;
    const tools = m_screen.m_game_tools;
    const self = (): string => m_people.getSelfId();
    const events = new Map<string, (event: CTEvent<never>) => void>([
      [
        CTControlGame.EVENT_UPDATE_LIST_USERS,
        ({ context }: CTEvent<TGameUsers>) => tools.setEls(context.m_pl, context.m_vi, self()),
      ],
      [
        CTControlGame.EVENT_UPDATE_LIST_ADD,
        ({ context }: CTEvent<TGameUserAdd>) => tools.addEl(context.m_obj, context.m_pl, self()),
      ],
      [CTControlGame.EVENT_UPDATE_LIST_DEL, ({ context }: CTEvent<CTUserInfo>) => tools.delEl(context.m_id, self())],
      [CTControlGame.EVENT_UPDATE_CONVENTION, () => this.showConvention(control)],
      [CElementsConst.EVENT_EXIT, () => this.askLeave()],
      [CTControlGame.EVENT_PLAYER_DEL, () => this.leave(false)],
      [CTControlGame.EVENT_GAME_EVENTS, () => this.m_tab.eventCast(CElementsConst.EVENT_SELECTS_TAB)],
      [CTControlGame.EVENT_GAME_END, () => this.onGameEnd()],
      [CTControlGame.EVENT_LOCK_TABLES, () => this.setLock(true)],
      [CTControlGame.EVENT_UNLOCK_TABLES, () => this.setLock(false)],
      [CTControlGame.EVENT_UNVISIBLE_TABLES, () => this.m_tables?.close()],
      [CTControlGame.EVENT_MSG_DATA_TABLES, ({ context }: CTEvent<CTNode>) => this.m_tables?.setTables(context)],
      [
        CTControlGame.EVENT_RATING_ROOM_ERR,
        ({ context }: CTEvent<TRatingRefusal>) => this.m_tab.m_entry.showRating(context),
      ],
      [CTConstGames.EVENT_OPEN_CONTACTS, () => m_view.showFriends()],
      [CTConstGames.EVENT_GET_FRIENDS, () => CTBaseConst.isSocials() && m_view.showAddSocialFriends()],
      [CTConstGames.EVENT_GAME_ERROR, ({ context }: CTEvent<number>) => this.onGameError(context)],
    ]);
    for (const [type, method] of events) control.addEventListener(type, CTEvent.CBind(this, method));
  }

  private showConvention(control: CTControlGame): void {
    const params = this.m_tab.lobby.handlers.get(control.m_handler)?.m_convention ?? [];
    this.m_tab.m_screen.m_game_tools.setConvention(control.getConvention()?.getStrConv(params) ?? '');
  }

  /** There is nothing left to lose by leaving. */
  private onGameEnd(): void {
    this.closeQuestion();
    this.m_tab.castEndGame();
  }

  /** A seat that the player comes back to is never given up by itself: a game may be running there. */
  private onGameError(error: number): void {
    const entry = this.m_entry;
    if (entry?.m_replace) this.leave(false, () => entry.onRefuse?.(error));
    else this.leave(true);
    if (!entry?.m_replace) this.m_tab.m_entry.showError(error);
  }
}
