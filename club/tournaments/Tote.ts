import { changeCoins } from '../members/changes';
import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import { el, type XmlNode } from '../wire/XmlNode';

/** How long bets are taken, and the limits of one bet on one player. */
export const TOTE = { seconds: 45, least: 10, step: 10, most: 500 };

/** Coins, by the number of the player on whom they are bet. */
type Bets = Map<number, number>;

/** The bets on the winner of one tournament. */
export class Tote {
  private readonly m_bets = new Map<Member, Bets>();
  private readonly m_sums: Bets = new Map();

  get pool(): number {
    return sum(this.m_sums.values());
  }

  sumOn(uid: number): number {
    return this.m_sums.get(uid) ?? 0;
  }

  /** Takes the place of the member's former bet on this player. */
  bet(member: Member, uid: number, coins: number): void {
    const isAllowed = coins >= TOTE.least && coins <= TOTE.most && coins % TOTE.step === 0;
    if (!isAllowed) throw new Refusal(codes.notNow, `a bet of ${coins}`);
    this.change(member, uid, coins);
  }

  clear(member: Member, uid: number): void {
    this.change(member, uid, 0);
  }

  /** The member's own bets. */
  describe(member: Member | null): XmlNode {
    const bets = (member && this.m_bets.get(member)) ?? [];
    return el('tote', {}, ...[...bets].map(([uid, bet]) => el('pl', { uid, bet })));
  }

  /** Pays the pool out, and tells everybody who has bet. */
  settle(tur: number, winner: number): void {
    const all = this.pool;
    const shares = this.share(winner);
    for (const [member, bets] of this.m_bets) {
      const bet = sum(bets.values());
      const win = shares.size > 0 ? (shares.get(member) ?? 0) : bet;
      if (win > 0) changeCoins(member, member.coins + win);
      if (bet > 0) member.session?.push('/turnirs/rtote', el('tote', { tur, bet, win, all }));
    }
  }

  /** What the rounding leaves goes to the largest bet. */
  private share(winner: number): Map<Member, number> {
    const { pool } = this;
    const backers = [...this.m_bets]
      .map(([member, bets]) => ({ member, bet: bets.get(winner) ?? 0 }))
      .filter(({ bet }) => bet > 0)
      .sort((one, other) => other.bet - one.bet);
    const shares = backers.map(({ bet }) => Math.floor((pool * bet) / this.sumOn(winner)));
    const rest = pool - sum(shares);
    return new Map(backers.map(({ member }, index) => [member, shares[index] + (index === 0 ? rest : 0)]));
  }

  private change(member: Member, uid: number, coins: number): void {
    const bets: Bets = this.m_bets.get(member) ?? new Map();
    const more = coins - (bets.get(uid) ?? 0);
    if (more > member.coins) throw new Refusal(codes.notNow, 'too few coins for the bet');
    if (coins > 0) bets.set(uid, coins);
    else bets.delete(uid);
    this.m_bets.set(member, bets);
    this.m_sums.set(uid, this.sumOn(uid) + more);
    if (more !== 0) changeCoins(member, member.coins - more);
  }
}

function sum(numbers: Iterable<number>): number {
  return [...numbers].reduce((all, one) => all + one, 0);
}
