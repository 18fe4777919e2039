import { changeCoins } from '../members/changes';
import type { Member } from '../members/Member';

/** A taken seat. */
export class Seat {
  /** The player's client shows the table. */
  isReady: boolean;
  /** New games refused one after another. */
  refusals = 0;
  /** Coins that lie at the seat. The table pays them back when the seat is given up. */
  coins = 0;
  /** Stops the wait for a player whose connection is lost. */
  stopWaiting: () => void = () => undefined;

  constructor(readonly member: Member) {
    this.isReady = member.isRobot;
  }

  /** Brings coins from the account to the seat; false, and nothing changes, when the account has too few. */
  buy(coins: number): boolean {
    if (this.member.coins < coins) return false;
    this.coins += coins;
    if (coins > 0) changeCoins(this.member, this.member.coins - coins);
    return true;
  }

  payBack(coins = this.coins): void {
    this.coins -= coins;
    if (coins > 0) changeCoins(this.member, this.member.coins + coins);
  }
}
