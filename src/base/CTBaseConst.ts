/*
 * Puts one static facade over the helper modules and adds the decisions that rest on project,
 * social code and device. Callers write the project id, the social code and the flags into static
 * fields; the predicates keep no result and compare these fields at each call, so a change takes
 * effect at once. Functions and constants of the modules are copied as references, while values
 * that can change there are read through getters. The social code has to be set before
 * initPlatform runs, because that method branches on it.
 */
import * as log from './clientLog';
import * as deferred from './deferredCalls';
import * as paths from './filePaths';
import * as host from './hostPlatform';
import * as parts from './pageParts';
import * as settings from './playerSettings';
import * as params from './serverParams';
import * as agent from './userAgent';
import { V2_PROJECT_CONST } from './V2_PROJECT_CONST';

/**
 * The process-wide state; it may be imported from anywhere. Project, social network and device are its own. The log,
 * the platform, the files and the player's settings lie in the modules beside it, and everyone reads them through here.
 */
export class CTBaseConst {
  static readonly VERSION = 1.0;
  static readonly KEY_PAY_FOR_GOOGLE = '';
  static readonly TOTAL_LOAD_PROGRESS = 10;
  static readonly BASE_URL_PARTNERS = 'urlpartners';

  /** The client runs inside a social network. */
  static readonly SOCIAL_CLIENT_VK = 'vk';
  static readonly SOCIAL_CLIENT_ML = 'ml';
  static readonly SOCIAL_CLIENT_FB = 'fb';
  static readonly SOCIAL_CLIENT_OK = 'ok';
  /**
   * Stands among the codes for running inside a network, but the predicates count it as a sign-in:
   * isSocLoginYA and isSocialsLogin accept it, isSocialsIN does not.
   */
  static readonly SOCIAL_CLIENT_YA = 'ya';
  /** The player signed in through a social network on the club's own site. */
  static readonly SOCIAL_LOGIN_VK = 'v1';
  static readonly SOCIAL_LOGIN_ML = 'm1';
  static readonly SOCIAL_LOGIN_FB = 'f1';
  static readonly SOCIAL_LOGIN_OK = 'o1';
  static readonly SOCIAL_LOGIN_TW = 't1';

  /**
   * The fields from here on copy references once, when the class is evaluated. The modules must be
   * ready by then: in an import cycle that evaluated this class first, reading a constant that is
   * not yet initialised would throw. Replacing such a field, in a test for example, does not
   * affect code that calls the module directly.
   */
  static readonly setRelease = log.setRelease;
  static readonly logDEB = log.logDEB;
  static readonly logDebInfoAll = log.logDebInfoAll;
  static readonly logDEB_ex = log.logDEB_ex;
  static readonly writeLog = log.writeLog;
  static readonly writeLogInfoAll = log.writeLogInfoAll;
  static readonly readLog = log.readLog;
  static readonly installConsole = log.installConsole;
  static readonly createCosole = log.createCosole;
  static readonly getConsole = log.getConsole;
  static readonly onErrorWindow = log.onErrorWindow;

  static readonly addFunRunQueryFreeCursor = deferred.addFunRunQueryFreeCursor;
  static readonly onFreeCursorRunQuery = deferred.onFreeCursorRunQuery;

  /**
   * Fixed names can be copied like this. The platform in use changes after loading, so it is read
   * through the getter PLATFORM instead.
   */
  static readonly PLATFORM_VELMORA = host.PLATFORM_VELMORA;
  static readonly PLATFORM_ANDROID_APP = host.PLATFORM_ANDROID_APP;
  static readonly PLATFORM_YANDEX_APP = host.PLATFORM_YANDEX_APP;
  static readonly PLATFORM_IOS_APP = host.PLATFORM_IOS_APP;
  static readonly PLATFORM_VK_HTML5_ANDROID = host.PLATFORM_VK_HTML5_ANDROID;
  static readonly PLATFORM_VK_HTML5_IOS = host.PLATFORM_VK_HTML5_IOS;
  static readonly PLATFORM_VK_HTML5_MOBILE = host.PLATFORM_VK_HTML5_MOBILE;
  static readonly setPlatform = host.setPlatform;
  static readonly getPlatform = host.getPlatform;
  static readonly isPlatformVelmora = host.isPlatformVelmora;
  static readonly isPlatformAndroidApp = host.isPlatformAndroidApp;
  static readonly isPlatformIOSApp = host.isPlatformIOSApp;
  static readonly isPlatformYandexApp = host.isPlatformYandexApp;
  static readonly isPlatformVKNative = host.isPlatformVKNative;
  static readonly isPlatformVKNativeIOS = host.isPlatformVKNativeIOS;

