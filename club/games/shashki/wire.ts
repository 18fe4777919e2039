/*
 * Runs a round of draughts, ordinary or giveaway, on top of pure rules. The state is one
 * `Draughts` value that is replaced after each accepted move; moves and winner are worked out from
 * it anew whenever they are asked for, so nothing else has to be kept in step. Both games share
 * the moves, and `m_sign` alone turns round who wins, what the robot aims for and when it stands
 * worse.
 */
import type { Random } from '../../Random';
import type { Offer, RoundRules, Setup, Thinking } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { BOARD_CONDITIONS, BoardRound, type Made, written } from '../board/BoardRound';
import type { Cell, Color } from '../board/cells';
import { CHIP_FIELDS, cellsOf, readChips, readSide, writeChips } from '../board/chips';
import { readFields } from '../position';
import { chooseMove, lead } from './robot';
import { begin, type Draughts, isRepeated, movesOf, play, START, winnerOf } from './rules';

/** Hundredths of a man that a robot must be behind to take a draw. */
const WORSE = 50;

export const shashki: RoundRules = { conditions: BOARD_CONDITIONS, begin: (setup) => new DraughtsRound(setup, 1) };
export const poddavki: RoundRules = { conditions: BOARD_CONDITIONS, begin: (setup) => new DraughtsRound(setup, -1) };

class DraughtsRound extends BoardRound {
  private m_game: Draughts;
  private readonly m_random: Random;

  /** `m_sign` is -1 in giveaway draughts. */
  constructor(
    setup: Setup,
    private readonly m_sign: 1 | -1,
  ) {
    super();
    const fields = readFields(setup.position, CHIP_FIELDS);
    // With no pieces given the usual start is used, and `begin` lets white move when no side is
    // named.
    this.m_game = begin(readChips(fields) ?? START, readSide(fields.side));
    this.m_random = setup.random;
    this.giveColors(setup, fields.turn);
  }

  protected get turn(): Color {
    return this.m_game.turn;
  }

  protected get winner(): Color | 0 | null {
    return winnerOf(this.m_game, this.m_sign < 0);
  }

  /**
   * "blocked" needs a loser that still has pieces. When the last piece is gone, or when the side
   * without moves wins at giveaway, the result stands without a reason.
   */
  protected get reason(): string | undefined {
    const { chips, turn } = this.m_game;
    if (this.winner === 0) return isRepeated(this.m_game) ? 'repetition' : 'quiet';
    return this.winner !== turn && cellsOf(chips, turn).length > 0 ? 'blocked' : undefined;
  }

  /** Moves that differ in their last cell only share a `step`. */
  protected writeOffer(): Offer {
    // Keyed by the way so far and the pieces taken. A king on a1 that takes d4 has four moves, to
    // 28, 21, 14 and 7; all have the key "56 35" and become one step with `end` "28,21,14,7".
    const steps = new Map<string, { begin: string; del: string; ends: Cell[] }>();
    for (const { cells, taken } of movesOf(this.m_game.chips, this.turn)) {
      const [begin, del] = [cells.slice(0, -1).join(), taken.join()];
      const ends = steps.get(`${begin} ${del}`)?.ends ?? [];
      steps.set(`${begin} ${del}`, { begin, del, ends: [...ends, ...cells.slice(-1)] });
    }
    return { own: [...steps.values()].map(({ ends, ...way }) => el('step', { ...way, end: ends.join() })) };
  }

  protected make(turn: XmlNode): Made | null {
    const set = turn.get('set');
    // The whole way must match, so a capture that stops too early is refused, as is a plain step
    // when a capture is due.
    const move = movesOf(this.m_game.chips, this.turn).find(({ cells }) => cells.join() === set);
    if (!move) return null;
    this.m_game = play(this.m_game, move);
    // Empty for a move without a capture, and then the report has no `beat`.
    const beat = move.taken.join();
    return { turn: el('turn', { set, ...(beat && { beat }) }), ways: [move.cells] };
  }

  think(): Thinking {
    return written(chooseMove(this.m_game, this.m_sign, this.m_random), ({ cells }) =>
      el('turn', { set: cells.join() }),
    );
  }

  /**
   * `lead` already takes the colour, so only the kind of game turns the sign: at giveaway, being
   * 50 or more ahead is what counts as worse.
   */
  protected standsWorse(color: Color): boolean {
    return this.m_sign * lead(this.m_game.chips, color) <= -WORSE;
  }

  describe(): XmlNode[] {
    return [writeChips(this.m_game.chips)];
  }
}
