import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CELKUserInfo } from '../../overall/elements/lk/CELKUserInfo';
import { CELKUserThings } from '../../overall/elements/lk/CELKUserThings';
import type { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTRequests } from '../../overall/struct/CTRequests';
import type { CTSession } from '../../overall/struct/CTSession';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTUserItem } from '../../overall/struct/CTUserItem';
import { CVObject } from '../../visuals/CVObject';
import { CTLobbyConst } from '../CTLobbyConst';
import type { CVLobby } from '../CVLobby';
import { CTAvatarUpload } from './CTAvatarUpload';
import { CTOtherProfile } from './CTOtherProfile';
import { CTOwnProfile } from './CTOwnProfile';
import { CVCabinetTabs } from './CVCabinetTabs';
import { TAB } from './cabinetTab';
import type { ICabinet, IProfile } from './ICabinet';

/**
 * The profile window: the own profile to edit, or another player's to look at. It never closes itself: it raises
 * "event_ok" or "event_cancle", and `CVCabinets` ends it. "event_load_image" tells of an uploaded picture.
 */
export class CVNavigatorCabinet extends CEDialogWinOk implements ICabinet {
  static readonly DEF_ID_WINDOW_PROFIL = 'vm_win_user_profil';
  static readonly URL_SCRIPT_AVATAR = CTAvatarUpload.URL_SCRIPT_AVATAR;
  static readonly EID_TAB_INFO = TAB.INFO;
  static readonly EID_TAB_INFO_DOP = TAB.INFO_DOP;
  static readonly EID_TAB_STAT = TAB.STAT;
  static readonly EID_TAB_STAT_TUR = TAB.STAT_TUR;
  static readonly EID_TAB_THINGS = TAB.THINGS;

  readonly m_tabs = new CVCabinetTabs(this.getHtmlObject('eo_tools_div'));
  private readonly m_cancel = new Button(this.getHtmlObject('eo_btn_cancel'));
  private readonly m_commit = new Button(this.getHtmlObject('eo_btn_commit'));
  private readonly m_send = new Button(this.getHtmlObject('eo_btn_send'));
  private readonly m_wait_dialog = CTBaseConst.getTemplateHTMLs(CElementsConst.VM_WAIT_LOADER_1);
  private m_id = '';
  private m_profile: IProfile | null = null;
  private m_handler_thing: CTRequests | null = null;
  /** What the buttons of the tabs do in both modes. */
  private readonly m_actions = new Map<string, () => void>([
    [CELKUserInfo.EID_STATUS_INFO, () => this.m_lobby.viewStatusInfo()],
    [CELKUserInfo.EID_OPEN_MARKET, () => this.onOpenMarket()],
    [CELKUserThings.EID_PAY_ANSVER, () => this.onOpenMarketAnswer()],
    [CELKUserThings.EID_USER_INFO, () => this.onOpenSender()],
  ]);

  constructor(
    element: Element | null,
    readonly m_lobby: CVLobby,
    readonly m_session: CTSession,
  ) {
    super(element);
    this.initOK();
    const { m_tab1_info, m_tab1_info_see, m_tab2_profile, m_tab5_thing } = this.m_tabs;
    for (const tab of [m_tab1_info, m_tab1_info_see, m_tab5_thing])
      this.listenTo(tab, Button.BUTTON_DOWN, this.onAction);
    for (const tab of [m_tab1_info, m_tab2_profile]) this.listenTo(tab, CElementsConst.EVENT_CHANGE, this.updateCommit);
    this.listenTo(this.m_tabs, CTEvent.EVENT_CLICK, this.onClickTab);
    this.listenPress(this.m_cancel, this.onClickCancel);
    this.listenPress(this.m_commit, this.onCommit);
    this.listenPress(this.m_send, this.onComplain);
    this.listenTo(CELanguageConst.m_eventor, CELanguageConst.EVENT_LANGUAGE_UPDATE, () => this.updateLanguage());
    this.updateLanguage();
  }

  override onDestroy(): void {
    this.m_lobby.m_cabinets.close(this);
    this.setWaiting(false);
    const { m_profile, m_handler_thing, m_tabs, m_cancel, m_commit, m_send } = this;
    for (const part of [m_profile, m_handler_thing, m_tabs, m_cancel, m_commit, m_send]) part?.destroy();
    super.onDestroy();
  }

  /** Fills the window, once. `item_thing_id` is chosen among the own things. */
  initLK(uid: number, cur_ind = '', item_thing_id = 0): boolean {
    const lobby = this.m_lobby.lobby();
    const own = uid > 0 && uid === lobby.user?.id ? lobby.user : null;
    const handler = this.m_session.handler('/user/item/');
    this.m_id = String(uid);
    this.m_handler_thing = handler && new CTRequests(handler);
    this.m_tabs.setEdit(own !== null);
    this.m_profile = own
      ? new CTOwnProfile(this, own, this.m_handler_thing)
      : new CTOtherProfile(this, this.m_id, this.m_handler_thing);
    for (const button of own ? [this.m_send] : [this.m_commit, this.m_cancel]) button.removeParentChild();
    this.updateCommit();
    this.listenTo(CElementsConst.m_things_eventor, CElementsConst.EVENT_THING, this.onAddNewThing);
    this.listenTo(lobby, CTLobbyConst.EVENT_LOADTHINGS, this.onLoadThings);
    if (own && cur_ind === TAB.THINGS && item_thing_id > 0) this.m_tabs.m_tab5_thing.setSelectThing(item_thing_id);
    if (cur_ind) this.setTab(cur_ind);
    if (CTBaseConst.isReSizeRem()) this.setFullScreenWin();
    return true;
  }

