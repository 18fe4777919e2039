import type { Club } from '../Club';
import type { Session } from '../Session';
import { conditionsOf, makeConditions } from '../tables/Conditions';
import type { Table } from '../tables/Table';
import type { Lobby } from './Lobby';
import { RobotPool } from './RobotPool';
import type { Room } from './Room';

/** Seconds between two decisions. */
const PACE = 3;

/** Seconds for which a person's new table is kept for the other people in the club. */
const KEPT = 90;

/** Robots that sit where nobody looks, so that the list of games shows some life. */
const UNSEEN = 28;

/** A visitor finds so many tables with a free seat in a room, and so many at which robots play. */
const INVITING = 3;
const PLAYING = 2;

/**
 * Sends the robots to players who wait for company, and has them open, fill and leave tables of their own. They go where
 * the people are: however many rooms the club has, only a few robots play unseen.
 */
export class RobotHost {
  readonly pool: RobotPool;
  private readonly m_kept = new Set<Table>();

  constructor(
    private readonly m_club: Club,
    private readonly m_lobby: Lobby,
  ) {
    this.pool = new RobotPool(m_club);
    this.wait();
    if (m_club.options.hasRobots) for (let step = 0; step < UNSEEN; step++) this.joinOthers();
  }

  /** Seats a robot at a table; false when no robot can come. */
  send(table: Table): boolean {
    const robot = this.pool.find(table.host, table.stake);
    if (robot) table.sit(robot);
    return robot !== undefined;
  }

  /** Somebody has created the table, perhaps to meet a friend there. */
  keep(table: Table): void {
    this.m_kept.add(table);
    this.m_lobby.timers.after(KEPT, () => this.m_kept.delete(table));
  }

  /** Nobody who comes to a room should find it empty, or all its seats taken. */
  welcome(room: Room): void {
    if (!this.m_club.options.hasRobots) return;
    const tables = [...room.tables.values()].filter(({ key }) => !key);
    const playing = tables.filter((table) => !wantsRobot(table) && table.members.length > 1);
    for (let count = playing.length; count < PLAYING; count++) this.open(room, Number.POSITIVE_INFINITY);
    for (let count = tables.filter(wantsRobot).length; count < INVITING; count++) this.open(room, 1);
  }

  private wait(): void {
    this.m_lobby.timers.after(PACE, () => {
      this.wait();
      this.decide();
    });
  }

  private decide(): void {
    const { options, random } = this.m_club;
    const tables = [...this.m_lobby.tables];
    if (!options.hasRobots) {
      for (const table of tables) if (table.course.isOpen && isRobots(table)) this.clear(table);
      return;
    }
    const waiting = tables.filter((table) => waitsForCompany(table) && !this.waitsForPeople(table));
    for (const table of waiting) if (random.below(3) > 0) this.fill(table, table.freeSeats / 3);
    for (const room of this.m_lobby.rooms) if (room.isVisited) this.stir(room);
    this.thinOut();
    this.joinOthers();
  }

  private waitsForPeople(table: Table): boolean {
    const isElsewhere = ({ isOpen, member }: Session): boolean => isOpen && table.seatOf(member) < 0;
    return this.m_kept.has(table) && [...this.m_club.sessions].some(isElsewhere);
  }

  /** Now and then a robot comes to a table of a room that somebody looks at, or the robots of one go. */
  private stir(room: Room): void {
    const { random } = this.m_club;
    const tables = [...room.tables.values()].filter((table) => isRobots(table) && !table.isSeen);
    if (tables.length > 0 && random.below(2) === 0) {
      const table = random.pick(tables);
      if (wantsRobot(table) && tables.length <= INVITING + PLAYING) this.send(table);
      else if (table.course.isOpen && tables.length > INVITING + PLAYING) this.clear(table);
    }
    this.welcome(room);
  }

  /** Robots leave rooms that people have left, tables that wait before those that play. */
  private thinOut(): void {
    const tables = this.unseenTables().sort((one, other) => +one.course.isRunning - +other.course.isRunning);
    let robots = countPlayers(tables);
    for (const table of tables) {
      if (robots <= UNSEEN) return;
      robots -= table.members.length;
      this.clear(table);
    }
  }

  /** One robot more plays among robots. */
  private joinOthers(): void {
    const tables = this.unseenTables();
    if (countPlayers(tables) >= UNSEEN) return;
    const open = tables.filter(wantsRobot);
    if (open.length > 2) this.send(this.m_club.random.pick(open));
    else this.open(this.pickRoom(), 1);
  }

  private unseenTables(): Table[] {
    const tables = [...this.m_lobby.rooms].flatMap((room) => (room.isVisited ? [] : [...room.tables.values()]));
    return tables.filter((table) => isRobots(table) && table.watchers.size === 0);
  }

  /** A lower room more often than a higher one. */
  private pickRoom(): Room {
    const rooms = [...this.m_lobby.rooms];
    const [one, other] = [this.m_club.random.pick(rooms), this.m_club.random.pick(rooms)];
    return one.id < other.id ? one : other;
  }

  private open(room: Room, robots: number): void {
    const wishes = conditionsOf(room.game).map(([id, { usual }]) => [id, this.m_club.random.pick(usual)]);
    const table = this.m_lobby.openTable(room, makeConditions(room.game, Object.fromEntries(wishes)));
    if (this.send(table)) this.fill(table, robots - 1);
    else table.drop();
  }

  private fill(table: Table, most: number): void {
    for (let count = 0; count < most && wantsRobot(table); count++) if (!this.send(table)) return;
  }

  private clear(table: Table): void {
    for (const member of table.members) table.leave(member);
  }
}

function countPlayers(tables: readonly Table[]): number {
  return tables.reduce((sum, { members }) => sum + members.length, 0);
}

function isRobots({ members }: Table): boolean {
  return members.every((member) => member.isRobot);
}

/** The seats that a game keeps for people stay free, unless one of them would have to play alone. */
function wantsRobot(table: Table): boolean {
  const { course, key, members, freeSeats } = table;
  const spare = members.length === 1 && !isRobots(table) ? 0 : (course.spareSeats ?? 0);
  return course.isOpen && !key && freeSeats > spare;
}

function waitsForCompany(table: Table): boolean {
  return table.members.some((member) => member.session) && wantsRobot(table);
}
