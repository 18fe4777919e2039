import { Random } from '../Random';
import { el } from '../wire/XmlNode';
import { layOut, QUALIFYING, type Stage } from './bracket';
import type { Entrant } from './Entrant';
import { BREAK, Pairing } from './Pairing';
import { reward } from './prizes';
import type { Tournament } from './Tournament';
import { writeFinish } from './writeTournament';

/** A tournament under way: who goes on and who goes out, from the first matches to the final. */
export class Stages {
  /** Those whose tables are not open yet. */
  private readonly m_coming: Stage[];
  private m_present: Pairing[] = [];
  private m_next: Pairing[] = [];
  /** While several matches end at one moment: those that have. */
  private m_ended: Pairing[] | null = null;

  constructor(
    private readonly m_tournament: Tournament,
    private readonly m_onEnd: (winner: Entrant) => void,
  ) {
    this.m_coming = layOut(m_tournament.entrants.size, m_tournament.plan.seats);
    m_tournament.tables.steps = { step: this.m_coming[0].step, next: this.m_coming[1]?.step ?? 0 };
  }

  begin(): void {
    const { entrants, id, tables } = this.m_tournament;
    // The same draw for the same seed, whenever the players have entered.
    const players = new Random(tables.seed + id).shuffle(
      [...entrants.values()].sort((one, other) => one.uid - other.uid),
    );
    this.m_next = this.open();
    for (const pairing of this.m_next) for (const _seat of pairing.table.seats) pairing.add(players.shift() as Entrant);
    this.nextStage();
    // One player may have found no opponent in qualifying, and goes on as the winner of one more table.
    const lucky = players.map((entrant) => this.seat(entrant, this.nextFor(this.m_present.length + 1)));
    tables.tellChanges();
    for (const pairing of this.m_present) pairing.call();
    this.tellWaits(lucky);
  }

  /** Ends all matches that are on at one moment, and gives their number. */
  hurry(winner?: Entrant): number {
    const { random, tables } = this.m_tournament;
    const running = tables.all.filter(({ isOn }) => isOn);
    const ended: Pairing[] = [];
    this.m_ended = ended;
    for (const { players, table } of running) {
      const seated = players.filter(({ isIn, member }) => isIn && table.seatOf(member) >= 0);
      const { member } = seated.find((one) => one === winner) ?? random.pick(seated);
      table.course.award?.(table.seatOf(member));
    }
    this.m_ended = null;
    if (ended.length > 0) this.settle(ended);
    return ended.length;
  }

  /** The tables of one more stage. */
  private open(): Pairing[] {
    const stage = this.m_coming.shift();
    if (!stage) return [];
    const hooks = {
      onOut: (entrant: Entrant) => this.putOut([entrant]),
      onEnd: (pairing: Pairing) => (this.m_ended ? this.m_ended.push(pairing) : this.settle([pairing])),
    };
    const matches = stage.seats.filter((seats) => seats > 1);
    return matches.map((_seats, index) => new Pairing(this.m_tournament, stage, index + 1, hooks));
  }

  private nextStage(): void {
    const { tables } = this.m_tournament;
    this.m_present = this.m_next;
    this.m_next = this.open();
    for (const pairing of this.m_present) this.nextFor(pairing.number)?.sources.push(pairing);
    tables.steps = { step: this.m_present[0].stage.step, next: this.m_next[0]?.stage.step ?? 0 };
    this.m_tournament.tell('nstep', el('tur', tables.steps));
  }

  /** Where the winner at the table with this number sits down. */
  private nextFor(number: number): Pairing {
    return this.m_next[(number - 1) % this.m_next.length];
  }

  private settle(ended: readonly Pairing[]): void {
    const [first] = ended;
    if (this.m_next.length === 0) {
      this.putOut(first.ranking.toReversed());
      this.m_onEnd(first.ranking[0]);
      return;
    }
    for (const loser of losersOf(ended, true)) this.m_tournament.tellPlayer(loser, 'waitdop');
    this.putOut(losersOf(ended, false).sort(this.byMerit(ended)).reverse());
    this.promote(ended.filter((pairing) => this.m_present.includes(pairing)));
    if (this.m_present.every(({ isOver }) => isOver)) this.endStage();
  }

