import type { Member } from '../members/Member';
import { Random } from '../Random';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { Clock } from './Clock';
import { betOf } from './Conditions';
import type { Outcome, Round, Step } from './Game';
import { PlayerRequests } from './PlayerRequests';
import { type Reason, settle, takeStakes } from './settle';
import type { Table } from './Table';
import { Vote } from './Vote';

// Seconds. The client agrees to a round by itself after 5 at the game's start, after 60 between rounds.
const PAUSE_AT_START = 8;
const PAUSE_BETWEEN_ROUNDS = 65;
/** Robots wait until the cards are dealt. */
const DEAL = 3;

/** One game at a table, from "gbegin" to "gend": rounds, turns, clocks and the result. */
export class Match {
  readonly requests = new PlayerRequests(this);
  /** By seat; who has left stays in the list for the result. */
  readonly players: readonly Member[];
  private readonly m_clocks: readonly Clock[];
  private m_pause: Vote | null = null;
  private m_round: Round | null = null;
  private m_rounds = 0;
  private m_isOver = false;
  /** By seat: the last offer, and what everybody has been shown last. */
  private m_offers: string[] = [];
  private m_shown: string[] = [];
  /** By seat: stops a robot's thinking. */
  private readonly m_thoughts: (() => void)[] = [];

  constructor(
    readonly table: Table,
    private readonly m_number: number,
  ) {
    this.players = table.members;
    const { conditions, room } = table;
    this.m_clocks = this.players.map((_player, seat) => new Clock(conditions, room.timers, () => this.onTimeUp(seat)));
  }

  begin(): void {
    takeStakes(this.players, betOf(this.table.conditions));
    this.table.tell('gbegin');
    this.offerRound();
  }

  /** Whether the seat still has something to lose. */
  isIn(seat: number): boolean {
    return !this.m_isOver && seat >= 0 && (this.m_round?.isIn(seat) ?? true);
  }

  /** Rounds are agreed to, never refused: silence only costs time. */
  acceptRound(seat: number): void {
    if (!this.m_pause?.waitsFor(seat)) return;
    const player = this.players[seat];
    if (player) this.table.tell('rd_accept', () => [this.table.describeMember(player)]);
    this.m_pause.answer(seat, true);
  }

  /** The answer to a player's move. */
  play(seat: number, turn: XmlNode): XmlNode[] {
    if (turn.int('place') !== seat + 1) throw new Refusal(codes.badRequest, 'a turn for another seat');
    return this.make(seat, turn);
  }

  /** Brings a player or watcher who has just come up to date, after the table's context. */
  resume(session: Session): void {
    if (this.m_pause?.waitsFor(this.table.seatOf(session.member))) this.table.send(session, 'rd_offer');
    const asked = [...this.players.keys()].filter((seat) => this.m_offers[seat]);
    if (asked.length > 0) this.table.send(session, 'tn_offer', (viewer) => this.writeOffers(asked, viewer));
  }

  leave(seat: number): void {
    if (this.isIn(seat)) this.lose(seat, 'leave');
  }

  /** Ends the game with one loser, whose partner loses too. */
  lose(loser: number, reason: Reason): void {
    const isTeam = this.table.conditions.own.team === '1' && this.players.length === 4;
    const isLost = (seat: number): boolean => (isTeam ? seat % 2 === loser % 2 : seat === loser);
    const outcomes = this.players.map((_player, seat) => (isLost(seat) ? 'lose' : 'win'));
    this.end(outcomes, new Map([[loser, reason]]));
  }

  end(outcomes: readonly Outcome[], reasons: ReadonlyMap<number, Reason> = new Map()): void {
    if (this.m_isOver) return;
    if (this.m_round && !this.m_round.isOver) this.endRound();
    this.m_isOver = true;
    this.m_pause?.cancel();
    this.requests.cancel();
    const result = settle(this, outcomes, reasons);
    this.table.tell('gend', () => result);
    this.table.endGame();
  }

  /** The game's own part of the context. */
  describe(): XmlNode[] {
    return this.m_round?.describe() ?? [];
  }

  describeSeat(seat: number, viewer: number): XmlNode[] {
    const clock = this.m_clocks[seat]?.describe();
    return [...(clock ? [clock] : []), ...(this.m_round?.describeSeat(seat, seat === viewer) ?? [])];
  }

  likesDraw(seat: number): boolean {
    return this.m_round?.likesDraw(seat) ?? true;
  }

  private offerRound(): void {
    const there = this.table.seats.flatMap((seat, place) => (seat?.isReady ? [place] : []));
    const seconds = this.m_rounds === 0 ? PAUSE_AT_START : PAUSE_BETWEEN_ROUNDS;
    this.table.tell('rd_offer');
    this.m_pause = new Vote(this.table.room.timers, there, seconds, () => this.beginRound());
    for (const place of there) if (this.players[place]?.isRobot) this.acceptRound(place);
  }

