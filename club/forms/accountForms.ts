import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { newPassword } from '../members/newPassword';
import { isPictureCode, pictureCodes } from '../members/pictureCodes';
import { codes, Refusal } from '../Refusal';
import { el } from '../wire/XmlNode';

const BY_ADDRESS = '1';
/** Addresses of this domain are not taken. */
export const BLOCKED_DOMAIN = '@blocked.example';
/** Mail to this one never leaves. */
export const DEAD_DOMAIN = '@nowhere.example';

/** The name of a picture for a session that registers; never the same twice in a row. */
export function nextPicture(club: Club, fields: URLSearchParams): string {
  const session = [...club.sessions].find(({ sid }) => sid === fields.get('x'));
  if (!session) throw new Refusal(codes.noSession, 'a picture for no session');
  const [name, code] = [...pictureCodes][session.pictures++ % pictureCodes.size] ?? [];
  club.log(`${session} sees the picture code ${code}`);
  return name ?? '';
}

/** Makes a member, who gets the password by mail. */
export function register(club: Club, fields: URLSearchParams): string {
  const field = (name: string): string => fields.get(name) ?? '';
  const [login, nick] = [field('login').trim(), field('nick')];
  if (![...club.sessions].some(({ key }) => key === field('key'))) throw new Refusal(codes.staleForm, 'no session');
  if (!login.includes('@') || !nick) throw new Refusal(codes.badForm, 'address or nick missing');
  if (!isPictureCode(field('hash'), field('code'))) throw new Refusal(codes.wrongPicture, 'picture code');
  if (club.members.byLogin(login)) throw new Refusal(codes.loginTaken, 'address is taken');
  if (club.members.byNick(nick)) throw new Refusal(codes.nickTakenFast, 'nick is taken');
  if (login.endsWith(BLOCKED_DOMAIN)) throw new Refusal(codes.blockedDomain, 'domain is blocked');
  if (login.endsWith(DEAD_DOMAIN)) throw new Refusal(codes.mailFailed, 'the mail does not leave');
  const member = club.members.add(login, newPassword(), nick);
  member.profile.language = field('language');
  mailPassword(club, member, member.password, 'Welcome to the club');
  return '<ok/>';
}

/** Mails a new password to the member with that address or login. Whoever asks for it may be somebody else. */
export function remind(club: Club, fields: URLSearchParams): string {
  const value = (fields.get('value') ?? '').trim().toLowerCase();
  const hasAddress = (member: Member): boolean => !!value && member.profile.email.toLowerCase() === value;
  const member =
    fields.get('type') === BY_ADDRESS ? [...club.members.all].find(hasAddress) : club.members.byLogin(value);
  if (!member) return el('error', { id: codes.noUser }).toString();
  member.mailedPassword = newPassword();
  mailPassword(club, member, member.mailedPassword, 'Your new password');
  return 'ok';
}

/** The practice club sends nothing: its terminal stands for everybody's mailbox. */
function mailPassword(club: Club, { login, profile }: Member, password: string, subj: string): void {
  const email_to = profile.email || login;
  const body = `login ${login}, password ${password}`;
  club.mail({ email_to, subj, body, password });
  club.log(`mail to "${email_to}": ${subj}: ${body}`);
}