  private endStage(): void {
    if (this.m_present[0].stage.isQualifying) this.endQualifying();
    this.nextStage();
    this.m_tournament.tables.tellChanges();
    this.promote(this.m_present.filter(({ isOver }) => isOver));
  }

  /** The best losers take the seats that the winners have left free. */
  private endQualifying(): void {
    const losers = losersOf(this.m_present, true).sort(this.byMerit(this.m_present));
    const free = this.m_next.filter(({ isFull }) => !isFull);
    const out = losers.splice(free.length);
    for (const entrant of out) this.finish(entrant, QUALIFYING);
    const ids = out.map(({ uid, member }) => (hasLeft(this.m_tournament, member) ? `${uid}:1` : uid)).join();
    if (out.length > 0) this.m_tournament.tell('plsfinish', el('users', {}, el('usr', { ids })));
    for (const [index, loser] of losers.entries()) this.tellWait(loser, free[index], 1);
    this.tellWaits(losers.map((loser, index) => this.seat(loser, free[index])));
  }

  /** Orders the losers of these matches, the best first. */
  private byMerit(pairings: readonly Pairing[]): (one: Entrant, other: Entrant) => number {
    const scores = new Map(pairings.flatMap((pairing) => pairing.ranking.map((one) => [one, pairing.scoreOf(one)])));
    const ratingOf = ({ member }: Entrant): number => member.ratings.get(this.m_tournament.game.number) ?? 0;
    return (one, other) => (scores.get(other) ?? 0) - (scores.get(one) ?? 0) || ratingOf(other) - ratingOf(one);
  }

  private promote(pairings: readonly Pairing[]): void {
    this.tellWaits(pairings.map(({ ranking, number }) => this.seat(ranking[0], this.nextFor(number))));
  }

  private seat(entrant: Entrant, pairing: Pairing): Entrant {
    pairing.add(entrant);
    this.m_tournament.tell('chstep', el('user', { id: entrant.uid, step: entrant.step }));
    return entrant;
  }

  /** Shows the new seats, and tells those who have taken them what they wait for. */
  private tellWaits(newcomers: readonly Entrant[]): void {
    if (newcomers.length === 0) return;
    this.m_tournament.tables.tellChanges();
    for (const entrant of newcomers) if (entrant.pairing?.isFull === false) this.tellWait(entrant, entrant.pairing, 0);
    for (const pairing of new Set(newcomers.map(({ pairing }) => pairing))) {
      if (!pairing?.isFull) continue;
      pairing.beginBreak();
      for (const entrant of pairing.players)
        this.m_tournament.tellPlayer(entrant, 'plwait', el('wait', { time: BREAK }));
    }
  }

  private tellWait(entrant: Entrant, pairing: Pairing, dtur: number): void {
    const plrs = pairing.rivalsOf(entrant).map(({ uid }) => uid);
    this.m_tournament.tellPlayer(entrant, 'waitgame', el('wait', { plrs: plrs.join(), tur: pairing.stage.step, dtur }));
  }

  /** Takes the players from the worst up. All are paid before anybody is told. */
  private putOut(entrants: readonly Entrant[]): void {
    const tournament = this.m_tournament;
    const stillIn = [...tournament.entrants.values()].filter(({ isIn }) => isIn).length;
    for (const [index, entrant] of entrants.entries()) this.finish(entrant, stillIn - index);
    for (const entrant of entrants) {
      tournament.tell('plfinish', writeFinish(tournament, entrant, hasLeft(tournament, entrant.member)));
    }
  }

  private finish(entrant: Entrant, place: number): void {
    entrant.finish = place;
    entrant.pairing = null;
    reward(this.m_tournament, entrant.member, place);
  }
}

/** Those of qualifying may yet go on, all others are out. */
function losersOf(pairings: readonly Pairing[], inQualifying: boolean): Entrant[] {
  return pairings.flatMap(({ stage, ranking }) => (stage.isQualifying === inQualifying ? ranking.slice(1) : []));
}

/** Robots never stay to watch, and who has no connection cannot. */
function hasLeft({ inside }: Tournament, { session }: Entrant['member']): boolean {
  return !session || !inside.has(session);
}
