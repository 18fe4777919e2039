import { changeTicket } from '../members/changes';
import { writeMoscowTime } from '../members/dates';
import type { Member } from '../members/Member';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { FINAL, FINAL_TICKET, handlerOf, writePrizes } from './plans';
import type { Tournament } from './Tournament';

/** Tournaments before the final. */
const ROUNDS = 3;
/** For places 1, 2, … */
const POINTS = [4, 3, 2, 1];

/** Some tournaments that give points, and a final for those who have most. */
export class Championship {
  private readonly m_begin = new Date();
  private m_end: Date | null = null;
  private m_rounds = 0;
  /** Everybody who has taken part. */
  private readonly m_points = new Map<Member, number>();
  private m_leaders: Member[] = [];

  /** The final is all that is left. */
  get isDecided(): boolean {
    return this.m_rounds === ROUNDS;
  }

  /** Of two with the same points, the one who has done better in this tournament leads. */
  count(tournament: Tournament): void {
    this.m_rounds++;
    for (const { member, finish } of tournament.entrants.values()) {
      this.m_points.set(member, this.pointsOf(member) + (POINTS[finish - 1] ?? 0));
    }
    const placed = tournament.best(POINTS.length).map(({ member }) => member);
    const leaders = new Set([...placed, ...this.m_leaders]);
    this.m_leaders = [...leaders].sort((one, other) => this.pointsOf(other) - this.pointsOf(one));
  }

  /** Gives the best their tickets, and names them. */
  invite(): Member[] {
    const best = this.m_leaders.slice(0, FINAL.players);
    for (const member of best) changeTicket(member, FINAL_TICKET, true);
    return best;
  }

  /** A ticket that has not been used is good for no later final. */
  end(final: Tournament): void {
    for (const member of this.m_leaders.slice(0, FINAL.players)) {
      if (member.tickets.includes(FINAL_TICKET)) changeTicket(member, FINAL_TICKET, false);
    }
    this.m_leaders = final.best(3).map(({ member }) => member);
    this.m_end = new Date();
  }

  describe(): XmlNode {
    const leaders = [1, 2, 3].flatMap((place) => {
      const member: Member | undefined = this.m_leaders[place - 1];
      const values = {
        uid: member?.uid ?? 0,
        nick: encodeText(member?.nick ?? ''),
        avatar: member?.profile.avatar ?? 0,
      };
      return Object.entries(values).map(([name, value]) => [name + place, value]);
    });
    const dates = { dbegin: writeMoscowTime(this.m_begin), dend: this.m_end ? writeMoscowTime(this.m_end) : '' };
    return el('chemp', {
      ...{ name: handlerOf(FINAL), cur: 'fun', ...dates, cgame: FINAL.games, tsys: 0, wins: writePrizes(FINAL) },
      ...Object.fromEntries(leaders),
      ...{ cpls: FINAL.players, apls: this.m_points.size, cusr: this.m_points.size, ctur: ROUNDS },
    });
  }

  private pointsOf(member: Member): number {
    return this.m_points.get(member) ?? 0;
  }
}
