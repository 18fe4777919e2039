import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CEChatInput } from '../chat/CEChatInput';
import { CEMessageDiv } from '../chat/CEMessageDiv';
import { CETextSmail } from '../chat/CETextSmail';
import { playMessageSound } from '../chat/messageSound';
import { CEUserElement } from '../people/CEUserElement';
import { CVToolsListUsers } from '../people/CVToolsListUsers';

/**
 * The panel beside a running game: also the chat of the table, and the way to the other tables of the room. Its owner
 * keeps it for every stay at a table, brings the lines and sends what the player writes.
 */
export class CEGameTools extends CVToolsListUsers {
  override m_max_width = 1050;

  protected m_text: CETextSmail | null = null;
  m_input_chat: CEChatInput | null = null;

  protected override initTools(): void {
    super.initTools();
    for (const part of [this.m_b_chat?.display(), this.m_b_win_div]) CVObject.setVisibleD(part, true);
    const icon = this.m_b_chat?.getIcon()?.cloneNode(true);
    if (icon instanceof Element) this.m_b_open?.changeIcon(icon);
    const input = CVObject.getHtmlObj(this.m_chat_div, 'eo_chat_input');
    this.m_text = this.createText(this.m_chat_div);
    this.m_input_chat = input && new CEChatInput(input);
    this.m_input_chat?.addEventListener(CElementsConst.EVENT_SEND_MESSAGE, CTEvent.CBind(this, this.onSend));
  }

  override onDestroy(): void {
    this.clearTools();
    super.onDestroy();
  }

  /** Takes the way to the other tables away. */
  setLockTablse(lock: boolean): void {
    CVObject.setVisibleD(this.m_b_win_tables?.display(), !lock);
  }

  /** Without nick and status it is a line of the club. `lidm`: number in the message store, or 0. */
  addText(
    lidm: number,
    nick: string,
    str: string,
    status: string,
    color: number,
    _italic = false,
    _under = false,
  ): void {
    this.m_text?.addChatLine(lidm, { nick, status, color, text: str });
    this.markLine();
    const isShown = this.m_cur_tab === CVToolsListUsers.EID_GAME_CHAT && CVObject.isTreeDocument(this.m_chat_div);
    if (isShown) playMessageSound();
  }

  visibleChat(show: boolean): void {
    this.setTab(show ? CVToolsListUsers.EID_GAME_CHAT : CVToolsListUsers.EID_TABLE_INFO);
  }

  getTextSend(): string {
    return this.m_input_chat?.getTextSend() ?? '';
  }

  clearTextSend(): void {
    this.m_input_chat?.clearTextSend();
  }

  clearText(): void {
    this.m_text?.clear();
    this.m_b_open?.display()?.classList.remove('cl_unread');
  }

  /** Makes the panel ready for another stay. */
  clearGame(): void {
    this.clearTools();
    this.onResize();
  }

  clearTools(): void {
    this.clearList();
    this.clearText();
    this.clearTextSend();
  }

  addEl(user: CTUserInfo, play: boolean, selfid = ''): void {
    const list = play ? this.m_list_plays : this.m_list_views;
    list?.addEl(user, selfid);
    this.showHeaderViews();
  }

  delEl(uid: string, selfid = ''): void {
    this.m_list_plays?.delEl(uid, selfid);
    this.m_list_views?.delEl(uid, selfid);
    this.showHeaderViews();
  }

  /** Covers the lines with these numbers. */
  blockUserMess(lidms: readonly number[]): void {
    this.m_text?.blockUserMess(lidms);
  }

  onSetMessageToPlayer(nick: string): void {
    this.m_input_chat?.onSetMessageToPlayer(nick);
  }

  /** The games tab is shown again. */
  onActiveWindow(): void {
    this.m_text?.setMaxScroll();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_b_chat?.setTitle(CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_GAME_TOOLS_CHAT));
    this.m_input_chat?.updateLanguage();
  }

  override setTab(id: string): void {
    super.setTab(id);
    if (id !== CVToolsListUsers.EID_GAME_CHAT) return;
    this.showTab(this.m_b_chat, [this.m_div_users, this.m_chat_div]);
    this.m_text?.setMaxScroll();
  }

  override updateAutoSetTab(_clear = true): void {
    // beside a game only the player changes the tab
  }

  override buttonOpen(): void {
    super.buttonOpen();
    this.m_b_open?.display()?.classList.remove('cl_unread');
    CVObject.setVisibleD(this.m_b_chat?.display(), true);
  }

  override buttonClose(): void {
    super.buttonClose();
    CVObject.setVisibleD(this.m_b_chat?.display(), false);
  }

  override onClickButton(event: CTEvent<string>): void {
    if (event.context === CVToolsListUsers.EID_WIN_TABLES) this.eventCast(CElementsConst.EVENT_CLICK_SHOW_TABLES);
    else super.onClickButton(event);
  }

  override onClickList(event: CTEvent<string>): void {
    const user = event.target instanceof CEUserElement ? event.target.getData() : null;
    const isChat = this.m_cur_tab === CVToolsListUsers.EID_GAME_CHAT;
    const isAddress = isChat && event.context === CEUserElement.EID_AVATAR && user instanceof CTUserInfo;
    if (isAddress) this.onSetMessageToPlayer(user.m_nick);
    else super.onClickList(event);
  }

  protected override getParts(): (CVObject | null)[] {
    return [...super.getParts(), this.m_text, this.m_input_chat];
  }

  /** The lines of a chat block. */
  protected createText(block: Element | null): CETextSmail {
    const text = new CETextSmail(CVObject.getHtmlObj(block, 'eo_chat_text'));
    this.listenTo(text, CEMessageDiv.EVENT_CLICK_NICK, this.onClickTextNick);
    this.listenTo(text, CEMessageDiv.EVENT_CLICK_TEXT, this.onClickText);
    return text;
  }

  /** The button of the folded panel tells that something was said. */
  protected markLine(): void {
    if (this.m_state === CVToolsListUsers.STATE_MIN) this.m_b_open?.display()?.classList.add('cl_unread');
  }

  protected onSend(): void {
    this.eventCast(CElementsConst.EVENT_SEND_MESSAGE);
  }

  private onClickTextNick(event: CTEvent<string>): void {
    this.onSetMessageToPlayer(event.context);
  }

  private onClickText(event: CTEvent<string>): void {
    CElementsConst.showWinMessageInfo(event.context);
  }
}
