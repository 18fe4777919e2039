/*
 * Keeps the tables of one game in one hall and tells the readers of the list about changes in
 * batches. Tables report through add, onTableChange and onTableEmpty. The first report after a
 * quiet spell starts a timer, and later ones only update the pending entry of their table. When
 * the timer fires, one push goes to the readers and gathering starts anew. The counts for the list
 * of games are renewed with each batch and when readers come or go.
 */
import type { Club } from '../Club';
import type { Hall } from '../Halls';
import { gradeOf, type Member } from '../members/Member';
import type { Session } from '../Session';
import type { Timers } from '../Timers';
import { betOf } from '../tables/Conditions';
import type { Game } from '../tables/Game';
import type { Table } from '../tables/Table';
import type { TableHost } from '../tables/TableHost';
import { el, type XmlNode } from '../wire/XmlNode';

/** Seconds for which changes are gathered before the room's readers are told. */
const GATHERING = 0.1;

/**
 * The order here is the order inside an update, so deletions come last.
 */
const CHANGES = ['table_add', 'table_set', 'table_del'] as const;

type Change = (typeof CHANGES)[number];

/** A room of one game with its tables, and everybody who reads its list of tables. */
export class Room implements TableHost {
  readonly tables = new Map<number, Table>();
  private readonly m_readers = new Set<Session>();
  /**
   * Holds one pending change per table. While it is empty no timer is running, and that is how
   * change() knows when to start one.
   */
  private readonly m_changed = new Map<Table, Change>();
  private readonly m_newcomers = new Set<Member>();

  constructor(
    private readonly m_club: Club,
    readonly game: Game,
    private readonly m_hall: Hall,
    readonly timers: Timers,
  ) {}

  get id(): number {
    return this.m_hall.id;
  }

  get path(): string {
    return `/${this.game.name}/${this.id}/`;
  }

  get rate(): number {
    return this.m_hall.rate;
  }

  get seed(): number {
    return this.m_club.options.seed;
  }

  /** Somebody looks at the list of tables. */
  get isVisited(): boolean {
    return this.m_readers.size > 0;
  }

  /** The list of tables, with everybody who sits at one; later changes follow. */
  open(session: Session): XmlNode[] {
    // A batch that is already gathering will reach this reader too, and may repeat what the answer
    // shows.
    this.m_readers.add(session);
    this.count();
    const tables = [...this.tables.values()];
    const members = new Set(tables.flatMap(peopleOf));
    return [el('tables', {}, ...tables.map(describe)), el('users', {}, ...this.describeMembers(members))];
  }

  close(session: Session): void {
    if (this.m_readers.delete(session)) this.count();
  }

  add(table: Table): void {
    this.tables.set(table.id, table);
    this.change(table, 'table_add');
  }

  onTableChange(table: Table, newcomer?: Member | null): void {
    if (newcomer) this.m_newcomers.add(newcomer);
    // A table outside the room is not reported. Otherwise a late report would replace its pending
    // table_del with table_set.
    if (this.tables.has(table.id)) this.change(table, 'table_set');
  }

  onTableEmpty(table: Table): void {
    this.tables.delete(table.id);
    this.change(table, 'table_del');
  }

  private change(table: Table, change: Change): void {
    if (this.m_changed.size === 0) this.timers.after(GATHERING, () => this.tellChanges());
    const before = this.m_changed.get(table);
    // A new table that changes at once stays table_add, because readers have not heard of it yet.
    // Its description is made on sending and so shows the latest state.
    this.m_changed.set(table, before === 'table_add' && change === 'table_set' ? before : change);
  }

  private tellChanges(): void {
    const newcomers = this.describeMembers(this.m_newcomers);
    const tables = (wanted: Change): XmlNode[] =>
      [...this.m_changed].flatMap(([table, change]) => (change === wanted ? [describe(table)] : []));
    const content = CHANGES.flatMap((change) => {
      const changed = tables(change);
      // splice empties the list, so the first kind of change present carries all newcomers and
      // later kinds carry none.
      return changed.length > 0 ? [el(change, {}, ...changed, ...newcomers.splice(0))] : [];
    });
    this.m_changed.clear();
    this.m_newcomers.clear();
    this.count();
    for (const session of this.m_readers) session.push(`${this.path}rupdate`, ...content);
  }

  /** People at the tables and readers of the list, for the list of games. */
  private count(): void {
    const tables = [...this.tables.values()];
    const play = tables.reduce((sum, table) => sum + table.members.length, 0);
    const see = tables.reduce((sum, table) => sum + table.watchers.size, 0);
    this.m_club.halls.count(this.game.name, this.id, { users: play + see + this.m_readers.size, play, see });
  }

  private describeMembers(members: Iterable<Member>): XmlNode[] {
    return [...members].map((member) => member.describe(this.game.number));
  }
}

function peopleOf({ members, exiters, watchers }: Table): Member[] {
  return [...members, ...exiters, ...[...watchers.values()].filter((member) => member !== null)];
}

function describe(table: Table): XmlNode {
  const { host, members, exiters, watchers, conditions, key, course } = table;
  const grade = (member: Member): number => gradeOf(member.ratings.get(host.game.number) ?? 0);
  // A rating of 250 is grade 3 and gives "uid:3"; below 100 the uid stands alone.
  const players = members.map((member) => (grade(member) > 1 ? `${member.uid}:${grade(member)}` : member.uid));
  const uids = (people: Iterable<Member | null>): string =>
    Array.from(people, (one) => one?.uid ?? '')
      .filter(Boolean)
      .join();
  const vids = (people: Iterable<Member | null>): string => {
    // Somebody without a vid leaves a blank, which keeps the ids in step with the uids: ",v," when
    // the second of three has one.
    const ids = [...people].flatMap((one) => (one ? (one.social?.vid ?? '') : []));
    return ids.some(Boolean) ? ids.join() : '';
  };
  const people = [players.join(), vids(members), uids(exiters), uids(watchers.values()), vids(watchers.values())];
  const flags = [Number(key !== ''), Number(!course.isOpen), 1];
  const fields = [conditions.places, ...people, betOf(conditions), ...flags, conditions.turntime, conditions.gametime];
  return el('table', { id: table.id, vars: fields.join(';') });
}
