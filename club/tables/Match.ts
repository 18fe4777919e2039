import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import type { XmlNode } from '../wire/XmlNode';
import { Clock } from './Clock';
import type { Ending, Moment, Result, Round, RoundRules } from './Game';
import { PlayerRequests } from './PlayerRequests';
import { takeStakes, usualResult } from './settle';
import type { Table } from './Table';
import { Turns } from './Turns';
import { Vote } from './Vote';

// Seconds. The client agrees to a round by itself after 5 at the game's start, after 60 between rounds.
const PAUSE_AT_START = 8;
const PAUSE_BETWEEN_ROUNDS = 65;
const PAUSE_AT_TOURNAMENT = 20;
/** Among robots a watcher gets time to read the scores. */
const ROBOT_PAUSE_BETWEEN_ROUNDS = 4;

/** One game at a table, from "gbegin" to its result: its rounds and the pauses between them. */
export class Match {
  readonly requests = new PlayerRequests(this);
  /** By seat; who has left stays in the list for the result. */
  readonly players: readonly Member[];
  private readonly m_clocks: readonly Clock[];
  private m_pause: Vote | null = null;
  private m_turns: Turns | null = null;
  private m_isOver = false;

  /** `onEnd` also takes why the game has ended early. */
  constructor(
    readonly table: Table,
    private readonly m_rules: RoundRules,
    private readonly m_onEnd: (result: Result, ending?: Ending) => void,
  ) {
    this.players = table.members;
    const { conditions, host } = table;
    this.m_clocks = this.players.map((_player, seat) => new Clock(conditions, host.timers, () => this.onTimeUp(seat)));
  }

  /** The round that is on, or the last one. */
  get round(): Round | null {
    return this.m_turns?.round ?? null;
  }

  begin(): void {
    takeStakes(this.players, this.table.stake);
    this.table.tell('gbegin');
    this.offerRound(PAUSE_AT_START, 0);
  }

  /** Whether the seat still has something to lose. */
  isIn(seat: number): boolean {
    return !this.isDecided && seat >= 0 && (this.round?.isIn?.(seat) ?? true);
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
    if (!this.m_turns?.isOn) throw new Refusal(codes.wrongMove, 'no round is on');
    return this.m_turns.play(seat, turn);
  }

  onEnter(seat: number): void {
    this.m_turns?.onReturn(seat);
  }

  /** Brings a player or watcher who has just come up to date, after the table's context. */
  resume(session: Session, viewer: number): void {
    if (this.m_pause?.waitsFor(viewer)) this.table.send(session, 'rd_offer');
    const offers = this.m_turns?.writeOpenOffers(viewer) ?? [];
    if (offers.length > 0) this.table.send(session, 'tn_offer', () => offers);
    this.requests.resume(session, viewer);
  }

  /** Players ask each other something: the clocks stand, or the pause before the next round. */
  holdTurns(): void {
    this.m_pause?.hold();
    this.m_turns?.hold();
  }

  releaseTurns(): void {
    this.m_pause?.renew();
    this.m_turns?.release();
  }

  /** Ends the game early, unless the last move has decided it and is only still being shown. */
  breakOff(ending: Ending): void {
    if (this.isDecided) return;
    const usual = usualResult(this.table.conditions, ending);
    this.end(this.round?.breakOff?.(ending, usual) ?? usual, ending);
  }

  onRoundOver(): void {
    const result = this.round?.result;
    this.m_turns?.end();
    this.requests.onRoundEnd();
    if (result) this.end(result);
    else {
      const isAmongRobots = this.players.every((player) => player.isRobot);
      const seconds = this.table.contest ? PAUSE_AT_TOURNAMENT : PAUSE_BETWEEN_ROUNDS;
      this.offerRound(seconds, isAmongRobots ? ROBOT_PAUSE_BETWEEN_ROUNDS : 0);
    }
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    const clock = this.m_clocks[seat]?.describe();
    return [...(clock ? [clock] : []), ...(this.round?.describeSeat(seat, viewer, moment) ?? [])];
  }

  end(result: Result, ending?: Ending): void {
    this.m_isOver = true;
    this.m_turns?.end();
    this.m_pause?.cancel();
    this.requests.cancel();
    this.m_onEnd(result, ending);
  }

  private get isDecided(): boolean {
    return this.m_isOver || Boolean(this.round?.isOver && this.round.result);
  }

  private offerRound(seconds: number, robotSeconds: number): void {
    const { seats, host } = this.table;
    const there = seats.flatMap((seat, place) => (seat?.isReady ? [place] : []));
    this.table.tell('rd_offer');
    this.m_pause = new Vote(host.timers, there, seconds, () => this.beginRound());
    const askRobots = (): void => {
      for (const place of there) if (this.players[place]?.isRobot) this.acceptRound(place);
    };
    if (robotSeconds > 0) host.timers.after(robotSeconds, askRobots);
    else askRobots();
  }

  private beginRound(): void {
    const { table } = this;
    this.m_pause = null;
    const setup = { seats: this.players.length, conditions: table.conditions, last: this.round };
    const round = this.m_rules.begin({ ...setup, random: table.nextRandom(), position: table.takePosition() });
    this.m_turns = new Turns(this, round, this.m_clocks);
    this.m_turns.begin();
  }

  private onTimeUp(seat: number): void {
    if (this.m_clocks[seat]?.isEmpty) this.breakOff({ reason: 'time', seat });
    else this.m_turns?.skip(seat);
  }
}
