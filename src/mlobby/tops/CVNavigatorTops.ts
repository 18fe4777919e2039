import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { ComboBox } from '../../overall/elements/controls/ComboBox';
import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CELongList } from '../../overall/elements/lists/CELongList';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTTopData } from '../../overall/struct/CTTopData';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CVNavigatorPage } from '../CVNavigatorPage';
import { CEUserTopElement, type TTopPlace } from './CEUserTopElement';
import { loadTops } from './loadTops';

const ROW_TEMPLATE = 'eo_template_top_el';

/** The tab with the club's rating tops. It reads them at its first showing, and after a failure at the next one. */
export class CVNavigatorTops extends CVNavigatorPage {
  static readonly STATE_NONE = 0;
  /** The files are asked for. */
  static readonly STATE_INIT = 1;
  static readonly STATE_RUN = 2;

  private m_lobby!: CVLobby;
  private m_stat = CVNavigatorTops.STATE_NONE;
  /** The tops that have players, in the order of `m_names`. */
  private m_arr_tops: CTTopData[] = [];
  private m_cur_obj_top: CTTopData | null = null;
  private m_names!: CEComboList<CHIconLabel>;
  /** The same names, for an upright phone, which has no room for their list. */
  private m_choice!: ComboBox;
  private m_is_vertical = false;
  private m_rows!: CELongList<TTopPlace>;

  constructor() {
    super(CVLobbyConst.PID_TAB_TOPS);
  }

  init(win: Element, lobby: CVLobby): boolean {
    if (!this.createPage(win, 'VM_lobby_tops_div')) return false;
    this.m_lobby = lobby;
    this.m_names = new CEComboList(this.requirePart('eo_list_name_tops'));
    this.m_names.walkByArrows();
    this.m_choice = new ComboBox(this.requirePart<HTMLSelectElement>('eo_top_choice'));
    this.m_choice.initComboBox();
    this.m_rows = this.createRows();
    this.m_names.visible_d = !CTBaseConst.isSingleGame();
    CVObject.setVisibleD(this.requirePart('eo_list_name_text'), CTBaseConst.isSingleGame());
    this.listenTo(this.m_names, CTEvent.EVENT_CLICK, this.onItemClick);
    this.listenTo(this.m_choice, CTEvent.EVENT_CHANGE, this.onChoice);
    this.listenTo(this.m_rows, CTEvent.EVENT_CLICK, this.onItemClickUser);
    this.updateLanguage();
    return true;
  }

  private createRows(): CELongList<TTopPlace> {
    const template = this.requirePart(ROW_TEMPLATE);
    template.remove();
    template.classList.remove(ROW_TEMPLATE);
    return new CELongList<TTopPlace>(this.requirePart('eo_list_top_users'), {
      getKey: ({ m_place }) => String(m_place),
      newRow: () => new CEUserTopElement(template.cloneNode(true) as Element),
    });
  }

  override onDestroy(): void {
    this.m_lobby?.closeProfile(this.m_layerModal);
    this.m_names?.destroy();
    this.m_choice?.destroy();
    this.m_rows?.destroy();
    super.onDestroy();
  }

  override onActiveWindow(): void {
    if (this.m_stat !== CVNavigatorTops.STATE_NONE) return;
    this.m_stat = CVNavigatorTops.STATE_INIT;
    loadTops(this.m_lobby.lobby().core, (tops) => this.isDestroy() || this.onLoadTops(tops));
  }

  updateLanguage(): void {
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    for (const entry of this.m_names.getListElements()) entry.setText(nameOf(String(entry.getEid())));
    for (const item of this.m_choice.dataProvider) item.label = nameOf(String(item.getData()));
    const info = CELanguageConst.getLanguageStr(CELanguageConst.TOPS_TEXT_HTMLINFO_TOP);
    this.requirePart('eo_list_name_text').innerHTML = CELanguageConst.convertTextToHtml(info);
    this.updateTitle();
  }

  updateMobileVertical(vertical: boolean): void {
    CVObject.setVisibleD(this.requirePart('eo_tops_tool'), !vertical);
    this.m_is_vertical = vertical;
    this.updateTitle();
  }

  onAuthorization(): void {
    this.showPlayers();
  }

  updateProfile(): void {
    this.showPlayers();
  }

  private addName(top: CTTopData): void {
    const entry = CHIconLabel.newCHIconLabel(this.m_names.getTemplateEl());
    if (!entry) return;
    entry.initClass('cl_active_t2');
    entry.setText(nameOf(top.m_id));
    entry.changeIcon(CTBaseConst.getGameImg(top.m_id));
    this.m_names.addItemElAppend(entry, top.m_id, top);
    this.m_choice.addItem(nameOf(top.m_id), top.m_id);
  }

  private setCurTop(index: number): void {
    this.m_names.selectInd(index);
    this.m_choice.selectedIndex = index;
    this.m_cur_obj_top = this.m_arr_tops[index] ?? null;
    this.updateTitle();
    this.m_rows.clearRows();
    this.showPlayers();
  }

  /** Until there is a top, and in a client for one game, the tab's own name is the title. */
  private updateTitle(): void {
    const top = CTBaseConst.isSingleGame() ? null : this.m_cur_obj_top;
    const own = CELanguageConst.getLanguageStr(CELanguageConst.PREFIX_NAVIGATOR + this.getPid());
    const title = this.requirePart('eo_top_name');
    title.textContent = top ? nameOf(top.m_id) : own;
    const hasChoice = this.m_is_vertical && this.m_choice.length > 1;
    this.m_choice.visible_d = hasChoice;
    CVObject.setVisibleD(title, !hasChoice);
  }

  /** A place that nobody holds has no row. */
  private showPlayers(): void {
    const { user } = this.m_lobby.lobby();
    const self = user?.isLogin ? user.getUserInfo() : null;
    const places = Object.entries(this.m_cur_obj_top?.m_users ?? []).flatMap(([place, m_user]): TTopPlace[] => {
      if (!m_user || place === '0') return [];
      const isKnown = m_user.m_id === self?.m_id && user?.isProfile();
      return [{ m_place: Number(place), m_user, m_face: isKnown ? self : m_user }];
    });
    this.m_rows.setRows(places);
    this.m_rows.select(String(places.find(({ m_user }) => m_user.m_id === self?.m_id)?.m_place ?? ''));
    this.m_rows.render();
  }

  private onLoadTops(tops: CTTopData[] | null): void {
    this.m_stat = tops ? CVNavigatorTops.STATE_RUN : CVNavigatorTops.STATE_NONE;
    if (!tops) return;
    this.m_arr_tops = tops;
    if (!CTBaseConst.isSingleGame()) for (const top of tops) this.addName(top);
    this.setCurTop(0);
  }

  private onItemClick(event: CTEvent<string>): void {
    const index = this.m_names.getItemIndEid(event.context);
    if (index !== this.m_names.getSelectIndex()) this.setCurTop(index);
  }

  private onChoice(): void {
    this.setCurTop(this.m_choice.selectedIndex);
  }

  private onItemClickUser(event: CTEvent<string>): void {
    const uid = this.m_cur_obj_top?.m_users[Number(event.context)]?.m_id;
    const { user } = this.m_lobby.lobby();
    if (uid === undefined) return;
    if (user?.isLogin && uid === String(user.id)) CElementsConst.showWinUserInfo(uid);
    else this.m_lobby.showProfile(uid, this.m_layerModal);
  }
}

function nameOf(id: string): string {
  return CELanguageConst.getLanguageStr(id + CELanguageConst.PREFIX_TOPS_NAME);
}
