import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEMessageDiv } from '../../overall/elements/chat/CEMessageDiv';
import { playMessageSound } from '../../overall/elements/chat/messageSound';
import { CEUserElement } from '../../overall/elements/people/CEUserElement';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTSession } from '../../overall/struct/CTSession';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import { saveFields } from '../../overall/struct/store/gameFields';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import { CVNavigator } from '../../visuals/CVNavigator';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { showBox } from '../lobbyWindows';
import { CTChatPeople } from './CTChatPeople';
import { CTChatStay, type IChatVisitor } from './CTChatStay';
import { CVChatScreen } from './CVChatScreen';
import {
  learnWriter,
  readClubMessage,
  readLine,
  sendLine,
  settleLine,
  storeLine,
  type TChatLine,
  takeLine,
  takeLostLines,
} from './chatLines';
import { isClubber } from './isClubber';
import { pressPlayer } from './pressPlayer';

const ROOM_COMMON = 0;
const ROOM_CLUB = 1;

/** A room, and what stood in the line to write in. */
interface TChatPlace {
  readonly m_room: number;
  /** Missing in what a page from before an update has left. */
  readonly m_line?: string;
}

/** The tab with the club's chat: a common room, and one for those who belong to the club. */
export class CVNavigatorChat extends CVNavigator implements IChatVisitor {
  /** The player has left the chat. */
  static readonly EVENT_EXIT_CHAT = 'event_exit_chat';
  static readonly room_id = 'common';
  static readonly room_id_club = 'cclub';
  // Kinds of lines that the lobby hears of, as bits.
  static readonly SELECT_SEND_MESSAGE = 1;
  /** A line that is addressed to the player. */
  static readonly SELECT_SEND_MY = 2;
  /** A message of the club. */
  static readonly SELECT_SEND_SYSTEM = 4;

  private m_view!: CVLobby;
  private m_screen!: CVChatScreen;
  private m_people!: CTChatPeople;
  private m_handler: CNHandler | null = null;
  private m_stay: CTChatStay | null = null;
  private m_room = ROOM_COMMON;
  /** The last request for a room was refused. */
  private m_refused = false;
  /** Its error, while the player has not been told. */
  private m_untold = 0;
  private m_select_types = 7;
  /** Number of the last message of the club. */
  private m_sys = -2;
  /** What the club has said while the player was in no room: entering one empties the text. */
  private readonly m_missed: string[] = [];

  /** Commands of the server by method. */
  private readonly m_commands = new Map<string, (command: CTNode) => void>([
    [CNConst.METHOD_CHAT_MESSAGE, (command) => this.onMessage(command)],
    [CNConst.METHOD_CHAT_SYSMESSAGE, (command) => this.onSysMessage(command)],
    [CNConst.METHOD_CHAT_USRBAN, (command) => this.onBan(command)],
  ]);

  constructor() {
    super(CVLobbyConst.PID_TAB_CHAT);
  }

