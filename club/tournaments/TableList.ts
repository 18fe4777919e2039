import { gradeOf, type Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import type { Timers } from '../Timers';
import type { Game } from '../tables/Game';
import type { Table } from '../tables/Table';
import type { TableHost } from '../tables/TableHost';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Pairing } from './Pairing';
import type { Tournament } from './Tournament';

/** Seconds for which changes are gathered, unless they are told sooner. */
const GATHERING = 0.1;

/** The tables of one tournament, as their host and as the list that everybody inside reads. */
export class TableList implements TableHost {
  readonly rate = 0;
  /** Of the stage that is on and of the next one, or 0. */
  steps = { step: 0, next: 0 };
  private readonly m_pairings = new Map<number, Pairing>();
  /** By id: the description that was told last. */
  private readonly m_told = new Map<number, string>();
  private readonly m_changed = new Set<number>();

  constructor(private readonly m_tournament: Tournament) {}

  get id(): number {
    return this.m_tournament.id;
  }

  get path(): string {
    return this.m_tournament.path;
  }

  get game(): Game {
    return this.m_tournament.game;
  }

  get timers(): Timers {
    return this.m_tournament.timers;
  }

  get seed(): number {
    return this.m_tournament.club.options.seed;
  }

  get all(): Pairing[] {
    return [...this.m_pairings.values()];
  }

  find(id: number): Pairing {
    const pairing = this.m_pairings.get(id);
    if (!pairing) throw new Refusal(codes.noTable, `no table ${this.path}${id}`);
    return pairing;
  }

  add(pairing: Pairing): void {
    this.m_pairings.set(pairing.table.id, pairing);
    this.onTableChange(pairing.table);
  }

  onTableChange({ id }: Table): void {
    if (this.m_changed.size === 0) this.timers.after(GATHERING, () => this.tellChanges());
    this.m_changed.add(id);
  }

  onTableEmpty(table: Table): void {
    this.m_pairings.delete(table.id);
    this.onTableChange(table);
  }

  /** The session stops watching, and its member gets up from a match that is over. */
  leaveAll(session: Session): void {
    for (const pairing of this.all) this.leave(session, pairing, !this.isPlaying(session, pairing));
  }

  leave(session: Session, pairing: Pairing, withSeat: boolean): void {
    if (pairing.table.watchers.has(session)) pairing.table.unwatch(session);
    if (withSeat && session.member) pairing.leave(session.member);
  }

  /** Sends everybody back to the tournament, before a table goes. */
  clear({ table }: Pairing, except?: Member): void {
    if (table.isClosed) return;
    const players = table.members.filter((member) => member !== except);
    for (const session of [...table.watchers.keys(), ...players.flatMap(({ session }) => session ?? [])]) {
      if (this.m_tournament.inside.has(session)) session.push('/turnirs/tdrop');
      table.unwatch(session);
    }
  }

  /** The tables of both stages. */
  describe(): XmlNode {
    this.tellChanges();
    const shown = this.all.filter(({ stage }) => stage.step === this.steps.step || stage.step === this.steps.next);
    return el('tables', this.steps, ...shown.map((one) => el('table', { id: one.table.id, vars: writeVars(one) })));
  }

  /** All that has changed goes out as one message. */
  tellChanges(): void {
    const changes = [...this.m_changed].flatMap((id) => this.takeChange(id) ?? []);
    this.m_changed.clear();
    if (changes.length > 0) this.m_tournament.tell('rupdate', ...changes);
  }

  private isPlaying({ member }: Session, pairing: Pairing): boolean {
    return this.m_tournament.entrantOf(member)?.pairing === pairing;
  }

  private takeChange(id: number): XmlNode | null {
    const pairing = this.m_pairings.get(id);
    if (!pairing) return this.m_told.delete(id) ? el('table_del', {}, el('table', { id })) : null;
    const before = this.m_told.get(id);
    const vars = writeVars(pairing);
    this.m_told.set(id, vars);
    return vars === before ? null : el(before ? 'table_set' : 'table_add', {}, el('table', { id, vars }));
  }
}

function writeVars({ table, members, number, stage }: Pairing): string {
  const { places, turntime, gametime } = table.conditions;
  const players = members.map(({ uid, ratings }) => {
    const grade = gradeOf(ratings.get(table.host.game.number) ?? 0);
    return grade > 1 ? `${uid}:${grade}` : uid;
  });
  const uids = (people: Iterable<Member | null>): string => [...people].flatMap((one) => one?.uid ?? []).join();
  const people = [players.join(), '', uids(table.exiters), uids(table.watchers.values()), ''];
  return [places, ...people, number, stage.step, 0, 1, turntime, gametime].join(';');
}
