import { randomBytes } from 'node:crypto';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { decodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Member } from './Member';
import { newPassword } from './newPassword';
import { isPictureCode } from './pictureCodes';

const MAX_LOGIN = 100;

/** Signs in by login and password, or by the sign key of a device. */
export function author(session: Session, request: XmlNode): XmlNode[] {
  session.checkKeys(request);
  return admit(session, request.has('aid') ? byDevice(session, request) : byPassword(session, request));
}

/** Signs in a member who has proved who they are, and tells where the club has kept them. */
export function admit(session: Session, member: Member): XmlNode[] {
  if (member.isBlocked) throw new Refusal(codes.blocked, `${member.nick} is blocked`);
  session.signIn(member);
  const tournament = session.club.tournaments.locate(member);
  const place = member.place ?? (tournament.length > 0 ? null : session.club.lobby.bringBack(session, member));
  const tickets = member.tickets.map((id) => el('bl', { id }));
  return [
    el(
      'user',
      { id: member.uid, repl: place || tournament.length > 0 ? 1 : 0, ...(!member.isLimited && { limit: 1 }) },
      el('bilets', {}, ...tickets),
    ),
    place ? el('location', { ...place }) : el('location', { handle: '' }),
    ...tournament,
  ];
}

/** A name that nobody has yet makes a new member; an address has to be registered. */
function byPassword({ club }: Session, request: XmlNode): Member {
  const login = decodeText(request.get('login'));
  const password = decodeText(request.get('password'));
  if (!login || !password || login.length > MAX_LOGIN) throw new Refusal(codes.wrongLogin, 'login or password missing');
  const known = club.members.byLogin(login);
  if (!known && login.includes('@')) throw new Refusal(codes.wrongLogin, 'unknown address');
  const member = known ?? club.members.add(login, password, nickFrom(login));
  if (!member.knows(password)) throw new Refusal(codes.wrongLogin, 'wrong password');
  return member;
}

/** The client sends logins in small letters; a name begins with a capital. */
function nickFrom(login: string): string {
  return login.charAt(0).toUpperCase() + login.slice(1);
}

function byDevice({ club }: Session, request: XmlNode): Member {
  const sign = decodeText(request.get('sign'));
  const member = [...club.members.all].find(({ device }) => device?.sign === sign);
  if (!member) throw new Refusal(codes.wrongLogin, 'wrong sign');
  return member;
}

/** Makes a member of a device's owner, who then signs in by the key in the answer. */
export function registerDevice({ club }: Session, request: XmlNode): XmlNode[] {
  if (!isPictureCode(request.get('hash'), request.get('code'))) throw new Refusal(codes.wrongPicture, 'picture code');
  const id = deviceId(request);
  if ([...club.members.all].some(({ device }) => device?.id === id))
    throw new Refusal(codes.deviceKnown, 'device is registered');
  const nick = decodeText(request.get('nick'));
  if (!nick || club.members.byNick(nick)) throw new Refusal(codes.nickTakenFast, 'nick is taken');
  const sign = randomBytes(16).toString('hex');
  const member = club.members.add(`a_${randomBytes(6).toString('hex')}`, newPassword(), nick);
  member.device = { id, sign };
  Object.assign(member.profile, { gender: request.get('gender'), language: request.get('lang') });
  return [el('ok', {}, el('user', { sign }))];
}

function deviceId(request: XmlNode): string {
  const [aid, sn, mf] = ['aid', 'sn', 'mf'].map((name) => decodeText(request.get(name)));
  if (!aid) throw new Refusal(codes.badRequest, 'a device without an id');
  return `${aid} ${sn} ${mf}`;
}
