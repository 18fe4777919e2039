import { changeCoins, type Tell } from '../../members/changes';
import type { Member } from '../../members/Member';
import { betOf } from '../../tables/Conditions';
import type { Standing } from '../../tables/Game';
import { rateGame, takeStakes } from '../../tables/settle';
import { antesOf, levelOf } from './blinds';
import { PokerCourse } from './PokerCourse';
import type { Position } from './position';
import type { Sitter } from './Sitter';

/** Hands for which a level of the blinds lasts. */
const LEVEL = { room: 8, contest: 3 };
// Seconds: to agree to a game, and for a loser to stay.
const AGREEING = { first: 25, again: 60, contest: 45 };
const STAYING = { robot: 20, contest: 10 };
/** Seconds for the last showdown, with so many more for each round of cards that it deals, and for the result. */
const SHOWDOWN = { cards: 6, round: 2 };
const RESULT = 10;

/** One game of many hands with rising blinds, until one player has all the chips and gets all the stakes. */
export class FreezeoutCourse extends PokerCourse {
  /** Who began the game; empty while none is on. */
  private m_players: readonly Member[] = [];
  /** Those of them who went away with chips. */
  private m_leavers = new Set<Member>();
  /** Of the hand, from 1. */
  private m_number = 0;
  /** At a tournament: the players who have been called to the table. */
  private m_called: readonly Member[] | null = null;

  get isOpen(): boolean {
    return this.state === 'nogame' && !this.m_called;
  }

  get level() {
    return levelOf(this.m_number, this.m_table.contest ? LEVEL.contest : LEVEL.room);
  }

  private get isOn(): boolean {
    return this.m_players.length > 0;
  }

  /** Seconds from the end of the hand until its players have seen the last cards. */
  private get showdown(): number {
    const { hand } = this;
    return hand?.isShown ? SHOWDOWN.cards + SHOWDOWN.round * (hand.deal.variant.own.length - hand.round) : 0;
  }

  private get alive(): Sitter[] {
    return this.sitters.filter(({ seat }) => seat.coins > 0);
  }

  override isIn(seat: number): boolean {
    return this.isOn && this.sitters.some(({ place, isLoser }) => place === seat && !isLoser);
  }

  start(): void {
    this.m_called = this.m_table.members;
    this.begin();
  }

  award(seat: number): void {
    this.clear('finish');
    this.m_players = this.m_called ?? [];
    for (const sitter of this.sitters) sitter.seat.coins = Number(sitter.place === seat);
    this.finish();
  }

  /** Chips are no coins: those of a player who goes are out of play. */
  override onLeave(seat: number): void {
    super.onLeave(seat);
    const sitter = this.sitterAt(seat);
    if (this.isIn(seat)) this.m_leavers.add(sitter.seat.member);
    sitter.seat.coins = 0;
  }

  override onLeft(seat: number, member: Member): void {
    const wasOn = this.isOn;
    super.onLeft(seat, member);
    if (!wasOn && !this.m_table.contest && this.state !== 'nogame') this.reopen();
    if (!this.isOn) return;
    this.m_table.exiters.add(member);
    if (this.state !== 'finish' || this.alive.length > 1) return;
    this.clear('finish');
    this.finish();
  }

  protected sideActions(): string[] {
    return [];
  }

  protected bigBlind({ number }: Position): number {
    this.m_number = number ?? this.m_number + 1;
    return antesOf(this.m_table.conditions.chpr)[this.level.upanteindex - 1];
  }

  protected setStack({ seat }: Sitter, coins: number): void {
    seat.coins = coins;
  }

  protected begin(): void {
    const { contest, seats } = this.m_table;
    if (contest ? !this.m_called : seats.some((seat) => !seat?.isReady)) return;
    this.resetSeats('begin');
    this.askForGame(contest ? AGREEING.contest : AGREEING.first, 1);
  }

