import { CTBaseConst } from '../../base/CTBaseConst';
import { sortChatUsers } from '../../mlobby/chat/sortChatUsers';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEChatInput } from '../../overall/elements/chat/CEChatInput';
import type { CETextSmail } from '../../overall/elements/chat/CETextSmail';
import { Button } from '../../overall/elements/controls/Button';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CELongUsers } from '../../overall/elements/people/CELongUsers';
import { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import type { IToolsLobby } from '../../overall/elements/tables/IToolsLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CVObject } from '../../visuals/CVObject';

/**
 * The panel of a tournament: its chat with the watchers, what there is to know about it and about the chosen table,
 * and at a table the chat of that table. The context of "event_send_message" is true for the tournament's chat.
 */
export class CETurGameTools extends CEGameTools {
  /** The player wants to read the conditions of the tournament's games. */
  static readonly EVENT_CLICK_GAME_INFO = 'event_click_game_info';
  static readonly EID_TURNIR_CHAT = 'turnir_chat';
  static readonly EID_TURNIR_INFO = 'turnir_info';

  /** The player is at a table, to play or to watch. */
  private m_in_game = false;
  private m_b_chat_tur: CHIconLabel | null = null;
  private m_conv_tur_data: HTMLElement | null = null;
  private m_conv_b_info: Button | null = null;
  private m_tur_views_div: HTMLElement | null = null;
  private m_tur_header_views: CHIconLabel | null = null;
  private m_tur_list_views: CELongUsers | null = null;
  private m_tur_chat_div: HTMLElement | null = null;
  private m_text_tur: CETextSmail | null = null;
  m_input_chat_tur: CEChatInput | null = null;

  override createTools(root: Element | null, lobby: IToolsLobby | null, isSize?: (() => boolean) | null): boolean {
    if (!super.createTools(root, lobby, isSize)) return false;
    this.setTab(CETurGameTools.EID_TURNIR_INFO);
    return true;
  }

  protected override initTools(): void {
    super.initTools();
    this.m_b_chat_tur = this.createTabButton('eo_tur_chat', CETurGameTools.EID_TURNIR_CHAT);
    this.m_b_info = this.createTabButton('eo_tur_info', CETurGameTools.EID_TURNIR_INFO);
    // here the block tells of the tournament, whatever table is chosen
    this.m_conv_tur_data = this.m_conv_data;
    this.m_conv_data = null;
    this.m_conv_b_info = Button.newButton(CVObject.getHtmlObj(this.m_div_conv, 'eo_game_conv'));
    this.m_conv_b_info?.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, this.onClickGameInfo));
    this.initWatchers();
    this.initChat();
  }

  /** `markup` is made of the client's own texts. */
  setParamTurnir(markup: string): void {
    if (this.m_conv_tur_data) this.m_conv_tur_data.innerHTML = markup;
  }

  setInTurnir(markup: string): void {
    this.setParamTurnir(markup);
    this.setOutGame();
    this.clearTextTur();
    this.clearTextTurSend();
    this.setTab(CETurGameTools.EID_TURNIR_CHAT);
  }

  setInGame(): void {
    this.uncoverPage(); // the game may begin while the player is reading or writing here
    this.setGame(true);
    this.setTab(CETurGameTools.EID_GAME_CHAT);
  }

  setOutGame(): void {
    this.setGame(false);
    if (this.m_cur_tab === CETurGameTools.EID_GAME_CHAT) this.setTab(CETurGameTools.EID_TURNIR_CHAT);
  }

  /** Those who watch the tournament; the owner keeps its rows. */
  getListTurViews(): CELongUsers | null {
    return this.m_tur_list_views;
  }

  /** A line of the tournament's chat, or else of the table's. `url`: the place that the line links to. */
  addMessage(lidm: number, turnir: boolean, user: CTUserInfo | null, text: string, url = '', link_text = ''): void {
    if (!user) return;
    const line = { nick: user.m_nick, status: user.m_status, color: user.m_color, text };
    (turnir ? this.m_text_tur : this.m_text)?.addChatLine(lidm, line, url, link_text);
    this.markLine();
  }

  getTextTurSend(): string {
    return this.m_input_chat_tur?.getTextSend() ?? '';
  }

  clearTextTurSend(): void {
    this.m_input_chat_tur?.clearTextSend();
  }

  clearTextTur(): void {
    this.m_text_tur?.clear();
  }

  override clearTools(): void {
    super.clearTools();
    this.clearTextTur();
    this.clearTextTurSend();
    this.m_tur_list_views?.setUsers(new Map());
  }

  override blockUserMess(lidms: readonly number[]): void {
    super.blockUserMess(lidms);
    this.m_text_tur?.blockUserMess(lidms);
  }

  /** Addresses the line of the chat that is shown, if one is. */
  override onSetMessageToPlayer(nick: string): void {
    const isTurnir = this.m_cur_tab === CETurGameTools.EID_TURNIR_CHAT;
    if (!isTurnir && this.m_cur_tab !== CETurGameTools.EID_GAME_CHAT) return;
    const input = isTurnir ? this.m_input_chat_tur : this.m_input_chat;
    const isFolded = this.m_state === CETurGameTools.STATE_MIN;
    this.setStateOpen(); // first: what is hidden takes no focus
    if (isFolded) input?.setFocus();
    input?.onSetMessageToPlayer(nick);
  }

  override onActiveWindow(): void {
    super.onActiveWindow();
    this.m_text_tur?.setMaxScroll();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    const getText = CELanguageTurnir.getLanguageStr;
    this.m_b_chat_tur?.setTitle(getText(CELanguageTurnir.TUR_NAME_CHAT_TURNIR));
    this.m_b_info?.setTitle(getText(CELanguageTurnir.TUR_TITLE_PARAMETRS));
    if (this.m_conv_b_info) this.m_conv_b_info.label = getText(CELanguageTurnir.TUR_TITLE_GAME_OPTIONS);
    this.m_tur_header_views?.setText(getText(CELanguageTurnir.TUR_NAME_LIST_SEES));
    this.m_tur_list_views?.updateLanguage();
    this.m_input_chat_tur?.updateLanguage();
  }

  override updateFBList(): void {
    super.updateFBList();
    this.m_tur_list_views?.updateFBList();
  }

  /** Takes only the ids of its own three tabs. */
  override setTab(id: string): void {
    const isChat = id === CETurGameTools.EID_TURNIR_CHAT;
    if (isChat) this.showTab(this.m_b_chat_tur, []);
    else if (id === CETurGameTools.EID_TURNIR_INFO) this.showTab(this.m_b_info, [this.m_div_users, this.m_div_conv]);
    else if (id === CETurGameTools.EID_GAME_CHAT && this.m_in_game) super.setTab(id);
    else return;
    this.m_cur_tab = id;
    for (const block of [this.m_tur_views_div, this.m_tur_chat_div]) CVObject.setVisibleD(block, isChat);
  }

  /** Away from a table the people of a chosen table come to the fore, and without them the chat. */
  override updateAutoSetTab(clear = true): void {
    if (!this.m_auto_tab || this.m_in_game) return;
    this.setTab(clear ? CETurGameTools.EID_TURNIR_CHAT : CETurGameTools.EID_TURNIR_INFO);
  }

  override buttonOpen(): void {
    super.buttonOpen();
    CVObject.setVisibleD(this.m_b_chat_tur?.display(), true);
    CVObject.setVisibleD(this.m_b_chat?.display(), this.m_in_game);
  }

  override buttonClose(): void {
    super.buttonClose();
    CVObject.setVisibleD(this.m_b_chat_tur?.display(), false);
  }

  protected override getTabButtons(): (CHIconLabel | null)[] {
    return [...super.getTabButtons(), this.m_b_chat_tur];
  }

  protected override getParts(): (CVObject | null)[] {
    const watchers = [this.m_tur_header_views, this.m_tur_list_views];
    return [this.m_conv_b_info, ...watchers, this.m_input_chat_tur, this.m_text_tur, ...super.getParts()];
  }

  protected override onSend(): void {
    this.eventCast(CElementsConst.EVENT_SEND_MESSAGE, 0, false);
  }

  /** Unlike the other buttons, it leaves the panel free to choose its tab. */
  private createTabButton(className: string, eid: string): CHIconLabel | null {
    const button = CHIconLabel.newCHIconLabel(this.getHtmlObject(className), eid);
    if (button) this.listenTo(button, CTEvent.EVENT_CLICK, () => this.setTab(eid));
    return button;
  }

  private initWatchers(): void {
    this.m_tur_views_div = this.getHtmlObject('eo_tur_list_views');
    this.m_tur_header_views = CHIconLabel.newCHIconLabel(CVObject.getHtmlObj(this.m_tur_views_div, 'eo_header_view'));
    const rows = CVObject.getHtmlObj(this.m_tur_views_div, 'eo_list_view');
    const row = CTBaseConst.getTemplateHTMLs('vm_lib_template_user_el');
    if (!rows || !row) return;
    CVObject.removeAllChildren(rows);
    this.m_tur_list_views = new CELongUsers(rows, row, sortChatUsers);
    this.listenTo(this.m_tur_list_views, CTEvent.EVENT_CLICK, this.onClickList);
  }

  private initChat(): void {
    this.m_tur_chat_div = this.getHtmlObject('eo_chat_turnir');
    this.m_text_tur = this.createText(this.m_tur_chat_div);
    this.listenTo(this.m_text_tur, CTEvent.MOUSE_CLICK, this.onClickLink);
    const input = CVObject.getHtmlObj(this.m_tur_chat_div, 'eo_chat_input');
    this.m_input_chat_tur = input && new CEChatInput(input);
    this.m_input_chat_tur?.addEventListener(CElementsConst.EVENT_SEND_MESSAGE, CTEvent.CBind(this, this.onSendTur));
  }

  private setGame(inGame: boolean): void {
    this.m_in_game = inGame;
    this.clearText();
    this.clearTextSend();
    CVObject.setVisibleD(this.m_b_chat?.display(), inGame && this.m_state !== CETurGameTools.STATE_MIN);
  }

  private onSendTur(): void {
    this.eventCast(CElementsConst.EVENT_SEND_MESSAGE, 0, true);
  }

  private onClickLink(event: CTEvent<string>): void {
    this.eventCast(CElementsConst.EVENT_CLICK_PLAGIN, 0, event.context);
  }

  private onClickGameInfo(): void {
    this.eventCast(CETurGameTools.EVENT_CLICK_GAME_INFO);
  }
}