  showOn(layer: CEDialogs): void {
    if (this.m_display) layer.addChild(this.m_display);
    this.onShown();
  }

  /** The window has come on the page. A profile is opened to be read, so no field takes the keyboard. */
  onShown(): void {
    this.own?.restore(); // may open a window over this one
    this.m_tabs.m_tab5_thing.revealThing();
    if (this.m_display?.contains(document.activeElement)) this.m_ok?.displayHTML()?.focus({ preventScroll: true });
  }

  override updateLanguage(): void {
    const { WIN_LK_TITLE, LOBBY_WINDOW_BUTTON_OK } = CELanguageConst;
    const [title, ok] = [WIN_LK_TITLE, LOBBY_WINDOW_BUTTON_OK].map((key) => CELanguageConst.getLanguageStr(key));
    super.updateLanguage(title, ok);
    this.m_tabs.updateLanguage();
  }

  setTab(tab: string): void {
    this.m_profile?.load(tab);
    this.m_tabs.select(tab);
  }

  isWaiting(): boolean {
    return !!this.m_wait_dialog?.parentNode;
  }

  setWaiting(waiting: boolean): void {
    if (!waiting) CVObject.removeChildLUL(this.m_wait_dialog);
    else if (this.m_wait_dialog && !this.isWaiting()) this.m_lobby.layerModal().addChild(this.m_wait_dialog);
  }

  updateCommit(): void {
    this.m_commit.enabled = this.m_commit.visible_d = !!this.own?.m_saver.isChange();
  }

  override onMouseClick(event: CTEvent): void {
    if (event.target !== this.m_ok) this.onCancel();
    else if (this.isWaiting()) return;
    else if (this.own) this.own.saveAndClose(() => this.eventCast(CElementsConst.EVENT_OK));
    else this.leave(CElementsConst.EVENT_OK);
  }

  onCancel(): void {
    this.leave(CElementsConst.EVENT_CANCLE);
  }

  private onClickCancel(): void {
    this.own?.dropTyped();
    this.onCancel();
  }

  private get own(): CTOwnProfile | null {
    return this.m_profile instanceof CTOwnProfile ? this.m_profile : null;
  }

  private leave(type: string): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.eventCast(type);
  }

  private onCommit(): void {
    if (this.isWaiting()) return;
    this.m_ok?.displayHTML()?.focus(); // the pressed button goes with the changes
    this.own?.commit();
  }

  private onComplain(): void {
    if (this.m_profile instanceof CTOtherProfile) this.m_profile.complain();
  }

  private onClickTab({ context: tab }: CTEvent<string>): void {
    if (tab !== this.m_tabs.m_cur_tab) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_TABS);
    this.setTab(tab);
  }

  private onAction({ context: eid }: CTEvent<string>): void {
    (this.m_actions.get(eid) ?? this.m_profile?.actions.get(eid))?.();
  }

  private onOpenMarket(): void {
    if (this.m_profile?.m_data.m_id) this.m_lobby.showWindowThingsMarket(this.m_profile.m_data);
  }

  private onOpenMarketAnswer(): void {
    const item = this.m_tabs.m_tab5_thing.getCurItem();
    if (!item) return;
    const { m_user_from: m_id, m_user_from_nick: m_nick, m_user_from_status: m_status } = item;
    this.m_lobby.showWindowThingsMarket(Object.assign(new CTUserInfo(), { m_id, m_nick, m_status }));
  }

  private onOpenSender(): void {
    const view = this.m_lobby;
    const uid = parseIntDef(this.m_tabs.m_tab5_thing.getCurItem()?.m_user_from ?? '', 0);
    if (uid <= 0 || String(uid) === this.m_id || uid === view.lobby().user?.id) return;
    view.m_cabinets.open(this, { uid, place: (win) => win.showOn(view.layerModal()) });
  }

  private onAddNewThing({ context: item }: CTEvent<CTUserItem | null>): void {
    const owner = item?.m_user_to === this.m_id ? this.m_profile?.getThingsOwner() : null;
    if (!item || !owner) return;
    owner.m_itemsAll ??= [];
    if (!owner.m_itemsAll.some((one) => one.m_id_item === item.m_id_item)) owner.m_itemsAll.unshift(item);
    this.m_profile?.showThings(owner);
  }

  /** The catalogue has come after the window; without it no thing could be shown. */
  private onLoadThings(): void {
    const owner = this.m_profile?.getThingsOwner();
    if (owner) this.m_profile?.showThings(owner);
  }
}
