import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { canRegister } from '../account/canRegister';
import { CEAvatar } from '../people/CEAvatar';
import { CEPanelButton } from './CEPanelButton';
import type { CTPanelEventData } from './CTPanelEventData';
import { CVPanelNavigator } from './CVPanelNavigator';

/**
 * The player's menu, which drops down from the top bar: who is signed in, and what concerns the account. A click is
 * reported as "click" with the sid of the item or the pid of the header's part.
 */
export class CVPanelNavigatorDop extends CVPanelNavigator {
  static readonly PID_COINS = 'dcoins';
  static readonly PID_RATE = 'drate';
  static readonly PID_STATUS = 'dstatus';
  static readonly PID_AVATAR = 'davatar';
  static readonly PANEL_LOGIN = 'panel_login';
  static readonly PANEL_LOGOUT = 'panel_logout';
  /** Signing out comes last, for the Tab key too. */
  static readonly PANEL_EXIT = 'panel_exit';
  static readonly SID_SOCIAL_FRIENDS = 'socialfrnds';
  static readonly SID_CREATE = 'create';

  private readonly m_login_cont = this.getHtmlObject('eo_login_cont');
  private readonly m_b_coins = this.newButton('eo_coins', CVPanelNavigatorDop.PID_COINS);
  private readonly m_b_rate = this.newButton('eo_rate', CVPanelNavigatorDop.PID_RATE);
  private readonly m_b_status = this.newButton('eo_status', CVPanelNavigatorDop.PID_STATUS);
  private readonly m_avatar: CEAvatar | null;

  constructor(display: Element) {
    super(display);
    const avatar = this.getHtmlObject('eo_avatar_base');
    this.m_avatar = avatar && new CEAvatar(avatar);
    this.listenElement(avatar, CTEvent.MOUSE_CLICK, this.onClickAvatar);
    this.initPanels();
    // where a platform knows its players, this item signs them in
    const isSignIn = CTBaseConst.isSocials() || CTBaseConst.isPlatformYandexApp();
    if (!isSignIn && !canRegister())
      this.removeItemSid(CVPanelNavigatorDop.PANEL_LOGOUT, CVPanelNavigatorDop.SID_CREATE);
    this.setUserMode(false);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_avatar?.display(), CTEvent.MOUSE_CLICK, this.onClickAvatar);
    for (const part of [this.m_avatar, ...this.getButtons()]) part?.destroy();
    super.onDestroy();
  }

  /** Only inside a social network the player has friends there. */
  setModeSocial(social: boolean): void {
    if (!social) this.removeItemSid(CVPanelNavigatorDop.PANEL_LOGIN, CVPanelNavigatorDop.SID_SOCIAL_FRIENDS);
  }

  setUserMode(login: boolean): void {
    if (login) CVObject.setDisplayFlex(this.m_login_cont);
    else CVObject.setDisplayNone(this.m_login_cont);
    CVObject.setVisibleD(this.getPanel(CVPanelNavigatorDop.PANEL_LOGIN)?.display(), login);
    CVObject.setVisibleD(this.getPanel(CVPanelNavigatorDop.PANEL_EXIT)?.display(), login);
    CVObject.setVisibleD(this.getPanel(CVPanelNavigatorDop.PANEL_LOGOUT)?.display(), !login);
  }

  setRating(text: string): void {
    this.m_b_rate?.setText(text);
  }

  setBalance(text: string): void {
    this.m_b_coins?.setText(text);
  }

  /** Markup of the client's own. */
  setStatus(html: string): void {
    this.m_b_status?.setTextHtml(html);
  }

  /** `name`: markup with the player's text in it escaped. */
  setAvatar(url: string, name: string, uid: string, things: string): void {
    this.m_avatar?.setImage(url, uid, things);
    this.m_avatar?.setName(name);
  }

  override updateLanguage(): void {
    super.updateLanguage();
    for (const button of this.getButtons()) {
      button?.setTitle(CELanguageConst.getLanguageStr(CELanguageConst.PREFIX_NAVIGATOR + button.getPid()));
    }
  }

  protected override onClickPanel(event: CTEvent<CTPanelEventData>): void {
    this.report(event.context.m_sid);
  }

  private getButtons(): (CEPanelButton | null)[] {
    return [this.m_b_coins, this.m_b_rate, this.m_b_status];
  }

  private newButton(className: string, pid: string): CEPanelButton | null {
    const element = this.getHtmlObject(className);
    const button = element && new CEPanelButton(element, pid);
    button?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.dispatchEvent));
    return button;
  }

  private onClickAvatar(): void {
    this.report(CVPanelNavigatorDop.PID_AVATAR);
  }

  private report(sid: string): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, sid, null, this));
  }
}
