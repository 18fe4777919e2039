/*
 * Keeps robots and people in one map by uid and tells them apart by isRobot. People are numbered
 * upwards from 1001, and robots added later take the numbers below that. A nick is made unique
 * among both before its member enters the map. Lookups by login or nick walk through the whole
 * map.
 */
import type { Club } from '../Club';
import { Member } from './Member';
import { nowInSeconds } from './Refill';
import { giveLife } from './robotLife';
import { addRobots, extraRobot } from './robots';

const FIRST_UID = 1001;

/** Everybody the club knows. Robots have numbers below the first member's. */
export class Members {
  private readonly m_all = new Map<number, Member>();
  private m_next = FIRST_UID;

  constructor(private readonly m_club: Club) {
    addRobots((robot) => this.m_all.set(robot.uid, robot));
    // A second pass, because each robot is given all the others and they must be in the map first.
    for (const robot of this.robots) this.giveLife(robot);
  }

  get all(): Iterable<Member> {
    return this.m_all.values();
  }

  get robots(): Member[] {
    return [...this.m_all.values()].filter((member) => member.isRobot);
  }

  byUid(uid: number): Member | undefined {
    return this.m_all.get(uid);
  }

  /** Letter case does not matter in logins and nicks. */
  byLogin(login: string): Member | undefined {
    const wanted = login.toLowerCase();
    return [...this.m_all.values()].find((member) => !member.isRobot && member.login.toLowerCase() === wanted);
  }

  byNick(nick: string): Member | undefined {
    const wanted = nick.toLowerCase();
    return [...this.m_all.values()].find((member) => member.nick.toLowerCase() === wanted);
  }

  /** A new member with some coins, free refills and two robots as friends. */
  add(login: string, password: string, nick: string): Member {
    const member = new Member(this.m_next++, login, password, this.freeNick(nick));
    // A minute of 1000 gives a period of 15, one of 60,000 gives 900.
    const period = Math.round((this.m_club.options.minute * 15) / 1000);
    member.refills.set(2, { time: nowInSeconds(), period });
    for (const robot of this.robots.slice(0, 2)) member.contacts.set(robot.uid, 'friend');
    this.m_all.set(member.uid, member);
    return member;
  }

  /** One robot more; none when their numbers are used up. */
  addRobot(): Member | undefined {
    // Counts on robots being numbered from 1 without gaps: after 28 comes 29. The last number is
    // 1000.
    const uid = this.robots.length + 1;
    if (uid >= FIRST_UID) return undefined;
    const robot = extraRobot(uid, (nick) => this.freeNick(nick));
    this.m_all.set(uid, robot);
    this.giveLife(robot);
    return robot;
  }

  private giveLife(robot: Member): void {
    const games = this.m_club.games.map(({ name }) => name);
    const others = this.robots.filter((other) => other !== robot);
    giveLife(robot, games, others);
  }

  private freeNick(wanted: string): string {
    let nick = wanted;
    // If "Anna" is taken, "Anna2" is tried, then "Anna3"; "anna" counts as taken too.
    for (let number = 2; this.byNick(nick); number++) nick = `${wanted}${number}`;
    return nick;
  }
}
