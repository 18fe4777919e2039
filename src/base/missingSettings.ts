/*
 * Works out which settings a running client lacks. The candidates come from three sources: a
 * common list, a list chosen by the current project number, and, on the web site, extra settings
 * asked for by names found in two list settings. They are merged without duplicates and then
 * filtered by whether the configured value is empty. The values are read at each call, so the
 * configuration has to be parsed and the project number set beforehand.
 */
import { CTBaseConst } from './CTBaseConst';
import type { TSetting } from './clubSettings';
import { V2_PROJECT_CONST } from './V2_PROJECT_CONST';

const EVERYWHERE: readonly TSetting[] = [
  'URL_PATH_AVATAR',
  'EMAIL_SEND_ERROR_MES',
  'EMAIL_SEND_OFFER_MES',
  'URL_SEND_USER_MES',
  'URL_TOP_USERS',
  'HELP_LIST_URLS',
  'HELP_FRAME_LIST',
];
const ACCOUNTS: readonly TSetting[] = [
  'URL_SCRIPT_REGISTRATION',
  'URL_SCRIPT_CODE',
  'URL_PATH_CODE',
  'URL_SCRIPT_FORGOTPASS',
  'URL_SCRIPT_AVATAR',
];

/** By project, the settings whose absence takes something away from its players. */
const NEEDED: ReadonlyMap<number, readonly TSetting[]> = new Map<number, readonly TSetting[]>([
  [V2_PROJECT_CONST.VELMORA_WEB_1, [...ACCOUNTS, 'SYSTEMS_PAY_CASH']],
  [V2_PROJECT_CONST.VKONTAKTE_3, ['URL_SCRIPT_AVATAR', 'URL_LOAD_AVATAR_VK', 'VK_GROUP_URL']],
  [V2_PROJECT_CONST.MAILRU_4, ['URL_SCRIPT_AVATAR', 'URL_LOAD_AVATAR_VK', 'PRIVATE_MAIL_KEY']],
  [V2_PROJECT_CONST.FACEBOOK_5, ['URL_SCRIPT_AVATAR', 'URL_LOAD_AVATAR_VK', 'URL_PICTURES_FB']],
  [V2_PROJECT_CONST.ODNOKLASSNIKI_6, ['URL_LOAD_AVATAR_VK', 'OK_GROUP_URL']],
  [V2_PROJECT_CONST.YANDEX_APP_14, ['URL_SCRIPT_AVATAR', 'URL_LOAD_AVATAR_VK', 'URL_PAY_YANDEX_APP']],
  [
    V2_PROJECT_CONST.PLAYMARKET_12,
    [...ACCOUNTS, 'URL_SEND_FREG_CONVERT', 'URL_SEND_SET_CONVERT', 'URL_PAY_FOR_GOOGLE', 'URL_WEBSITE_GAME'],
  ],
]);

/** On the web site a name in a list asks for settings of its own. */
const NAMED: readonly [list: TSetting, name: string, needed: readonly TSetting[]][] = [
  ['SYSTEMS_PAY_CASH', 'pay_sys_rbk', ['URL_PAY_FOR_RBK', 'RBK_ESHOP_ID']],
  ['SYSTEMS_PAY_CASH', 'pay_sys_yandex', ['URL_PAY_FOR_YANDEX', 'RBK_ESHOP_ID']],
  ['SYSTEMS_REG_SOCIALS', 'vkontakte', ['VK_LOGIN_APP_ID', 'URL_SCRIPT_VK_LOGIN', 'URL_LOAD_AVATAR_VK']],
  ['SYSTEMS_REG_SOCIALS', 'mail', ['MAIL_LOGIN_APP_ID', 'PRIVATE_MAIL_LOGIN_KEY', 'URL_LOAD_AVATAR_VK']],
  [
    'SYSTEMS_REG_SOCIALS',
    'facebook',
    ['FB_LOGIN_APP_ID', 'URL_SCRIPT_SIGNFB', 'URL_PICTURES_FB', 'URL_LOAD_AVATAR_VK'],
  ],
];

/** The settings that the club has not made and whose absence its players will notice, each once. */
export function findMissingSettings(): TSetting[] {
  // A name counts as soon as the list's text contains it; separators are not looked at, so a
  // trailing comma does no harm.
  const named = NAMED.filter(([list, name]) => CTBaseConst.getParametrStr(list).includes(name));
  const forNames = CTBaseConst.isVelmoraWeb() ? named.flatMap(([, , needed]) => needed) : [];
  // The set drops repeats and keeps the order of first mention. With both "pay_sys_rbk" and
  // "pay_sys_yandex" listed, RBK_ESHOP_ID is asked for twice but reported once. A project without
  // an entry in NEEDED adds nothing to the common list.
  const needed = new Set([...EVERYWHERE, ...(NEEDED.get(CTBaseConst.ID_PROJECT) ?? []), ...forNames]);
  return [...needed].filter(isMissing);
}

function isMissing(setting: TSetting): boolean {
  // Either of the two mail keys is enough: PRIVATE_MAIL_KEY is reported only when DEFAULT_MAIL_KEY
  // is empty too.
  const other = setting === 'PRIVATE_MAIL_KEY' ? CTBaseConst.getParametrStr('DEFAULT_MAIL_KEY') : '';
  return !CTBaseConst.getParametrStr(setting) && !other;
}
