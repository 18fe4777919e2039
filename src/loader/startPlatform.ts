import type { CBase } from '../base/CBase';
import { CTBaseConst } from '../base/CTBaseConst';
import { V2_PROJECT_CONST } from '../base/V2_PROJECT_CONST';
import { CTFunStat } from '../overall/object/CTFunStat';
import { parseIntDef } from '../overall/object/parseIntDef';
import { LaunchParameters } from './LaunchParameters';

/** The project under which the client introduces itself inside a social network, by the network's code. */
const SOCIAL_PROJECTS = new Map<string, number>([
  [CTBaseConst.SOCIAL_CLIENT_ML, V2_PROJECT_CONST.MAILRU_4],
  [CTBaseConst.SOCIAL_CLIENT_OK, V2_PROJECT_CONST.ODNOKLASSNIKI_6],
  [CTBaseConst.SOCIAL_CLIENT_FB, V2_PROJECT_CONST.FACEBOOK_5],
  [CTBaseConst.SOCIAL_CLIENT_VK, V2_PROJECT_CONST.VKONTAKTE_3],
]);

/** Chooses social network, platform and project from the launch parameters. */
export function choosePlatform(core: CBase): void {
  const social = core.paramGet(LaunchParameters.TYPE_SOCIAL_GAME) ?? '';
  CTBaseConst.SOCIALS = SOCIAL_PROJECTS.has(social);
  CTBaseConst.SOCIAL_CLIENT = CTBaseConst.SOCIALS ? social : '';
  CTBaseConst.TYPE_SINGLE_GAME = parseIntDef(core.paramGet(LaunchParameters.TYPE_SINGLE_GAME)) > 0;
  log('single game, social network', `${CTBaseConst.TYPE_SINGLE_GAME}, ${CTBaseConst.SOCIALS}`);
  CTBaseConst.initPlatform(core.paramGet(LaunchParameters.TYPE_PLATFORM));
  log('platform', CTBaseConst.getPlatform());
  CTBaseConst.ID_PROJECT = SOCIAL_PROJECTS.get(social) ?? ownProject();
  log('project, social client', `${CTBaseConst.ID_PROJECT}, ${CTBaseConst.SOCIAL_CLIENT}`);
}

function ownProject(): number {
  if (CTBaseConst.isPlatformAndroidApp()) return V2_PROJECT_CONST.PLAYMARKET_12;
  return CTBaseConst.isPlatformYandexApp() ? V2_PROJECT_CONST.YANDEX_APP_14 : V2_PROJECT_CONST.VELMORA_WEB_1;
}

/** What the client waits for: the page interface of the platform around it, or on the web site somebody who looks. */
export function startBridge(core: CBase): Promise<void> | null {
  if (CTBaseConst.isSocialsVK()) return startVK(core);
  if (CTBaseConst.isSocialsOK()) return startOK();
  if (CTBaseConst.isSocials()) return null;
  if (CTBaseConst.isPlatformAndroidApp()) return startAndroid();
  if (CTBaseConst.isPlatformYandexApp()) return startYandex();
  return CTBaseConst.isPlatformVelmora() && document.hidden ? untilShown() : null;
}

/** Browsers load a page ahead while its address is typed. Unseen, it would end the player's game in another tab. */
function untilShown(): Promise<void> {
  return new Promise((resolve) => {
    document.addEventListener('visibilitychange', () => resolve(), { once: true });
  });
}

async function startVK(core: CBase): Promise<void> {
  const { VKAPIJScript } = await import('../overall/social/VKAPIJScript');
  VKAPIJScript.initVK(core.paramGet('access_token') ?? '');
  if (!CTBaseConst.isPlatformVKNative()) return;
  for (const name of ['api_url', 'api_result', 'api_script']) {
    const value = core.paramGet(name);
    if (value !== null) core.paramSet(name, CTFunStat.decodeSTR(value));
  }
}

async function startOK(): Promise<void> {
  const { CAPIOdnoklassniki } = await import('../overall/social/CAPIOdnoklassniki');
  CAPIOdnoklassniki.initOKAPI();
}

async function startAndroid(): Promise<void> {
  const { CTJSfromAndroidAPI } = await import('../android/CTJSfromAndroidAPI');
  CTJSfromAndroidAPI.initAPI();
}

async function startYandex(): Promise<void> {
  const { CTYandexAPI } = await import('../overall/social/CTYandexAPI');
  CTYandexAPI.init();
}

function log(name: string, value: string): void {
  CTBaseConst.logDebInfoAll(name, value)();
}
