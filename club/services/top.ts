import { changeOfTheDay } from '../members/changes';
import { writeDay } from '../members/dates';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { byProgram, type Service } from './Service';

export const top: Service = new Map([['topday', byProgram(topOfTheDay)]]);

/** The robots lead both lists; the own result is the day's gain in rating. Who last asked on another day lacks yesterday's. */
function topOfTheDay({ club, member }: Session, request: XmlNode): XmlNode[] {
  const code = request.get('game');
  const best = club.members.robots.sort((one, other) => other.rating - one.rating).slice(0, 5);
  const list = (share: number): XmlNode[] =>
    best.map(({ uid, nick, status, rating }) =>
      el('usr', { uid, nick: encodeText(nick), st: status, val: Math.floor(rating / share) }),
    );
  const date = writeDay(new Date());
  const isNew = request.get('last') === '1' || request.get('date') !== date;
  const game = club.games.find(({ name }) => name === code);
  const gain = member && game ? changeOfTheDay(member, game.number) : 0;
  const day = el('topday', { date, code, profit: 500, val: Math.max(0, gain) }, ...list(10));
  return [el('ok', {}, day, ...(isNew ? [el('lastday', {}, ...list(8))] : []))];
}