  private beginRound(): void {
    const { room, id, conditions } = this.table;
    this.m_pause = null;
    const random = new Random(room.seed + id * 1_000_003 + this.m_number * 1009 + ++this.m_rounds);
    const setup = { seats: this.players.length, conditions: conditions.own, random, last: this.m_round };
    this.m_round = room.game.begin(setup);
    this.m_offers = [];
    const seats = [...this.players.keys()];
    this.table.tell('rd_begin', (viewer) => [el('game', {}, ...this.describe()), this.writeSeats(seats, viewer)]);
    this.m_shown = seats.map((seat) => this.show(seat));
    this.ask(DEAL);
  }

  private make(seat: number, turn: XmlNode): XmlNode[] {
    const round = this.m_round;
    if (!round || round.isOver || this.m_isOver) throw new Refusal(codes.wrongMove, 'no round is on');
    const played = round.play(seat, turn);
    if ('answer' in played) return [played.answer];
    this.m_clocks[seat]?.stop();
    this.report({ seat, turn: played.turn }, false);
    for (let step = round.follow(); step; step = round.follow()) this.report(step, true);
    if (!round.isOver) this.ask();
    else {
      this.endRound();
      if (round.outcomes) this.end(round.outcomes);
      else this.offerRound();
    }
    return [];
  }

  /** Tells of a turn, together with every seat that it has changed. */
  private report(step: Step, isWhole: boolean): void {
    const shown = this.players.map((_player, seat) => this.show(seat));
    const seats = [...shown.keys()].filter(
      (seat) => isWhole || seat === step.seat || shown[seat] !== this.m_shown[seat],
    );
    this.m_shown = shown;
    for (const seat of seats) this.m_offers[seat] = ''; // the client takes a reported seat for answered
    this.table.tell('tn_make', (viewer) =>
      seats.map((seat) => this.writeSeat(seat, viewer, seat === step.seat ? step.turn : null)),
    );
  }

  /** Offers a turn to every seat whose possibilities are new. */
  private ask(delay = 0): void {
    const asked = [...this.players.keys()].filter((seat) => this.isNewOffer(seat));
    for (const seat of this.players.keys()) this.setClock(seat);
    if (asked.length === 0) return;
    this.table.tell('tn_offer', (viewer) => this.writeOffers(asked, viewer));
    for (const seat of asked) if (this.players[seat]?.isRobot) this.think(seat, delay);
  }

  private isNewOffer(seat: number): boolean {
    const turn = this.m_round?.ask(seat);
    const offer = turn ? `${turn} ${this.m_round?.isAwaited(seat)}` : '';
    const isNew = offer !== this.m_offers[seat];
    this.m_offers[seat] = offer;
    return isNew && offer !== '';
  }

  private setClock(seat: number): void {
    const clock = this.m_clocks[seat];
    const isAwaited = this.m_round?.isAwaited(seat) ?? false;
    if (isAwaited && !clock?.isRunning) clock?.start();
    if (!isAwaited) clock?.stop();
  }

  private onTimeUp(seat: number): void {
    if (this.m_clocks[seat]?.isEmpty) this.lose(seat, 'time');
    else if (this.m_round) this.make(seat, this.m_round.skip(seat));
  }

  private think(seat: number, delay: number): void {
    const offer = this.m_offers[seat] ?? '';
    const seconds = delay + 1 + Math.min(1.5, offer.length / 80); // more possibilities take longer
    this.m_thoughts[seat]?.();
    this.m_thoughts[seat] = this.table.room.timers.after(seconds, () => {
      if (this.m_round && this.m_offers[seat] === offer) this.make(seat, this.m_round.think(seat));
    });
  }

  private endRound(): void {
    for (const clock of this.m_clocks) clock.stop();
    for (const stop of this.m_thoughts) stop?.();
    this.m_offers = [];
    this.table.tell('rd_end', (viewer) => [this.writeSeats([...this.players.keys()], viewer)]);
  }

  /** What the owner sees of the seat. */
  private show(seat: number): string {
    return this.m_round?.describeSeat(seat, true).join('') ?? '';
  }

  private writeOffers(seats: readonly number[], viewer: number): XmlNode[] {
    const offer = (seat: number): XmlNode | null => (seat === viewer && this.m_round?.ask(seat)) || el('turn');
    return [el('users', {}, ...seats.map((seat) => this.writeSeat(seat, viewer, offer(seat))))];
  }

  private writeSeats(seats: readonly number[], viewer: number): XmlNode {
    return el('users', {}, ...seats.map((seat) => this.writeSeat(seat, viewer, null)));
  }

  private writeSeat(seat: number, viewer: number, turn: XmlNode | null): XmlNode {
    const content = [...this.describeSeat(seat, viewer), ...(turn ? [turn] : [])];
    return el('user', { uid: this.players[seat]?.uid ?? 0 }, el('place', { id: seat + 1 }, ...content));
  }
}
