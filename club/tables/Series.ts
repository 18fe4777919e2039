import type { Member } from '../members/Member';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Ending, Result } from './Game';
import { rateGame, writeResults } from './settle';
import type { Table } from './Table';

/** The games of one match at a tournament: who leads, and when it is decided. Ratings change once, at its end. */
export class Series {
  private readonly m_players: readonly Member[];
  /** By seat: games won, or points. */
  private m_scores: readonly number[];
  private readonly m_left = new Set<number>();
  private m_awarded: number | undefined;
  private m_games = 0;
  private m_isByPoints = false;
  private m_isRated = false;
  private m_isOver = false;

  constructor(private readonly m_table: Table) {
    this.m_players = m_table.members;
    this.m_scores = this.m_players.map(() => 0);
  }

  get isOver(): boolean {
    return this.m_isOver;
  }

  onLeft(seat: number): void {
    this.m_left.add(seat);
  }

  /** This seat wins, however the match stands. */
  award(seat: number): void {
    this.m_awarded = seat;
  }

  /** Counts a game and tells of it. */
  count(result: Result, ending?: Ending): void {
    const { points, outcomes } = result;
    this.m_games++;
    this.m_isByPoints ||= points !== undefined;
    const gain = (seat: number): number => (this.m_isByPoints ? (points?.[seat] ?? 0) : +(outcomes[seat] === 'win'));
    this.m_scores = this.m_scores.map((score, seat) => score + gain(seat));
    const rows = writeResults(this.m_players, result, ending, (seat) => ({
      cash: 0,
      gscore: this.m_scores[seat] ?? 0,
    }));
    const isLast = this.winner !== undefined;
    const ratings = isLast ? this.rate() : [];
    this.m_table.tell('gend', () => [...ratings, el('users', { next: Number(!isLast) }, ...rows)]);
  }

  /** False while another game has to be played. */
  endIfDecided(): boolean {
    const { winner } = this;
    if (this.m_isOver || winner === undefined) return this.m_isOver;
    this.m_isOver = true;
    this.rate();
    this.m_table.endContest(
      this.m_players.map((member, seat) => ({
        member,
        score: this.m_scores[seat] ?? 0,
        isWinner: seat === winner,
        hasLeft: this.m_left.has(seat),
      })),
    );
    return true;
  }

  /** Once somebody has left, the best of the others has won. */
  private get winner(): number | undefined {
    if (this.m_awarded !== undefined) return this.m_awarded;
    const stayers = [...this.m_scores.entries()].filter(([seat]) => !this.m_left.has(seat));
    const [first, second] = stayers.sort(([, one], [, other]) => other - one);
    const [seat = 0, score = 0] = first ?? [];
    if (this.m_left.size > 0) return seat;
    const games = this.m_table.contest?.games ?? 1;
    const isEnough = this.m_games >= games || (!this.m_isByPoints && score > games / 2);
    return isEnough && score !== second?.[1] ? seat : undefined;
  }

  private rate(): XmlNode[] {
    if (this.m_isRated) return [];
    this.m_isRated = true;
    const outcomes = this.m_players.map((_player, seat) => (seat === this.winner ? 'win' : 'lose'));
    return [rateGame(this.m_table.host.game, this.m_players, outcomes)];
  }
}
