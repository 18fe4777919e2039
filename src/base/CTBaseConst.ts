import { CTBaseSettings } from './CTBaseSettings';
import { V2_PROJECT_CONST } from './V2_PROJECT_CONST';

/**
 * The process-wide state: project, social network, device. Its base classes add the log, the platform, the files and
 * the player's settings; everyone reads all of them through this class. It may be imported from anywhere.
 */
export class CTBaseConst extends CTBaseSettings {
  static readonly VERSION = 1.0;
  static readonly KEY_PAY_FOR_GOOGLE = '';
  static readonly TOTAL_LOAD_PROGRESS = 10;
  static readonly BASE_URL_PARTNERS = 'urlpartners';

  /** The client runs inside a social network. */
  static readonly SOCIAL_CLIENT_VK = 'vk';
  static readonly SOCIAL_CLIENT_ML = 'ml';
  static readonly SOCIAL_CLIENT_FB = 'fb';
  static readonly SOCIAL_CLIENT_OK = 'ok';
  static readonly SOCIAL_CLIENT_YA = 'ya';
  /** The player signed in through a social network on the club's own site. */
  static readonly SOCIAL_LOGIN_VK = 'v1';
  static readonly SOCIAL_LOGIN_ML = 'm1';
  static readonly SOCIAL_LOGIN_FB = 'f1';
  static readonly SOCIAL_LOGIN_OK = 'o1';
  static readonly SOCIAL_LOGIN_TW = 't1';

  /** Home pages of the social networks by the first letter of their codes. */
  private static readonly m_social_urls: Record<string, string> = {
    v: 'https://vk.com',
    m: 'https://my.mail.ru',
    f: 'https://www.facebook.com',
    o: 'https://ok.ru',
  };

  static ID_PROJECT: number = V2_PROJECT_CONST.VELMORA_WEB_1;
  static SOCIAL_CLIENT = '';
  static SOCIALS = false;
  static TYPE_SINGLE_GAME = false;
  /** Mobile mode was asked for by a launch parameter. */
  static SMOBILE = false;
  static MOBILE = false;
  /** A small screen that is held upright. */
  static MOBILE_VERTICAL = false;
  /** Address of the previous client version, empty when there is none to offer. */
  static FLASH_OLD_VER_URL = '';

  private static m_size_rem_auto = 0;
  private static m_size_rem_cur = 0;
  private static m_local = false;

  static isVelmoraWeb(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.VELMORA_WEB_1;
  }

  static isAndroidVelmora(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.ANDROID_10;
  }

  static isIOSVelmora(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.IOS_11;
  }

  static isGooglePlay(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.PLAYMARKET_12;
  }

  static isAppStore(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.APPSTORE_13;
  }

  static isAppYandex(): boolean {
    return CTBaseConst.ID_PROJECT === V2_PROJECT_CONST.YANDEX_APP_14;
  }

  static isSocials(): boolean {
    return CTBaseConst.SOCIALS;
  }

  static isSocialsVK(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_CLIENT_VK;
  }

  static isSocialsML(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_CLIENT_ML;
  }

  static isSocialsFB(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_CLIENT_FB;
  }

  static isSocialsOK(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_CLIENT_OK;
  }

  static isSocialsIN(): boolean {
    return (
      CTBaseConst.isSocialsVK() || CTBaseConst.isSocialsML() || CTBaseConst.isSocialsFB() || CTBaseConst.isSocialsOK()
    );
  }

  static isSocLoginVK(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_LOGIN_VK;
  }

  static isSocLoginML(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_LOGIN_ML;
  }

  static isSocLoginFB(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_LOGIN_FB;
  }

  static isSocLoginOK(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_LOGIN_OK;
  }

  static isSocLoginYA(): boolean {
    return CTBaseConst.SOCIAL_CLIENT === CTBaseConst.SOCIAL_CLIENT_YA;
  }

  static isSocialsLogin(): boolean {
    return ['v1', 'm1', 'f1', 'o1', 'ya'].includes(CTBaseConst.SOCIAL_CLIENT);
  }

