import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { passFocus } from '../../../visuals/passFocus';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CHIconLabel } from '../controls/CHIconLabel';
import type { IToolsLobby } from '../tables/IToolsLobby';
import { CEListUsers } from './CEListUsers';
import { CEUserElement } from './CEUserElement';
import { CVNavigatorTopDay } from './CVNavigatorTopDay';
import { USER_EVENTS } from './userEvents';

/**
 * The panel beside the tables of a room: who is at the chosen table and what they have agreed on, or the best players
 * of the day. Where there is no room for it, it folds to a strip and opens over the page. "resize" tells its owner that
 * its width has changed.
 */
export class CVToolsListUsers extends CVObject {
  static readonly STATE_NORMAL = 0;
  /** Folded. */
  static readonly STATE_MIN = 1;
  /** Open over the page. */
  static readonly STATE_MAX = 2;

  static readonly EID_CLOSE = 'close';
  static readonly EID_OPEN = 'open';
  static readonly EID_TOP_DAY = 'top_day';
  static readonly EID_TABLE_INFO = 'table_info';
  static readonly EID_GAME_CHAT = 'game_chat';
  static readonly EID_WIN_TABLES = 'win_tables';

  m_state: number = CVToolsListUsers.STATE_NORMAL;
  m_cur_tab: string = CVToolsListUsers.EID_TOP_DAY;
  /** The player has folded the panel, so it stays folded on a page of any width. */
  m_fset_close = false;
  /** The panel may choose its tab by itself. */
  m_auto_tab = true;
  /** Width of the page above which the panel stays open, in pixels at the usual size of letters. */
  m_max_width = 900;

  protected m_lobby: IToolsLobby | null = null;
  private m_funIsSize: (() => boolean) | null = null;
  protected m_window_tools: HTMLElement | null = null;
  protected m_tools_layer_top: HTMLElement | null = null;
  protected m_tools_layer_top_div: HTMLElement | null = null;
  protected m_tabs_div: HTMLElement | null = null;
  protected m_div_users: HTMLElement | null = null;
  protected m_div_conv: HTMLElement | null = null;
  protected m_conv_data: HTMLElement | null = null;
  protected m_div_top: HTMLElement | null = null;
  protected m_chat_div: HTMLElement | null = null;
  protected m_b_win_div: HTMLElement | null = null;
  protected m_b_close: CHIconLabel | null = null;
  protected m_b_open: CHIconLabel | null = null;
  protected m_b_top_day: CHIconLabel | null = null;
  protected m_b_info: CHIconLabel | null = null;
  protected m_b_chat: CHIconLabel | null = null;
  protected m_b_win_tables: CHIconLabel | null = null;
  protected m_header_plays: CHIconLabel | null = null;
  protected m_header_views: CHIconLabel | null = null;
  protected m_header_conv: CHIconLabel | null = null;
  protected m_list_plays: CEListUsers | null = null;
  protected m_list_views: CEListUsers | null = null;
  protected m_top_day: CVNavigatorTopDay | null = null;

