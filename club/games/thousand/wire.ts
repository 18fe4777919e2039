/*
 * Connects the rules, the scores and the turn nodes into a round that a table can run. Each move
 * is read, played on the current game state and reported; when it ends the deal, the scores are
 * settled from the standings at its start. The descriptions choose by moment and viewer which
 * cards and which scores are told. A finished round then supplies the start of the next one.
 */
import { codes, Refusal } from '../../Refusal';
import { between, oneOf } from '../../tables/Conditions';
import type { Moment, Offer, Report, Result, Round, RoundRules, Setup } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { type Card, showCards, without } from '../cards';
import { readPosition, type Start } from './position';
import { chooseMove, idleMove } from './robot';
import { begin, handOf, play, type Thousand } from './rules';
import { fresh, GOAL, isOnBarrel, type Settled, STICK_FINE, settle } from './score';
import { readMove, writeMove, writeOffer, writeReport } from './turns';

export const thousand: RoundRules<ThousandRound> = {
  conditions: { places: oneOf([2, 3], 3), gametime: between(30, 7200, 1800) },
  begin: (setup) => new ThousandRound(setup),
};

/** One deal at a table: who may see what of it, and what it leaves to the next one. */
class ThousandRound implements Round {
  readonly dealSeconds = 3.9;
  /**
   * Stays as it was at the start of the deal: settling counts from it, reports show it, and a
   * redeal uses it again.
   */
  private readonly m_start: Start;
  private m_game: Thousand;
  /**
   * Null until the deal is over.
   */
  private m_settled: readonly Settled[] | null = null;

  constructor({ seats, random, last, position }: Setup<ThousandRound>) {
    // A new game has a random dealer and as many golden deals as seats. All seats share the one
    // fresh object, which works because standings are read-only.
    const usual = last?.next() ?? { dealer: random.below(seats), golden: seats, standings: Array(seats).fill(fresh) };
    const { deal, ...start } = readPosition(position, usual, random);
    const { dealer, golden, standings } = start;
    this.m_start = start;
    // The count of golden deals goes on falling below zero, so it is compared with zero rather
    // than tested for truth.
    this.m_game = begin(deal, { dealer, isGolden: golden > 0, barrels: standings.map(isOnBarrel) });
  }

  get isOver(): boolean {
    return this.m_game.ending !== null;
  }

  get result(): Result | null {
    // Only a bet won on the barrel sets a score to GOAL, as other gains are capped at 880. Until
    // then, and while the deal runs, there is no result.
    const points = this.m_settled?.map(({ score }) => score) ?? [];
    if (!points.includes(GOAL)) return null;
    return { outcomes: points.map((score) => (score === GOAL ? 'win' : 'lose')), points };
  }

  ask(seat: number): Offer | null {
    return seat === this.m_game.turn && !this.isOver ? writeOffer(this.m_game) : null;
  }

  play(seat: number, turn: XmlNode): Report {
    const before = this.m_game;
    const move = readMove(turn);
    const game = play(before, seat, move);
    // The refusal comes before the new state is stored, so a wrong move changes nothing.
    if (!game) throw new Refusal(codes.wrongMove, `no move: ${turn}`);
    this.m_game = game;
    if (this.isOver) this.m_settled = settle(this.m_start.standings, game);
    return writeReport(before, move, game);
  }

  think(): XmlNode {
    return writeMove(chooseMove(this.m_game));
  }

  skip(): XmlNode {
    return writeMove(idleMove(this.m_game));
  }

  describe(_viewer: number, moment: Moment): XmlNode[] {
    const { phase, isGolden, trump, trick, talon, talon2, hands } = this.m_game;
    const isLastTrick = hands.some((hand) => hand.length === 0);
    const lists = [
      el('board', { cards: trick.join() }),
      el('talon', { cards: showCards(phase === 'torg' || moment === 'begin' ? talon : [], false) }),
      el('talon2', { cards: showCards(this.isOver ? [] : talon2, isLastTrick) }),
    ];
    return [el('data', { state: this.isOver ? '' : phase, gkon: Number(isGolden), trump }, ...lists)];
  }

  describeSeat(seat: number, viewer: number, moment: Moment): XmlNode[] {
    const { dealer, turn, taker, tricks, points, orders, ending } = this.m_game;
    // A seat that has not bid yet has no order and the attribute is left out, while 0 is a real
    // order, that of a pass.
    const order = orders[seat] ?? -1;
    const game = el('game', {
      diller: Number(seat === dealer),
      turn: Number(seat === turn && !this.isOver),
      bank: Number(seat === taker),
      vsat: tricks[seat] ?? 0,
      sround: points[seat] ?? 0,
      ...this.describeStanding(seat, moment),
      ...(order >= 0 && { order }),
    });
    // After a redeal the turn is still with the seat that asked for it, so its hand is shown to
    // every viewer as proof of the nines.
    const isShown = moment === 'end' && ending === 'redealt' && seat === turn;
    const deal = showCards(this.shownHand(seat, moment), seat === viewer);
    return [game, el('cards', { deal, ...(isShown && { redeal: handOf(this.m_game).join() }) })];
  }

  /** The new scores come with the deal's end, where the clients compare them with the old ones. */
  private describeStanding(seat: number, moment: Moment): Record<string, number> {
    const standings = (moment === 'report' ? null : this.m_settled) ?? this.m_start.standings;
    const standing = standings[seat] ?? fresh;
    // The marks belong to the single moment 'end'; told again in a later description, they would
    // look like new events.
    const { isDumped, isFined, isPushed } = (moment === 'end' && this.m_settled?.[seat]) || {};
    return {
      isboch: Number(isOnBarrel(standing)),
      score: standing.score,
      palka: standing.sticks,
      cboch: standing.barrels,
      ...(isDumped && { samosval: 1 }),
      ...(isFined && { spalk: STICK_FINE }),
      ...(isPushed && { two_boch: 1 }),
    };
  }

  /** The talon joins the hand with its offer. */
  private shownHand(seat: number, moment: Moment): readonly Card[] {
    const { phase, talon } = this.m_game;
    const hand = handOf(this.m_game, seat);
    if (moment === 'context' || moment === 'end') return this.isOver ? [] : hand;
    // In this phase the hand already contains the talon, so until the offer its cards are taken
    // out: seven are shown instead of ten.
    return phase === 'talon' && moment !== 'offer' ? without(hand, talon) : hand;
  }

  private next(): Start {
    // The same dealer, golden count and standings serve again, so a redeal uses up neither a turn
    // to deal nor a golden deal.
    if (this.m_game.ending === 'redealt') return this.m_start;
    const { dealer, golden, standings } = this.m_start;
    // The settled standings may still carry marks, but settle copies just the four lasting fields,
    // so none reach the next deal's result.
    return { dealer: (dealer + 1) % standings.length, golden: golden - 1, standings: this.m_settled ?? standings };
  }
}
