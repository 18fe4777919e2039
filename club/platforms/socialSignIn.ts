import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { newPassword } from '../members/newPassword';
import { admit } from '../members/signIn';
import { codes, Refusal, Silence } from '../Refusal';
import type { Session } from '../Session';
import { decodeText, encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { outcomeOf } from './outcomes';
import { findSocialMember, type Person } from './people';
import { sign } from './signatures';
import { IN_FRAMES, ON_SITE, vouchedId } from './vouch';

const MAX_NICK = 15;
/** The picture number of the photo from the network; only clients in frames, which tell their version, offer it. */
const SOCIAL_PHOTO = '9';

/** Inside a network's frame. */
export function signInFromFrame(session: Session, request: XmlNode): XmlNode[] {
  // VK and Facebook are asked nothing by the client, so a sign-in there can only fail here.
  const outcome = outcomeOf(session.club, 'login');
  if (outcome === 'silence') throw new Silence();
  if (outcome !== 'success') throw new Refusal(codes.wrongLogin, 'the network does not know the player');
  return signIn(session, request, vouchedId(IN_FRAMES, request, request.get('data')));
}

/** By a network's button on the web site, or as a player of Yandex Games. */
export function signInFromSite(session: Session, request: XmlNode): XmlNode[] {
  return signIn(session, request, vouchedId(ON_SITE, request, decodeText(request.get('data'))));
}

/** The first sign-in makes the member. */
function signIn(session: Session, request: XmlNode, vid: string): XmlNode[] {
  if (!vid) throw new Refusal(codes.wrongLogin, 'wrong signature');
  const known = findSocialMember(session.club, vid);
  const member = known ?? register(session.club, request, vid);
  const photo = { purl: encodeText(member.social?.purl ?? ''), pkey: photoKey(member) };
  return [el('ok', {}, ...admit(session, member), el('dopsoc', { ...photo, reg: known ? 0 : 1 }))];
}

function register({ members }: Club, request: XmlNode, vid: string): Member {
  const [name, city] = ['fname', 'city'].map((field) => decodeText(request.get(field)));
  const member = members.add(`${vid}_${newPassword()}`, newPassword(), name.slice(0, MAX_NICK));
  const [gender, birthday, country, language, email] = ['gender', 'birthday', 'country', 'lang', 'email'].map((field) =>
    request.get(field),
  );
  Object.assign(member.profile, { name, city, gender, birthday, country, language, email });
  if (request.get('purl') && request.has('ver')) member.profile.avatar = SOCIAL_PHOTO;
  member.social = { vid, purl: '', lurl: request.get('lurl') };
  return member;
}

/** Makes a person of that network a member, as if they had been here before. */
export function enrol(club: Club, network: string, { id, first, name }: Person): void {
  const request = el('user', { fname: encodeText(first || name), gender: 0, birthday: '0000-00-00', lang: 'ru' });
  if (!findSocialMember(club, network + id)) register(club, request, network + id);
}

/** Lets the member's client ask the club to fetch their photo. */
export function photoKey({ uid }: Member): string {
  return sign('photo', String(uid));
}
