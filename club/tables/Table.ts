import type { Member } from '../members/Member';
import { Random } from '../Random';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { betOf, type Conditions } from './Conditions';
import type { Contest, Course, Standing } from './Game';
import { RoundCourse } from './RoundCourse';
import { Seat } from './Seat';
import type { TableHost } from './TableHost';

/** Seconds after which a course is asked again whether it still keeps an absent player's seat. */
const ASKING_AGAIN = 2;

/** Writes a message for one viewer. */
type Write = (viewer: number) => XmlNode[];

/** Refuses who has too few coins for the bet or too low a rating for the room. */
export function checkMeans({ game, rate }: TableHost, conditions: Conditions, member: Member): void {
  if (member.coins < betOf(conditions)) throw new Refusal(codes.fewCoins, 'too few coins');
  if ((member.ratings.get(game.number) ?? 0) < rate) throw new Refusal(codes.lowRating, 'rating too low for the room');
}

/** One table with its players and watchers. What they do there is the business of its `course`. */
export class Table {
  readonly seats: (Seat | null)[];
  /** Guests watch unseen. */
  readonly watchers = new Map<Session, Member | null>();
  /** Who left during the game. */
  readonly exiters = new Set<Member>();
  readonly course: Course;
  /** The text of the position from which the next round begins. */
  private m_position = '';
  private m_shuffles = 0;
  private m_isClosed = false;
  /** Sessions that show the table. */
  private readonly m_audience = new Set<Session>();

  constructor(
    readonly id: number,
    readonly host: TableHost,
    readonly conditions: Conditions,
    /** Needed to come in, empty at an open table. */
    readonly key = '',
    /** Set at a tournament's table. */
    readonly contest: Contest | null = null,
  ) {
    this.seats = Array(conditions.places).fill(null);
    this.course = 'lead' in host.game ? host.game.lead(this) : new RoundCourse(this, host.game);
  }

  /** Path of the table's own messages. */
  get path(): string {
    return `${this.host.path}${this.id}/`;
  }

  get members(): Member[] {
    return this.seats.flatMap((seat) => seat?.member ?? []);
  }

  get freeSeats(): number {
    return this.seats.filter((seat) => seat === null).length;
  }

  /** What a player pays to take part. */
  get stake(): number {
    return this.contest ? 0 : betOf(this.conditions);
  }

  get isClosed(): boolean {
    return this.m_isClosed;
  }

  /** Somebody's client shows the table. */
  get isSeen(): boolean {
    return this.m_audience.size > 0;
  }

  /** -1 for everybody who has no seat. */
  seatOf(member: Member | null): number {
    return member ? this.seats.findIndex((seat) => seat?.member === member) : -1;
  }

  has(session: Session): boolean {
    return this.watchers.has(session) || this.seatOf(session.member) >= 0;
  }

  describeMember(member: Member): XmlNode {
    return member.describe(this.host.game.number);
  }

  /** Sends a message to everybody who shows the table; it can differ from seat to seat. */
  tell(method: string, write?: Write): void {
    for (const session of this.m_audience) this.send(session, method, write);
  }

  /** The same for one seat's player alone. */
  tellSeat(seat: number, method: string, write?: Write): void {
    const session = this.seats[seat]?.member.session;
    if (session && this.m_audience.has(session)) this.send(session, method, write);
  }

  send(session: Session, method: string, write: Write = () => []): void {
    session.push(this.path + method, ...write(this.seatOf(session.member)));
  }

  /** Has the table's row in the lists renewed. */
  tellHost(newcomer?: Member | null): void {
    if (!this.m_isClosed) this.host.onTableChange(this, newcomer);
  }

  /** Chance for one deal: the same in every club with this seed, whatever happens at other tables. */
  nextRandom(): Random {
    return new Random(this.host.seed + this.id * 1_000_003 + 1009 + ++this.m_shuffles);
  }

  /** Lets the next round begin from a position; throws when the game cannot read it. */
  setPosition(position: string): void {
    const { conditions, host } = this;
    const { game } = host;
    if ('begin' in game)
      game.begin({ seats: conditions.places, conditions, random: new Random(0), last: null, position });
    else if (game.checkPosition) game.checkPosition(position, conditions);
    else throw new Error(`${game.name} takes no position`);
    this.m_position = position;
  }

  /** The position for the round that begins now; empty when none is given. */
  takePosition(): string {
    const position = this.m_position;
    this.m_position = '';
    return position;
  }

  /** Refuses who finds no seat or lacks the means. */
  admit(member: Member, wish = -1): void {
    const isFree = wish < 0 ? this.freeSeats > 0 : this.seats[wish] === null;
    if (!this.course.isOpen || !isFree) throw new Refusal(codes.noSeat, 'no free seat');
    if (!this.contest) checkMeans(this.host, this.conditions, member);
  }

