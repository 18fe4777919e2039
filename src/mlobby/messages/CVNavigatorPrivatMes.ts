import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEChatPrivCont, type TLinkTarget } from '../../overall/elements/messages/CEChatPrivCont';
import { CEUserBlank } from '../../overall/elements/messages/CEUserBlank';
import { CEWinMessagePriv, type THalfLine } from '../../overall/elements/messages/CEWinMessagePriv';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CTSession } from '../../overall/struct/CTSession';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CVNavigatorWinTab } from '../CVNavigatorWinTab';
import { takeLine } from '../chat/chatLines';
import { pressPlayer } from '../chat/pressPlayer';
import { showBox } from '../lobbyWindows';
import { CTPartners } from './CTPartners';
import { MARKER_NOTICES, type TPrivateLine } from './privateLines';

/** The tab of the private messages. It sends the player's lines, and shows those that the lobby's inbox lets in. */
export class CVNavigatorPrivatMes extends CVNavigatorWinTab {
  private m_view!: CVLobby;
  private m_win!: CEWinMessagePriv;
  private m_partners!: CTPartners;
  private m_requests: CTRequests | null = null;
  /** Lines of which the club has not said yet whether they arrived. */
  private readonly m_unanswered = new Set<CTNode>();
  /** The player has not closed the window since it was last shown. */
  private m_is_open = false;

  constructor() {
    super(CVLobbyConst.PID_TAB_PRIVATE_MES);
  }

  /** Takes over the conversations of a lost session, and the lines that came before the tab. */
  initPrivMes(display: HTMLElement, lobby: CVLobby, session: CTSession): boolean {
    const { user } = lobby.lobby();
    const handler = session.handler('/chat/');
    this.m_view = lobby;
    this.m_win = lobby.m_inbox.takeWindow() ?? createWindow(lobby);
    this.m_win.m_self_id = user?.m_id ?? '';
    this.m_requests = handler && new CTRequests(handler);
    this.m_partners = new CTPartners(this.m_win, lobby.lobby(), session.handler('/user/'));
    if (!this.init(display, lobby, this.m_win)) return false;
    if (!CTBaseConst.isReSizeRem()) this.m_win.unSetFullScreenWin();
    this.listenTo(this.m_win, CElementsConst.EVENT_SEND_PRIVAT_MESSAGE, this.onSend);
    this.listenTo(this.m_win, CTEvent.EVENT_CLICK, this.onClick);
    this.listenTo(this.m_win, CElementsConst.EVENT_OK, this.hideWindow);
    if (user) this.listenTo(user.dispatcher, CTUserConst.EVENT_FB_LIST_UPDATE, this.updateFBList);
    CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    this.updateLanguage();
    this.updateFBList();
    this.keepHalfLines();
    for (const line of lobby.m_inbox.takeWaiting()) this.showLine(line);
    return true;
  }

  /** The window goes to the inbox, for the next session's tab. */
  override onDestroy(): void {
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    this.m_requests?.destroy();
    this.m_partners.destroy();
    for (const message of [...this.m_unanswered]) this.onAnswer(message, CTRequests.ERROR_SILENCE, null);
    this.m_win.removeParentChild();
    this.m_win.listenersClear();
    this.m_view.m_inbox.keepWindow(this.m_win, this.m_is_open);
    this.m_dialog = null;
    super.onDestroy();
  }

  /** The conversation is chosen before the window shows, so that the one that was open before stays unread. */
  showWindowClick(uid: string, nick: string): void {
    if (!this.m_view.lobby().user?.isLogin) this.m_view.beginAuthorization();
    else {
      // a profile would cover the conversation, or go on locking the table beneath it
      this.m_view.closeProfile(this.m_view.layerModal());
      this.m_partners.open(uid, nick);
      this.setScreen(CTBaseConst.isReSizeRem());
    }
  }

  isFollowed(uid: string): boolean {
    return this.m_win.isFollowed(uid);
  }

  getUnread(uid: string): number {
    return this.m_win.getUnread(uid);
  }

  showStackMessage(stack: readonly TPrivateLine[]): void {
    for (const line of stack) {
      this.showLine(line);
      if (!line.m_black) this.castAction();
    }
  }

  /** Reads the club's answer to a private line; false when it names nobody who has not got it. */
  showUndelivered(answer: CTNode | null): boolean {
    const uids = (answer && childNode(answer, 'result'))?.getAttr('resbad').split(',').filter(Boolean) ?? [];
    for (const uid of uids) this.showNotice(uid, CELanguageConst.LOBBY_PRIVATE_MESSAGE_BAD_SEND);
    return uids.length > 0;
  }

  /** Covers what a banned player has written. */
  blockUser(uid: string): void {
    this.m_win.blockUserMess(uid, CElementsConst.getAllLidmMessage(uid));
  }

  updateFBList(): void {
    this.m_win.updateFBList();
  }

  override onWinScreen(event: CTEvent<boolean>): void {
    super.onWinScreen(event);
    this.m_is_open = true;
    this.m_win.updateMetka();
    this.m_win.updateScrool();
    this.m_win.setFocus();
  }

  override onWinScreenMin(): void {
    super.onWinScreenMin();
    this.m_view.m_inbox.markTab(this.m_win.getUnread());
  }

