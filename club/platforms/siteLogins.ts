/*
 * Produces what a network hands over at a sign-in: `login`, the proof, and `me`, the profile.
 * `tellLogin` picks the maker by network code. VK and Mail.ru give a session signed over its
 * fields, Yandex a signature of the id alone. Facebook takes two steps: its login holds a signed
 * request, which `signFacebook` checks and exchanges for the club's signature. The signatures
 * depend on a secret made at each start, so a login from before a restart no longer matches.
 */
import type { Club } from '../Club';
import { codes, Refusal } from '../Refusal';
import { el } from '../wire/XmlNode';
import { APP_ID } from './frames';
import { findPerson, type Person } from './people';
import { describeML, describeVK } from './records';
import { joinSorted, sign } from './signatures';

// What the networks give to somebody who signs in with them on the web site, and Yandex Games to its player.

const EXPIRY = '4000000000';

const LOGINS = new Map<string, (site: string, person: Person) => object>([
  ['vk', loginVK],
  ['ml', loginML],
  ['fb', loginFB],
  ['ya', loginYandex],
]);

/** `{ login, me }` in the words of one network. */
export function tellLogin(_club: Club, fields: URLSearchParams): string {
  // An unknown network is refused, but an unknown or missing user is not: `findPerson` falls back
  // to the first person.
  const login = LOGINS.get(fields.get('network') ?? '');
  if (!login) throw new Refusal(codes.badForm, 'no such network');
  return JSON.stringify(login(fields.get('site') ?? '', findPerson(fields.get('user'))));
}

/** The club's script that takes Facebook's signed request for a signature of its own. */
export function signFacebook(_club: Club, fields: URLSearchParams): string {
  // The data is the `signedRequest` of `loginFB`, signature first, then a dot and the id. The hex
  // signature has no dot, so the split is clear.
  const [signature, id = ''] = (fields.get('data') ?? '').split('.');
  if (signature !== sign('fb request', id)) throw new Refusal(codes.badForm, 'wrong signature');
  return el('ok', { sign: sign('fb site', APP_ID, id) }).toString();
}

/**
 * Signs the fields before `sig` is among them; whoever checks must leave `sig` out as well.
 * Sorting makes their order irrelevant: VK's session of 101 is signed as
 * "expire=4000000000mid=101secret=practicesid=101". The network's name goes in too, so a signature
 * for one network does not match for another.
 */
function withSignature(network: string, session: Record<string, string>): object {
  return { ...session, sig: sign(`${network} site`, APP_ID, joinSorted(Object.entries(session))) };
}

function loginVK(site: string, person: Person): object {
  const session = withSignature('vk', { expire: EXPIRY, mid: person.id, secret: 'practice', sid: person.id });
  return { login: { status: 'connected', session }, me: describeVK(site, person) };
}

function loginML(site: string, person: Person): object {
  const session = { app_id: APP_ID, exp: EXPIRY, is_app_user: '1', session_key: person.id, vid: person.id };
  return {
    login: withSignature('ml', session),
    me: { ...describeML(site, person), email: `${person.name}@mail.example` },
  };
}

function loginFB(_site: string, { id, first, last, sex, locale }: Person): object {
  const login = { status: 'connected', authResponse: { signedRequest: `${sign('fb request', id)}.${id}` } };
  return { login, me: { id, first_name: first, last_name: last, gender: sex, locale } };
}

/**
 * The login does not contain the id it signs, so a check needs the id from `me` beside it.
 */
function loginYandex(site: string, { id, first }: Person): object {
  return { login: sign('ya', id), me: { id, name: first, photo: `${site}/platform/photos/${id}` } };
}
