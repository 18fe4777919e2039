/*
 * Leads a table through a cycle: an accepted offer begins a match, and when that ends the table
 * opens again or calls for the next game. GameOffer and Match report back through callbacks to
 * beginGame and endGame, and from one to the other m_match is set, by which the running state is
 * judged. At a tournament start adds a Series, which then counts the games and decides whether
 * another one follows.
 */
import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Course, Ending, Result, RoundRules } from './Game';
import { GameOffer } from './GameOffer';
import { Match } from './Match';
import { Series } from './Series';
import { payOut, rateGame, writeResults } from './settle';
import type { Table } from './Table';

// Seconds for which the seat of a player without connection is kept: in a game, and where others wait for one.
const ABSENCE = 120;
const ABSENCE_BEFORE_GAME = 20;

const NOT_AT_TOURNAMENTS = ['gdecline', 'fsh_request'];

/** The usual course of a table: when all seats are taken and all agree, a game of rounds, and after it the next. */
export class RoundCourse implements Course {
  private readonly m_offer: GameOffer;
  private m_match: Match | null = null;
  /** The games of a match at a tournament. */
  private m_series: Series | null = null;

  constructor(
    private readonly m_table: Table,
    private readonly m_rules: RoundRules,
  ) {
    this.m_offer = new GameOffer(m_table, () => this.beginGame());
  }

  get isRunning(): boolean {
    return this.m_match !== null;
  }

  /**
   * A series is not removed once it is set, so from start on Table.admit refuses newcomers,
   * between the games too.
   */
  get isOpen(): boolean {
    return !this.m_match && !this.m_series;
  }

  /**
   * Table reads this when a wait begins, so a wait that is already running keeps its length.
   */
  get absence(): number {
    return this.m_match ? ABSENCE : ABSENCE_BEFORE_GAME;
  }

  /**
   * In a series a seat counts as taking part between two games as well, so its player cannot stand
   * up before the series is over.
   */
  isIn(seat: number): boolean {
    return this.m_series ? seat >= 0 && !this.m_series.isOver : (this.m_match?.isIn(seat) ?? false);
  }

  /**
   * A second call keeps the series and its scores. Series goes by the table's members in order, so
   * the seats must be filled by now for its indexes to match them.
   */
  start(): void {
    this.m_series ??= new Series(this.m_table);
    this.m_offer.call();
  }

  award(seat: number): void {
    this.m_offer.cancel();
    // Noted before the game ends, because Series.count asks for the winner to tell the clients
    // whether another game follows.
    this.m_series?.award(seat);
    this.m_match?.end({ outcomes: this.m_match.players.map((_player, other) => (other === seat ? 'win' : 'lose')) });
    this.m_series?.endIfDecided();
  }

  onSit(): void {
    this.prepare();
  }

  onEnter(seat: number): void {
    this.m_match?.onEnter(seat);
  }

  onArrive(session: Session, viewer: number): void {
    this.m_offer.resume(session, viewer);
    this.m_match?.resume(session, viewer);
    if (viewer >= 0) this.prepare();
  }

  onLeave(seat: number): void {
    this.m_offer.leave(seat);
  }

  onLeft(seat: number, member: Member): void {
    // Comes first, so that a result counted from here on already leaves this seat out when the
    // winner is sought.
    this.m_series?.onLeft(seat);
    if (this.m_match?.isIn(seat)) this.m_match.breakOff({ reason: 'leave', seat });
    this.m_match?.requests.onLeft(seat);
    if (this.m_match) this.m_table.exiters.add(member);
    else this.m_series?.endIfDecided();
  }

  play(seat: number, turn: XmlNode): XmlNode[] {
    return this.running.play(seat, turn);
  }

  /**
   * The part before the underscore chooses the branch: dw_request gives dw and request. Methods
   * without one, such as gaccept, fall through to the offer.
   */
  request(seat: number, method: string): void {
    const [kind, step] = method.split('_');
    if (this.m_table.contest && NOT_AT_TOURNAMENTS.includes(method)) {
      throw new Refusal(codes.wrongMove, `${method} at a tournament`);
    }
    if (kind === 'rd') this.running.acceptRound(seat);
    else if (kind === 'sr' || kind === 'dw' || kind === 'fsh') {
      if (step === 'request') this.running.requests.ask(kind, seat);
      else this.running.requests.answer(kind, seat, step === 'accept');
    } else this.answerOffer(seat, method === 'gaccept');
  }

  /** The clients of silent players refuse at the same moment, and the first refusal ends the offer: the others are no fault. */
  private answerOffer(seat: number, isFor: boolean): void {
    const isLate = !this.m_offer.answer(seat, isFor);
    if (isLate && (isFor || this.m_match)) throw new Refusal(codes.wrongMove, 'an answer to no offer');
  }

  describe(viewer: number): XmlNode[] {
    return this.m_match?.round?.describe(viewer, 'context') ?? [];
  }

  describeSeat(seat: number, viewer: number): XmlNode[] {
    const { turntime, roundtime, gametime } = this.m_table.conditions;
    return this.m_match?.describeSeat(seat, viewer, 'context') ?? [el('timer', { turntime, roundtime, gametime })];
  }

  private get running(): Match {
    if (!this.m_match) throw new Refusal(codes.wrongMove, 'no game is on');
    return this.m_match;
  }

  /**
   * A tournament's table offers nothing when players sit down; it waits until start has made the
   * series.
   */
  private prepare(): void {
    if (!this.m_table.contest) this.m_offer.prepare();
    else if (this.m_series && !this.m_series.isOver) this.m_offer.offerIfReady();
  }

  private beginGame(): void {
    const match = new Match(this.m_table, this.m_rules, (result, ending) => this.endGame(match, result, ending));
    this.m_match = match;
    this.m_table.tellHost();
    match.begin();
  }

  private endGame({ players }: Match, result: Result, ending?: Ending): void {
    const table = this.m_table;
    if (this.m_series) this.m_series.count(result, ending);
    else {
      const cash = payOut(players, result, table.stake);
      const rows = writeResults(players, result, ending, (seat) => ({ cash: cash[seat] ?? 0 }));
      const ratings = rateGame(table.host.game, players, result.outcomes);
      table.tell('gend', () => [ratings, el('users', { next: 0 }, ...rows)]);
    }
    // Cleared before reopen, whose table.leave comes back to onLeft: with a match still set, the
    // absent would be entered among the exiters of a game that is over.
    this.m_match = null;
    table.exiters.clear();
    if (!this.m_series) this.reopen();
    else if (!this.m_series.endIfDecided()) this.m_offer.call(true);
    table.tellHost();
  }

  /** Who is not there any more has lost the seat for the next game. */
  private reopen(): void {
    const table = this.m_table;
    table.tell('rnotify');
    // Robots stay, since their seats are ready from the start. Leaving puts null in the seat's
    // entry and does not shorten the list, so the loop skips nobody.
    for (const seat of table.seats) if (seat && !seat.isReady) table.leave(seat.member);
    this.m_offer.prepare(true);
  }
}
