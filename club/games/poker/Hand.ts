import { codes, Refusal } from '../../Refusal';
import { type Card, rankOf, suitOf } from '../cards';
import { Betting, type Choices, type Player, pay } from './Betting';
import type { Deck } from './Deck';
import { type Best, bestHand, handValue } from './handValue';
import { shareOut, unmatched } from './pots';
import { sum, type Variant } from './variants';

export interface Deal {
  readonly variant: Variant;
  /** Coins of each seat that plays, by its number from 0. */
  readonly balances: ReadonlyMap<number, number>;
  readonly dealer: number;
  readonly chip: number;
  readonly bigBlind: number;
  readonly deck: Deck;
}

export interface Move {
  readonly action: string;
  readonly coins?: number;
  /** Of the cards to exchange, from 1. */
  readonly positions?: readonly number[];
}

/** A move as the table is told of it, with the cards that an exchange has brought. */
export interface Made {
  readonly action: string;
  readonly drawn: readonly Card[];
}

/** Suits from the lowest, where equal ranks must be told apart: clubs, diamonds, hearts, spades. */
const SUIT_ORDER = [2, 3, 4, 1];
/** With a fixed limit: chips that a bet adds in each round. */
const FIXED_STEPS = [4, 4, 8, 8, 8];

/** One hand of any kind of poker, from the deal to the payout. It knows nothing of tables, time or messages. */
export class Hand {
  state: 'shop' | 'replace' | 'finish' = 'shop';
  round = 0;
  readonly board: Card[] = [];
  /** In the order of play; the dealer is the last. */
  readonly players: readonly Player[];
  /** Who is to act. With nobody, `advance` is due. */
  turn: Player | null = null;
  betting!: Betting;
  /** The lowest open card has not paid its forced bet yet. */
  private m_isOpening = false;

  constructor(readonly deal: Deal) {
    const seats = [...deal.balances].sort(([one], [other]) => one - other);
    const ordered = [...seats.filter(([seat]) => seat > deal.dealer), ...seats.filter(([seat]) => seat <= deal.dealer)];
    this.players = ordered.map(([seat, balance]) => ({
      seat,
      balance,
      stat: 'game',
      allbet: 0,
      bet: 0,
      win: 0,
      cards: [],
    }));
    if (deal.variant.hasAnte) for (const player of this.players) pay(player, deal.chip);
    this.beginRound();
  }

  get inPlay(): Player[] {
    return this.players.filter(({ stat }) => stat !== 'fold');
  }

  get pot(): number {
    return sum(this.players.map(({ allbet }) => allbet));
  }

  /** The pot without the bets that still lie before the players. */
  get bank(): number {
    return this.pot - sum(this.players.map(({ bet }) => bet));
  }

  /** The hand is over, and the cards decided it. */
  get isShown(): boolean {
    return this.state === 'finish' && this.inPlay.length > 1;
  }

  /** A player's cards as the others see them. */
  seen({ cards }: Player): Card[] {
    return cards.map((card, position) => (this.deal.variant.open.includes(position) ? card : 0));
  }

  best({ cards }: Player): Best {
    return bestHand(cards, this.board, this.deal.variant.ownCount);
  }

  /** Of the player who is to act. */
  get choices(): Choices {
    if (!this.turn) return { actions: [], call: 0, amounts: [] };
    if (this.state === 'replace') return { actions: ['replace_card', 'noreplace_card'], call: 0, amounts: [] };
    if (this.m_isOpening) return { actions: ['call'], call: this.betting.price, amounts: [] };
    return this.betting.choices(this.turn, this.pot);
  }

  /** The move of a player whose time is up. */
  get idleMove(): Move {
    const { actions } = this.choices;
    return { action: ['check', 'noreplace_card', 'fold'].find((action) => actions.includes(action)) ?? 'call' };
  }

  /** Throws a `Refusal` for a move that was not offered. */
  play(player: Player, move: Move): Made {
    if (player !== this.turn || !this.choices.actions.includes(move.action)) throw refuse(move.action);
    const drawn = move.action === 'replace_card' ? this.exchange(player, move.positions ?? []) : [];
    const action = this.state === 'shop' ? this.bet(player, move) : move.action;
    this.passTurn(player);
    return { action, drawn };
  }

  /** A player gives the hand up, in turn or not. What was put in stays. */
  drop(player: Player): void {
    player.stat = 'fold';
    if (this.m_isOpening) this.findOpener();
    else if (player === this.turn) this.passTurn(player);
    else if (this.state === 'shop' && this.turn && !this.betting.mustAct(this.turn)) this.passTurn(this.turn);
    if (this.inPlay.length < 2) this.turn = null;
  }

