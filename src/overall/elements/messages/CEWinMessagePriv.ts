import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { playMessageSound } from '../chat/messageSound';
import { CEComboList } from '../lists/CEComboList';
import { CEDialogWinOk } from '../windows/CEDialogWinOk';
import { CEChatPrivCont } from './CEChatPrivCont';
import { CEUserBlank } from './CEUserBlank';
import { CEUserElChat } from './CEUserElChat';

const PANE_TEMPLATE = 'eo_chat_cont_template';
/** A row further down may be out of sight, so a new line brings it up. */
const LAST_SEEN_ROW = 6;

/** A line that stands half written in a conversation. */
export interface THalfLine {
  readonly uid: string;
  readonly nick: string;
  readonly text: string;
}

/**
 * The private conversations, one for each partner; the open one is the top row. It only shows: its tab hears
 * `EVENT_SEND_PRIVAT_MESSAGE` with the open pane, and that pane's clicks.
 */
export class CEWinMessagePriv extends CEDialogWinOk {
  static readonly EID_GOTO_LINK = CEChatPrivCont.EID_GOTO_LINK;

  /** The signed-in player, under whose id the own lines are stored. */
  m_self_id = '';
  private readonly m_users = new Map<string, CEChatPrivCont>();
  private readonly m_list_users: CEComboList<CEUserElChat>;
  private readonly m_chat_base_div: HTMLElement;
  private readonly m_template_tab: HTMLElement;
  private m_cur_tab: CEChatPrivCont | null = null;

  constructor(display: HTMLElement | null) {
    super(display);
    const list = CVObject.getHtmlObj(this.getHtmlObject('eo_tools_priv_chat'), 'eo_list_users');
    const [base, template] = ['eo_chat_base_div', PANE_TEMPLATE].map((part) => this.getHtmlObject(part));
    if (!list || !base || !template) throw new Error('The private messages lack their list or their pane');
    this.m_list_users = new CEComboList(list);
    this.m_chat_base_div = base;
    this.m_template_tab = template;
    template.classList.remove(PANE_TEMPLATE);
    for (const part of [list, base]) CVObject.removeAllChildren(part);
    this.listenTo(this.m_list_users, CTEvent.EVENT_CLICK, this.onClickRow);
  }

  initPriv(): void {
    this.initOK();
    this.updateLanguage();
  }

  override onDestroy(): void {
    for (const part of [...this.m_users.values(), this.m_list_users]) part.destroy();
    this.m_users.clear();
    super.onDestroy();
  }

  override updateLanguage(): void {
    const [name, ok] = [CELanguageConst.LOBBY_PRIVATE_MESSAGE, CELanguageConst.LOBBY_WINDOW_BUTTON_OK];
    super.updateLanguage(CELanguageConst.getLanguageStr(name), CELanguageConst.getLanguageStr(ok));
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.m_list_users.updateLanguage();
    for (const pane of this.m_users.values()) pane.updateLanguage();
  }

  isShown(): boolean {
    return CVObject.isTreeDocument(this.m_display);
  }

  /** Opens the conversation with a player, whose record it keeps. */
  addUserTab(user: CTUserInfo): void {
    const pane = this.m_users.get(user.m_id) ?? this.addPane(user.m_id);
    this.showPartner(pane, user);
    if (this.isUpdateAvatar(user.m_id)) this.addRow(user, -1);
    if (pane !== this.m_cur_tab) this.activate(this.m_list_users.getItemIndEid(user.m_id));
  }

