import type { Random } from '../../Random';
import { oneOf } from '../../tables/Conditions';
import type { Offer, Report, RoundRules, Setup, Thinking } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { BOARD_CONDITIONS, BoardRound, type Made } from '../board/BoardRound';
import { type Cell, type Color, other } from '../board/cells';
import { CHIP_FIELDS, cellsOf, readChips, readSide, writeChips } from '../board/chips';
import { readFields } from '../position';
import { chooseMove, costOf } from './robot';
import { begin, type Corners, endingLimit, movesLeft, movesOf, play, routesOf, winnerOf } from './rules';

/** What a robot's way must cost more than the other's for it to take a draw: more than one good move makes up. */
const WORSE = 12;

export const ugolki: RoundRules = {
  conditions: {
    ...BOARD_CONDITIONS,
    config: oneOf([1, 2, 3]),
    house: oneOf([0, 40], 40, [40]),
    half: oneOf([0, 60], 60, [60]),
    ends: oneOf([80, 100]),
  },
  begin: (setup) => new CornersRound(setup),
};

/** A position may also say how many moves each side has made: "made: 39". */
class CornersRound extends BoardRound {
  private m_game: Corners;
  private readonly m_random: Random;
  private readonly m_seen = new Set<string>();

  constructor(setup: Setup) {
    super();
    const { config, house, half, ends } = setup.conditions.own;
    const start = begin(config, { house: Number(house), half: Number(half), ends: Number(ends) });
    const fields = readFields(setup.position, [...CHIP_FIELDS, 'made']);
    const made = Number(fields.made ?? 0);
    if (!Number.isInteger(made) || made < 0 || made >= start.limits.ends) throw new Error(`no game has ${made} moves`);
    this.m_game = { ...start, chips: readChips(fields) ?? start.chips, turn: readSide(fields.side), made };
    this.m_random = setup.random;
    this.giveColors(setup, fields.turn);
  }

  protected get turn(): Color {
    return this.m_game.turn;
  }

  protected get winner(): Color | 0 | null {
    return winnerOf(this.m_game);
  }

  protected get reason(): string | undefined {
    if (this.winner === null) return undefined;
    const limit = endingLimit(this.m_game);
    return this.winner ? limit : `${limit ?? 'both'}_draw`;
  }

  private get moves(): Cell[][] {
    return movesOf(this.m_game.chips, this.turn);
  }

  protected writeOffer(): Offer {
    const { chips, limits } = this.m_game;
    const on = (['house', 'half', 'ends'] as const).filter((limit) => limits[limit] > 0);
    const counters = el('countstep', Object.fromEntries(on.map((limit) => [limit, movesLeft(this.m_game, limit)])));
    const steps = cellsOf(chips, this.turn).flatMap((cell) => {
      const end = writeRoutes(routesOf(chips, cell));
      return end ? el('step', { begin: cell, end }) : [];
    });
    return { own: [...steps, counters], others: [el('turn'), counters] };
  }

  protected make(turn: XmlNode): Made | null {
    const move = this.moves.find((cells) => cells[0] === turn.int('begin') && cells.at(-1) === turn.int('end'));
    if (!move) return null;
    this.step(move);
    return { turn: el('turn', { set: move.join() }), ways: [move] };
  }

  /** A side that cannot move has made a move all the same. */
  follow(): Report | null {
    if (this.isOver || this.moves.length > 0) return null;
    const seat = this.seatOnTurn;
    this.step([]);
    return this.report(seat, { turn: el('turn'), ways: [] });
  }

  private step(move: readonly Cell[]): void {
    this.m_game = play(this.m_game, move);
    this.m_seen.add(this.m_game.chips.join(''));
  }

  think(): Thinking {
    const move = chooseMove(this.m_game, this.m_seen, this.m_random);
    return el('turn', { begin: move[0], end: move[move.length - 1] });
  }

  protected standsWorse(color: Color): boolean {
    const [own, theirs] = [color, other(color)].map((side) => costOf(this.m_game, this.m_game.chips, side));
    return own - theirs >= WORSE;
  }

  describe(): XmlNode[] {
    return [writeChips(this.m_game.chips)];
  }
}

/** One character a cell. A route that another one continues is said by that one. */
function writeRoutes(routes: readonly Cell[][]): string {
  const signOf = (cell: Cell): string => String.fromCharCode(cell + (cell < 12 ? 48 : cell < 40 ? 52 : 57));
  const texts = routes.map((route) => route.map(signOf).join(''));
  return texts.filter((text) => !texts.some((longer) => longer !== text && longer.startsWith(text))).join();
}
