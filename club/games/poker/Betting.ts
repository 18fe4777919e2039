import type { Card } from '../cards';
import type { Variant } from './variants';

/** One who was dealt in. Amounts are coins. */
export interface Player {
  readonly seat: number;
  stat: 'game' | 'allin' | 'fold';
  balance: number;
  /** Put in during the whole hand, and during this round. */
  allbet: number;
  bet: number;
  win: number;
  cards: Card[];
}

/** What a player may do. `amounts` are those of a bet or raise, each with the call in it. */
export interface Choices {
  readonly actions: readonly string[];
  readonly call: number;
  readonly amounts: readonly number[];
}

export interface Limits {
  readonly limit: Variant['limit'];
  readonly bigBlind: number;
  /** What a bet adds at least; with a fixed limit, exactly. */
  readonly step: number;
}

const MAX_FIXED_BETS = 4;
const MAX_STEPS = 100;

export function pay(player: Player, coins: number): void {
  const paid = Math.min(coins, player.balance);
  player.balance -= paid;
  player.bet += paid;
  player.allbet += paid;
  if (player.balance === 0) player.stat = 'allin';
}

/** One round of betting: what it costs to stay, who must still act, and what each may do. */
export class Betting {
  /** The highest bet, or the big blind that a short stack could not pay. */
  price = 0;
  /** Full bets and raises so far. */
  raises = 0;
  private m_lastRaise: number;
  /** Who has acted since the last full raise. */
  private readonly m_acted = new Set<Player>();

  constructor(
    private readonly m_players: readonly Player[],
    private readonly m_limits: Limits,
  ) {
    this.m_lastRaise = m_limits.step;
  }

  /** A forced bet sets the price. Whoever pays it still has a turn. */
  open(price: number): void {
    this.price = this.m_lastRaise = price;
  }

  mustAct(player: Player): boolean {
    if (player.stat !== 'game') return false;
    if (!this.hasRival(player)) return this.m_players.some(({ stat, bet }) => stat === 'allin' && bet > player.bet);
    return player.bet < this.price || !this.m_acted.has(player);
  }

  choices(player: Player, pot: number): Choices {
    const { limit, bigBlind } = this.m_limits;
    const { balance } = player;
    const call = this.price - player.bet;
    const isCapped = limit === 'fixed' && this.raises >= MAX_FIXED_BETS;
    const mayRaise = !this.m_acted.has(player) && this.hasRival(player) && !isCapped;
    const lowest = call + this.m_lastRaise;
    const highest = Math.min(balance, { none: balance, pot: Math.max(lowest, 2 * call + pot), fixed: lowest }[limit]);
    const amounts = mayRaise && balance >= lowest ? ladder(lowest, highest, bigBlind) : [];
    const actions = [call > 0 ? 'fold' : 'check'];
    if (call > 0 && balance > call) actions.push('call');
    if (amounts.length > 0) actions.push(this.price > 0 ? 'raise' : 'bet');
    if (balance <= call || (mayRaise && balance <= highest)) actions.push('all_in');
    return { actions, call, amounts };
  }

  /** A check puts in nothing. Less than a full raise counts for the price, and gives nobody a new right to raise. */
  put(player: Player, coins: number): void {
    pay(player, coins);
    const added = player.bet - this.price;
    if (added >= this.m_lastRaise) {
      this.m_lastRaise = this.m_limits.limit === 'fixed' ? this.m_limits.step : added;
      this.m_acted.clear();
      this.raises++;
    }
    this.price = Math.max(this.price, player.bet);
    this.m_acted.add(player);
  }

  private hasRival(player: Player): boolean {
    return this.m_players.some((other) => other !== player && other.stat === 'game');
  }
}

function ladder(lowest: number, highest: number, bigBlind: number): number[] {
  let step = bigBlind;
  while (highest - lowest > step * MAX_STEPS) step *= 2;
  const steps = Array.from({ length: Math.ceil((highest - lowest) / step) }, (_none, count) => lowest + count * step);
  return [...steps, highest];
}