  /** Nobody is to act: the exchange follows, the next round, or the payout. */
  advance(): void {
    const { own, hasExchange } = this.deal.variant;
    this.returnUnmatched();
    for (const player of this.players) player.bet = 0;
    if (this.inPlay.length < 2) this.finish();
    else if (hasExchange && this.round === 1 && this.state === 'shop') this.beginExchange();
    else if (this.round < own.length && this.players.filter(({ stat }) => stat === 'game').length > 1)
      this.beginRound();
    else this.finish();
  }

  private beginRound(): void {
    const { variant, chip, bigBlind } = this.deal;
    const step = variant.limit === 'fixed' ? FIXED_STEPS[this.round] * chip : bigBlind;
    for (const player of this.players) player.bet = 0;
    this.dealCards(this.round++);
    this.state = 'shop';
    this.betting = new Betting(this.players, { limit: variant.limit, bigBlind, step });
    if (this.round > 1) this.findTurn(variant.hasAnte ? this.players.indexOf(this.bestOpenHand()) : 0);
    else if (variant.hasAnte) this.findOpener();
    else this.postBlinds();
  }

  private dealCards(round: number): void {
    const { variant, deck } = this.deal;
    for (const player of this.inPlay) player.cards.push(...deck.take(player.seat, variant.own[round]));
    this.board.push(...deck.take('board', variant.board[round] ?? 0));
  }

  /** Of two players the dealer pays the small blind. */
  private postBlinds(): void {
    const { bigBlind } = this.deal;
    const [small, big] = this.players.length === 2 ? [1, 0] : [0, 1];
    pay(this.players[small], bigBlind / 2);
    pay(this.players[big], bigBlind);
    this.betting.open(bigBlind);
    this.findTurn(big + 1);
  }

  private findOpener(): void {
    const height = ({ cards: [, , card] }: Player): number => rankOf(card) * 4 + SUIT_ORDER.indexOf(suitOf(card));
    const able = this.players.filter(({ stat }) => stat === 'game').sort((one, other) => height(one) - height(other));
    this.m_isOpening = able.length > 1;
    this.turn = this.m_isOpening ? able[0] : null;
    this.betting.open(this.deal.bigBlind);
  }

  private bestOpenHand(): Player {
    const value = (player: Player): number => handValue(this.seen(player).filter((card) => card > 0));
    return this.inPlay.reduce((best, next) => (value(next) > value(best) ? next : best));
  }

  private beginExchange(): void {
    this.state = 'replace';
    this.turn = this.inPlay[0];
  }

  private passTurn(from: Player): void {
    const next = this.players.indexOf(from) + 1;
    if (this.inPlay.length < 2) this.turn = null;
    else if (this.state === 'shop') this.findTurn(next);
    else this.turn = this.players.slice(next).find(({ stat }) => stat !== 'fold') ?? null;
  }

  private findTurn(first: number): void {
    const round = [...this.players.slice(first), ...this.players.slice(0, first)];
    this.turn = round.find((player) => this.betting.mustAct(player)) ?? null;
  }

  /** Gives the name under which the move is reported. */
  private bet(player: Player, { action, coins = 0 }: Move): string {
    const { call, amounts } = this.choices;
    if ((action === 'bet' || action === 'raise') && !amounts.includes(coins)) throw refuse(`${action} of ${coins}`);
    if (this.m_isOpening) {
      this.m_isOpening = false;
      pay(player, call);
      return action;
    }
    if (action === 'fold') player.stat = 'fold';
    else this.betting.put(player, { check: 0, call, all_in: player.balance }[action] ?? coins);
    return player.stat === 'allin' ? 'all_in' : action;
  }

  private exchange(player: Player, positions: readonly number[]): Card[] {
    const kept = player.cards.filter((_card, index) => !positions.includes(index + 1));
    const count = player.cards.length - kept.length;
    if (count === 0 || count !== positions.length) throw refuse(`an exchange of ${positions}`);
    const drawn = this.deal.deck.take(player.seat, count);
    player.cards = [...kept, ...drawn];
    return drawn;
  }

  private returnUnmatched(): void {
    const back = unmatched(this.players.map(({ allbet, stat }) => ({ allbet, value: stat === 'fold' ? null : 0 })));
    this.players.forEach((player, index) => {
      player.allbet -= back[index];
      player.balance += back[index];
    });
  }

  private finish(): void {
    this.state = 'finish';
    if (this.isShown) for (let round = this.round; round < this.deal.variant.own.length; round++) this.dealCards(round);
    const value = (player: Player): number | null => (player.stat === 'fold' ? null : this.best(player).value);
    const stakes = this.players.map((player) => ({ allbet: player.allbet, value: value(player) }));
    const wins = shareOut(stakes, this.deal.chip);
    this.players.forEach((player, index) => {
      player.win = wins[index];
      player.balance += player.win;
    });
  }
}

const refuse = (move: string): Refusal => new Refusal(codes.wrongMove, `${move} is not offered`);
