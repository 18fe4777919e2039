import type { Person } from './people';
import { describeVK } from './records';
import { joinSorted, sign } from './signatures';

export const APP_ID = '7001';

/** Who opens the application, and what else the address of the page says. */
export interface Visit {
  /** The club's own address. */
  readonly site: string;
  readonly person: Person;
  readonly asked: URLSearchParams;
}

/** A platform that shows the client in a frame. */
export interface Frame {
  readonly title: string;
  /** The parameters with which it starts the client. */
  readonly launch: (visit: Visit) => Record<string, string>;
  /** The frame fills the screen. */
  readonly isPhone?: boolean;
}

/** By the end of their address, `/on/NAME`. */
export const FRAMES: ReadonlyMap<string, Frame> = new Map([
  ['vk', { title: 'VK', launch: launchVK }],
  ['vk-android', onPhone('VK, Android', 'html5_android')],
  ['vk-ios', onPhone('VK, iOS', 'html5_ios')],
  ['ml', { title: 'Mail.ru', launch: launchML }],
  ['ok', { title: 'OK', launch: launchOK }],
  ['fb', { title: 'Facebook', launch: launchFB }],
  ['yandex', { title: 'Yandex Games', launch: launchYandex }],
]);

function onPhone(title: string, platform: string): Frame {
  return { title, isPhone: true, launch: (visit) => ({ ...launchVK(visit), smobile: '1', platform }) };
}

/** With `?access=0` the player has not let the application see their friends yet. */
function launchVK({ site, person, asked }: Visit): Record<string, string> {
  const { id, locale } = person;
  return {
    ...{ socgame: 'vk', api_id: APP_ID, viewer_id: id, user_id: id, group_id: '0', is_app_user: '1' },
    ...{ referrer: 'menu', language: locale.startsWith('en') ? '3' : '0', api_settings: asked.get('access') ?? '2' },
    ...{ auth_key: sign('vk', APP_ID, id), sid: id, secret: sign('vk session', id), access_token: sign('token', id) },
    api_result: JSON.stringify({ response: [describeVK(site, person)] }),
  };
}

/** Mail.ru signs all its parameters together. */
function launchML({ person: { id } }: Visit): Record<string, string> {
  const signed = { is_app_user: '1', session_key: id, ext_perm: 'photos,messages', oid: id, referer_id: '', vid: id };
  return { socgame: 'ml', app_id: APP_ID, ...signed, sig: sign('ml', APP_ID, joinSorted(Object.entries(signed))) };
}

function launchOK({ site, person: { id } }: Visit): Record<string, string> {
  return {
    ...{ socgame: 'ok', application_key: APP_ID, logged_user_id: id, authorized: '1' },
    ...{ session_key: id, session_secret_key: sign('ok session', id), auth_sig: sign('ok', APP_ID, id, id) },
    ...{ api_server: `${site}/platform/ok/`, apiconnection: 'practice' },
  };
}

function launchFB({ person: { id, first, last, sex, locale, city } }: Visit): Record<string, string> {
  return {
    ...{ socgame: 'fb', app_id: APP_ID, user_id: id, sign: sign('fb', APP_ID, id), first_name: first, last_name: last },
    ...{ gender: sex ?? '', user_locale: locale, user_country: city ? 'ru' : 'us' },
  };
}

/** With `?faut=1` a first visit begins with the sign-in, like every later one. */
function launchYandex({ person, asked }: Visit): Record<string, string> {
  return { platform: 'yandex', person: person.id, faut: asked.get('faut') ?? '0' };
}
