import type { Member } from '../members/Member';
import type { Standing } from '../tables/Game';
import type { Table } from '../tables/Table';
import type { Stage } from './bracket';
import { Countdown } from './Countdown';
import type { Entrant } from './Entrant';
import { conditionsFor } from './plans';
import type { Tournament } from './Tournament';

/** Seconds: between a full table and its match, and for which the table stands after it. */
export const BREAK = 30;
const STANDING = 40;
/** Seconds until a robot is ready, and for which it leaves the result of its match to those who look on. */
const ROBOT = { least: 3, most: 8, stays: 20 };

export interface PairingHooks {
  /** Somebody is out while the others play on. */
  onOut(entrant: Entrant): void;
  onEnd(pairing: Pairing): void;
}

/**
 * One match of a tournament with its table. Its players gather here, and take their seats only when they are called:
 * until then they may watch any table, this one too.
 */
export class Pairing {
  readonly table: Table;
  readonly players: Entrant[] = [];
  /** The matches whose winners come here. */
  readonly sources: Pairing[] = [];
  readonly countdown: Countdown;
  /** The winner, then the others from the best down; empty until the match is over. */
  ranking: readonly Entrant[] = [];
  private m_scores = new Map<Member, number>();
  private m_isCalled = false;
  private readonly m_ready = new Set<Entrant>();

  constructor(
    private readonly m_tournament: Tournament,
    readonly stage: Stage,
    /** Within its stage, from 1. */
    readonly number: number,
    private readonly m_hooks: PairingHooks,
  ) {
    const { club, game, plan, tables, timers } = m_tournament;
    this.countdown = new Countdown(timers);
    this.table = club.lobby.openContest(tables, conditionsFor(game, stage.seats[number - 1]), {
      games: plan.games,
      onOut: (member) => this.dropOut(member),
      onEnd: (standings) => this.end(standings),
    });
    tables.add(this);
  }

  get isFull(): boolean {
    return this.players.length === this.table.conditions.places;
  }

  get isOn(): boolean {
    return this.m_isCalled && !this.isOver;
  }

  get isOver(): boolean {
    return this.ranking.length > 0;
  }

  /** Who sits at the table, or has a seat waiting there. */
  get members(): Member[] {
    return this.m_isCalled ? this.table.members : this.players.map(({ member }) => member);
  }

  /** Games won, points or chips. Who has walked away is below everybody else. */
  scoreOf({ member }: Entrant): number {
    return this.m_scores.get(member) ?? Number.MIN_SAFE_INTEGER;
  }

  /** Everybody else who is here already, or may still come. */
  rivalsOf(entrant: Entrant): Entrant[] {
    const coming = this.sources.flatMap(({ isOver, players }) => (isOver ? [] : players));
    return [...this.players, ...coming].filter((one) => one !== entrant && one.isIn);
  }

  add(entrant: Entrant): void {
    this.players.push(entrant);
    entrant.pairing = this;
    entrant.step = this.stage.step;
    this.table.tellHost();
  }

  /** The table is full: the match begins when all are ready, or when the break is over. */
  beginBreak(): void {
    const { timers, random } = this.m_tournament;
    this.countdown.start(BREAK, () => this.call());
    for (const robot of this.players.filter(({ member }) => member.isRobot)) {
      timers.after(ROBOT.least + random.below(ROBOT.most - ROBOT.least + 1), () => this.getReady(robot));
    }
  }

  getReady(entrant: Entrant): void {
    if (!this.isFull || this.m_isCalled) return;
    if (this.m_ready.add(entrant).size === this.players.length) this.call();
  }

  /** Takes the players away from wherever they are in the tournament, and seats them. */
  call(): void {
    const { tables } = this.m_tournament;
    this.countdown.stop();
    for (const { member } of this.players) if (member.session) tables.leaveAll(member.session);
    this.m_isCalled = true;
    for (const entrant of this.players) {
      this.table.sit(entrant.member);
      this.m_tournament.callToTable(entrant);
    }
    this.table.course.start?.();
  }

  /** A player gives the seat up, and with it a match that is on. */
  leave(member: Member): void {
    if (this.table.seatOf(member) < 0) return;
    const entrant = this.players.find((one) => one.member === member);
    if (this.table.members.length === 1) this.m_tournament.tables.clear(this, member);
    this.table.leave(member);
    if (!this.isOn || !entrant?.isIn) return;
    if (this.players.filter(({ isIn }) => isIn).length > 2) this.m_hooks.onOut(entrant);
    else if (this.table.isClosed) this.end([{ member, score: 0, isWinner: true, hasLeft: true }]);
  }

  private dropOut(member: Member): void {
    const entrant = this.players.find((one) => one.member === member);
    if (entrant?.isIn && !this.isOver && !this.stage.isQualifying) this.m_hooks.onOut(entrant);
  }

  private end(standings: readonly Standing[]): void {
    if (this.isOver) return;
    this.m_scores = new Map(standings.flatMap(({ member, score, hasLeft }) => (hasLeft ? [] : [[member, score]])));
    const winner = standings.find(({ isWinner }) => isWinner)?.member;
    this.ranking = this.players
      .filter(({ isIn }) => isIn)
      .sort(
        (one, other) =>
          +(other.member === winner) - +(one.member === winner) || this.scoreOf(other) - this.scoreOf(one),
      );
    for (const entrant of this.ranking) entrant.pairing = null;
    this.breakUp();
    this.m_hooks.onEnd(this);
  }

  private breakUp(): void {
    const { tables, timers } = this.m_tournament;
    timers.after(this.table.isSeen ? ROBOT.stays : 0, () => {
      for (const member of this.table.members) if (!member.session) this.leave(member);
    });
    timers.after(STANDING, () => {
      tables.clear(this);
      this.table.drop();
    });
  }
}
