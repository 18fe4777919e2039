/*
 * Connects the domino rules to the tables: it deals or reads a position, offers moves, applies
 * answers and describes the board. The round holds one game record and replaces it after an
 * accepted move or pass. Drawing is not stored beforehand but worked out again wherever it is
 * needed; the order of the bazaar is fixed, so offer, move and robot see the same tiles. Ends
 * count from 0 inside and from 1 in the nodes.
 */
import { codes, Refusal } from '../../Refusal';
import { between, oneOf, pairsNeedFour } from '../../tables/Conditions';
import type { Moment, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { freeEnds, type Move, takesCentre } from './line';
import { readPosition } from './position';
import { chooseMove } from './robot';
import { type Domino, deal, draw, handOf, isOver, movesOf, play, type Variant, variants } from './rules';
import { LIMIT, nextLeader, scoresOf } from './scores';
import { readTile } from './tiles';

// Seconds for which players see a tile fly, read that a seat passes, and see tiles being dealt.
const FLIGHT = 0.4;
const PASS = 0.8;
/**
 * Three tiles take 0.7 + 3 * 0.07 = 0.91 seconds, none take no time.
 */
const dealing = (tiles: number): number => (tiles > 0 ? 0.7 + tiles * 0.07 : 0);

const ENDS = [0, 1, 2, 3];

function domino(variant: Variant): RoundRules<DominoRound> {
  return {
    conditions: {
      places: oneOf([2, 3, 4]),
      team: oneOf([0, 1]),
      gametime: between(30, 7200, 1800),
    },
    complete: pairsNeedFour,
    begin: (setup) => new DominoRound(variant, setup),
  };
}

export const domino_kozel = domino(variants.kozel);
export const domino_osel = domino(variants.osel);

/** Turns the records of the rules into what the clients read, and their moves back. */
class DominoRound implements Round {
  readonly dealSeconds: number;
  /** Before the seat on turn has drawn: the players learn of that only with its offer. */
  private m_game: Domino;

  constructor(variant: Variant, { seats, conditions, random, last, position }: Setup<DominoRound>) {
    const scores = last ? scoresOf(last.m_game) : Array<number>(seats).fill(0);
    const table = { variant, isTeam: conditions.own.team === '1', scores };
    // Without a round before, the leader is null and the tiles decide who begins. Seat 0 still
    // works as a leader, because `beginning` compares with null.
    const dealt = deal(table, last && nextLeader(last.m_game), random);
    this.m_game = position ? readPosition(dealt, position, random) : dealt;
    this.dealSeconds = dealing(this.m_game.hands.flat().length);
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  /**
   * Null until a score reaches 101. While the round goes on, the scores are those from its start.
   */
  get result(): Result | null {
    const outcomes = scoresOf(this.m_game).map((score) => (score >= LIMIT ? 'lose' : 'win'));
    return outcomes.includes('lose') ? { outcomes } : null;
  }

  ask(seat: number): Offer | null {
    if (seat !== this.m_game.turn || this.isOver) return null;
    const game = draw(this.m_game);
    const own = el('turn', { ...(game.drawn.length > 0 && { add: game.drawn.join() }), ...writeSets(game) });
    return { own, others: el('turn', writeDraws(game)), robotSeconds: dealing(game.drawn.length) };
  }

  play(seat: number, turn: XmlNode): Report {
    const game = draw(this.m_game);
    const move = readMove(turn);
    const after = seat === game.turn && play(game, move);
    // The game is replaced only after this check, so a refused turn leaves the round as it was.
    // Drawn tiles stay in the hand even when the seat passes.
    if (!after) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    this.m_game = after;
    return { seat, turn: writeMove(game, move), seconds: move ? FLIGHT : dealing(game.drawn.length) + PASS };
  }

  /** A client does not answer an offer without tiles, so the club passes for a seat that can neither lay nor draw. */
  follow(): Report | null {
    const seat = this.m_game.turn;
    // Tried on the game before drawing: the pass is accepted only if nothing fits and the bazaar
    // is empty, so a seat that can still draw waits for its offer.
    const after = play(this.m_game, null);
    if (!after) return null;
    this.m_game = after;
    return { seat, turn: el('turn', { countadd: 0 }), seconds: PASS };
  }

  think(): XmlNode {
    const game = draw(this.m_game);
    return writeMove(game, chooseMove(game));
  }

  /** With more points than somebody else. */
  likesDraw(seat: number): boolean {
    const scores = scoresOf(this.m_game);
    return (scores[seat] ?? 0) > Math.min(...scores);
  }

  describe(): XmlNode[] {
    const { centre, branches } = this.m_game.line;
    const ends = branches.map(({ halves, isLocked }, end) =>
      el('board_end', { type: end + 1, die: halves.join(), ...(isLocked && { lock: 1 }), cross: centre ?? '' }),
    );
    return centre ? [el('players', {}, ...ends)] : [];
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    // At these two moments the hand is shown without the tiles about to be drawn, and the score is
    // the one from the start of the round.
    const isPlay = moment === 'begin' || moment === 'report';
    const game = isPlay ? this.m_game : draw(this.m_game);
    const isOpen = seat === viewer || moment === 'end' || (!isPlay && this.isOver);
    const tiles = handOf(game, seat).map((tile) => (isOpen ? tile : '0'));
    const score = (isPlay ? game.scores : scoresOf(game))[seat] ?? 0;
    return [el('game', { score }), el('cards', { deal: tiles.join() })];
  }
}

function writeSets(game: Domino): Record<string, string> {
  // A double that may be locked yields two moves for the same end and would be listed twice.
  const moves = movesOf(game).filter((move) => !move.isLocked);
  const halves = freeEnds(game.line);
  const sets = ENDS.flatMap((end) => {
    const tiles = moves.filter((move) => move.end === end).map((move) => move.tile);
    // With a centre, the free half stands before the tiles, as in "4;45". The first tile has no
    // half to match, so the tiles stand alone.
    return tiles.length > 0 ? [[`set${end + 1}`, game.line.centre ? `${halves[end]};${tiles}` : `${tiles}`]] : [];
  });
  return Object.fromEntries(sets);
}

function writeDraws({ drawn }: Domino): { countadd?: number } {
  return drawn.length > 0 ? { countadd: drawn.length } : {};
}

/** `game` is the one before the move; null is a pass. */
function writeMove(game: Domino, move: Move | null): XmlNode {
  // The cross is judged on the line before the move; afterwards the double would already be the
  // centre and `takesCentre` would be false.
  const laid = move && {
    [`end${move.end + 1}`]: move.tile,
    ...(move.isLocked && { [`lock${move.end + 1}`]: 1 }),
    ...(game.variant.hasCross && takesCentre(game.line, move.tile) && { cross: move.tile }),
  };
  return el('turn', { ...laid, ...writeDraws(game) });
}

function readMove(turn: XmlNode): Move | null {
  const end = ENDS.find((one) => turn.has(`end${one + 1}`));
  // A turn that names no end is a pass, and `play` decides whether it is allowed.
  if (end === undefined) return null;
  const tile = readTile(turn.get(`end${end + 1}`));
  if (!tile) throw new Refusal(codes.badRequest, `no tile: ${turn}`);
  return { tile, end, isLocked: turn.int(`lock${end + 1}`) > 0 };
}
