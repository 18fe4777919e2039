import type { Club } from '../Club';
import type { Member, Place } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import type { Service } from '../services/Service';
import { Timers } from '../Timers';
import type { Conditions } from '../tables/Conditions';
import type { Contest } from '../tables/Game';
import { Table } from '../tables/Table';
import type { TableHost } from '../tables/TableHost';
import { tableService } from '../tables/tableService';
import { RobotHost } from './RobotHost';
import { Room } from './Room';

/** Seconds for which a lost watcher is brought back to the table. */
const WATCHER_ABSENCE = 300;

/** All rooms and tables, and where everybody is: in a room, or at one table of it. */
export class Lobby {
  readonly timers: Timers;
  readonly robots: RobotHost;
  private readonly m_rooms = new Map<string, Room>();
  /** The room in which a session is, at a table or not. */
  private readonly m_visits = new Map<Session, Room>();
  /** Where members were when their connection was lost, and the table that they watched there. */
  private readonly m_lost = new Map<Member, { room: Room; table?: Table }>();
  /** The tables of tournaments, by path. */
  private readonly m_contests = new Map<string, Table>();
  private m_lastTable = 0;

  constructor(club: Club) {
    this.timers = new Timers(club.options.minute / 60, (fault) => club.log(`a table failed: ${describe(fault)}`));
    for (const game of club.games) {
      for (const hall of club.halls.of(game.name)) {
        this.m_rooms.set(`${game.name}/${hall.id}`, new Room(club, game, hall, this.timers));
      }
    }
    this.robots = new RobotHost(club, this);
    club.findService = (path) => this.findService(path);
    club.on('signIn', (session, member) => this.onSignIn(session, member));
    club.on('signOut', (session, member, isLost) => this.onSignOut(session, member, isLost));
    club.on('end', (session) => this.onEnd(session));
    club.once('close', () => this.timers.close());
  }

  get rooms(): Iterable<Room> {
    return this.m_rooms.values();
  }

  get tables(): Iterable<Table> {
    return [...this.m_rooms.values()].flatMap((room) => [...room.tables.values()]);
  }

  room(handle: string, id: number): Room {
    const room = this.m_rooms.get(`${handle}/${id}`);
    if (!room) throw new Refusal(codes.noTable, `no room ${handle}/${id}`);
    return room;
  }

  table({ handle, room, table }: Place): Table {
    const found = this.room(handle, room).tables.get(table);
    if (!found) throw new Refusal(codes.noTable, `no table ${handle}/${room}/${table}`);
    return found;
  }

  /** The table at which the session plays or watches. */
  tableOf(session: Session): Table | undefined {
    return session.member?.place ? this.table(session.member.place) : this.watchedBy(session);
  }

  /** The table at which the member has a seat: in a room, or else at a tournament. */
  seatedAt(member: Member): Table | undefined {
    return member.place
      ? this.table(member.place)
      : [...this.m_contests.values()].findLast((table) => table.seatOf(member) >= 0);
  }

  /** Where the member can be found: at a table, or in a room (table 0). */
  placeOf(member: Member): Place | null {
    if (member.place || !member.session) return member.place;
    const room = this.m_visits.get(member.session);
    return room ? { handle: room.game.name, room: room.id, table: this.tableOf(member.session)?.id ?? 0 } : null;
  }

  /**
   * Brings a member who has just signed in, and has no seat, back to where the connection was lost. What they have
   * chosen as a guest since then goes first: any table, and a room unless their own table is still there.
   */
  bringBack(session: Session, member: Member): Place | null {
    const lost = this.m_lost.get(member);
    const table = lost?.table?.isClosed ? undefined : lost?.table;
    if (!lost || (table ? this.watchedBy(session) : this.m_visits.has(session))) return null;
    this.visit(session, lost.room);
    table?.watch(session);
    return this.placeOf(member);
  }