  /** Takes a seat, the lowest free one unless another is wished for. Returns its number, from 0. */
  sit(member: Member, wish = -1): number {
    this.admit(member, wish);
    const place = wish < 0 ? this.seats.indexOf(null) : wish;
    this.seats[place] = new Seat(member);
    if (!this.contest) member.place = { handle: this.host.game.name, room: this.host.id, table: this.id };
    this.tellUpdate('pl_add', member, el('place', { id: place + 1 }));
    this.tellHost(member);
    this.course.onSit(place);
    return place;
  }

  watch(session: Session): void {
    this.watchers.set(session, session.member);
    if (session.member) this.tellUpdate('wr_add', session.member);
    this.tellHost(session.member);
  }

  unwatch(session: Session): void {
    this.becomeGuest(session);
    this.m_audience.delete(session);
    this.watchers.delete(session);
    this.tellHost();
  }

  /** A watcher who signs out goes on watching. */
  becomeGuest(session: Session): void {
    const member = this.watchers.get(session);
    if (!member) return;
    this.watchers.set(session, null);
    this.tellUpdate('wr_del', member);
  }

  /** The client of a player or watcher shows the table from here on. */
  arrive(session: Session): void {
    this.m_audience.add(session);
    const viewer = this.seatOf(session.member);
    const seat = this.seats[viewer];
    if (seat) {
      seat.isReady = true;
      seat.stopWaiting();
    }
    this.course.onArrive(session, viewer);
  }

  /** The connection of a player is lost. */
  lose(session: Session, member: Member): void {
    this.m_audience.delete(session);
    const place = this.seatOf(member);
    const seat = this.seats[place];
    if (!seat) return;
    seat.isReady = false;
    this.keepSeat(member);
    this.course.onLost?.(place);
  }

  /** The seat of a player who is not at the table is kept for a while from now on, at a tournament for good. */
  keepSeat(member: Member): void {
    const seat = this.seats[this.seatOf(member)];
    if (seat && !this.contest) this.waitFor(seat, this.course.absence);
  }

  /** A player goes. Who still had a part in a running game has lost it. */
  leave(member: Member): void {
    if (member.session) this.m_audience.delete(member.session);
    this.remove(member);
  }

  /** The same for a player who does not know it yet. */
  remove(member: Member): void {
    const place = this.seatOf(member);
    if (place < 0) return;
    this.vacate(place, member);
    if (member.session) this.m_audience.delete(member.session);
    this.closeIfEmpty();
  }

  /** A player becomes a watcher. */
  standUp(session: Session, member: Member): void {
    const place = this.seatOf(member);
    if (place < 0 || this.course.isIn(place)) throw new Refusal(codes.inGame, 'stands up from a running game');
    this.m_audience.delete(session);
    this.vacate(place, member);
    this.m_audience.add(session);
    this.watch(session);
    this.closeIfEmpty();
  }

  /** A watcher becomes a player. */
  sitDown(session: Session, member: Member, wish: number): number {
    this.admit(member, wish);
    this.becomeGuest(session);
    this.watchers.delete(session);
    return this.sit(member, wish);
  }

  /** Tells how a tournament's match has ended, first the table and then the tournament. */
  endContest(standings: readonly Standing[]): void {
    const rows = standings.map(({ member: { uid, nick }, score, isWinner, hasLeft }) =>
      el('user', { uid, nick: encodeText(nick), cntw: score, win: Number(isWinner), reason: Number(hasLeft) }),
    );
    this.tell('spend', () => [el('plrs', {}, ...rows)]);
    this.contest?.onEnd(standings);
  }

  /** Takes the table away under those who are still at it. */
  drop(): void {
    if (this.m_isClosed) return;
    this.m_isClosed = true;
    this.tell('tdrop');
    this.m_audience.clear();
    for (const member of this.members) this.remove(member);
    this.course.onClose?.();
    this.host.onTableEmpty(this);
  }

  private waitFor(seat: Seat, seconds: number): void {
    seat.stopWaiting();
    seat.stopWaiting = this.host.timers.after(seconds, () => {
      if (this.course.keepsSeat?.(this.seatOf(seat.member))) this.waitFor(seat, ASKING_AGAIN);
      else this.leave(seat.member);
    });
  }

  private vacate(place: number, member: Member): void {
    this.course.onLeave?.(place);
    this.seats[place]?.stopWaiting();
    this.seats[place]?.payBack();
    this.seats[place] = null;
    if (!this.contest) member.place = null;
    this.tellUpdate('pl_del', member);
    this.course.onLeft(place, member);
    this.tellHost();
  }

  private closeIfEmpty(): void {
    if (this.members.length === 0) this.drop();
  }

  private tellUpdate(action: string, member: Member, ...places: XmlNode[]): void {
    this.tell('tupdate', () => [el(action, {}, this.describeMember(member), ...places)]);
  }
}