  static readonly isBiggerVersion = agent.isBiggerVersion;
  static readonly isMicrosoftEdge = agent.isMicrosoftEdge;
  static readonly isFirefox = agent.isFirefox;
  static readonly isSafariApple = agent.isSafariApple;
  static readonly isAppleIphone = agent.isAppleIphone;

  static readonly NAME_VERSIONS_ADD_CTGAME = paths.NAME_VERSIONS_ADD_CTGAME;
  static readonly NAME_VERSIONS_ADD_L_GAME = paths.NAME_VERSIONS_ADD_L_GAME;
  static readonly setBaseUrl = paths.setBaseUrl;
  static readonly getBaseUrl = paths.getBaseUrl;
  static readonly setBaseDir = paths.setBaseDir;
  static readonly setConnectUrl = paths.setConnectUrl;
  static readonly getConnectUrl = paths.getConnectUrl;
  static readonly pathSet = paths.pathSet;
  static readonly pathPresent = paths.pathPresent;
  static readonly pathGet = paths.pathGet;
  static readonly pathGetNet = paths.pathGetNet;
  static readonly pathGetEx = paths.pathGetEx;

  static readonly ID_TYPE_CLIENT = params.ID_TYPE_CLIENT;
  static readonly SYSTEMS_REG_SOCIALS = params.SYSTEMS_REG_SOCIALS;
  static readonly parseParamUrl = params.parseParamUrl;
  static readonly getParametrStr = params.getParametrStr;
  static readonly isAvalibleRegSocila = params.isAvalibleRegSocila;
  static readonly isRegVK = params.isRegVK;
  static readonly isRegML = params.isRegML;
  static readonly isRegFB = params.isRegFB;
  static readonly isRegOK = params.isRegOK;
  static readonly isRegTW = params.isRegTW;
  static readonly getHelpFrameStr = params.getHelpFrameStr;
  static readonly isHelpFrame = params.isHelpFrame;

  static readonly addTemplateHTMLs = parts.addTemplateHTMLs;
  static readonly getTemplateHTMLs = parts.getTemplateHTMLs;
  static readonly readHtmlsIdLobby = parts.readHtmlsIdLobby;
  static readonly addHtmlsIdLobby = parts.addHtmlsIdLobby;
  static readonly getHtmlsIdLobby = parts.getHtmlsIdLobby;
  static readonly initGamesImgHtmls = parts.initGamesImgHtmls;
  static readonly getGameImg = parts.getGameImg;
  static readonly loadCSSFile = parts.loadCSSFile;