  static isSocialsAll(): boolean {
    return CTBaseConst.isSocials() || CTBaseConst.isSocialsLogin();
  }

  static isSocialsVK_all(): boolean {
    return CTBaseConst.isSocialsVK() || CTBaseConst.isSocLoginVK();
  }

  static isSocialsML_all(): boolean {
    return CTBaseConst.isSocialsML() || CTBaseConst.isSocLoginML();
  }

  static isSocialsFB_all(): boolean {
    return CTBaseConst.isSocialsFB() || CTBaseConst.isSocLoginFB();
  }

  static isSocialsOK_all(): boolean {
    return CTBaseConst.isSocialsOK() || CTBaseConst.isSocLoginOK();
  }

  /** Home page of the social network in use, empty outside of one. */
  static getSocialsUrl(): string {
    const known = CTBaseConst.isSocialsAll() && /^(vk|ml|fb|ok|v1|m1|f1|o1)$/.test(CTBaseConst.SOCIAL_CLIENT);
    return known ? CTBaseConst.m_social_urls[CTBaseConst.SOCIAL_CLIENT[0]] : '';
  }

  static isSingleGame(): boolean {
    return CTBaseConst.TYPE_SINGLE_GAME;
  }

  static isMobilDevice(): boolean {
    return CTBaseConst.MOBILE;
  }

  static isSetMobil(): boolean {
    return CTBaseConst.SMOBILE;
  }

  /** Whether the client chose its root font size for a small screen. */
  static isReSizeRem(): boolean {
    return CTBaseConst.m_size_rem_auto > 0;
  }

  /** Root font size in pixels as chosen at the start, 0 when the browser's own is kept. */
  static getSizeRemAuto(): number {
    return CTBaseConst.m_size_rem_auto;
  }

  static setSizeRemAuto(size: number): void {
    CTBaseConst.m_size_rem_auto = size;
  }

  /** Root font size in use, in pixels. */
  static getSizeRemCur(): number {
    return CTBaseConst.m_size_rem_cur;
  }

  static setSizeRemCur(size: number): void {
    CTBaseConst.m_size_rem_cur = size;
  }

  /** The client was started from local files. */
  static get local(): boolean {
    return CTBaseConst.m_local;
  }

  static localSet(local: boolean): void {
    CTBaseConst.m_local = local;
  }

  static initIsMobilDevice(forced: boolean): boolean {
    CTBaseConst.SMOBILE = forced;
    if (forced || /mobile|iphone|android|blackberry|webos/i.test(CTBaseConst.getUserAgent())) CTBaseConst.MOBILE = true;
    return CTBaseConst.MOBILE;
  }

  /** Chooses the platform from the launch parameter `platform`; inside VK only VK's own applications count. */
  static initPlatform(param: string | null): void {
    const { PLATFORM_ANDROID_APP, PLATFORM_IOS_APP, PLATFORM_YANDEX_APP, PLATFORM_VELMORA } = CTBaseConst;
    if (CTBaseConst.isSocialsVK()) {
      if (/^html5_(android|ios|mobile)$/.test(param ?? '')) CTBaseConst.setPlatform(`vk_${param}`);
      return;
    }
    const known = [PLATFORM_ANDROID_APP, PLATFORM_IOS_APP, PLATFORM_YANDEX_APP].find((name) => name === param);
    CTBaseConst.setPlatform(known ?? PLATFORM_VELMORA);
  }

  /** Makes a user's text safe to stand in markup. */
  static convertHtmlText(text: string): string {
    return text.replaceAll('<', '&#60;');
  }

  /** Whether the login belongs to an account that a phone made by fast registration. */
  static isFastReg(login: string): boolean {
    return CTBaseConst.MOBILE && login.length >= 3 && login.startsWith('a_') && !login.includes('@');
  }

  static traceObject(value: unknown): string {
    return JSON.stringify(value, null, 4) ?? '';
  }
}
