/*
 * Checks a profile form and writes it to the signed-in member. Values gather in a plain object
 * first, and each check throws a Refusal, so the member stays as it was until the last check has
 * passed.
 */
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { decodeText } from '../wire/playerText';
import type { XmlNode } from '../wire/XmlNode';
import type { Member, Profile } from './Member';

/** Milliseconds between two changes of a nick. */
const NICK_PAUSE = 30 * 86_400_000;
const TEXTS = ['nick', 'name', 'email', 'city', 'hobby', 'credo', 'meet'] as const;
/** The client takes no longer ones. */
const MAX_TEXT = 255;
/**
 * These are tested on the request's text as it stands. Birthday, phone, country and language may
 * be empty, while gender, avatar and color need at least one character.
 */
const VALUES: Partial<Record<keyof Profile, RegExp>> = {
  gender: /^\d$/,
  birthday: /^(\d{4}-\d{1,2}-\d{1,2})?$/,
  phone: /^.{0,31}$/,
  avatar: /^\d+$/,
  color: /^[0-9a-f]{1,6}$/,
  country: /^\w*$/,
  language: /^\w*$/,
};

/** Takes the whole profile, or nothing of it when one value is wrong. */
export function saveProfile({ club, player }: Session, request: XmlNode): XmlNode[] {
  const profile: Record<string, string> = {};
  for (const name of TEXTS) {
    const text = decodeText(request.get(name));
    if (text.length > MAX_TEXT) throw new Refusal(codes.badRequest, `${name} of ${text.length} characters`);
    profile[name] = text;
  }
  for (const [name, form] of Object.entries(VALUES)) {
    if (!form.test(request.get(name))) throw new Refusal(codes.badRequest, `${name} "${request.get(name)}"`);
    profile[name] = request.get(name);
  }
  // Optional: when it is not sent, the assignment below leaves the member's present value alone.
  if (request.has('furl')) profile.furl = request.get('furl');
  const login = decodeText(request.get('login'));
  const password = decodeText(request.get('password'));
  if (!login || !password || !profile.nick) throw new Refusal(codes.badRequest, 'login, password or nick is empty');
  const others = [club.members.byNick(profile.nick), club.members.byLogin(login)];
  // The player may be the one found, so saving with an unchanged nick or login passes.
  if (others.some((other) => other && other !== player)) throw new Refusal(codes.nickTaken, 'nick or login is taken');
  // Stands after the other checks because it also records the time of the change; a refusal after
  // it would use up the pause for nothing.
  if (profile.nick !== player.nick) changeNick(player);
  Object.assign(player.profile, profile);
  player.login = login;
  if (password !== player.password) player.changePassword(password);
  return [];
}

function changeNick(member: Member): void {
  // Without an earlier change the count starts from 1970, so the first change passes.
  const since = Date.now() - (member.nickChanged?.getTime() ?? 0);
  if (since < NICK_PAUSE) throw new Refusal(codes.nickTooOften, 'the nick was changed this month');
  member.nickChanged = new Date();
}
