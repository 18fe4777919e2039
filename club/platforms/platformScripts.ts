import type { Club } from '../Club';
import { codes, Refusal } from '../Refusal';
import { chooseOutcomes, outcomeOf } from './outcomes';
import { findPerson, friendsOf, type Person, portraitOf } from './people';
import { describeML, describeOK, describeVK } from './records';
import { joinSorted, MAIL_KEY, md5, sign } from './signatures';
import { photoKey } from './socialSignIn';

// What the stand-ins in the browser, and the client's signed queries, ask of the practice networks.

const DESCRIBE = new Map([
  ['vk', describeVK],
  ['ml', describeML],
  ['ok', describeOK],
]);
const ERROR_OK_SIGNATURE = 104;
const ERROR_OK_ACCESS = 10;

/** The chosen outcome of a step; empty when none is chosen. */
export function tellOutcome({ faults }: Club, fields: URLSearchParams): string {
  return faults.outcomes.get(fields.get('step') ?? '') ?? '';
}

export function takeOutcomes(club: Club, fields: URLSearchParams): string {
  chooseOutcomes(club, fields);
  return 'ok';
}

/** A person and their friends in the words of one network. */
export function tellPeople(club: Club, fields: URLSearchParams): string {
  const network = fields.get('network') ?? '';
  const describe = DESCRIBE.get(network);
  if (!describe) throw new Refusal(codes.badForm, 'no such network');
  const [site, me] = [fields.get('site') ?? '', findPerson(fields.get('user'))];
  const friends = friendsOf(club, network, me);
  const appUsers = friends.filter(({ isAppUser }) => isAppUser).map(({ id }) => id);
  return JSON.stringify({ me: describe(site, me), friends: friends.map((one) => describe(site, one)), appUsers });
}

/** The web interface of OK. The key of a session is the id of its person. */
export function answerOK(club: Club, fields: URLSearchParams): string | null {
  const me = findPerson(fields.get('session_key'));
  if (!isSigned(fields, '', sign('ok session', me.id))) return JSON.stringify({ error_code: ERROR_OK_SIGNATURE });
  const isLogin = fields.get('uids') === me.id;
  const outcome = outcomeOf(club, isLogin ? 'login' : 'friends');
  if (outcome === 'silence') return null;
  if (outcome === 'refusal') return JSON.stringify({ error_code: ERROR_OK_ACCESS });
  return JSON.stringify(outcome === 'cancel' ? [] : callOK(club, me, fields));
}

function callOK(club: Club, me: Person, fields: URLSearchParams): unknown {
  const friends = friendsOf(club, 'ok', me);
  const method = fields.get('method');
  if (method === 'friends.get') return friends.map(({ id }) => id);
  if (method === 'friends.getAppUsers') return { uids: friends.filter((one) => one.isAppUser).map(({ id }) => id) };
  const uids = fields.get('uids')?.split(',') ?? [];
  return [me, ...friends].filter(({ id }) => uids.includes(id)).map((person) => describeOK('', person));
}

/** The web interface of VK; the client has no question for it, so it only checks the signature. */
export function answerVK(_club: Club, fields: URLSearchParams): string {
  const id = fields.get('sid') ?? '';
  fields.delete('sid');
  if (!isSigned(fields, id, sign('vk session', id))) throw new Refusal(codes.badForm, 'wrong signature');
  return '<response/>';
}

/** The same for the club's script that passes questions on to Mail.ru. */
export function answerML(_club: Club, fields: URLSearchParams): string {
  const query = new URLSearchParams(decodeURIComponent(fields.get('vars') ?? ''));
  const id = query.get('session_key') ?? query.get('uid') ?? '';
  if (!isSigned(query, id, MAIL_KEY)) throw new Refusal(codes.badForm, 'wrong signature');
  return '<response/>';
}

function isSigned(fields: URLSearchParams, prefix: string, secret: string): boolean {
  const pairs = [...fields].filter(([name]) => name !== 'sig');
  return fields.get('sig') === md5(prefix + joinSorted(pairs) + secret);
}

/** Keeps a member's photo from their network. The practice club draws it, and fetches nothing from anywhere. */
export function takeSocialPhoto(club: Club, fields: URLSearchParams): string {
  const member = club.members.byUid(Number(fields.get('uid')));
  if (!member?.social || fields.get('sign') !== photoKey(member)) throw new Refusal(codes.badForm, 'wrong signature');
  member.social.purl = fields.get('purl') ?? '';
  // on the web site it counts as an uploaded picture
  if (fields.has('bauth')) member.photo = portraitOf(member.social.vid);
  return '<ok/>';
}
