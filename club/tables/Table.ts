import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import type { Timers } from '../Timers';
import { el, type XmlNode } from '../wire/XmlNode';
import { betOf, type Conditions } from './Conditions';
import type { Game } from './Game';
import { GameOffer } from './GameOffer';
import { Match } from './Match';
import { Seat } from './Seat';

// Seconds for which the seat of a player without connection is kept: in a game, and where others wait for one.
const ABSENCE = 120;
const ABSENCE_BEFORE_GAME = 20;

/** What a table needs of the room in which it stands. */
export interface TableRoom {
  readonly id: number;
  readonly game: Game;
  /** Lowest rating in this game that may sit down. */
  readonly rate: number;
  readonly timers: Timers;
  /** Seed of the club's shuffling. */
  readonly seed: number;
  /** Somebody came or left, or a game began or ended. */
  onTableChange(table: Table, newcomer?: Member | null): void;
  /** The last player has gone. */
  onTableEmpty(table: Table): void;
}

/** One table with its players and watchers, before, during and after a game. */
export class Table {
  readonly seats: (Seat | null)[];
  /** Guests watch unseen. */
  readonly watchers = new Map<Session, Member | null>();
  /** Who left during the game. */
  readonly exiters = new Set<Member>();
  readonly offer = new GameOffer(this);
  match: Match | null = null;
  private m_games = 0;
  /** Sessions that show the table. */
  private readonly m_audience = new Set<Session>();

  constructor(
    readonly id: number,
    readonly room: TableRoom,
    readonly conditions: Conditions,
    /** Needed to come in, empty at an open table. */
    readonly key = '',
  ) {
    this.seats = Array(conditions.places).fill(null);
  }

  /** Path of the table's own messages. */
  get path(): string {
    return `/${this.room.game.name}/${this.room.id}/${this.id}/`;
  }

  get members(): Member[] {
    return this.seats.flatMap((seat) => seat?.member ?? []);
  }

  get freeSeats(): number {
    return this.seats.filter((seat) => seat === null).length;
  }

  /** -1 for everybody who has no seat. */
  seatOf(member: Member | null): number {
    return member ? this.seats.findIndex((seat) => seat?.member === member) : -1;
  }

  has(session: Session): boolean {
    return this.watchers.has(session) || this.seatOf(session.member) >= 0;
  }

  describeMember(member: Member): XmlNode {
    return member.describe(this.room.game.number);
  }

  /** Sends a message to everybody who shows the table; it can differ from seat to seat. */
  tell(method: string, write?: (viewer: number) => XmlNode[]): void {
    for (const session of this.m_audience) this.send(session, method, write);
  }

  send(session: Session, method: string, write: (viewer: number) => XmlNode[] = () => []): void {
    session.push(this.path + method, ...write(this.seatOf(session.member)));
  }

  /** Refuses who finds no seat, has too few coins for the bet or too low a rating for the room. */
  admit(member: Member, wish = -1): void {
    const isFree = wish < 0 ? this.freeSeats > 0 : this.seats[wish] === null;
    if (this.match || !isFree) throw new Refusal(codes.noSeat, 'no free seat');
    if (member.coins < betOf(this.conditions)) throw new Refusal(codes.fewCoins, 'too few coins');
    const rating = member.ratings.get(this.room.game.number) ?? 0;
    if (rating < this.room.rate) throw new Refusal(codes.lowRating, 'rating too low for the room');
  }

  /** Takes a seat, the lowest free one unless another is wished for. Returns its number, from 0. */
  sit(member: Member, wish = -1): number {
    this.admit(member, wish);
    const place = wish < 0 ? this.seats.indexOf(null) : wish;
    this.seats[place] = new Seat(member);
    member.place = { handle: this.room.game.name, room: this.room.id, table: this.id };
    this.tellUpdate('pl_add', member, el('place', { id: place + 1 }));
    this.room.onTableChange(this, member);
    this.offer.prepare();
    return place;
  }

  watch(session: Session): void {
    this.watchers.set(session, session.member);
    if (session.member) this.tellUpdate('wr_add', session.member);
    this.room.onTableChange(this, session.member);
  }

  unwatch(session: Session): void {
    this.becomeGuest(session);
    this.m_audience.delete(session);
    this.watchers.delete(session);
    this.room.onTableChange(this);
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
    const seat = this.seats[this.seatOf(session.member)];
    if (seat) {
      seat.isReady = true;
      seat.stopWaiting();
      this.offer.prepare();
    }
    this.offer.resume(session);
    this.match?.resume(session);
  }

  /** The connection of a player is lost: the seat is kept for a while. */
  lose(session: Session, member: Member): void {
    this.m_audience.delete(session);
    const seat = this.seats[this.seatOf(member)];
    if (!seat) return;
    seat.isReady = false;
    seat.stopWaiting();
    const patience = this.match ? ABSENCE : ABSENCE_BEFORE_GAME;
    seat.stopWaiting = this.room.timers.after(patience, () => this.leave(member));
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
    if (place < 0 || this.match?.isIn(place)) throw new Refusal(codes.inGame, 'stands up from a running game');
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

  beginGame(): void {
    this.match = new Match(this, ++this.m_games);
    this.room.onTableChange(this);
    this.match.begin();
  }

  /** Who is not there any more has lost the seat for the next game. */
  endGame(): void {
    this.match = null;
    this.exiters.clear();
    this.tell('rnotify');
    for (const seat of this.seats) if (seat && !seat.isReady) this.leave(seat.member);
    this.room.onTableChange(this);
    this.offer.prepare(true);
  }

  private vacate(place: number, member: Member): void {
    this.seats[place]?.stopWaiting();
    this.offer.leave(place);
    this.seats[place] = null;
    member.place = null;
    this.tellUpdate('pl_del', member);
    this.match?.leave(place);
    if (this.match) this.exiters.add(member);
    this.room.onTableChange(this);
  }

  private closeIfEmpty(): void {
    if (this.members.length > 0) return;
    this.tell('tdrop');
    this.room.onTableEmpty(this);
  }

  private tellUpdate(action: string, member: Member, ...places: XmlNode[]): void {
    this.tell('tupdate', () => [el(action, {}, this.describeMember(member), ...places)]);
  }
}
