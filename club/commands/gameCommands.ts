import type { Club } from '../Club';
import { crowd } from '../lobby/crowd';
import { type Command, findMember, readNumber } from './Command';

export const gameCommands: Command[] = [
  {
    usage: 'count GAME_NAME ROOM USERS PLAY SEE',
    run: (club, game, room, users, play, see) => {
      const counts = { users: readNumber(users), play: readNumber(play), see: readNumber(see) };
      club.halls.count(game ?? '', readNumber(room), counts);
    },
  },
  { usage: 'robot WHO', run: sendRobot },
  {
    usage: 'crowd GAME_NAME ROOM TABLES CHANGES_PER_SECOND SECONDS',
    run: (club, game, room, tables, rate, seconds) => {
      const place = club.lobby.room(game ?? '', readNumber(room));
      crowd(club, place, readNumber(tables), readNumber(rate), readNumber(seconds));
    },
  },
  {
    usage: 'tables',
    run: ({ lobby }) =>
      [...lobby.tables].map(({ path, members, match }) => ({
        path,
        players: members.map(({ nick }) => nick),
        plays: match !== null,
      })),
  },
];

/** A robot takes a seat at the member's table. */
function sendRobot(club: Club, who: string): void {
  const { nick, place } = findMember(club, who);
  const { lobby } = club;
  if (!place) throw new Error(`${nick} sits at no table`);
  if (!lobby.robots.send(lobby.table(place))) throw new Error('every robot is busy');
}
