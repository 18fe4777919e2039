import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { writeDate } from './dates';
import { itemList } from './Item';
import type { Member } from './Member';

// What anybody may know of a member: the cards of the profile window.

function findAsked({ club }: Session, request: XmlNode): Member {
  const member = club.members.byUid(request.int('id'));
  if (!member) throw new Refusal(codes.noUser, 'the profile of nobody');
  return member;
}

export function getInfo(session: Session, request: XmlNode): XmlNode[] {
  const member = findAsked(session, request);
  const { avatar, gender, language, furl } = member.profile;
  const card = {
    ...{ nick: encodeText(member.nick), avatar, gender, rating: member.rating, register: writeDate(member.registered) },
    ...{ status: member.status, pictures: member.photo ? 1 : 0, things_count: member.items.length },
    ...{ language, vuid: member.social?.vid ?? '', furl, lurl: member.social?.lurl ?? '' },
  };
  return [el('user', card)];
}

export function getPersonal(session: Session, request: XmlNode): XmlNode[] {
  const { name, city, hobby, credo, meet, birthday, country, language, gender } = findAsked(session, request).profile;
  const texts = Object.entries({ name, city, hobby, credo, meet }).map(([field, text]) => [field, encodeText(text)]);
  return [el('user', { ...Object.fromEntries(texts), birthday, country, language, gender })];
}

/** Games won, drawn and lost, game by game. */
export function gameStatistics(session: Session, request: XmlNode): XmlNode[] {
  const games = [...findAsked(session, request).games].map(([name, counts]) => el('game', { name, ...counts }));
  return [el('games', {}, ...games)];
}

export function tournamentStatistics(session: Session, request: XmlNode): XmlNode[] {
  const games = [...findAsked(session, request).tournaments].map(([name, counts]) => el('game', { name, ...counts }));
  return [el('games', {}, ...games)];
}

export function getRatings(session: Session, request: XmlNode): XmlNode[] {
  const games = [...findAsked(session, request).ratings].map(([id, rating]) => el('game', { id, rating }));
  return [el('rating', {}, ...games)];
}

export function listItems(session: Session, request: XmlNode): XmlNode[] {
  return [itemList(findAsked(session, request))];
}

/** Only the owner can throw a thing away. */
export function destroyItem({ player }: Session, request: XmlNode): XmlNode[] {
  const index = player.items.findIndex(({ id }) => id === request.int('id'));
  if (index < 0 || request.int('user') !== player.uid) throw new Refusal(codes.badRequest, 'not an own thing');
  player.items.splice(index, 1);
  return [];
}
