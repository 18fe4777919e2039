import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { conditionsOf, makeConditions } from '../tables/Conditions';
import type { Table } from '../tables/Table';
import type { TableHost } from '../tables/TableHost';
import type { Lobby } from './Lobby';
import type { Room } from './Room';

/** Seconds between two decisions. */
const PACE = 3;

/** Robots that play among themselves at most; the others wait for players. */
const MAX_BUSY = 28;

/** Tables with a free seat that a visitor finds in a room. */
const INVITING = 3;

/** Sends the robots to players who wait for company, and has them open, fill and leave tables of their own. */
export class RobotHost {
  constructor(
    private readonly m_club: Club,
    private readonly m_lobby: Lobby,
  ) {
    for (const robot of m_club.members.robots)
      for (const { number } of m_club.games) robot.ratings.set(number, robot.rating);
    this.wait();
    if (m_club.options.hasRobots) for (let step = 0; step < MAX_BUSY; step++) this.joinOthers();
  }

  /** Seats a robot at a table; false when no robot can come. */
  send(table: Table): boolean {
    const robot = this.freeRobots(table.host)[0];
    if (!robot) return false;
    robot.coins = Math.max(robot.coins, 100_000);
    table.sit(robot);
    return true;
  }

  private wait(): void {
    this.m_lobby.timers.after(PACE, () => {
      this.wait();
      this.decide();
    });
  }

  private decide(): void {
    const { options, random } = this.m_club;
    const tables = [...this.m_lobby.tables].filter((table) => table.course.isOpen);
    const [waiting, idle] = [tables.filter(waitsForCompany), tables.filter((table) => !hasPlayer(table))];
    if (!options.hasRobots) for (const table of idle) this.clear(table);
    else if (waiting.length > 0) for (const table of waiting.filter(() => random.below(3) > 0)) this.send(table);
    else if (this.openWhereVisited()) return;
    else if (idle.length > 0 && random.below(4) === 0) this.clear(random.pick(idle));
    else this.joinOthers();
  }

  /** Nobody who comes to a room should find all its seats taken. */
  private openWhereVisited(): boolean {
    const isInviting = (table: Table): boolean => table.course.isOpen && table.freeSeats > 0 && !table.key;
    const quiet = [...this.m_lobby.rooms].find(
      (room) => room.isVisited && [...room.tables.values()].filter(isInviting).length < INVITING,
    );
    if (!quiet || this.freeRobots(quiet).length === 0) return false;
    this.open(quiet);
    return true;
  }

  /** One robot more plays among robots. */
  private joinOthers(): void {
    const { random, members } = this.m_club;
    if (members.robots.filter((robot) => robot.place).length >= MAX_BUSY) return;
    const open = [...this.m_lobby.tables].filter(
      (table) => table.course.isOpen && !hasPlayer(table) && table.freeSeats > 0,
    );
    if (open.length > 2) this.send(random.pick(open));
    else this.open(this.pickRoom());
  }

  /** A lower room more often than a higher one. */
  private pickRoom(): Room {
    const rooms = [...this.m_lobby.rooms];
    const [one, other] = [this.m_club.random.pick(rooms), this.m_club.random.pick(rooms)];
    return one.id < other.id ? one : other;
  }

  private open(room: Room): void {
    if (this.freeRobots(room).length === 0) return;
    const { random } = this.m_club;
    const wishes = conditionsOf(room.game).map(([id, { usual }]) => [id, random.pick(usual)]);
    this.send(this.m_lobby.openTable(room, makeConditions(room.game, Object.fromEntries(wishes))));
  }

  private clear(table: Table): void {
    for (const member of table.members) table.leave(member);
  }

  private freeRobots({ rate, game }: TableHost): Member[] {
    const free = this.m_club.members.robots.filter(
      (robot) => !robot.place && (robot.ratings.get(game.number) ?? 0) >= rate,
    );
    return this.m_club.random.shuffle(free);
  }
}

function hasPlayer({ members }: Table): boolean {
  return members.some((member) => !member.isRobot);
}

function waitsForCompany(table: Table): boolean {
  return hasPlayer(table) && table.freeSeats > 0 && !table.key;
}
