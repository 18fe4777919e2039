import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import { ComboBox } from '../controls/ComboBox';
import { CEAvatar } from '../people/CEAvatar';
import { CEBarCall } from './CEBarCall';
import { CEPanelButton } from './CEPanelButton';
import { createTab, takeTemplate } from './panelTabs';

/** Buttons by the class of their element; those that a template may lack are left out there. */
const BUTTONS = [
  ['vmcl_lobby_icon_menu', 'bmenu'],
  ['eo_game', 'games'],
  ['eo_turnir', 'turnirs'],
  ['eo_chat', 'chat'],
  ['eo_login', 'blogin'],
  ['eo_settings', 'bsettings'],
  ['eo_pay_win', 'bpaywin'],
  ['eo_pay_fullscreen', 'bscreen'],
  ['eo_pay_offscreen', 'boffscreen'],
  ['eo_help_act', 'bhelp_act'],
  ['eo_dop_menu', 'bdopmenu'],
  ['eo_coins', 'bcoins'],
  ['eo_rate', 'brate'],
] as const;

const TABS: readonly string[] = ['games', 'turnirs', 'chat'];
const MAX_TABS = 10;
/** From this root font size on, an upright phone has no room for the settings button. */
const BIG_FONT = 12;

/**
 * The bar across the top of the lobby: menu, tabs and the player's corner. It shows what it is told and reports every
 * press as "click", and the closing of a tab as "close", with the pid of the button.
 */
export class CVNavigatorBase extends CVObject {
  static readonly PID_B_MENU = 'bmenu';
  static readonly PID_B_LOGIN = 'blogin';
  static readonly PID_B_SETTINGS = 'bsettings';
  static readonly PID_B_PAY_WIN = 'bpaywin';
  static readonly PID_B_SCREEN = 'bscreen';
  static readonly PID_B_OFFSCREEN = 'boffscreen';
  static readonly PID_B_HELP_ACT = 'bhelp_act';
  static readonly PID_B_DOP_MENU = 'bdopmenu';
  static readonly PID_B_COINS = 'bcoins';
  static readonly PID_B_RATE = 'brate';
  static readonly PID_B_AVATAR = 'bavatar';
  static readonly PID_B_REFUND = 'brefund';

  readonly m_call: CEBarCall;
  private readonly m_buttons = new Map<string, CEPanelButton>();
  /** Buttons of things that this club does not have. */
  private readonly m_absent = new Set<string>();
  private readonly m_tabs: HTMLElement | null;
  private readonly m_template_tab: Element | null;
  /** The tabs in the order of the strip. */
  private m_list_tabs: CEPanelButton[] = [];
  private m_select: CEPanelButton | null = null;
  /** Which tab was shown before. */
  private m_old_pid = '';
  private readonly m_s_lang_div: HTMLElement | null;
  private readonly m_s_lang: ComboBox | null;
  private readonly m_login_set: HTMLElement | null;
  private readonly m_b_refund_time: HTMLElement | null;
  private readonly m_avatar: CEAvatar | null;
  /** When the countdown ends, on the clock of `performance`. */
  private m_deadline = 0;
  private readonly m_disable_screen =
    CTBaseConst.isPlatformVKNative() ||
    CTBaseConst.isGooglePlay() ||
    CTBaseConst.isPlatformYandexApp() ||
    !document.fullscreenEnabled; // telephones of Apple, some messengers' browsers and some frames do not have it

  constructor(display: Element) {
    super();
    this.create(display);
    for (const [className, pid] of BUTTONS) this.addButton(className, pid);
    this.m_call = new CEBarCall(this.getHtmlObject('eo_call'));
    this.m_tabs = this.getHtmlObject('vmcl_container_tabs');
    this.m_template_tab = takeTemplate(this.m_tabs);
    this.m_s_lang_div = this.getHtmlObject('eo_lang');
    this.m_s_lang = ComboBox.newComboBox(CVObject.getHtmlObj<HTMLSelectElement>(this.m_s_lang_div, 'vm_eo_box'));
    this.m_login_set = this.getHtmlObject('eo_login_set');
    this.m_b_refund_time = this.getHtmlObject('eo_refund_time');
    const avatar = this.getHtmlObject('eo_avatar');
    this.m_avatar = avatar && new CEAvatar(avatar, false);
    this.listenElement(avatar, CTEvent.MOUSE_CLICK, this.onClickAvatar);
    if (!CTBaseConst.isHelpFrame()) this.setAbsent(CVNavigatorBase.PID_B_HELP_ACT);
    this.stopTimer();
    this.setUserMode(false);
    this.fillLanguages();
    this.setScreen(false);
    if (this.m_disable_screen) this.setDisableScreen();
    this.updateLanguage();
  }

