import type { Club } from '../Club';
import { crowd } from '../lobby/crowd';
import type { Table } from '../tables/Table';
import { type Command, findMember, readNumber } from './Command';

export const gameCommands: Command[] = [
  {
    usage: 'count GAME_NAME ROOM USERS PLAY SEE',
    does: 'sets the numbers of people that the list of games shows',
    run: (club, game, room, users, play, see) => {
      const counts = { users: readNumber(users), play: readNumber(play), see: readNumber(see) };
      club.halls.count(game ?? '', readNumber(room), counts);
    },
  },
  { usage: 'robot WHO [COUNT]', does: 'sends robots to their table', run: sendRobots },
  {
    usage: 'position WHO TEXT',
    does: 'deals the next round: position anna hands: 6s 7s / Ah Kh; trump: 6c',
    run: (club, who, ...text) => tableOf(club, who ?? '').setPosition(text.join(' ')),
  },
  {
    usage: 'crowd GAME_NAME ROOM TABLES CHANGES_PER_SECOND SECONDS',
    does: 'fills a room with tables where players come and go',
    run: (club, game, room, tables, rate, seconds) => {
      const place = club.lobby.room(game ?? '', readNumber(room));
      crowd(club, place, readNumber(tables), readNumber(rate), readNumber(seconds));
    },
  },
  {
    usage: 'tables',
    does: 'lists the tables with their players',
    run: ({ lobby, tournaments }) =>
      [...lobby.tables, ...tournaments.present.flatMap(({ tables }) => tables.all.map(({ table }) => table))].map(
        ({ path, members, course }) => ({
          path,
          players: members.map(({ nick }) => nick),
          plays: course.isRunning,
        }),
      ),
  },
];

/** Robots take seats at the member's table. */
function sendRobots(club: Club, who: string, count?: string): void {
  for (let left = readNumber(count, 1); left > 0; left--) {
    if (!club.lobby.robots.send(tableOf(club, who))) throw new Error('every robot is busy');
  }
}

function tableOf(club: Club, who: string): Table {
  const table = club.lobby.seatedAt(findMember(club, who));
  if (!table) throw new Error(`${who} sits at no table`);
  return table;
}
