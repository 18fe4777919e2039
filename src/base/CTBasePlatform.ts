/*
 * Keeps one platform name, set from outside, and answers questions about it and about the
 * browser's user agent. The platform checks compare the stored name with the constants, so they
 * are all false until setPlatform has stored one of those values. The browser checks read the user
 * agent afresh on each call and share no state with the platform. Where there is no navigator the
 * agent reads as empty text, so the token searches find nothing.
 */
import { CTFunStat } from '../overall/object/CTFunStat';
import { CTBaseLog } from './CTBaseLog';

/** The host in which the client runs, and what its user agent tells of the browser. */
export class CTBasePlatform extends CTBaseLog {
  static readonly PLATFORM_VELMORA = 'velmora';
  static readonly PLATFORM_ANDROID_APP = 'android';
  static readonly PLATFORM_YANDEX_APP = 'yandex';
  static readonly PLATFORM_IOS_APP = 'ios';
  static readonly PLATFORM_VK_HTML5_ANDROID = 'vk_html5_android';
  static readonly PLATFORM_VK_HTML5_IOS = 'vk_html5_ios';
  static readonly PLATFORM_VK_HTML5_MOBILE = 'vk_html5_mobile';

  private static m_platform = '';

  static get PLATFORM(): string {
    return CTBasePlatform.m_platform;
  }

  static setPlatform(platform: string): void {
    CTBasePlatform.m_platform = platform;
  }

  static getPlatform(): string {
    return CTBasePlatform.m_platform;
  }

  static isPlatformVelmora(): boolean {
    return CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_VELMORA;
  }

  static isPlatformAndroidApp(): boolean {
    return CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_ANDROID_APP;
  }

  static isPlatformIOSApp(): boolean {
    return CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_IOS_APP;
  }

  static isPlatformYandexApp(): boolean {
    return CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_YANDEX_APP;
  }

  static isPlatformVKNative(): boolean {
    // PLATFORM_VK_HTML5_MOBILE does not count as native here.
    return (
      CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_VK_HTML5_ANDROID || CTBasePlatform.isPlatformVKNativeIOS()
    );
  }

  static isPlatformVKNativeIOS(): boolean {
    return CTBasePlatform.m_platform === CTBasePlatform.PLATFORM_VK_HTML5_IOS;
  }

  static getUserAgent(): string {
    return globalThis.navigator?.userAgent ?? '';
  }

  /** Whether the number after the token reaches the minimum; null when the user agent lacks the token. */
  static isBiggerVersion(token: string, minimum: number): boolean | null {
    const agent = CTBasePlatform.getUserAgent();
    const at = agent.indexOf(token);
    if (at < 0) return null;
    const from = at + token.length;
    const dot = agent.indexOf('.', from);
    // With the token 'Chrome/' and the minimum 100, 'Chrome/99.0' gives the text '99' and so
    // false. When no dot follows the token, the answer is true without a number being read.
    return dot < 0 || CTFunStat.parseIntDef(agent.slice(from, dot), minimum) >= minimum;
  }

  static isMicrosoftEdge(): boolean {
    return CTBasePlatform.getUserAgent().includes('Edge/');
  }

  static isFirefox(): boolean {
    return CTBasePlatform.getUserAgent().includes('Firefox/');
  }

  static isSafariApple(): boolean {
    const agent = CTBasePlatform.getUserAgent();
    // Chrome puts Safari/ into its user agent too, so that token alone would not tell the two
    // apart.
    return agent.includes('Safari/') && !agent.includes('Chrome/');
  }

  static isAppleIphone(): boolean {
    return /iphone/i.test(CTBasePlatform.getUserAgent());
  }
}
