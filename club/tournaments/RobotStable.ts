import type { Club } from '../Club';
import type { Member, Status } from '../members/Member';
import { Random } from '../Random';
import type { Game } from '../tables/Game';
import type { Tournament } from './Tournament';

const OWN = 40;
const PURSE = 100_000;

/** The robots that play tournaments only. Large tournaments borrow more from the rooms' pool. */
export class RobotStable {
  private readonly m_own: Member[] = [];
  private readonly m_busy = new Map<Member, Tournament>();
  private readonly m_random: Random;

  constructor(private readonly m_club: Club) {
    this.m_random = new Random(m_club.options.seed);
  }

  /** A robot of one of the statuses; none when the club can take no more. */
  take(tournament: Tournament, game: Game, statuses?: readonly Status[]): Member | undefined {
    const { pool } = this.m_club.lobby.robots;
    if (this.m_own.length === 0) this.m_own.push(...pool.hire(OWN));
    const free = this.m_random.shuffle(this.m_own.filter((one) => !this.m_busy.has(one) && !tournament.entrantOf(one)));
    const robot = free.find(({ status }) => statuses?.includes(status)) ?? free[0] ?? pool.reserve(game);
    if (!robot) return undefined;
    if (statuses && !statuses.includes(robot.status)) robot.status = statuses[0];
    robot.coins = Math.max(robot.coins, PURSE);
    this.m_busy.set(robot, tournament);
    return robot;
  }

  /** The tournament is over. */
  release(tournament: Tournament): void {
    for (const [robot, where] of this.m_busy) {
      if (where !== tournament) continue;
      this.m_busy.delete(robot);
      if (!this.m_own.includes(robot)) this.m_club.lobby.robots.pool.release(robot);
    }
  }
}
