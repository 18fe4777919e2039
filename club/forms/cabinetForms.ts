import type { Club } from '../Club';
import type { Member, Photo } from '../members/Member';
import { portraitOf } from '../platforms/people';
import { codes, Refusal } from '../Refusal';
import { BLOCKED_DOMAIN, DEAD_DOMAIN } from './accountForms';

/** How the files that the club takes begin. */
const FORMATS = [
  ['image/jpeg', '\xff\xd8\xff'],
  ['image/png', '\x89PNG'],
  ['image/gif', 'GIF8'],
] as const;
const PHOTO_PATH = /^\/avatars\/\d\d\/(\d{8})\.jpg$/;
const SOCIAL_PHOTO_PATH = /^\/avatars\/\d\d\/(\d{9})soc\.jpg$/;
const MIN_PASSWORD = 4;

function findSender(club: Club, fields: URLSearchParams): Member {
  const member = [...club.sessions].find(({ key }) => key === fields.get('key'))?.member;
  if (!member) throw new Refusal(codes.noSession, 'a form from nobody');
  return member;
}

/** Keeps a member's own picture. It shows as their avatar once the profile names it. */
export function takePhoto(club: Club, fields: URLSearchParams, file: Buffer | null): string {
  const member = findSender(club, fields);
  const [type] = FORMATS.find(([, start]) => file?.toString('latin1', 0, start.length) === start) ?? [];
  if (!file || !type) throw new Refusal(codes.badForm, 'no picture');
  member.photo = { type, data: file };
  return '<ok/>';
}

export function findPhoto(club: Club, path: string): Photo | null {
  const owner = (pattern: RegExp) => club.members.byUid(Number(pattern.exec(path)?.[1]));
  const social = owner(SOCIAL_PHOTO_PATH)?.social;
  return social ? portraitOf(social.vid) : (owner(PHOTO_PATH)?.photo ?? null);
}

/** The first step from a fast account to a full one: whether the address will do. */
export function offerAddress(club: Club, fields: URLSearchParams): string {
  const member = findSender(club, fields);
  const isOwner = fields.get('login') === member.login && fields.get('password') === member.password;
  if (!member.device || !isOwner) throw new Refusal(codes.badForm, 'not the owner of a fast account');
  member.device.email = readFreeAddress(club, fields);
  return '<ok/>';
}

/** The second: the address becomes the login, and the device's key ends. */
export function convertAccount(club: Club, fields: URLSearchParams): string {
  const member = findSender(club, fields);
  const [email, password] = [readFreeAddress(club, fields), fields.get('password') ?? ''];
  if (email !== member.device?.email) throw new Refusal(codes.badForm, 'not the address of the first step');
  if (password.length < MIN_PASSWORD) throw new Refusal(codes.badPassword, 'the password is too short');
  Object.assign(member, { login: email, password, device: null });
  member.profile.email = email;
  return '<ok/>';
}

function readFreeAddress(club: Club, fields: URLSearchParams): string {
  const email = (fields.get('email') ?? '').trim();
  if (!email.includes('@')) throw new Refusal(codes.badForm, 'no address');
  if (club.members.byLogin(email)) throw new Refusal(codes.addressTaken, 'address is taken');
  if (email.endsWith(BLOCKED_DOMAIN) || email.endsWith(DEAD_DOMAIN)) throw new Refusal(codes.badDomain, 'bad domain');
  return email;
}