  /** A partner's line. `url` and `turl`: the place that it names, and how that reads. */
  addMessageFrom(
    lidm: number,
    uid: string,
    nick: string,
    message: string,
    color: number,
    status: string,
    url = '',
    turl = '',
    black = false,
    timestr: string | null = null,
  ): void {
    const pane = this.m_users.get(uid) ?? this.addPane(uid);
    const user = pane.getData();
    const isSame = user.m_id === uid && user.m_nick === nick && user.m_status === status;
    Object.assign(user, { m_id: uid, m_nick: nick, m_color: color, m_status: status });
    if (!isSame) this.showPartner(pane, user); // each drawing fetches a photo anew
    if (black) return;
    if (this.isUpdateAvatar(uid)) this.addRow(user, 1);
    this.countLine(uid);
    const time = timestr ?? CElementsConst.getLocalTime(true);
    pane.m_text_message.addMessage(lidm, nick, ...getColors(status, color), message, url, turl, time);
  }

  /** An own line to the partner `uid`; nick, colour and status are the player's. */
  addMessageTo(uid: string, nick: string, message: string, color: number, status: string, url = '', turl = ''): void {
    const pane = this.m_users.get(uid);
    if (!pane) return;
    const lidm = CElementsConst.addGlobalMessage(this.m_self_id, url, message, nick, color, status);
    const time = CElementsConst.getLocalTime(true);
    pane.m_text_message.addMessage(lidm, nick, ...getColors(status, color), message, url, turl, time);
    pane.setMaxScroll();
    this.playLine(pane);
  }

