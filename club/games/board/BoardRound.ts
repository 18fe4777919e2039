import { codes, Refusal } from '../../Refusal';
import { between, oneOf } from '../../tables/Conditions';
import type { Offer, Report, Result, Round, Setup, Thinking } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { readSeat } from '../position';
import { type Cell, type Color, columnOf, other, rowOf, WHITE } from './cells';

// Seconds: a piece crosses one cell, the last position stands, a robot looks at the board before it thinks.
const CROSSING = 0.14;
const STANDING = 2;
const LOOKING = 0.4;

export const BOARD_CONDITIONS = { places: oneOf([2]), gametime: between(30, 7200, 600, [600, 600, 1800]) };

/** A move that has been made: its report, and the cells over which each piece has gone. */
export interface Made {
  readonly turn: XmlNode;
  readonly ways: readonly (readonly Cell[])[];
}

/** A game of one round on 64 cells, in which two colours take turns and nothing is hidden. */
export abstract class BoardRound implements Round {
  /** The seat that plays white. */
  private m_white = 0;

  /** The colour that is to move. */
  protected abstract get turn(): Color;
  /** 0 is a draw; null while the game goes on. */
  protected abstract get winner(): Color | 0 | null;
  /** Once the game is over: the rule that has ended it, where the last position does not speak for itself. */
  protected abstract get reason(): string | undefined;
  protected abstract writeOffer(): Pick<Offer, 'own' | 'others'>;
  /** Makes the move of the colour on turn; null when there is no such move. */
  protected abstract make(turn: XmlNode): Made | null;
  protected abstract standsWorse(color: Color): boolean;
  abstract think(): Thinking;
  abstract describe(): XmlNode[];

  /** Colours go by lot, unless a position names the seat that moves first. */
  protected giveColors({ random }: Setup, first: string | undefined): void {
    const seat = first ? readSeat(first, 2) : random.below(2);
    this.m_white = this.turn === WHITE ? seat : 1 - seat;
  }

  private colorOf(seat: number): Color {
    return seat === this.m_white ? WHITE : other(WHITE);
  }

  protected get seatOnTurn(): number {
    return this.turn === WHITE ? this.m_white : 1 - this.m_white;
  }

  get isOver(): boolean {
    return this.winner !== null;
  }

  get result(): Result {
    const { winner, reason } = this;
    const outcomes = [0, 1].map((seat) => (!winner ? 'draw' : winner === this.colorOf(seat) ? 'win' : 'lose'));
    return { outcomes, reason };
  }

  ask(seat: number): Offer | null {
    return seat === this.seatOnTurn && !this.isOver ? { ...this.writeOffer(), robotPause: LOOKING } : null;
  }

  play(seat: number, turn: XmlNode): Report {
    const made = seat === this.seatOnTurn ? this.make(turn) : null;
    if (!made) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    return this.report(seat, made);
  }

  protected report(seat: number, { turn, ways }: Made): Report {
    const length = ways.reduce((sum, way) => sum + lengthOf(way), 0);
    return { seat, turn, seconds: length * CROSSING + (this.isOver ? STANDING : 0) };
  }

  likesDraw(seat: number): boolean {
    return this.standsWorse(this.colorOf(seat));
  }

  describeSeat(seat: number): XmlNode[] {
    return [el('game', { color: this.colorOf(seat) })];
  }
}

function lengthOf(way: readonly Cell[]): number {
  const jump = (from: Cell, to: Cell): number => Math.hypot(rowOf(to) - rowOf(from), columnOf(to) - columnOf(from));
  return way.slice(1).reduce((sum, cell, i) => sum + jump(way[i], cell), 0);
}

/** A robot's search with its moves written as a client would. */
export function* written<Move>(
  search: Iterable<Move | undefined>,
  write: (move: Move) => XmlNode,
): Generator<XmlNode | undefined> {
  for (const move of search) yield move && write(move);
}
