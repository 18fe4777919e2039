import { CTAndroidAPI } from '../android/CTAndroidAPI';
import type { CBase } from '../base/CBase';
import { CTBaseConst } from '../base/CTBaseConst';
import { V2_PROJECT_CONST } from '../base/V2_PROJECT_CONST';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CVObject } from '../visuals/CVObject';
import { LaunchParameters } from './LaunchParameters';
import { dropForeignPlaces, readPageQuery } from './pageQuery';

/** What a page that embeds the client may set before it starts. */
type Page = typeof globalThis & {
  VMConfigureStart?: Record<string, unknown>;
  vmvar_global_set_social_mail?: unknown;
};

/** Takes the launch parameters from the page around the client and from the page address, which counts more. */
export function collectParameters(core: CBase): void {
  const page = globalThis as Page;
  const configured = Object.entries(page.VMConfigureStart ?? {});
  for (const [name, value] of configured) core.paramSet(name, String(value));
  if (core.paramGet(LaunchParameters.TYPE_PLATFORM) === CTBaseConst.PLATFORM_YANDEX_APP) {
    CTBaseConst.setPlatform(CTBaseConst.PLATFORM_YANDEX_APP); // its file addresses have a form of their own
  }
  if (CTBaseConst.isBiggerVersion('Kazby/', 61)) {
    CVObject.setVisibleD(document.getElementById('vmid_old_ver_brauser_div'), false);
    CVObject.setVisibleD(document.getElementById('vm_progress_loader'), true);
  }
  CTBaseConst.ID_PROJECT = V2_PROJECT_CONST.VELMORA_WEB_1;
  const query = readPageQuery(window.location.search);
  dropForeignPlaces(query, (name) => core.paramGet(name), window.location.href);
  for (const [name, value] of query) {
    core.paramSet(name, value);
    core.paramSetUrl(name, value);
  }
}

/** Two older ways to name the social network around the client win over the present one. */
export function applyOldSocialNames(core: CBase): void {
  if (Number((globalThis as Page).vmvar_global_set_social_mail) === 1) {
    core.paramSet(LaunchParameters.TYPE_SOCIAL_GAME_NEW, CTBaseConst.SOCIAL_CLIENT_ML);
    core.paramSet(LaunchParameters.URL_FLASH, '1');
  }
  const social = core.paramGet(LaunchParameters.TYPE_SOCIAL_GAME_NEW);
  if (social !== null) core.paramSet(LaunchParameters.TYPE_SOCIAL_GAME, social);
}

export function setDefault(core: CBase, name: string, value: string): void {
  if (!core.paramPresent(name)) core.paramSet(name, value);
}

/** The language of the browser, or of the Android application around the client, as two letters. */
export function viewLanguage(): string {
  const language = CTBaseConst.isPlatformAndroidApp() ? CTAndroidAPI.getLanguage() : globalThis.navigator?.language;
  return (language ?? CELanguageConst.LANGUAGE_CODE_RU).slice(0, 2).toLowerCase();
}

/** Languages without texts give way to Russian. */
export function chooseLanguage(core: CBase): void {
  const language = core.paramGet(LaunchParameters.LANGUAGE_ID) ?? viewLanguage();
  const known = CELanguageConst.getLangArr().some(({ m_code }) => m_code === language);
  CELanguageConst.setCurLanguage(known ? language : CELanguageConst.LANGUAGE_CODE_RU);
}
