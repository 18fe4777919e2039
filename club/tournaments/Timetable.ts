import type { Club } from '../Club';
import { type Plan, TIMETABLE } from './plans';
import { reward } from './prizes';
import { states } from './states';
import { ENTRY, type Tournament } from './Tournament';
import { writeList } from './writeTournament';

const ANNOUNCED = 2;
/** Finished tournaments of a club that has just opened, and the ms between them. */
const PAST = { count: 2, gap: 15 * 60_000 };

/** The club's own tournaments, one after another: one is open, the next ones are announced. */
export class Timetable {
  private readonly m_plans: readonly Plan[];
  private m_turn = 0;
  private m_open: Tournament | null = null;
  private readonly m_announced: Tournament[] = [];

  constructor(private readonly m_club: Club) {
    this.m_plans = TIMETABLE.filter((plan) => m_club.games.some(({ name }) => name === plan.game));
  }

  begin(): void {
    if (this.m_plans.length === 0) return;
    for (let back = PAST.count; back > 0; back--) this.recall(back);
    this.openNext();
  }

  onChange(tournament: Tournament): void {
    if (tournament !== this.m_open) return;
    if (tournament.takesEntries) this.announce(tournament);
    else this.openNext();
  }

  private openNext(): void {
    while (this.m_announced.length <= ANNOUNCED) {
      const tournament = this.m_club.tournaments.add(this.m_plans[this.m_turn++ % this.m_plans.length]);
      tournament.robots.areComing = this.m_club.options.hasRobots;
      this.m_announced.push(tournament);
    }
    this.m_open = this.m_announced.shift() ?? null;
    this.m_open?.open();
  }

  /** Each opens when the one before it begins, so their times move with the open one's. */
  private announce({ countdown, timers }: Tournament): void {
    for (const [index, tournament] of this.m_announced.entries()) {
      tournament.opens = new Date(Date.now() + (countdown.left + index * ENTRY.usual) * timers.second);
    }
    this.m_club.tournaments.tellReaders('tursupd', writeList(this.m_announced));
  }

  /** A tournament that robots have played before the club opened. */
  private recall(back: number): void {
    const { tournaments } = this.m_club;
    const tournament = tournaments.add(this.m_plans.at(-back) ?? this.m_plans[0]);
    tournament.opens = new Date(Date.now() - back * PAST.gap);
    tournament.robots.fill();
    for (const [index, entrant] of [...tournament.entrants.values()].entries()) {
      entrant.finish = index + 1;
      reward(tournament, entrant.member, entrant.finish);
    }
    tournament.tables.steps = { step: 1, next: 0 };
    tournament.state = states.over;
    tournaments.archive(tournament);
  }
}
