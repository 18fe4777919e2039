import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import type { Match } from './Match';
import { isSameSide } from './settle';
import { Vote } from './Vote';

/** What a player can ask the others for: to give up, to draw, to finish between two rounds. */
export type RequestKind = 'sr' | 'dw' | 'fsh';

const MAX_REQUESTS = 3;

/** Seconds. The client refuses for a silent player after 15, and after 30 to finish. */
const PATIENCE = { sr: 20, dw: 20, fsh: 35 };
const ROBOT_PAUSE = 2;

/** The requests of a game's players to each other, one at a time. The clocks of the turn stand meanwhile. */
export class PlayerRequests {
  private readonly m_counts = new Map<string, number>();
  private m_open: { kind: RequestKind; seat: number; vote: Vote } | null = null;

  constructor(private readonly m_match: Match) {}

  ask(kind: RequestKind, seat: number): void {
    const count = (this.m_counts.get(kind + seat) ?? 0) + 1;
    if (this.m_open || count > MAX_REQUESTS || !this.m_match.isIn(seat)) {
      throw new Refusal(codes.wrongMove, `request ${kind} number ${count}`);
    }
    this.m_counts.set(kind + seat, count);
    const { table, players } = this.m_match;
    // who is out already still has a win to lose by a draw, or by a partner who gives up
    const isAsked = (other: number): boolean =>
      other !== seat && (kind === 'dw' || this.m_match.isIn(other) || isSameSide(table.conditions, other, seat));
    const others = [...players.keys()].filter(isAsked);
    const gone = players.find((_player, other) => isAsked(other) && !table.seats[other]);
    if (gone) table.tellSeat(seat, `${kind}_decline`, () => [table.describeMember(gone)]);
    else this.open(kind, seat, others);
  }

  answer(kind: RequestKind, seat: number, isFor: boolean): void {
    if (this.m_open?.kind !== kind || !this.m_open.vote.waitsFor(seat)) {
      throw new Refusal(codes.wrongMove, `an answer to no request ${kind}`);
    }
    if (isFor) this.tell(kind, 'accept', seat);
    this.m_open.vote.answer(seat, isFor);
  }

  /** Who comes back is asked again, and has what is left of the time. */
  resume(session: Session, viewer: number): void {
    const { table, players } = this.m_match;
    const asker = this.m_open && players[this.m_open.seat];
    if (!asker || !this.m_open?.vote.waitsFor(viewer)) return;
    table.send(session, `${this.m_open.kind}_request`, () => [table.describeMember(asker)]);
  }

  /** Who goes without an answer has refused. */
  onLeft(seat: number): void {
    this.m_open?.vote.answer(seat, false);
  }

  /** To finish can be asked after every round. */
  onRoundEnd(): void {
    for (const seat of this.m_match.players.keys()) this.m_counts.delete(`fsh${seat}`);
  }

  cancel(): void {
    this.m_open?.vote.cancel();
    this.m_open = null;
  }

  private open(kind: RequestKind, seat: number, others: readonly number[]): void {
    const { players, table } = this.m_match;
    const { timers } = table.host;
    this.tell(kind, 'request', seat);
    this.m_open = { kind, seat, vote: new Vote(timers, others, PATIENCE[kind], (against) => this.end(against)) };
    this.m_match.holdTurns();
    for (const other of others) {
      if (players[other]?.isRobot) timers.after(ROBOT_PAUSE, () => this.answerForRobot(kind, other));
    }
  }

  private answerForRobot(kind: RequestKind, seat: number): void {
    if (this.m_open?.kind !== kind || !this.m_open.vote.waitsFor(seat)) return;
    const { round } = this.m_match;
    this.answer(kind, seat, kind !== 'dw' || !round || (round.likesDraw?.(seat) ?? false));
  }

  private end(against: readonly number[]): void {
    const open = this.m_open;
    const [first] = against;
    this.m_open = null;
    if (!open) return;
    if (first !== undefined) {
      this.tell(open.kind, 'decline', first);
      this.m_match.releaseTurns();
    } else if (open.kind === 'sr') this.m_match.breakOff({ reason: 'surrender', seat: open.seat });
    else this.m_match.breakOff({ reason: open.kind === 'dw' ? 'draw' : 'finish' });
  }

  private tell(kind: RequestKind, step: 'request' | 'accept' | 'decline', seat: number): void {
    const player = this.m_match.players[seat];
    if (player) this.m_match.table.tell(`${kind}_${step}`, () => [this.m_match.table.describeMember(player)]);
  }
}