  /** A notice in a conversation: without a text, that a line has not arrived. */
  addMessageBad(uid: string, text: string | null = null): void {
    const pane = this.m_users.get(uid);
    if (!pane) return;
    const notice = text ?? CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_PRIVATE_MESSAGE_BAD_SEND);
    pane.m_text_message.addMessageSystem(0, '', notice);
    this.playLine(pane);
  }

  getHalfLines(): THalfLine[] {
    const lines = [...this.m_users].map(([uid, pane]) => {
      return { uid, nick: pane.getData().m_nick, text: pane.m_input_chat.getTextSend() };
    });
    return lines.filter(({ text }) => text !== '');
  }

  setHalfLine({ uid, text }: THalfLine): void {
    this.m_users.get(uid)?.m_input_chat.setTextSend(text);
  }

  blockUserMess(uid: string, lidms: readonly number[]): void {
    this.m_users.get(uid)?.m_text_message.blockUserMess(lidms);
  }

  updateDataUser({ m_id, m_nick, m_avatar }: CTUserInfo, avatar = true): void {
    this.changePartner(m_id, avatar ? { m_nick, m_avatar } : { m_nick });
  }

  updateAvatarUser({ m_id, m_nick, m_avatar, m_things }: CTUserInfo): void {
    this.changePartner(m_id, { m_nick, m_avatar, m_things });
  }

  updateFBList(): void {
    for (const pane of this.m_users.values()) pane.m_user.updateFB();
    for (const row of this.m_list_users.getListElements()) row.updateFB();
  }

  /** The list has no row for that player. */
  isUpdateAvatar(uid: string): boolean {
    return this.m_list_users.getItemIndEid(uid) < 0;
  }

  /** The open conversation has been read; with `isdoc` only when the window is shown. */
  updateMetka(isdoc = true): void {
    if (!isdoc || this.isShown()) this.m_list_users.getSelect()?.clearMetka();
  }

  updateScrool(): void {
    this.m_cur_tab?.setMaxScroll();
  }

  /** The player reads that partner's lines as they come, or has others of theirs to read. */
  isFollowed(uid: string): boolean {
    const row = this.m_list_users.getItemEid(uid);
    return !!row && (row.getUnread() > 0 || (this.isShown() && row === this.m_list_users.getSelect()));
  }

  /** Of one partner, or of all. */
  getUnread(uid = ''): number {
    const rows = this.m_list_users.getListElements().filter((row) => !uid || row.getEid() === uid);
    return rows.reduce((sum, row) => sum + row.getUnread(), 0);
  }

  /** Not on a touch device, where the keyboard would cover what there is to read. */
  setFocus(): void {
    if (!CTBaseConst.isMobilDevice()) this.m_cur_tab?.m_input_chat.setFocus();
  }

  private addPane(uid: string): CEChatPrivCont {
    const pane = new CEChatPrivCont(this.m_template_tab.cloneNode(true) as HTMLElement);
    pane.updateLanguage();
    pane.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickPane));
    pane.addEventListener(CElementsConst.EVENT_SEND_MESSAGE, CTEvent.CBind(this, this.onSend));
    this.m_users.set(uid, pane);
    return pane;
  }

  /** A position that the list does not have is its end. */
  private addRow(user: CTUserInfo, position: number): void {
    const list = this.m_list_users;
    const row = list.getNewElement() ?? new CEUserElChat(list.getTemplateEl() as HTMLElement);
    row.updateLanguageEl();
    row.setObj(user);
    list.insertItemElAppend(row, position, user.m_id, user);
  }

  private moveRow(from: number, to: number): void {
    const row = this.m_list_users.getItem(from);
    if (!row) return;
    this.m_list_users.deleteItemInd(from, false);
    this.m_list_users.insertItemElAppend(row, to, row.getEid(), row.getData());
  }

  private showPartner(pane: CEChatPrivCont, user: CTUserInfo): void {
    pane.setUserData(user);
    this.m_list_users.getItemEid(user.m_id)?.setObj(user);
  }

  private changePartner(uid: string, fields: Partial<CTUserInfo>): void {
    const pane = this.m_users.get(uid);
    if (pane) this.showPartner(pane, Object.assign(pane.getData(), fields));
  }

  /** A hidden window will open with the newest conversation; a shown one stays with the one that is being read. */
  private countLine(uid: string): void {
    const list = this.m_list_users;
    const index = list.getItemIndEid(uid);
    const row = list.getItem(index);
    if (!this.isShown()) this.activate(index);
    else if (row === list.getSelect()) return;
    else if (index > LAST_SEEN_ROW) this.moveRow(index, 1);
    row?.addMetka();
  }

  private activate(index: number): void {
    const row = this.m_list_users.getItem(index);
    this.m_cur_tab?.removeParentChild();
    this.m_cur_tab = (row && this.m_users.get(String(row.getEid()))) ?? null;
    if (!this.m_cur_tab) return;
    CVObject.appendChildLUL(this.m_chat_base_div, this.m_cur_tab.display());
    if (index > 0) this.moveRow(index, 0);
    this.m_list_users.selectInd(0);
    if (!this.isShown()) return;
    this.updateMetka();
    this.m_list_users.display()?.scrollTo(0, 0);
    this.updateScrool();
  }

  private playLine(pane: CEChatPrivCont): void {
    if (pane === this.m_cur_tab && this.isShown()) playMessageSound();
  }

  private closePane(pane: CEChatPrivCont): void {
    const uid = pane.getData().m_id;
    this.m_list_users.deleteItemEid(uid);
    this.activate(0);
    this.m_users.delete(uid);
    pane.destroy();
    this.setFocus();
  }

  private onClickRow(event: CTEvent<string>): void {
    const index = this.m_list_users.getItemIndEid(event.context);
    if (index < 0) return;
    this.activate(index);
    this.setFocus();
  }

  private onClickPane(event: CTEvent<string>): void {
    const isClose = event.context === CEUserBlank.EID_CLOSE;
    if (isClose && this.m_cur_tab) this.closePane(this.m_cur_tab);
    if (!isClose || this.m_list_users.isEmpty()) this.dispatchEvent(event);
  }

  private onSend(): void {
    if (!this.m_cur_tab?.m_input_chat.getTextSend()) return;
    this.eventCast(CElementsConst.EVENT_SEND_PRIVAT_MESSAGE, 0, this.m_cur_tab);
  }
}

/** Of the nick and of the text. */
function getColors(status: string, color: number): [number, number] {
  return [CTUserInfo.getColorNick(status, color), CTUserInfo.getColorText(status, color)];
}