  override onDestroy(): void {
    this.stopTimer();
    this.closeTabs();
    this.unlistenElement(this.getHtmlObject('eo_avatar'), CTEvent.MOUSE_CLICK, this.onClickAvatar);
    for (const part of [...this.m_buttons.values(), this.m_call, this.m_avatar, this.m_s_lang]) part?.destroy();
    this.m_buttons.clear();
    super.onDestroy();
  }

  updateLanguage(): void {
    this.m_s_lang?.setSelectedItem(CELanguageConst.getCurLanguage());
    this.getButton(CVNavigatorBase.PID_B_LOGIN)?.setText(getText(CELanguageConst.LOBBY_BUTTON_LOGIN));
    for (const button of [...this.m_buttons.values(), ...this.m_list_tabs]) labelButton(button);
    this.getButton(CVNavigatorBase.PID_B_RATE)?.setTitle(getText(CELanguageConst.COMMENT_BASE_RATING));
    const language = getText(CELanguageConst.COMMENT_SELECT_LABGUAGE);
    this.m_s_lang_div?.setAttribute('title', language);
    this.m_s_lang?.display()?.setAttribute('aria-label', language);
    this.m_b_refund_time?.setAttribute('title', getTitle(CVNavigatorBase.PID_B_REFUND));
    this.m_avatar?.display()?.setAttribute('aria-label', getTitle(CVNavigatorBase.PID_B_AVATAR));
    this.m_call.updateLanguage();
  }

  /** An upright phone has no room for everything. */
  updateMobileVertical(vertical: boolean): void {
    CVObject.setVisibleD(this.m_s_lang_div, !vertical);
    this.setShown(CVNavigatorBase.PID_B_PAY_WIN, !vertical);
    this.setShown(CVNavigatorBase.PID_B_SETTINGS, !vertical || CTBaseConst.getSizeRemCur() < BIG_FONT);
  }

  /** Hides a button for good: what it opens is not there. */
  setAbsent(pid: string): void {
    this.m_absent.add(pid);
    this.setShown(pid, false);
  }

  setUserMode(login: boolean): void {
    CVObject.setVisibleD(this.m_login_set, login);
    this.setShown(CVNavigatorBase.PID_B_LOGIN, !login);
    this.setShown(CVNavigatorBase.PID_B_DOP_MENU, !login);
  }

  setBalance(text: string): void {
    this.getButton(CVNavigatorBase.PID_B_COINS)?.setText(text);
  }

  setRating(text: string): void {
    this.getButton(CVNavigatorBase.PID_B_RATE)?.setText(text);
  }

  setAvatar(url: string, _name: string, uid: string, things: string): void {
    this.m_avatar?.setImage(url, uid, things);
  }

  /** Marks the tab that is shown now. A tab chosen from elsewhere comes to the front, one clicked here stays in place. */
  setActiveTabs(pid: string, f_from_button = false): void {
    if (this.m_select?.isPid(pid)) return;
    this.m_select?.setActive(false);
    this.m_old_pid = this.m_select?.getPid() ?? ''; // none when the active tab was closed
    const known = this.findTab(pid);
    this.m_select = f_from_button && known ? known : this.openTab(pid, true);
    const last = this.m_list_tabs.at(-1);
    if (!known && last && this.m_list_tabs.length > MAX_TABS) this.closeTab(last.getPid());
    this.m_select?.setActive(true);
  }

  /** The button of a tab, brought to the front of the strip; with `add_new` a missing one is made. */
  openTab(pid: string, add_new = false): CEPanelButton | null {
    if (TABS.includes(pid)) return this.getButton(pid);
    const tab = this.findTab(pid) ?? (add_new ? this.newTabs(pid) : null);
    if (!tab) return null;
    this.m_list_tabs = [tab, ...this.m_list_tabs.filter((one) => one !== tab)];
    const element = tab.display();
    if (element && this.m_tabs?.firstChild !== element) this.m_tabs?.prepend(element);
    this.m_tabs?.parentElement?.scrollTo(0, 0); // a new counter must not stay out of sight
    return tab;
  }

  /** Counts something new in a tab that is not shown. */
  addMarker(pid: string, add_new = false): void {
    if (!this.m_select?.isPid(pid)) this.openTab(pid, add_new)?.addMetka();
  }

