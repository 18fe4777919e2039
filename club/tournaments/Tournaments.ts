import type { Club } from '../Club';
import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { Championship } from './Championship';
import { FINAL, handlerOf, type Plan } from './plans';
import { RobotStable } from './RobotStable';
import { states } from './states';
import { Timetable } from './Timetable';
import { Tournament } from './Tournament';

/** So many finished tournaments are remembered, and as many championships. */
const HISTORY = 20;

/** All tournaments and championships of the club, and everybody who reads their list. */
export class Tournaments {
  readonly robots: RobotStable;
  /** The one that is on, then those that are over. */
  readonly championships: Championship[] = [];
  /** Newest first. */
  readonly history: Tournament[] = [];
  readonly timetable: Timetable;
  private readonly m_present = new Set<Tournament>();
  private readonly m_readers = new Set<Session>();
  private m_lastId = 0;

  constructor(private readonly m_club: Club) {
    this.robots = new RobotStable(m_club);
    this.timetable = new Timetable(m_club);
    if (m_club.games.some(({ name }) => name === FINAL.game)) this.championships.push(new Championship());
    m_club.on('signOut', (session, member, isLost) => {
      if (isLost) this.expect(session, member);
      this.sendOut(session);
    });
    m_club.on('end', (session) => {
      this.sendOut(session);
      this.m_readers.delete(session);
    });
  }

  /** From the announced ones to those under way. */
  get present(): Tournament[] {
    return [...this.m_present];
  }

  get isAnyUnderWay(): boolean {
    return this.present.some(({ isUnderWay }) => isUnderWay);
  }

  byId(id: number): Tournament | undefined {
    return this.all.find((tournament) => tournament.id === id);
  }

  find(handle: string, id: number): Tournament {
    const tournament = this.byId(id);
    if (!tournament || handlerOf(tournament.plan) !== handle) throw new Refusal(codes.noTable, `no ${handle} ${id}`);
    return tournament;
  }

  /** The tournament in which the member is still in. */
  playedBy(member: Member): Tournament | undefined {
    return this.present.find((tournament) => tournament.entrantOf(member)?.isIn);
  }

  /** Where a member who signs in has to return to; nothing for who is in no tournament. */
  locate(member: Member): XmlNode[] {
    const tournament = this.playedBy(member) ?? this.all.find((one) => one.isExpecting(member));
    const entrant = tournament?.entrantOf(member);
    if (!tournament || !entrant) return [];
    const tid = entrant.playsAt;
    entrant.toldTable = tid;
    return [el('loctur', { hand: handlerOf(tournament.plan), id: tournament.id, ...(tid > 0 && { tid }) })];
  }

  /** The connection is lost: a player who was inside comes back there, also one who is out, or has just won. */
  private expect(session: Session, member: Member): void {
    for (const { inside, entrants, lost } of this.all)
      if (inside.has(session) && entrants.has(member.uid)) lost.add(member);
  }

  private get all(): Tournament[] {
    return [...this.m_present, ...this.history];
  }

  /** A new tournament, not open yet. */
  add(plan: Plan): Tournament {
    const game = this.m_club.games.find(({ name }) => name === plan.game);
    if (!game) throw new Error(`the club does not play ${plan.game}`);
    const tournament = new Tournament(this.m_club, ++this.m_lastId, plan, game);
    this.m_present.add(tournament);
    return tournament;
  }

  addReader(session: Session): void {
    this.m_readers.add(session);
  }

  tellReaders(method: string, content: XmlNode): void {
    for (const session of this.m_readers) session.push(`/turnirs/${method}`, content);
  }

  /** The session is inside no tournament from here on, but for the one that is named. */
  sendOut(session: Session, except?: Tournament): void {
    for (const tournament of this.all) {
      if (tournament !== except && tournament.inside.delete(session)) tournament.tables.leaveAll(session);
    }
  }

  /** A tournament has told of its new state, or of a new time. */
  onChange(tournament: Tournament): void {
    if (tournament.isOver) this.archive(tournament);
    this.timetable.onChange(tournament);
    if (tournament.state !== states.over) return;
    if (tournament.plan.championship) this.countForChampionship(tournament);
    if (!this.isAnyUnderWay) for (const other of this.present) if (!other.isAwaited) other.shorten();
  }

  archive(tournament: Tournament): void {
    this.m_present.delete(tournament);
    this.history.unshift(tournament);
    this.history.splice(HISTORY);
    this.robots.release(tournament);
  }

  private countForChampionship(tournament: Tournament): void {
    const [championship] = this.championships;
    if (tournament.plan.championship === 'final') {
      championship.end(tournament);
      this.championships.unshift(new Championship());
      this.championships.splice(HISTORY);
    } else if (championship.isDecided) return;
    else {
      championship.count(tournament);
      if (championship.isDecided) this.openFinal(championship.invite());
    }
    this.m_club.broadcast('/broadcast/upd_chemp');
  }

  private openFinal(invited: readonly Member[]): void {
    const final = this.add(FINAL);
    final.robots.invited = invited.filter(({ isRobot }) => isRobot);
    final.isAwaited = invited.some(({ isRobot }) => !isRobot);
    final.open();
  }
}