  /** Another tab takes the place of this one, whose button goes on counting what is unread. */
  override removeParentChild(): boolean {
    const isLeft = this.m_win.isShown() && this.m_view.m_user_tools?.getTabElement(this.getPid());
    if (isLeft) this.m_view.m_inbox.markTab(this.m_win.getUnread());
    return super.removeParentChild();
  }

  override hideWindow(): void {
    this.m_is_open = false;
    super.hideWindow();
  }

  /** After a lost connection the conversations have them already; a page that the browser has dropped took both along. */
  private keepHalfLines(): void {
    const { m_forms } = this.m_view;
    const id = this.getPid();
    for (const line of m_forms.take<THalfLine[]>(id) ?? []) {
      if (!this.m_win.isUpdateAvatar(line.uid)) continue;
      this.m_partners.open(line.uid, line.nick);
      this.m_win.setHalfLine(line);
    }
    const getTyped = (): THalfLine[] | null => {
      const lines = this.m_win.getHalfLines();
      return lines.length > 0 ? lines : null;
    };
    m_forms.watch(this, { id, getTyped, isPlain: true });
  }

  private showLine(line: TPrivateLine): void {
    const { m_uid, m_nick, m_text, m_color, m_status, m_param, m_black, m_timestr } = line;
    const notice = MARKER_NOTICES.get(m_param);
    if (notice) {
      this.m_win.addMessageBad(m_uid, CELanguageConst.getLanguageStr(notice));
      return;
    }
    const isNew = this.m_win.isUpdateAvatar(m_uid);
    const url = this.m_view.getBlockParam(m_param, 'url');
    const turl = this.m_view.getLocationText(url);
    const lidm = CElementsConst.addGlobalMessage(m_uid, m_param, m_text, m_nick, m_color, m_status);
    this.m_win.addMessageFrom(lidm, m_uid, m_nick, m_text, m_color, m_status, url, turl, m_black, m_timestr);
    this.m_partners.updateAvatar(m_uid, isNew);
  }

  private showNotice(uid: string, key: string): void {
    this.m_win.addMessageBad(uid, CELanguageConst.getLanguageStr(key));
    if (!this.m_win.isUpdateAvatar(uid)) this.castAction();
  }

  private castAction(): void {
    if (!this.m_win.isShown()) this.dispatchEvent(new CTEvent(CTEvent.EVENT_ACTION, 0, this.getPid(), null, this));
  }

  /** True when a tournament or the game at hand forbids writing to that player, which the player is told. */
  private tellBlock(uid: string): boolean {
    const isTurnir = !CElementsConst.isVisibleMessChat(uid);
    if (!isTurnir && !CElementsConst.isBlockMessGame(uid)) return false;
    const { LOBBY_MESSAGE_BLOCK_CHAT_INFO: turnir, LOBBY_MESSAGE_BLOCK_GAME_INFO: game } = CELanguageConst;
    showBox(this.m_view, { text: CELanguageConst.getLanguageStr(isTurnir ? turnir : game) });
    return true;
  }

  private onSend({ context: pane }: CTEvent<CEChatPrivCont>): void {
    const { m_input_chat: input } = pane;
    const uid = pane.getData().m_id;
    const user = this.m_view.lobby().user;
    const text = takeLine(this.m_view, () => (this.tellBlock(uid) ? '' : input.getTextSend()));
    if (!text || !user) return;
    const url = input.getTextSend().includes(CElementsConst.CHAT_URL_CONST) ? this.m_view.getLocationUrl() : '';
    const message = requestNode('message', { ...(url && { param: url }), uid, mult: 0, text });
    const line = CElementsConst.decodeChatMessage(text);
    input.clearTextSend();
    input.setFocus();
    this.m_win.addMessageTo(uid, user.m_nick, line, user.m_color, user.m_status, url, this.m_view.getLocationText(url));
    this.m_unanswered.add(message);
    this.m_requests?.send(CNConst.METHOD_CHAT_MESSAGE, message, this.onAnswer.bind(this, message));
  }

  private onAnswer(message: CTNode, error: number, answer: CTNode | null): void {
    this.m_unanswered.delete(message);
    if (this.showUndelivered(answer) || !error) return;
    const isSilence = error === CTRequests.ERROR_SILENCE;
    const key = isSilence ? 'PRIVATE_NO_ANSWER' : CELanguageConst.LOBBY_PRIVATE_MESSAGE_BAD_SEND;
    this.showNotice(message.getAttr('uid'), key);
  }

  private onClick({ context: eid, target }: CTEvent<string>): void {
    if (eid === CEWinMessagePriv.EID_GOTO_LINK) this.followLink((target as TLinkTarget).m_url);
    else if (eid === CEUserBlank.EID_CLOSE) this.hideWindow();
    else if (target instanceof CEChatPrivCont) pressPlayer(this.m_view, eid, target.getData());
  }

  /** A floating window would lock the place that the link leads to. */
  private followLink(url: string): void {
    this.m_view.gotoLocationUrl(url, () => {
      if (!this.m_win.isFullScreenWin()) this.onWinScreenMin();
    });
  }

  private onUpdateUser(event: CTEvent<string>): void {
    this.m_partners.updateNick(event.context);
  }
}

function createWindow(view: CVLobby): CEWinMessagePriv {
  const win = new CEWinMessagePriv(view.load('vm_dialog_win_private_chat'));
  win.initPriv();
  return win;
}
