/*
 * Writes the XML of settings and addresses that the client starts from. Most values come from a
 * fixed table, while the proxy, the payment pages and the site's own address are built from the
 * request's host header. One club can so be reached under several names, and each client gets
 * addresses that work from where it stands.
 */
import type { TSetting } from '../src/base/clubSettings';
import { TOP_USERS } from './pages/topUsers';
import { APP_ID } from './platforms/frames';
import { MAIL_KEY } from './platforms/signatures';
import { el } from './wire/XmlNode';

/** What the practice club sets up; hosting/README.md explains each. */
const SETTINGS: Partial<Record<TSetting, string>> = {
  MAX_COUNT_AVATARS: '8',
  ROBOTS_UID_LIST: '1-1000',
  CONST_ADMIN_NICK: 'admin,velmora,админ',
  EMAIL_SEND_FROM: 'client@velmora.example',
  EMAIL_SEND_OFFER_MES: 'ideas@velmora.example',
  EMAIL_SEND_ERROR_MES: 'support@velmora.example',
  URL_SCRIPT_SENDMAIL: '/tools/sendemail',
  SYSTEMS_PAY_CASH: 'pay_sys_rbk_cards,pay_sys_rbk,pay_sys_yandex_cards,pay_sys_yandex,',
  RBK_ESHOP_ID: 'practice',
  URL_TOP_USERS: TOP_USERS,
  HELP_FRAME_LIST: 'help/active/base,1,2,6,16,17,finish',
  URL_SCRIPT_CODE: '/tools/code',
  URL_PATH_CODE: '/tools/codes',
  URL_SCRIPT_REGISTRATION: '/tools/register',
  URL_SCRIPT_FORGOTPASS: '/tools/forgot',
  URL_SCRIPT_AVATAR: '/tools/avatar',
  URL_PATH_AVATAR: '/avatars',
  URL_SEND_FREG_CONVERT: '/tools/convert',
  URL_SEND_SET_CONVERT: '/tools/convert_set',
  HELP_LIST_URLS:
    'help.html,cards.html,bkozel.html,debertz.html,stoodno.html,thousand.html,boards.html,ugolki.html,question.html',
  URL_SEND_USER_MES: '/tools/complaint',
  URL_LOAD_AVATAR_VK: '/tools/social_avatar',
  URL_API_VK: '/platform/vk/api.php',
  URL_API_OK: '/platform/ok/',
  URL_PICTURES_FB: '/platform/photos/',
  PRIVATE_MAIL_KEY: MAIL_KEY,
  VK_GROUP_URL: 'vk.example/velmora',
  OK_GROUP_URL: 'ok.example/velmora',
  SYSTEMS_REG_SOCIALS: 'vkontakte,mail,facebook',
  VK_LOGIN_APP_ID: APP_ID,
  URL_SCRIPT_VK_LOGIN: '/platform/vkSite.js?162',
  MAIL_LOGIN_APP_ID: APP_ID,
  PRIVATE_MAIL_LOGIN_KEY: MAIL_KEY,
  FB_LOGIN_APP_ID: APP_ID,
  URL_SCRIPT_SIGNFB: '/tools/signfb',
  URL_PAY_FOR_GOOGLE: '/pay/google',
  URL_PAY_YANDEX_APP: '/pay/yandex_app',
};

/** The network file: it sends the client back to the address where it was asked for. */
export function writeNetwork(hostHeader: string): string {
  // The header has no scheme, so one is put before it to make it parse. From "localhost:8080" come
  // the hostname "localhost", the port "8080" and the host with both; a header that makes no valid
  // address throws here.
  const { hostname, port, host } = new URL(`http://${hostHeader}`);
  // URL gives an empty port when none is named, and also for 80, the default of http; the client
  // is told 80 in both cases.
  const proxy = el('proxy', { host: hostname, port: port || 80, http: `http://${host}/net` });
  const payments = { URL_PAY_FOR_RBK: `http://${host}/pay/rbk`, URL_PAY_FOR_YANDEX: `http://${host}/pay/yandex` };
  // Later entries win over earlier ones, so an address built from the host would replace a setting
  // of the same name in the table.
  const urls = Object.entries({ ...SETTINGS, ...payments, URL_WEBSITE_GAME: `http://${host}/` }).map(([id, value]) =>
    el('url', { id, value }),
  );
  return el('net', {}, el('proxies', {}, proxy), el('urls', {}, ...urls)).toString();
}
