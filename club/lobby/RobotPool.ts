import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { firstRating } from '../members/robotLife';
import type { TableHost } from '../tables/TableHost';

const PURSE = 100_000;

/** Finds robots that have nothing to do. When there is none, another one joins the club. */
export class RobotPool {
  /** Robots that are busy outside the rooms. */
  private readonly m_reserved = new Set<Member>();

  constructor(private readonly m_club: Club) {
    for (const robot of m_club.members.robots) this.rate(robot);
  }

  /** A robot that may sit down there and can pay the stake many times; none when the club can take no more. */
  find({ game, rate }: Pick<TableHost, 'game' | 'rate'>, stake = 0): Member | undefined {
    const { members, random } = this.m_club;
    const ratingOf = (robot: Member): number => robot.ratings.get(game.number) ?? 0;
    const free = random.shuffle(members.robots.filter((robot) => !robot.place && !this.m_reserved.has(robot)));
    const robot = free.find((one) => ratingOf(one) >= rate) ?? free[0] ?? this.add();
    if (!robot) return undefined;
    if (ratingOf(robot) < rate) robot.ratings.set(game.number, rate + random.below(100));
    robot.coins = Math.max(robot.coins, PURSE, stake * 10);
    return robot;
  }

  /** The same for a tournament: no room gets this robot until it is released. */
  reserve(game: TableHost['game']): Member | undefined {
    const robot = this.find({ game, rate: 0 });
    if (robot) this.m_reserved.add(robot);
    return robot;
  }

  /** So many new robots that no room ever gets; fewer when the club can take no more. */
  hire(count: number): Member[] {
    const robots = Array.from({ length: count }, () => this.add() ?? []).flat();
    for (const robot of robots) this.m_reserved.add(robot);
    return robots;
  }

  release(robot: Member): void {
    this.m_reserved.delete(robot);
  }

  private add(): Member | undefined {
    const robot = this.m_club.members.addRobot();
    if (robot) this.rate(robot);
    return robot;
  }

  private rate(robot: Member): void {
    for (const game of this.m_club.games) robot.ratings.set(game.number, firstRating(robot, game));
  }
}