  init(win: HTMLElement, view: CVLobby, session: CTSession): boolean {
    this.create(win);
    this.m_view = view;
    this.m_screen = new CVChatScreen(win);
    this.m_people = new CTChatPeople(this.m_screen.m_users, view.lobby());
    this.m_handler = session.handler('/chat/');
    this.m_stay = this.m_handler && new CTChatStay(this.m_handler, this);
    this.m_handler?.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onReceive));
    view.m_forms.watch(this, { id: this.getPid(), getTyped: () => this.getPlace(), isOpen: true, isPlain: true });
    this.listenToScreen();
    this.updateSelectTypes();
    this.m_room = CTBaseConst.isSingleGame() ? ROOM_COMMON : ROOM_CLUB;
    if (CTBaseConst.isSingleGame()) this.m_screen.hideRooms();
    this.m_screen.setRoom(this.m_room);
    return true;
  }

  override onDestroy(): void {
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    this.m_people?.clear();
    this.m_stay?.destroy();
    this.m_handler?.destroy();
    this.m_screen?.destroy();
    super.onDestroy();
  }

  /** The room as the server names it. */
  getChatId(): string {
    const room = this.m_room === ROOM_CLUB ? CVNavigatorChat.room_id_club : CVNavigatorChat.room_id;
    return CTBaseConst.isSingleGame() ? `${room}_${CTBaseConst.getParametrStr('ID_TYPE_CLIENT')}` : room;
  }

  override onActiveWindow(): void {
    if (this.m_stay?.isIn()) this.m_screen.m_text.setMaxScroll();
    else if (this.m_untold) this.tellRefusal(this.m_untold);
    else {
      this.m_screen.m_text.clear();
      this.restore();
      this.enter();
      CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    }
  }

  /** For who comes back after a lost connection; null when the player has not been here. */
  private getPlace(): TChatPlace | null {
    const m_line = this.m_screen.m_input.getTextSend();
    return this.m_stay?.isAsked() || m_line ? { m_room: this.m_room, m_line } : null;
  }

  /** A player has signed in: the room shall see who it is. */
  onAuthorization(): void {
    if (!this.m_stay?.isAsked()) return;
    this.restore();
    if (this.m_view.lobby().getLimit()) this.subscribe();
    else this.onClickExitChat();
  }

  updateProfile(): void {
    if (this.m_stay?.isIn()) this.m_people.updateSelf();
  }

  updateLanguage(): void {
    this.m_screen.updateLanguage();
  }

  /** The settings tell whether the player wants to hear of every line, or only of those to them. */
  updateSelectTypes(): void {
    if (CTBaseConst.getChatMesOnlyMy()) this.m_select_types &= ~CVNavigatorChat.SELECT_SEND_MESSAGE;
    else this.m_select_types |= CVNavigatorChat.SELECT_SEND_MESSAGE;
  }

  isSetChat(room: number): boolean {
    return room === ROOM_COMMON || isClubber(this.m_view.lobby().user);
  }

  /** The button of a room. After a refusal also that of the same room asks again. */
  onClickBtnChat(eid: string): void {
    const room = eid === CVChatScreen.EID_CLUB ? ROOM_CLUB : ROOM_COMMON;
    const isOther = room !== this.m_room;
    if ((isOther || this.m_refused) && !this.isSetChat(room)) this.refuseClub();
    else if (isOther || this.m_refused) {
      this.m_room = room;
      if (this.m_refused || this.m_stay?.isAsked()) this.subscribe();
    }
    this.m_screen.setRoom(this.m_room);
    if (!CTBaseConst.isSingleGame()) this.saveRoom();
  }

  /** Who leaves gives the line up, too. */
  onClickExitChat(): void {
    this.m_screen.m_input.clearTextSend();
    if (this.m_stay?.leave() || this.m_refused) this.eventCast(CVNavigatorChat.EVENT_EXIT_CHAT);
  }

  onClickSend(): void {
    const { m_input } = this.m_screen;
    if (!this.m_stay?.isIn()) {
      // nobody would hear the line, so it waits in the field
      if (!this.m_stay?.isAsked()) this.enter();
      return;
    }
    const text = takeLine(this.m_view, () => m_input.getTextSend());
    if (!text) return;
    const message = requestNode('message', { roomid: this.getChatId() });
    const isLocation = m_input.getTextSend().includes(CElementsConst.CHAT_URL_CONST);
    if (isLocation) message.addAttr('param', this.m_view.getLocationUrl());
    message.addAttr('text', text);
    const onRefuse = (notice: string): void => this.m_screen.m_text.addMessageSystem(0, '', notice);
    if (!this.m_handler || !sendLine(this.m_view, this.m_handler, message, onRefuse)) return;
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_SEND_MES);
    m_input.clearTextSend();
    m_input.setFocus();
  }

  onReceive(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (response) this.m_commands.get(method)?.(response);
  }

  onEnter(room: CTNode, again: boolean): void {
    this.m_screen.hideWait();
    this.m_people.setUsers(room.getNodes('users.user') ?? []);
    const missed = this.m_missed.splice(0);
    if (again) return;
    this.m_screen.m_text.clear();
    for (const message of room.getNodes('history.message') ?? []) this.addMessage(message);
    for (const notice of [...missed, ...takeLostLines(this.m_view, this.getChatId(), room)])
      this.m_screen.m_text.addMessageSystem(0, '', notice);
  }

  onRefuse(error: number): void {
    this.m_refused = true;
    this.m_screen.hideWait();
    this.m_people.clear();
    if (error > 0) this.m_screen.m_input.clearTextSend(); // a room that is silent may yet hear the line
    this.m_screen.m_text.clear();
    if (this.parent) this.tellRefusal(error);
    else this.m_untold = error; // a box would cover another tab, and lock a game there
  }

  private tellRefusal(error: number): void {
    this.m_untold = 0;
    const text = CELanguageConst.getLanguageStr(error > 0 ? 'LOBBY_CHAT_REFUSED' : 'LOBBY_ERROR_NO_ANSWER');
    showBox(this.m_view, {
      name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR,
      text: text.replace('{code}', String(error)),
      ok: CELanguageConst.LOBBY_WINDOW_CONNECT_REPIAT,
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
      onOk: () => this.enter(),
    });
  }

  addMessage(message: CTNode): void {
    const line = readLine(message);
    if (!line) return;
    const status = learnWriter(this.m_view.lobby().cacheUsers, line);
    const lidm = storeLine({ ...line, status });
    const block = this.m_view.getBlockParam(line.param, 'url');
    this.m_screen.m_text.addChatLine(lidm, { ...line, status }, block, this.m_view.getLocationText(block));
    this.castLine(this.isToMe(line) ? CVNavigatorChat.SELECT_SEND_MY : CVNavigatorChat.SELECT_SEND_MESSAGE);
  }

  /** A press in the row of a player. */
  onClickInfo(event: CTEvent<string>): void {
    const row = event.target instanceof CEUserElement ? event.target.getData() : null;
    if (!(row instanceof CTUserInfo)) return;
    if (event.context === CEUserElement.EID_AVATAR) this.m_screen.m_input.onSetMessageToPlayer(row.m_nick);
    else pressPlayer(this.m_view, event.context, row, this.m_screen.m_dialogs);
  }

  /** A press in the text: on a nick, on what was said, or on the link to a place. */
  onClickLink(event: CTEvent<string>): void {
    if (!event.context) return;
    if (event.type === CEMessageDiv.EVENT_CLICK_NICK) this.m_screen.m_input.onSetMessageToPlayer(event.context);
    else if (event.type === CEMessageDiv.EVENT_CLICK_TEXT) CElementsConst.showWinMessageInfo(event.context);
    else this.m_view.gotoLocationUrl(event.context);
  }

  onUpdateUser(event: CTEvent<string>): void {
    this.m_people.update(event.context);
  }

  private listenToScreen(): void {
    const { m_input, m_text, m_users } = this.m_screen;
    const user = this.m_view.lobby().user;
    this.listenTo(this.m_screen, CTEvent.EVENT_CLICK, this.onClickButton);
    this.listenTo(m_input, CElementsConst.EVENT_SEND_MESSAGE, this.onClickSend);
    for (const type of [CEMessageDiv.EVENT_CLICK_NICK, CEMessageDiv.EVENT_CLICK_TEXT, CTEvent.MOUSE_CLICK]) {
      this.listenTo(m_text, type, this.onClickLink);
    }
    this.listenTo(m_users, CTEvent.EVENT_CLICK, this.onClickInfo);
    if (user) this.listenTo(user.dispatcher, CTUserConst.EVENT_FB_LIST_UPDATE, () => m_users.updateFBList());
  }

  private onClickButton(event: CTEvent<string>): void {
    if (event.context === CVChatScreen.EID_EXIT) this.onClickExitChat();
    else this.onClickBtnChat(event.context);
  }

  /** Asks for the room before the player can do anything in it. */
  private enter(): void {
    this.subscribe();
    if (this.m_stay?.isAsked()) this.m_screen.showWait();
  }

  /** Asks for the current room, or for the common one when the player may not enter that. */
  private subscribe(): void {
    if (!this.isSetChat(this.m_room)) this.m_room = ROOM_COMMON;
    this.m_screen.setRoom(this.m_room);
    this.m_refused = false;
    this.m_stay?.enter(this.getChatId());
  }

  private restore(): void {
    const place = this.m_view.m_forms.take<TChatPlace>(this.getPid());
    if (!place) return;
    this.m_room = place.m_room;
    this.m_screen.m_input.setTextSend(place.m_line ?? '');
    this.m_view.m_forms.goOn(this);
  }

  private refuseClub(): void {
    if (!this.m_view.lobby().user?.isLogin) this.m_view.beginAuthorization();
    else showBox(this.m_view, { text: CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_MES_IN_CLUB) });
  }

  private saveRoom(): void {
    saveFields(this.m_view.lobby().getShared(), CVLobbyConst.NAME_LOBBY, { m_chat_id: this.m_room });
  }

  private isHere(node: CTNode): boolean {
    return node.getAttr('roomid') === this.getChatId();
  }

  private onMessage(command: CTNode): void {
    const [message, enter, leave] = ['message', 'enter', 'leave'].map((name) => childNode(command, name));
    if (message && this.isHere(message)) {
      settleLine(this.m_view, message);
      this.addMessage(message);
      this.m_people.showSpeaker(message.getAttr('uid'));
    }
    if (enter && this.isHere(enter)) this.m_people.enter(enter);
    if (leave && this.isHere(leave)) this.m_people.leave(leave);
  }

  /** The club numbers its messages, and may send one again. */
  private onSysMessage(command: CTNode): void {
    const message = childNode(command, 'message');
    const id = readInt(command, 'id');
    if (!message || id === this.m_sys) return;
    this.m_sys = id;
    const text = readClubMessage(message);
    if (!this.m_stay?.isIn()) this.m_missed.push(text);
    this.m_screen.m_text.addMessageSystem(0, '', text);
    this.castLine(CVNavigatorChat.SELECT_SEND_SYSTEM);
  }

  private onBan(command: CTNode): void {
    const uid = childNode(command, 'user')?.getAttr('uid');
    if (uid) this.m_screen.m_text.blockUserMess(CElementsConst.getAllLidmMessage(uid));
  }

  /** The line names the player as those do that are addressed to somebody. */
  private isToMe({ text }: TChatLine): boolean {
    const user = this.m_view.lobby().user;
    return !!user?.isLogin && user.m_nick !== '' && text.includes(` ${user.m_nick}:`);
  }

  /** The tab's mark is for the kinds that the player has chosen; a chat in view is heard in any case. */
  private castLine(kind: number): void {
    if (kind & this.m_select_types) this.eventCast(CElementsConst.EVENT_SELECTS_TAB, 0, kind);
    if (this.parent) playMessageSound();
  }
}
