import type { Club } from '../Club';
import { changeOfTheDay } from '../members/changes';
import type { Member } from '../members/Member';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';

export const TOP_USERS = '/tops/users.xml';
/** The code of the top over all games. */
const ALL_GAMES = '1';
const PLACES = 100;

/** The file of top players: for all games together and for each, the members who have a rating, as it is now. */
export function writeTopUsers(club: Club): string {
  const members = [...club.members.all].filter((member) => !member.isBlocked);
  const tops = club.games.map(({ name, number }) => writeTop(name, members, number));
  return el('tops', {}, writeTop(ALL_GAMES, members), ...tops).toString();
}

function writeTop(code: string, members: readonly Member[], game?: number): XmlNode {
  const ratingOf = (member: Member): number => (game === undefined ? member.rating : (member.ratings.get(game) ?? 0));
  const best = members.filter((member) => ratingOf(member) > 0).sort((one, other) => ratingOf(other) - ratingOf(one));
  const users = best.slice(0, PLACES).map((member, index) =>
    el('usr', {
      ...{ place: index + 1, uid: member.uid, nick: encodeText(member.nick), icon: member.profile.avatar },
      ...{ st: member.status, val: ratingOf(member), ch: changeOfTheDay(member, game) },
    }),
  );
  return el('top', { code }, ...users);
}
