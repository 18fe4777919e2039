import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { writeDate, writeDay } from './dates';
import { itemList } from './Item';
import type { Member } from './Member';

/** Below so many coins the client offers free ones. */
export const MIN_BALANCE = 100;

export function getProfile({ player }: Session): XmlNode[] {
  const ratings = [...player.ratings].map(([game, fun]) => el('rating', { game, real: 0, fun }));
  const possibilities = [
    el('possibility', { code: 'minbalance', value: MIN_BALANCE }),
    ...(player.mayLockTables ? [el('possibility', { code: 'privtable', value: 1 })] : []),
  ];
  const children = [
    el('user', describe(player)),
    el('ratings', { fun: player.rating, real: 0 }, ...ratings),
    el('possibilities', {}, ...possibilities),
  ];
  return [el('ok', {}, ...children)];
}

function describe(member: Member): Record<string, string | number> {
  const { gender, birthday, phone, avatar, color, country, language, furl, ...texts } = member.profile;
  const coded = Object.entries({ ...texts, login: member.login, password: member.password });
  return {
    ...{ id: member.uid, register: writeDate(member.registered), dtime: writeDate(new Date()), limit: 1 },
    ...Object.fromEntries(coded.map(([name, text]) => [name, encodeText(text)])),
    ...{ gender, birthday, phone, avatar, color, country, language, furl },
    ...{ status: member.status, statusleft: Math.max(0, member.statusDays - 1) }, // clients add a day
    stdat: member.statusDays > 0 ? writeDay(member.statusPaid) : '',
  };
}

export function getContacts({ club, player }: Session): XmlNode[] {
  const lists = { friend: [] as XmlNode[], enemy: [] as XmlNode[] };
  for (const [uid, type] of player.contacts) {
    const other = club.members.byUid(uid);
    if (other) lists[type].push(el('user', { id: uid, uid, nick: encodeText(other.nick), status: other.status }));
  }
  return [el('ok', {}, el('friendslist', {}, ...lists.friend), el('enemieslist', {}, ...lists.enemy))];
}

/** Also tells once what came while the member was away. */
export function getItems({ player }: Session): XmlNode[] {
  const news = player.news.splice(0).map(({ type, param }) => el('mes', { type, param }));
  return [el('ok', {}, itemList(player), el('message', {}, ...news))];
}