  /** `isSize` answers in place of the page's width whether the panel can stay open. */
  createTools(root: Element | null, lobby: IToolsLobby | null, isSize: (() => boolean) | null = null): boolean {
    if (!this.create(root)) return false;
    this.m_lobby = lobby;
    this.m_funIsSize = isSize;
    this.initTools();
    this.clearList();
    this.updateState();
    this.updateLanguage();
    this.setTab(CVToolsListUsers.EID_TOP_DAY);
    this.listenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
    this.listenElement(this.m_tools_layer_top, CTEvent.MOUSE_CLICK, this.onClickLayer);
    this.listenElement(window, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    return true;
  }

  override onDestroy(): void {
    this.unlistenElement(window, CTEvent.EVENT_RESIZE, this.onResize);
    this.unlistenElement(this.m_tools_layer_top, CTEvent.MOUSE_CLICK, this.onClickLayer);
    this.unlistenElement(window, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    for (const part of this.getParts()) part?.destroy();
    super.onDestroy();
  }

  /** Overridden to find more parts, after these. */
  protected initTools(): void {
    this.m_window_tools = this.getHtmlObject('eo_tools_div');
    this.m_tools_layer_top = this.getHtmlObject('eo_tools_layer_top');
    this.m_tools_layer_top_div = this.getHtmlObject('eo_tools_layer_top_div');
    this.m_tabs_div = this.getHtmlObject('eo_tabs');
    this.m_div_users = this.getHtmlObject('eo_list_users');
    this.m_div_conv = this.getHtmlObject('eo_convention');
    this.m_conv_data = this.getHtmlObject('eo_list_conv');
    this.m_div_top = this.getHtmlObject('eo_top_one_day');
    this.m_chat_div = this.getHtmlObject('eo_chat_game');
    this.m_b_win_div = this.getHtmlObject('eo_b_windiw_div');
    this.m_b_close = this.createButton('eo_close', CVToolsListUsers.EID_CLOSE);
    this.m_b_open = this.createButton('eo_open', CVToolsListUsers.EID_OPEN);
    this.m_b_top_day = this.createButton('eo_top_day', CVToolsListUsers.EID_TOP_DAY);
    this.m_b_info = this.createButton('eo_table_info', CVToolsListUsers.EID_TABLE_INFO);
    this.m_b_chat = this.createButton('eo_game_chat', CVToolsListUsers.EID_GAME_CHAT);
    this.m_b_win_tables = this.createButton('eo_b_windiw_tables', CVToolsListUsers.EID_WIN_TABLES);
    this.m_header_plays = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_header_play'));
    this.m_header_views = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_header_view'));
    this.m_header_conv = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_header_conv'));
    this.m_list_plays = this.createList('eo_list_play');
    this.m_list_views = this.createList('eo_list_view');
    if (this.m_div_top && this.m_b_top_day) this.m_top_day = new CVNavigatorTopDay(this.m_div_top, this.m_lobby);
    for (const part of [this.m_chat_div, this.m_b_chat?.display(), this.m_b_win_div]) CVObject.setVisibleD(part, false);
  }

  clearList(autoset = true): void {
    this.m_list_plays?.clearList();
    this.m_list_views?.clearList();
    for (const header of [this.m_header_plays, this.m_header_views]) CVObject.setVisibleD(header?.display(), false);
    this.clearConvention();
    if (autoset) this.updateAutoSetTab(true);
  }

  /** The people at a table; `selfid` is the signed-in player's id. */
  setEls(plays: readonly CTUserInfo[], views: readonly CTUserInfo[], selfid = ''): void {
    CVObject.setVisibleD(this.m_header_plays?.display(), true);
    this.m_list_plays?.setEls(plays, selfid);
    this.m_list_views?.setEls(views, selfid);
    this.showHeaderViews();
    this.updateAutoSetTab(false);
  }

  /** Nobody watches under an empty heading. */
  protected showHeaderViews(): void {
    CVObject.setVisibleD(this.m_header_views?.display(), !this.m_list_views?.isEmpty());
  }

  /** `markup` is made of the client's own texts. */
  setConvention(markup: string): void {
    CVObject.setVisibleD(this.m_header_conv?.display(), true);
    if (this.m_conv_data) this.m_conv_data.innerHTML = markup;
  }

  clearConvention(): void {
    CVObject.setVisibleD(this.m_header_conv?.display(), false);
    if (!this.m_conv_data) return;
    this.m_conv_data.textContent = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_LIST_CONVENTION_EMPTY);
  }

  updateUser(user: CTUserInfo, selfid = ''): void {
    if (!this.m_list_plays?.updateUser(user, selfid)) this.m_list_views?.updateUser(user, selfid);
  }

  updateFBList(): void {
    this.m_list_plays?.updateFBList();
    this.m_list_views?.updateFBList();
  }

  updateSelfId(selfid: string): void {
    this.m_list_plays?.updateSelfId(selfid);
    this.m_list_views?.updateSelfId(selfid);
  }

  updateLanguage(): void {
    const getText = CELanguageConst.getLanguageStr;
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.m_list_plays?.updateLanguage();
    this.m_list_views?.updateLanguage();
    this.m_header_plays?.setText(getText(CELanguageConst.LOBBY_LIST_PLAYERS));
    this.m_header_views?.setText(getText(CELanguageConst.LOBBY_LIST_WATCHER));
    this.m_header_conv?.setText(getText(CELanguageConst.LOBBY_LIST_CONVENTION));
    this.m_b_top_day?.setTitle(getText(CELanguageConst.COMMENT_TOP_DAY));
    this.m_b_info?.setTitle(getText(CELanguageConst.COMMENT_CONVENTION));
    this.m_b_close?.setTitle(getText(CELanguageConst.PREFIX_NAVIGATOR_CLOSE));
    this.m_b_open?.setTitle(getText(CELanguageConst.PREFIX_NAVIGATOR_OPEN));
    this.m_b_win_tables?.setTitle(getText(CELanguageConst.COMMENT_SHOW_TABLE_LIST));
    if (this.m_list_plays?.isEmpty() && this.m_list_views?.isEmpty()) this.clearConvention();
    this.m_top_day?.updateLanguage();
  }

  /** Other ids than those of a tab only become the current one. */
  setTab(id: string): void {
    this.m_cur_tab = id;
    if (id === CVToolsListUsers.EID_TOP_DAY) this.showTab(this.m_b_top_day, [this.m_div_top]);
    if (id === CVToolsListUsers.EID_TABLE_INFO) this.showTab(this.m_b_info, [this.m_div_users, this.m_div_conv]);
    if (id === CVToolsListUsers.EID_TOP_DAY) this.m_top_day?.setVisibleTab();
  }

  /** The table comes to the fore, and without one for a signed-in player the best of the day. */
  updateAutoSetTab(clear = true): void {
    if (!this.m_auto_tab) return;
    const isTop = clear && this.m_lobby?.lobby().user?.isLogin;
    this.setTab(isTop ? CVToolsListUsers.EID_TOP_DAY : CVToolsListUsers.EID_TABLE_INFO);
  }

  /** The player wants to read about a table. */
  setTabInfo(): void {
    this.m_auto_tab = true;
    this.setTab(CVToolsListUsers.EID_TABLE_INFO);
    this.setStateOpen();
  }

  /** The player has come to another game, or has signed in. */
  setNewHandler(): void {
    this.m_top_day?.setNewHandler();
  }

  /** The panel can stay open. */
  isSize(): boolean {
    if (this.m_funIsSize) return this.m_funIsSize();
    return matchMedia(`(width > ${this.m_max_width / 16}em)`).matches;
  }

  onResize(): void {
    if (this.m_fset_close) return;
    const isSize = this.isSize();
    if (isSize && this.m_state !== CVToolsListUsers.STATE_NORMAL) {
      this.setState(CVToolsListUsers.STATE_NORMAL, this.m_state === CVToolsListUsers.STATE_MIN);
    } else if (!isSize && this.m_state === CVToolsListUsers.STATE_NORMAL) {
      this.setState(CVToolsListUsers.STATE_MIN, true);
    }
  }

  setStateOpen(): void {
    if (this.m_state !== CVToolsListUsers.STATE_MIN) return;
    this.m_fset_close = false;
    const isSize = this.isSize();
    this.setState(isSize ? CVToolsListUsers.STATE_NORMAL : CVToolsListUsers.STATE_MAX, isSize);
  }

  /** Lays the panel out for its state. */
  updateState(): void {
    const isMax = this.m_state === CVToolsListUsers.STATE_MAX;
    const place = isMax ? this.m_tools_layer_top_div : this.m_display;
    if (this.m_window_tools?.parentNode !== place) CVObject.appendChildLUL(place, this.m_window_tools);
    CVObject.setVisibleD(this.m_tools_layer_top, isMax);
    this.m_display?.parentElement?.classList.toggle('vmcl_tools_over', isMax);
    if (!isMax) this.m_display?.classList.toggle('cl_minimal', this.m_state === CVToolsListUsers.STATE_MIN);
    if (this.m_state === CVToolsListUsers.STATE_MIN) this.buttonClose();
    else this.buttonOpen();
  }

  /** Shows what belongs to the open panel. */
  buttonOpen(): void {
    this.showOpen(true);
  }

  buttonClose(): void {
    this.showOpen(false);
  }

  onClickButton(event: CTEvent<string>): void {
    const eid = event.context;
    if (eid === CVToolsListUsers.EID_OPEN) this.setStateOpen();
    else if (eid === CVToolsListUsers.EID_CLOSE) {
      this.m_fset_close = true;
      this.setState(CVToolsListUsers.STATE_MIN, true);
    } else {
      this.m_auto_tab = false;
      this.setTab(eid);
    }
  }

  /** A press beside the panel that lies over the page. */
  onClickLayer(event: Event): void {
    if (event.target === this.m_tools_layer_top) this.uncoverPage();
  }

  onClickList(event: CTEvent<string>): void {
    const row = event.target;
    const user = row instanceof CEUserElement ? row.getData() : null;
    if (!event.context || !(user instanceof CTUserInfo)) return;
    const type = USER_EVENTS.get(event.context);
    if (type) this.eventCast(type, 0, user);
    if (event.context === CEUserElement.EID_PROFILE) this.eventCast(CElementsConst.EVENT_CLICK_INFO, 0, user.m_id);
    if (event.context === CEUserElement.EID_AVATAR) this.eventCast(CElementsConst.EVENT_CLICK_NICK, 0, user.m_nick);
  }

  /** Folds the panel if it lies over the page. */
  protected uncoverPage(): void {
    if (this.m_state === CVToolsListUsers.STATE_MAX) this.setState(CVToolsListUsers.STATE_MIN, false);
  }

  /** Marks the tab's button and shows its blocks instead of the others. */
  protected showTab(button: CHIconLabel | null, blocks: readonly (HTMLElement | null)[]): void {
    for (const tab of this.getTabButtons()) {
      if (tab === button) tab?.setSelect();
      else tab?.unSelect();
    }
    for (const block of [this.m_div_users, this.m_div_conv, this.m_div_top, this.m_chat_div]) {
      CVObject.setVisibleD(block, blocks.includes(block));
    }
  }

  protected getTabButtons(): (CHIconLabel | null)[] {
    return [this.m_b_top_day, this.m_b_info, this.m_b_chat];
  }

  /** All that ends with the panel. */
  protected getParts(): (CVObject | null)[] {
    const buttons = [this.m_b_close, this.m_b_open, ...this.getTabButtons(), this.m_b_win_tables];
    const headers = [this.m_header_plays, this.m_header_views, this.m_header_conv];
    return [...buttons, ...headers, this.m_list_plays, this.m_list_views, this.m_top_day];
  }

  protected createButton(className: string, eid: string): CHIconLabel | null {
    const button = CHIconLabel.newCHIconLabel(this.getHtmlObject(className), eid);
    button?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickButton));
    return button;
  }

  private createList(className: string): CEListUsers | null {
    const container = this.getHtmlObject(className);
    if (!container) return null;
    CVObject.removeAllChildren(container);
    const list = new CEListUsers(container, CTBaseConst.getTemplateHTMLs('vm_lib_template_user_el'), true);
    this.listenTo(list, CTEvent.EVENT_CLICK, this.onClickList);
    return list;
  }

  private showOpen(open: boolean): void {
    CVObject.setVisibleD(this.m_b_open?.display(), !open);
    for (const part of [this.m_b_close, this.m_b_top_day, this.m_b_info]) CVObject.setVisibleD(part?.display(), open);
    CVObject.setVisibleD(this.m_tabs_div, open);
  }

  private setState(state: number, isResized: boolean): void {
    this.m_state = state;
    const undo = state === CVToolsListUsers.STATE_MIN ? this.m_b_open : this.m_b_close;
    // a panel that covers the page takes the keyboard from wherever it was opened
    const from = state === CVToolsListUsers.STATE_MAX ? this.document().body : this.m_display;
    passFocus(from, undo?.display(), () => this.updateState());
    if (isResized) this.eventCast(CTEvent.EVENT_RESIZE);
  }

  /** Heard last, so that a window over the panel closes first. */
  private onKeyDown(event: KeyboardEvent): void {
    if (event.key === 'Escape' && !event.repeat && !event.defaultPrevented) this.uncoverPage();
  }
}
