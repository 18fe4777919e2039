import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { Random } from '../Random';
import type { Session } from '../Session';
import type { Timers } from '../Timers';
import type { Game } from '../tables/Game';
import { el, type XmlNode } from '../wire/XmlNode';
import { Countdown } from './Countdown';
import type { Entrant } from './Entrant';
import { returnFee } from './fees';
import { handlerOf, type Plan } from './plans';
import { RobotField } from './RobotField';
import { Stages } from './Stages';
import { type State, states } from './states';
import { TableList } from './TableList';
import { TOTE, Tote } from './Tote';
import { writeEntrant, writeTournament } from './writeTournament';

/** Seconds for which clients show the winners. */
const WINNERS = 150;

/** Seconds for which entry is open: as a rule, when somebody waits, and beyond that for players who are missing. */
export const ENTRY = { usual: 300, short: 60, late: 180 };

/** One tournament, from its announcement to its end: its state, who takes part, and who hears of it. */
export class Tournament {
  readonly path: string;
  readonly timers: Timers;
  readonly random: Random;
  /** Until the state changes by itself. */
  readonly countdown: Countdown;
  /** By the member's number. */
  readonly entrants = new Map<number, Entrant>();
  /** Players with a connection, and watchers. */
  readonly inside = new Set<Session>();
  /** Players who were inside when they lost their connection, and have not come back. */
  readonly lost = new Set<Member>();
  readonly tables = new TableList(this);
  readonly robots = new RobotField(this);
  readonly tote = new Tote();
  state: State = states.announced;
  /** When entry opens. */
  opens = new Date();
  /** A person holds a ticket for it, and may still sit at another table: an idle club is no reason to hurry. */
  isAwaited = false;
  private m_isTimeFixed = false;
  private m_stages: Stages | null = null;

  constructor(
    readonly club: Club,
    readonly id: number,
    readonly plan: Plan,
    readonly game: Game,
  ) {
    this.path = `/${handlerOf(plan)}/${id}/`;
    this.timers = club.lobby.timers;
    this.random = new Random(club.options.seed + id * 7919);
    this.countdown = new Countdown(this.timers);
  }

  get takesEntries(): boolean {
    return this.state === states.open || this.state === states.fewPlayers;
  }

  get isUnderWay(): boolean {
    return this.state === states.tote || this.state === states.underWay;
  }

  get isOver(): boolean {
    return this.state >= states.over;
  }

  get freePlaces(): number {
    return this.plan.players - this.entrants.size;
  }

  /** Who was inside when the line broke counts as in until the winners are no longer shown. */
  isExpecting(member: Member | null): boolean {
    return !!member && this.lost.has(member) && (!this.isOver || this.countdown.left > 0);
  }

  entrantOf(member: Member | null): Entrant | undefined {
    return member ? this.entrants.get(member.uid) : undefined;
  }

  /** Who has got one of the first places, from the winner down. */
  best(places: number): Entrant[] {
    const placed = [...this.entrants.values()].filter(({ finish }) => finish > 0 && finish <= places);
    return placed.sort((one, other) => one.finish - other.finish);
  }

  /** Opens the entry, for so many seconds whatever happens, or else by the usual rule. */
  open(seconds?: number): void {
    this.opens = new Date();
    this.m_isTimeFixed = seconds !== undefined;
    this.state = states.open;
    this.countDown(seconds ?? (this.isAwaited || this.club.tournaments.isAnyUnderWay ? ENTRY.usual : ENTRY.short));
    this.robots.beginEntering();
  }

  /** Somebody waits for it to begin. */
  shorten(): void {
    if (this.state === states.open && !this.m_isTimeFixed && this.countdown.left > ENTRY.short)
      this.countDown(ENTRY.short);
  }

  /** Tells of a new number of players, which may be enough now. */
  recount(): void {
    this.club.tournaments.tellReaders('turupd', writeTournament(this));
    if (this.state !== states.fewPlayers) return;
    if (this.freePlaces === 1) this.broadcast('tur_waitch');
    if (this.freePlaces === 0) this.closeEntry();
  }

  /** Cuts short what is going on: the entry, the tote, or all matches. Gives the number of matches that it has ended. */
  hurry(winner?: Member): number {
    if (this.state === states.open) this.closeEntry();
    else if (this.state === states.tote) this.beginPlay();
    else return this.m_stages?.hurry(this.entrantOf(winner ?? null)) ?? 0;
    return 0;
  }

  /** To everybody inside. */
  tell(method: string, ...content: XmlNode[]): void {
    for (const session of this.inside) session.push(this.path + method, ...content);
  }

  tellOthers({ member }: Entrant, method: string, ...content: XmlNode[]): void {
    for (const session of this.inside) if (session !== member.session) session.push(this.path + method, ...content);
  }

  tellPlayer({ member: { session } }: Entrant, method: string, ...content: XmlNode[]): void {
    if (session && this.inside.has(session)) session.push(this.path + method, ...content);
  }

  /** Tells the others that a player has come or gone. */
  tellEntry(entrant: Entrant, change: 'usr_add' | 'usr_del'): void {
    this.tellOthers(entrant, 'turupd', el(change, { w: 0 }, writeEntrant(this, entrant)));
  }

  callToTable(entrant: Entrant): void {
    if (entrant.playsAt > 0) this.tellPlayer(entrant, 'pljoin', el('table', { id: entrant.playsAt }));
  }

  private countDown(seconds: number): void {
    this.countdown.start(seconds, () => this.closeEntry());
    this.change(states.open, 'tur_start');
  }

  private closeEntry(): void {
    this.robots.fill();
    if (this.freePlaces > 0) this.waitForPlayers();
    else if (this.plan.hasTote) this.beginTote();
    else this.beginPlay();
  }

  private waitForPlayers(): void {
    this.countdown.start(ENTRY.late, () => this.cancel());
    this.change(states.fewPlayers, 'tur_waitpl');
    if (this.freePlaces === 1) this.broadcast('tur_waitch');
  }

  private cancel(): void {
    for (const { fee, member } of this.entrants.values()) returnFee(fee, member);
    this.change(states.cancelled, 'tur_close');
  }

  private beginTote(): void {
    this.countdown.start(TOTE.seconds, () => this.beginPlay());
    this.change(states.tote, 'tur_runtote');
    this.robots.beginBetting();
  }

  private beginPlay(): void {
    this.countdown.stop();
    this.m_stages = new Stages(this, (winner) => this.end(winner));
    this.change(states.underWay, 'tur_runtur');
    this.m_stages.begin();
  }

  private end(winner: Entrant): void {
    this.countdown.start(WINNERS, () => this.lost.clear());
    this.change(states.over, 'tur_end');
    this.tote.settle(this.id, winner.uid);
  }

  private change(state: State, method: string): void {
    this.state = state;
    this.broadcast(method);
    this.club.tournaments.onChange(this);
  }

  private broadcast(method: string): void {
    this.club.broadcast(`/broadcast/${method}`, writeTournament(this));
  }
}