  openTable(room: Room, conditions: Conditions, key = ''): Table {
    const table = new Table(++this.m_lastTable, room, conditions, key);
    room.add(table);
    return table;
  }

  /**
   * A tournament's table, which is no part of any room: its players and watchers keep their places there. The
   * tournament gives the seats with `sit`, calls the players with `course.start`, and ends the table with `drop`.
   */
  openContest(host: TableHost, conditions: Conditions, contest: Contest): Table {
    for (const [path, table] of this.m_contests) if (table.isClosed) this.m_contests.delete(path);
    const table = new Table(++this.m_lastTable, host, conditions, '', contest);
    this.m_contests.set(table.path, table);
    return table;
  }

  /** Refuses who is in the middle of a game. */
  checkFree(session: Session): void {
    const table = this.tableOf(session);
    const seat = table?.seatOf(session.member) ?? -1;
    if (table && seat >= 0 && table.course.isIn(seat)) throw new Refusal(codes.inGame, 'in the middle of a game');
  }

  /** Everybody is in one place: whoever comes somewhere leaves the former one. */
  leaveTable(session: Session): void {
    this.watchedBy(session)?.unwatch(session);
    if (session.member?.place) this.table(session.member.place).leave(session.member);
  }

  leaveRoom(session: Session): void {
    this.leaveTable(session);
    this.m_visits.get(session)?.close(session);
    this.m_visits.delete(session);
  }

  /** From the list of tables to a table, or between two rooms. */
  visit(session: Session, room: Room): void {
    this.m_visits.get(session)?.close(session);
    this.m_visits.set(session, room);
  }

  private watchedBy(session: Session): Table | undefined {
    const tables = this.m_visits.get(session)?.tables.values() ?? [];
    return [...tables].find((table) => table.watchers.has(session));
  }

  private findService(path: string): Service | undefined {
    const [, handle = '', room, id] = path.split('/');
    const table = this.m_rooms.get(`${handle}/${room}`)?.tables.get(Number(id)) ?? this.m_contests.get(path);
    return table && !table.isClosed ? tableService(table, (session) => this.notify(session, table)) : undefined;
  }

  /** The other tables of the room, for somebody who sits at one of them. */
  private notify(session: Session, { course, host }: Table): ReturnType<Room['open']> {
    if (!course.isOpen) throw new Refusal(codes.inGame, 'the list of tables is closed during a game');
    return this.room(host.game.name, host.id).open(session);
  }

  private onEnd(session: Session): void {
    this.leaveRoom(session);
    for (const table of this.m_contests.values()) if (table.watchers.has(session)) table.unwatch(session);
  }

  /** A watching guest is seen from now on, or goes to the seat that was kept: it waits anew while the table's files come. */
  private onSignIn(session: Session, member: Member): void {
    const table = this.watchedBy(session);
    if (member.place) {
      table?.unwatch(session);
      this.table(member.place).keepSeat(member);
    } else table?.watch(session);
  }

  /** A lost player keeps the seat for a while; a watcher is a guest again. */
  private onSignOut(session: Session, member: Member, isLost: boolean): void {
    this.m_lost.delete(member);
    if (isLost) this.keepPlace(session, member);
    this.watchedBy(session)?.becomeGuest(session);
    const table = member.place && this.table(member.place);
    table?.lose(session, member);
    if (!isLost) table?.leave(member);
    for (const contest of this.m_contests.values()) {
      if (contest.watchers.has(session)) contest.unwatch(session);
      else contest.lose(session, member);
    }
  }

  private keepPlace(session: Session, member: Member): void {
    const room = member.place ? this.room(member.place.handle, member.place.room) : this.m_visits.get(session);
    if (!room) return;
    const lost = { room, table: this.watchedBy(session) };
    this.m_lost.set(member, lost);
    this.timers.after(WATCHER_ABSENCE, () => Object.assign(lost, { table: undefined }));
  }
}

function describe(fault: unknown): string {
  return String(fault instanceof Error ? fault.stack : fault);
}
