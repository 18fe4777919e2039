import type { Member } from '../members/Member';
import type { Session } from '../Session';
import type { Seat } from './Seat';
import type { Table } from './Table';
import { Vote } from './Vote';

// Seconds. The client refuses for a silent player after 20, counted from the first player who agrees to a new game.
const PAUSE = 1;
const PAUSE_AFTER_REFUSAL = 20;
const PATIENCE = 25;
const PATIENCE_AFTER_GAME = 60;
/** Robots leave players and watchers some time for the result of the last game. */
const ROBOT_PAUSE_AFTER_GAME = 12;
/** Who cannot pay the next game keeps the seat so long, to take free coins or buy some. */
const TIME_FOR_COINS = 120;

/** At a tournament nobody can refuse: these end the wait for the players' clients, and for their answers. */
const CONTEST = { arrival: 15, patience: 45, patienceAfterGame: 65 };

const MAX_REFUSALS = 3;

/** Offers a game whenever every seat is taken by somebody who is there, and begins it when all agree. */
export class GameOffer {
  private m_vote: Vote | null = null;
  private m_isAgain = false;
  /** Seconds that the table has waited for somebody's coins. */
  private m_waited = 0;
  private m_stopWaiting: () => void = () => undefined;

  constructor(
    private readonly m_table: Table,
    private readonly m_onAgreed: () => void,
  ) {}

  /** Called when something has changed; `isAgain` after a game of the same players. */
  prepare(isAgain = false, pause = PAUSE): void {
    this.m_isAgain = isAgain;
    this.m_waited = 0;
    this.m_stopWaiting();
    this.m_stopWaiting = this.m_table.host.timers.after(pause, () => this.offerIfReady());
  }

  /** A tournament's game is due, whether its players come or not. */
  call(isAgain = false): void {
    this.m_isAgain = isAgain;
    this.m_stopWaiting();
    this.m_stopWaiting = this.m_table.host.timers.after(isAgain ? PAUSE : CONTEST.arrival, () => this.offer());
    if (!isAgain) this.offerIfReady();
  }

  offerIfReady(): void {
    if (this.m_table.seats.every((seat) => seat?.isReady)) this.offer();
  }

  /** Tells a player who has just come of an offer that waits for an answer. */
  resume(session: Session, seat: number): void {
    if (this.m_vote?.waitsFor(seat)) this.m_table.send(session, 'goffer');
  }

  /** False when the seat is not asked. */
  answer(place: number, isFor: boolean): boolean {
    const seat = this.m_table.seats[place];
    if (!seat || !this.m_vote?.waitsFor(place)) return false;
    if (isFor) {
      seat.refusals = 0;
      this.tell('gaccept', seat);
      if (!seat.member.isRobot) this.askRobots(PAUSE);
    }
    this.m_vote.answer(place, isFor);
    return true;
  }

  /** An offer ends when a player leaves. */
  leave(place: number): void {
    const seat = this.m_table.seats[place];
    if (this.m_vote && seat) this.tell('gdecline', seat);
    this.m_vote?.cancel();
    this.m_vote = null;
  }

  /** No game follows any more. */
  cancel(): void {
    this.m_stopWaiting();
    this.m_vote?.cancel();
    this.m_vote = null;
  }

  private offer(): void {
    const { seats, course, host, contest } = this.m_table;
    if (course.isRunning || this.m_vote || seats.includes(null)) return;
    this.m_stopWaiting();
    if (this.m_isAgain && this.m_waited < TIME_FOR_COINS && this.poor.some(({ isRobot }) => !isRobot)) {
      this.m_waited += PAUSE;
      this.m_stopWaiting = host.timers.after(PAUSE, () => this.offerIfReady());
      return;
    }
    if (this.dismissPoor()) return;
    this.m_table.tell('goffer');
    const [first, again] = contest ? [CONTEST.patience, CONTEST.patienceAfterGame] : [PATIENCE, PATIENCE_AFTER_GAME];
    const patience = this.m_isAgain ? again : first;
    this.m_vote = new Vote(host.timers, seats.keys(), patience, (against) => this.end(against));
    this.askRobots(this.m_isAgain ? ROBOT_PAUSE_AFTER_GAME : PAUSE);
  }

  private askRobots(pause: number): void {
    for (const [place, seat] of this.m_table.seats.entries()) {
      if (seat?.member.isRobot) this.m_table.host.timers.after(pause + place / 2, () => this.answer(place, true));
    }
  }

  private end(against: readonly number[]): void {
    this.m_vote = null;
    if (against.length > 0 && !this.m_table.contest)
      this.onRefusal(against.flatMap((place) => this.m_table.seats[place] ?? []));
    else if (!this.dismissPoor()) this.m_onAgreed();
  }

  /** Who cannot pay the game. */
  private get poor(): Member[] {
    return this.m_table.members.filter(({ coins }) => coins < this.m_table.stake);
  }

  /** They give up their seats; true when there was somebody. */
  private dismissPoor(): boolean {
    const { poor } = this;
    for (const member of poor) this.m_table.remove(member);
    return poor.length > 0;
  }

  /** One robot looks for another table then; a player who never answers makes room for others. */
  private onRefusal(seats: readonly Seat[]): void {
    for (const seat of seats) {
      this.tell('gdecline', seat);
      if (++seat.refusals >= MAX_REFUSALS) this.m_table.remove(seat.member);
    }
    const robot = this.m_table.members.find((member) => member.isRobot);
    if (robot) this.m_table.leave(robot);
    this.prepare(false, PAUSE_AFTER_REFUSAL);
  }

  private tell(method: string, { member }: Seat): void {
    this.m_table.tell(method, () => [this.m_table.describeMember(member)]);
  }
}
