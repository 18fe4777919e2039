/*
 * Runs one chess round between the table's XML turns and `chess.js`. After the start and after
 * each accepted move `takeStock` refreshes the legal moves, the seen positions and the winner, and
 * the offer, the check of a turn and the robot all work from that stock. A piece's id is its place
 * in the stocked list plus one, so ids hold for one position and must be read before the next move
 * is made.
 */
import { Chess, type Move } from 'chess.js';
import type { Random } from '../../Random';
import { between } from '../../tables/Conditions';
import type { Offer, RoundRules, Setup, Thinking } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { BOARD_CONDITIONS, BoardRound, type Made, written } from '../board/BoardRound';
import { type Color, cellOf, other } from '../board/cells';
import { readFields } from '../position';
import { lead } from './lead';
import { byPiece, changeOf, rookWay, writePiece, writeReport } from './offer';
import { colorOf, keyOf, readPieces } from './pieces';
import { QuickBoard } from './QuickBoard';
import { chooseMove } from './robot';

/** Hundredths of a pawn that a robot must be behind to take a draw. */
const WORSE = 80;

export const shahmati: RoundRules = {
  conditions: { ...BOARD_CONDITIONS, turntime: between(5, 600, 60, [30, 60, 120]) },
  begin: (setup) => new ChessRound(setup),
};

/** `chess.js` knows the rules. A position: "fen: 7k/5P2/6K1/8/8/8/8/8 w - - 0 1; turn: 1", the seat that moves first. */
class ChessRound extends BoardRound {
  /** One for the whole round: a new one would forget what was repeated. */
  private readonly m_chess: Chess;
  private readonly m_random: Random;
  /**
   * Keys of the positions so far, the current one included. The robot counts a move that leads
   * back to one of them as a draw.
   */
  private readonly m_seen = new Set<string>();
  /** Of the position on the board: `chess.js` is slow to tell them. */
  private m_pieces: Move[][] = [];
  /**
   * Null while the game goes on, 0 for a draw, otherwise the colour that won.
   */
  private m_winner: Color | 0 | null = null;

  /**
   * Without a position `fen` is undefined and `chess.js` sets up the usual start.
   */
  constructor(setup: Setup) {
    super();
    const { fen, turn } = readFields(setup.position, ['fen', 'turn']);
    this.m_chess = new Chess(fen);
    // The side that has just moved may not stand in check. `turn` reads `m_chess`, so this has to
    // come after the line that creates it.
    if (new QuickBoard(this.m_chess.fen()).isChecked(other(this.turn))) throw new Error('a king could be taken');
    this.m_random = setup.random;
    this.giveColors(setup, turn);
    this.takeStock();
  }

  protected get turn(): Color {
    return colorOf(this.m_chess.turn());
  }

  protected get winner(): Color | 0 | null {
    return this.m_winner;
  }

  /**
   * Meant for a finished game. With no moves left a winner means mate and 0 means stalemate;
   * "quiet" is what remains once the other draws are ruled out.
   */
  protected get reason(): string {
    const chess = this.m_chess;
    if (this.m_pieces.length === 0) return this.m_winner ? 'mate' : 'stalemate';
    if (chess.isInsufficientMaterial()) return 'material';
    return chess.isThreefoldRepetition() ? 'repetition' : 'quiet';
  }

  /** Mate comes first: with the hundredth quiet half-move it would be a draw too. */
  private takeStock(): void {
    const chess = this.m_chess;
    this.m_seen.add(keyOf(chess.fen()));
    // `chess.js` gives moves for the side on turn, so this must run after the move is made, not
    // before.
    this.m_pieces = byPiece(chess.moves({ verbose: true }));
    if (chess.isCheckmate()) this.m_winner = other(this.turn);
    else if (chess.isDraw()) this.m_winner = 0;
  }

  protected writeOffer(): Offer {
    return { own: this.m_pieces.map(writePiece) };
  }

  /**
   * Null refuses the turn and leaves the position as it was. An id of 0 looks up index -1, finds
   * nothing and ends there too.
   */
  protected make(turn: XmlNode): Made | null {
    const [id, begin, end, change] = ['id', 'begin', 'end', 'change'].map((name) => turn.int(name));
    const isIt = (move: Move): boolean =>
      cellOf(move.from) === begin && cellOf(move.to) === end && changeOf(move) === change;
    const move = this.m_pieces[id - 1]?.find(isIt);
    if (!move) return null;
    this.m_chess.move(move);
    this.takeStock();
    // `move` and `id` still belong to the position before the move, although `takeStock` has
    // replaced the list by now. Castling adds the rook's way to the king's.
    return { turn: writeReport(move, id), ways: [[begin, end], rookWay(move)] };
  }

  /**
   * The search keeps the earlier of two equal moves, so the shuffle is what varies its play. The
   * id is found by identity: the chosen move must be the very object held in `pieces`, not a copy.
   */
  think(): Thinking {
    const pieces = this.m_pieces;
    return written(chooseMove(this.m_random.shuffle(pieces.flat()), this.m_seen), (move) => {
      const id = pieces.findIndex((moves) => moves.includes(move)) + 1;
      const change = changeOf(move);
      return el('turn', { id, begin: cellOf(move.from), end: cellOf(move.to), ...(change > 0 && { change }) });
    });
  }

  /**
   * `lead` speaks for the side to move, so its sign is turned for the other colour. At -500 the
   * side to move stands worse, and its opponent, at 500, does not.
   */
  protected standsWorse(color: Color): boolean {
    return lead(new QuickBoard(this.m_chess.fen())) * (color === this.turn ? 1 : -1) <= -WORSE;
  }

  describe(): XmlNode[] {
    // Empty cells have code 0 and drop out; a white king on g6 becomes "22,16".
    const set = readPieces(this.m_chess.fen()).flatMap((code, cell) => (code ? `${cell},${code}` : []));
    return [el('board', { set: set.join(';') })];
  }
}