  protected finish(): void {
    const losers = this.sitters.filter(({ seat, isLoser }) => seat.coins === 0 && !isLoser);
    const stakeOf = ({ place }: Sitter): number => this.hand?.deal.balances.get(place) ?? 0;
    losers.sort((one, other) => stakeOf(one) - stakeOf(other)); // who had fewer chips goes out first
    const [winner, ...others] = this.alive;
    if (others.length === 0) {
      this.endGame(winner, losers);
      return;
    }
    this.m_announcer.tellState();
    for (const loser of losers) this.dropOut(loser);
    this.askToGoOn(this.alive, () => this.deal(this.alive));
  }

  private resetSeats(state: 'nogame' | 'begin'): void {
    this.clear(state);
    for (const sitter of this.sitters) {
      sitter.stopLeaving();
      sitter.isLoser = false;
      sitter.seat.coins = 0;
    }
    this.m_announcer.tellState();
    this.m_table.tellHost();
  }

  private reopen(): void {
    this.resetSeats('nogame');
    this.wake();
  }

  private askForGame(seconds: number, robotSeconds: number): void {
    this.ask(this.sitters, { action: 'game_new', seconds, robotSeconds, onEnd: (silent) => this.beginGame(silent) });
  }

  /** Who is silent or can't pay makes room for others. At a tournament the game begins whatever anybody says. */
  private beginGame(silent: readonly Sitter[]): void {
    const table = this.m_table;
    const unfit = this.sitters.filter((one) => silent.includes(one) || one.seat.member.coins < table.stake);
    if (!table.contest && unfit.length > 0) {
      for (const { seat } of unfit) table.remove(seat.member);
      return;
    }
    if (this.state !== 'begin') this.resetSeats('begin');
    this.m_players = this.m_called ?? table.members;
    this.m_leavers = new Set(this.m_players.filter((member) => table.seatOf(member) < 0));
    this.m_number = 0;
    takeStakes(this.m_players, table.stake);
    for (const { seat } of this.sitters) seat.coins = betOf(table.conditions);
    if (this.sitters.length > 1) this.deal(this.sitters);
    else if (this.isOn) {
      this.clear('finish');
      this.finish();
    }
  }

  private tellWinner({ seat }: Sitter): void {
    const { m_table: table, m_players: players } = this;
    const outcomes = players.map((player) => (player === seat.member ? 'win' : 'lose'));
    seat.coins = betOf(table.conditions) * players.length;
    // neither coins nor rating tell the end before the cards do
    const when: Tell = (tell) => table.host.timers.after(this.showdown, tell);
    if (table.stake > 0) changeCoins(seat.member, seat.member.coins + seat.coins, when);
    this.m_announcer.tellState(rateGame(table.host.game, players, outcomes, when));
  }

  /** A person's client leaves by itself, except at a tournament. */
  private dropOut(loser: Sitter): void {
    const { m_table: table } = this;
    const { member } = loser.seat;
    loser.isLoser = true;
    this.m_announcer.report(loser);
    table.contest?.onOut?.(member);
    if (!table.contest && !loser.isRobot) return;
    loser.stopLeaving = table.host.timers.after(table.contest ? STAYING.contest : STAYING.robot, () =>
      table.remove(member),
    );
  }

  private endGame(winner: Sitter, losers: readonly Sitter[]): void {
    const { m_table: table, m_players: players } = this;
    this.tellWinner(winner);
    this.m_players = [];
    table.exiters.clear();
    if (table.contest) {
      this.dropLast(losers);
      table.endContest(players.map((member) => this.standingOf(member, winner)));
      return;
    }
    // A loser's client counts down to leaving from the moment it is told, and should not do so during the showdown.
    this.wait(this.showdown, () => {
      this.dropLast(losers);
      if (table.freeSeats === 0) this.askForGame(AGREEING.again, RESULT);
      else this.wait(RESULT, () => this.reopen());
    });
  }

  /** The game is over, so nobody is sent away any more. */
  private dropLast(losers: readonly Sitter[]): void {
    for (const loser of losers) if (this.sitters.includes(loser)) this.dropOut(loser);
    for (const sitter of this.sitters) sitter.stopLeaving();
  }

  private standingOf(member: Member, { seat }: Sitter): Standing {
    const isWinner = member === seat.member;
    return { member, isWinner, score: isWinner ? seat.coins : 0, hasLeft: this.m_leavers.has(member) };
  }
}