  static readonly TYPE_WORK_CHAT_ENABLED = settings.TYPE_WORK_CHAT_ENABLED;
  static readonly TYPE_WORK_CHAT_PRIVATE = settings.TYPE_WORK_CHAT_PRIVATE;
  static readonly TYPE_WORK_CHAT_DISABLE = settings.TYPE_WORK_CHAT_DISABLE;
  static readonly TYPE_WORK_COLORS_DUSK = settings.TYPE_WORK_COLORS_DUSK;
  static readonly TYPE_WORK_COLORS_WHITE = settings.TYPE_WORK_COLORS_WHITE;
  static readonly TYPE_WORK_COLORS_GREEN = settings.TYPE_WORK_COLORS_GREEN;
  static readonly TYPE_WORK_COLORS_BROWN = settings.TYPE_WORK_COLORS_BROWN;
  static readonly TYPE_WORK_COLORS_BLACK = settings.TYPE_WORK_COLORS_BLACK;
  static readonly TYPE_WORK_COLORS_MULTI = settings.TYPE_WORK_COLORS_MULTI;
  static readonly getChatTypeWork = settings.getChatTypeWork;
  static readonly setChatTypeWork = settings.setChatTypeWork;
  static readonly isDisableChat = settings.isDisableChat;
  static readonly isChatAnyContact = settings.isChatAnyContact;
  static readonly getChatMesOnlyMy = settings.getChatMesOnlyMy;
  static readonly setChatMesOnlyMy = settings.setChatMesOnlyMy;
  static readonly getColorsTypeWork = settings.getColorsTypeWork;
  static readonly setColorsTypeWork = settings.setColorsTypeWork;
  static readonly getOKSizeAuto = settings.getOKSizeAuto;
  static readonly setOKSizeAuto = settings.setOKSizeAuto;
  static readonly getOKSizeCur = settings.getOKSizeCur;
  static readonly setOKSizeCur = settings.setOKSizeCur;
  static readonly getSettingsGameOneClick = settings.getSettingsGameOneClick;
  static readonly setSettingsGameOneClick = settings.setSettingsGameOneClick;
  static readonly getSettingsGameResizeHand = settings.getSettingsGameResizeHand;
  static readonly setSettingsGameResizeHand = settings.setSettingsGameResizeHand;
  static readonly sendChatMess = settings.sendChatMess;
  static readonly getChatLockSeconds = settings.getChatLockSeconds;
  static readonly getSocialScrollOnlyApp = settings.getSocialScrollOnlyApp;
  static readonly setSocialScrollOnlyApp = settings.setSocialScrollOnlyApp;

  /** Home pages of the social networks by the first letter of their codes. */
  private static readonly m_social_urls: Record<string, string> = {
    v: 'https://vk.com',
    m: 'https://my.mail.ru',
    f: 'https://www.facebook.com',
    o: 'https://ok.ru',
  };

  /**
   * Counts as the web project until another id is assigned. The six project predicates compare
   * this one field, so none of them needs to be updated separately.
   */
  static ID_PROJECT: number = V2_PROJECT_CONST.VELMORA_WEB_1;
  /**
   * Holds a single code: a pair of letters such as 'vk' for running inside a network, a letter
   * with a digit such as 'v1' for a sign-in, or '' for neither. Because there is one field,
   * isSocialsVK and isSocLoginVK cannot both be true.
   */
  static SOCIAL_CLIENT = '';
  /**
   * Kept apart from SOCIAL_CLIENT and not derived from it. Whoever sets an embedded code such as
   * 'vk' must raise this flag too, or isSocialsAll answers false and getSocialsUrl returns an
   * empty address.
   */
  static SOCIALS = false;
  static TYPE_SINGLE_GAME = false;
  /** Mobile mode was asked for by a launch parameter. */
  static SMOBILE = false;
  /**
   * The effective answer about the device, raised by a launch parameter or by the user agent.
   * isFastReg depends on it as well, so it must be settled before logins are judged.
   */
  static MOBILE = false;
  /** A small screen that is held upright. */
  static MOBILE_VERTICAL = false;
  /** Address of the previous client version, empty when there is none to offer. */
  static FLASH_OLD_VER_URL = '';

  /**
   * Zero means that no size was chosen, which is what isReSizeRem tests; a chosen size therefore
   * has to be positive.
   */
  private static m_size_rem_auto = 0;
  private static m_size_rem_cur = 0;
  private static m_local = false;

  /**
   * A getter, because release mode can be switched on after this class has loaded; a copied value
   * would stay at what it was then.
   */
  static get DEBUG(): boolean {
    return log.isDebug();
  }

  static get SIZE_LOGER(): number {
    return log.getSize();
  }

  static get ADD_LOG_INFO_ALL(): string {
    return log.getStartSection();
  }

  static get PLATFORM(): string {
    return host.getPlatform();
  }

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

  /**
   * Answers from the flag alone, whereas isSocialsIN answers from the code. The two agree only if
   * the caller sets both.
   */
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

  /**
   * Covers the four networks the client can be embedded in. A sign-in code such as 'v1' gives
   * false here and true in isSocialsLogin.
   */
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

  /**
   * The codes are listed literally, so a changed SOCIAL_LOGIN constant has to be changed here too.
   * The comparison is with whole codes: 'vk' is not accepted because of its 'v'.
   */
  static isSocialsLogin(): boolean {
    return ['v1', 'm1', 'f1', 'o1', 'ya'].includes(CTBaseConst.SOCIAL_CLIENT);
  }