  closeTab(pid: string): void {
    if (this.m_old_pid === pid) this.m_old_pid = '';
    const tab = TABS.includes(pid) ? null : this.findTab(pid);
    if (!tab) return;
    this.m_list_tabs = this.m_list_tabs.filter((one) => one !== tab);
    if (this.m_select === tab) this.m_select = null;
    tab.removeParentChild();
    tab.destroy();
  }

  closeTabs(): void {
    for (const tab of [...this.m_list_tabs]) this.closeTab(tab.getPid());
  }

  getTabElement(pid: string): Element | null {
    return this.findTab(pid)?.display() ?? null;
  }

  getOldPid(): string {
    return this.m_old_pid;
  }

  /** Offers the way out of full screen, or into it. */
  setScreen(full: boolean): void {
    this.setShown(CVNavigatorBase.PID_B_SCREEN, !full);
    this.setShown(CVNavigatorBase.PID_B_OFFSCREEN, full);
  }

  setDisableScreen(): void {
    this.setAbsent(CVNavigatorBase.PID_B_SCREEN);
    this.setAbsent(CVNavigatorBase.PID_B_OFFSCREEN);
  }

  /** Counts down to the next free coins; `period` in seconds. */
  startTimer(period: number, _cash = 0): void {
    if (period <= 0) return;
    this.m_deadline = performance.now() + period * 1000;
    CVObject.setVisibleD(this.m_b_refund_time, true);
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
    this.showTime(period);
  }

  stopTimer(): void {
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
    if (this.m_b_refund_time) this.m_b_refund_time.textContent = '';
    CVObject.setVisibleD(this.m_b_refund_time, false);
  }

  static ucFirst(text: string): string {
    return text.charAt(0).toUpperCase() + text.slice(1);
  }

  private addButton(className: string, pid: string): void {
    const element = this.getHtmlObject(className);
    if (!element) return;
    const button = new CEPanelButton(element, pid);
    this.m_buttons.set(pid, button);
    if (pid !== CVNavigatorBase.PID_B_RATE) {
      button.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.dispatchEvent));
    }
  }

  private newTabs(pid: string): CEPanelButton | null {
    if (!this.m_template_tab) return null;
    const tab = createTab(this.m_template_tab, pid);
    const pass = CTEvent.CBind(this, this.dispatchEvent);
    tab.addEventListeners(CTEvent.EVENT_CLICK, pass, CTEvent.EVENT_CLOSE, pass);
    CELanguageConst.labelParts(tab.display() as Element);
    labelButton(tab);
    return tab;
  }

  private getButton(pid: string): CEPanelButton | null {
    return this.m_buttons.get(pid) ?? null;
  }

  private findTab(pid: string): CEPanelButton | null {
    if (TABS.includes(pid)) return this.getButton(pid);
    return this.m_list_tabs.find((tab) => tab.isPid(pid)) ?? null;
  }

  private setShown(pid: string, shown: boolean): void {
    CVObject.setVisibleD(this.getButton(pid)?.display(), shown && !this.m_absent.has(pid));
  }

  private fillLanguages(): void {
    this.m_s_lang?.initComboBox();
    for (const { m_code, m_name } of CELanguageConst.getLangArr()) {
      this.m_s_lang?.addItem(CVNavigatorBase.ucFirst(m_code), m_code, m_name);
    }
    this.m_s_lang?.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChangeLanguage));
  }

  private onChangeLanguage(): void {
    const code = this.m_s_lang?.selectedItemData;
    if (typeof code === 'string' && code && code !== CELanguageConst.getCurLanguage()) {
      CELanguageConst.setCurLanguage(code);
    }
  }

  private onClickAvatar(event: Event): void {
    // on a touch device the press comes first, and the browser would then take the focus from the menu
    event.preventDefault();
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, CVNavigatorBase.PID_B_AVATAR, null, this));
  }

  /** Ticks come late in a hidden tab, so the time is read from the clock. */
  private onTimerRefund(): void {
    const left = Math.max(0, Math.round((this.m_deadline - performance.now()) / 1000));
    this.showTime(left);
    if (left > 0) return;
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerRefund));
  }

  private showTime(seconds: number): void {
    if (this.m_b_refund_time) this.m_b_refund_time.textContent = CElementsConst.getTimeStr(seconds);
  }
}

function getText(key: string): string {
  return CELanguageConst.getLanguageStr(key);
}

function getTitle(pid: string): string {
  return getText(CELanguageConst.PREFIX_NAVIGATOR + pid);
}

function labelButton(button: CEPanelButton): void {
  button.setTitle(getTitle(button.getPid()));
}
