// The host in which the client runs: the site, an application, or one of VK's. Offered by `CTBaseConst`.

export const PLATFORM_VELMORA = 'velmora';
export const PLATFORM_ANDROID_APP = 'android';
export const PLATFORM_YANDEX_APP = 'yandex';
export const PLATFORM_IOS_APP = 'ios';
export const PLATFORM_VK_HTML5_ANDROID = 'vk_html5_android';
export const PLATFORM_VK_HTML5_IOS = 'vk_html5_ios';
export const PLATFORM_VK_HTML5_MOBILE = 'vk_html5_mobile';

/**
 * One value shared by everything that imports this module. Until setPlatform runs it is the empty
 * string, for which each isPlatform check below answers false.
 */
let current = '';

/**
 * Stores the string unchecked, and a later call replaces the earlier value; a value that equals
 * none of the constants makes the checks below answer false.
 */
export function setPlatform(platform: string): void {
  current = platform;
}

export function getPlatform(): string {
  return current;
}

export function isPlatformVelmora(): boolean {
  return current === PLATFORM_VELMORA;
}

export function isPlatformAndroidApp(): boolean {
  return current === PLATFORM_ANDROID_APP;
}

export function isPlatformIOSApp(): boolean {
  return current === PLATFORM_IOS_APP;
}

export function isPlatformYandexApp(): boolean {
  return current === PLATFORM_YANDEX_APP;
}

/**
 * True for the Android and iOS values; for PLATFORM_VK_HTML5_MOBILE it gives false.
 */
export function isPlatformVKNative(): boolean {
  return current === PLATFORM_VK_HTML5_ANDROID || isPlatformVKNativeIOS();
}

export function isPlatformVKNativeIOS(): boolean {
  return current === PLATFORM_VK_HTML5_IOS;
}