  /**
   * Embedded use is recognised by the flag and a sign-in by the code. With SOCIALS false, 'ya'
   * gives true but 'vk' gives false.
   */
  static isSocialsAll(): boolean {
    return CTBaseConst.isSocials() || CTBaseConst.isSocialsLogin();
  }

  /**
   * The four methods ending in _all join both ways of using one network, here 'vk' and 'v1'. They
   * look at the code only and ignore SOCIALS.
   */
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
    // The pattern admits only codes whose first letter has an entry in the table. 'ya' passes
    // isSocialsAll but has no entry, so without the pattern the lookup would return undefined
    // instead of a string. An empty code fails the pattern too, before its first letter is taken.
    const known = CTBaseConst.isSocialsAll() && /^(vk|ml|fb|ok|v1|m1|f1|o1)$/.test(CTBaseConst.SOCIAL_CLIENT);
    // Both codes of a network share their first letter, so 'ok' and 'o1' lead to the same entry
    // 'o'.
    return known ? CTBaseConst.m_social_urls[CTBaseConst.SOCIAL_CLIENT[0]] : '';
  }

  static isSingleGame(): boolean {
    return CTBaseConst.TYPE_SINGLE_GAME;
  }

  static isMobilDevice(): boolean {
    return CTBaseConst.MOBILE;
  }

  /**
   * Tells whether mobile mode was forced, not whether the device is mobile: a phone recognised by
   * its user agent gives false here and true in isMobilDevice.
   */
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

  /**
   * Besides storing the size this decides isReSizeRem: 12 turns it on, 0 turns it off.
   */
  static setSizeRemAuto(size: number): void {
    CTBaseConst.m_size_rem_auto = size;
  }

  /** Root font size in use, in pixels. */
  static getSizeRemCur(): number {
    return CTBaseConst.m_size_rem_cur;
  }

  /**
   * Independent of the size chosen at the start. Changing it leaves isReSizeRem and getSizeRemAuto
   * as they were.
   */
  static setSizeRemCur(size: number): void {
    CTBaseConst.m_size_rem_cur = size;
  }

  /** The client was started from local files. */
  static get local(): boolean {
    return CTBaseConst.m_local;
  }

  /**
   * The property `local` has a getter only, so assigning to it throws in module code; this method
   * is the way to change it.
   */
  static localSet(local: boolean): void {
    CTBaseConst.m_local = local;
  }

  /**
   * Stores the request anew at each call but only ever raises MOBILE. After a call with true, a
   * call with false on a desktop clears SMOBILE and still returns true.
   */
  static initIsMobilDevice(forced: boolean): boolean {
    CTBaseConst.SMOBILE = forced;
    // A forced start skips the look at the user agent. There is deliberately no else branch to
    // lower the flag: a device once taken for mobile stays mobile even if its agent string
    // changes.
    if (forced || agent.isMobileAgent()) CTBaseConst.MOBILE = true;
    return CTBaseConst.MOBILE;
  }

  /** Chooses the platform from the launch parameter `platform`; inside VK only VK's own applications count. */
  static initPlatform(param: string | null): void {
    const { PLATFORM_ANDROID_APP, PLATFORM_IOS_APP, PLATFORM_YANDEX_APP, PLATFORM_VELMORA } = CTBaseConst;
    // Requires SOCIAL_CLIENT to be set already. This branch returns in either case, so an
    // application name such as 'android' is not applied inside VK and the earlier platform
    // remains.
    if (CTBaseConst.isSocialsVK()) {
      // A missing parameter becomes '' and does not match. The anchors demand the whole value:
      // 'html5_ios' becomes 'vk_html5_ios', while 'html5_ios2' changes nothing.
      if (/^html5_(android|ios|mobile)$/.test(param ?? '')) CTBaseConst.setPlatform(`vk_${param}`);
      return;
    }
    // Only an exact name is found. Null and unknown values give undefined, which the next line
    // turns into the default platform; 'html5_ios' outside VK therefore ends as 'velmora'.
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
    // JSON.stringify returns undefined for undefined, a function or a symbol, and the fallback
    // keeps the result a string. Null becomes the text 'null'. An object that contains itself
    // makes the call throw.
    return JSON.stringify(value, null, 4) ?? '';
  }
}
