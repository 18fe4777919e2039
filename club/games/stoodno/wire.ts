/*
 * Connects one round of the rules to a table: it offers moves as XML, reads the answers and
 * reports what happened. A move goes through `play`, and the draws it causes through `follow`, one
 * to a call until it returns null; only then can a seat be asked again. Both replace the immutable
 * game in `goTo`, which also settles the scores once the round is over. What a seat is shown
 * depends on the viewer and on the moment.
 */
import type { Random } from '../../Random';
import { codes, Refusal } from '../../Refusal';
import { between, oneOf } from '../../tables/Conditions';
import type { Moment, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { showCards } from '../cards';
import { dealing, FLIGHT } from '../cardTimes';
import { nextStanding, resultOf, type Standing } from '../penalties';
import { readPosition } from './position';
import { chooseMove } from './robot';
import {
  addHands,
  bonusOf,
  type Draw,
  draw,
  fittingCards,
  isOver,
  LIMIT,
  type Move,
  play,
  SKIP,
  type Stoodno,
  seatToMove,
} from './rules';

export const stoodno: RoundRules<StoodnoRound> = {
  conditions: { places: oneOf([2, 3, 4]), gametime: between(30, 7200, 1800) },
  begin: (setup) => new StoodnoRound(setup),
};

/** Turns the records of the rules into what the clients read, and their moves back. */
class StoodnoRound implements Round {
  readonly dealSeconds: number;
  private readonly m_random: Random;
  private m_game: Stoodno;
  /** The scores change with the round's last report. */
  private m_standing: Standing;
  /** By seat: the score has been struck out at this round's end. */
  private m_struck: readonly boolean[] = [];
  /** The draw that the last report told of. */
  private m_draw: Draw | null = null;

  constructor({ seats, random, last, position }: Setup<StoodnoRound>) {
    // The standing carries over from the last round, and the position may replace parts of it. The
    // same random source later shuffles the pile.
    const { game, ...standing } = readPosition(position, nextStanding(last?.m_standing, seats, random), random);
    this.m_random = random;
    this.m_game = game;
    this.m_standing = standing;
    this.dealSeconds = dealing(game.hands.flat().length) + FLIGHT;
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  get result(): Result | null {
    return resultOf(this.m_standing.scores, LIMIT);
  }

  ask(seat: number): Offer | null {
    // While a draw is due `seatToMove` is -1, so no seat gets an offer.
    if (seat !== seatToMove(this.m_game)) return null;
    const cards = fittingCards(this.m_game);
    // A seat on turn without a fitting card has already drawn, since a draw would be due
    // otherwise; so the skip is allowed.
    if (cards.length === 0) return { own: el('turn', { actions: 'skip' }) };
    return { own: el('turn', { actions: this.m_game.hasDrawn ? 'set,skip' : 'set', set_card: cards.join() }) };
  }

  play(seat: number, turn: XmlNode): Report {
    const { card, suit } = readMove(turn);
    // This calls the imported rule, not the method. A refused move throws before any state has
    // changed.
    const game = play(this.m_game, seat, { card, suit });
    if (!game) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    this.goTo(game, null);
    if (card === SKIP.card) return { seat, turn: el('turn', { action: 'skip' }) };
    const subs = game.hands[seat]?.length === 0 ? bonusOf(card) : 0;
    // `game.named` is 0 unless a queen was laid, so a suit sent along with another card is not
    // passed on.
    return { seat, turn: writeMove({ card, suit: game.named }, subs), seconds: FLIGHT };
  }

  follow(): Report | null {
    const made = draw(this.m_game, this.m_random);
    if (!made) return null;
    // Needs the old game, so it must come before `goTo`. The pile shrinks only when the cards
    // below its top went into the deck.
    const isReshuffled = made.game.pile.length < this.m_game.pile.length;
    this.goTo(made.game, made);
    // a reshuffle parts the draw in two, with a flight of its own in between
    return { seat: made.seat, seconds: dealing(made.cards.length) + (isReshuffled ? FLIGHT + dealing(0) : 0) };
  }

  think(): XmlNode {
    return writeMove(chooseMove(this.m_game));
  }

  describe(): XmlNode[] {
    const { pile, named, deck } = this.m_game;
    return [el('stoodno', { table_cards: pile.join(), trump: named, cdeck: deck.length })];
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    // Hands open when the round is over, but not yet in its last report.
    const isSeen = seat === viewer || (this.isOver && moment !== 'report');
    const add = moment === 'report' && this.m_draw?.seat === seat ? showCards(this.m_draw.cards, isSeen) : '';
    const isStruck = moment === 'end' && this.m_struck[seat];
    return [
      el('game', { score: this.m_standing.scores[seat] ?? 0, ...(isStruck && { cls: 1 }) }),
      el('cards', { deal: showCards(this.m_game.hands[seat] ?? [], isSeen), ...(add && { add }) }),
    ];
  }

  private goTo(game: Stoodno, made: Draw | null): void {
    this.m_game = game;
    this.m_draw = made;
    // Scores are added just once: after the end `play` and `draw` both give null, so no further
    // game gets here. A last card that makes the next seat draw ends the round only after that
    // draw, and the drawn cards count.
    if (!this.isOver) return;
    const sums = addHands(this.m_standing.scores, game);
    this.m_struck = sums.map((sum) => sum === LIMIT);
    // With 91 and a ten in hand the sum is 101, so the seat is marked in `m_struck` and goes on
    // with 0.
    this.m_standing = { ...this.m_standing, scores: sums.map((sum) => (sum === LIMIT ? 0 : sum)) };
  }
}

function writeMove({ card, suit }: Move, subs = 0): XmlNode {
  if (card === SKIP.card) return el('turn', { action: 'skip', skip: 1 });
  return el('turn', { action: 'set', set_card: card, ...(suit > 0 && { suit }), ...(subs > 0 && { subs }) });
}

function readMove(turn: XmlNode): Move {
  if (turn.get('action') === 'skip') return SKIP;
  const card = turn.int('set_card');
  // A card of 0 must not pass as a set, because the rules would take it for a skip.
  if (turn.get('action') === 'set' && card > 0) return { card, suit: turn.int('suit') };
  throw new Refusal(codes.badRequest, `a turn that says nothing: ${turn}`);
}
