import type { Member } from '../members/Member';
import { el } from '../wire/XmlNode';
import { Entrant } from './Entrant';
import { takeFee } from './fees';
import { states } from './states';
import { TOTE } from './Tote';
import type { Tournament } from './Tournament';

/** So many places are left to people, until the last seconds. */
const SPARE = { places: 2, seconds: 5 };
/** Seconds of the tote after which a half of the robots bets. */
const BETTING = [5, 20];
const LARGEST_BET = 100;

/** What robots do in one tournament beside playing: they enter, fill free places, and bet. */
export class RobotField {
  /** False where people play among themselves. */
  areComing = true;
  /** Robots that hold a ticket for it, and need leave no place to anybody. */
  invited: Member[] = [];

  constructor(private readonly m_tournament: Tournament) {}

  beginEntering(): void {
    if (this.areComing) this.m_tournament.timers.after(1, () => this.onSecond());
  }

  /** Takes all places that are still free. */
  fill(): void {
    if (this.areComing) this.enter(this.m_tournament.freePlaces);
  }

  /** Takes so many places. */
  enter(count: number): void {
    const tournament = this.m_tournament;
    const { club, entrants, plan, game } = tournament;
    const before = entrants.size;
    for (let left = count; left > 0; left--) {
      const guest = this.invited.shift();
      const robot = guest ?? club.tournaments.robots.take(tournament, game, plan.statuses);
      if (!robot) break;
      const entrant = new Entrant(robot, guest && takeFee(plan, guest));
      entrants.set(robot.uid, entrant);
      tournament.tellEntry(entrant, 'usr_add');
    }
    if (entrants.size > before) tournament.recount();
  }

  beginBetting(): void {
    for (const [half, seconds] of BETTING.entries()) this.m_tournament.timers.after(seconds, () => this.bet(half));
  }

  /** Those who are still to come spread over the time that is left. */
  private onSecond(): void {
    const { state, countdown, freePlaces, random, plan } = this.m_tournament;
    if (state !== states.open) return;
    const isLate = countdown.left <= SPARE.seconds;
    const early = plan.championship === 'final' ? this.invited.length : freePlaces - SPARE.places;
    const coming = Math.min(freePlaces, isLate ? freePlaces : early);
    const seconds = Math.max(1, isLate ? countdown.left : countdown.left - SPARE.seconds);
    this.enter(Math.floor((coming + random.below(seconds)) / seconds));
    this.beginEntering();
  }

  private bet(half: number): void {
    const { state, entrants, random, tote } = this.m_tournament;
    if (state !== states.tote) return;
    const players = [...entrants.values()];
    const robots = players.filter(({ member }) => member.isRobot).filter((_robot, index) => index % 2 === half);
    const favourites = robots.map(({ member }) => {
      const { uid } = random.pick(players);
      tote.bet(member, uid, TOTE.step * (1 + random.below(LARGEST_BET / TOTE.step)));
      return uid;
    });
    const sums = [...new Set(favourites)].map((uid) => el('upd', { uid, val: tote.sumOn(uid) }));
    if (sums.length > 0) this.m_tournament.tell('upds_st', el('upds_st', { all: tote.pool }, ...sums));
  }
}
