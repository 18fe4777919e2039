import type { PriceData } from './PriceData';

/** What the player wants to pay money for. */
export interface TPurchase {
  readonly offer: PriceData;
  /** `TYPE_PAY_TARIF_…` of `CTUserInfo`. */
  readonly type: string;
  /** Ids of who gets it and who pays. */
  readonly payee: string;
  readonly payer: string;
  /** The payee's nick when that is another player, else empty. */
  readonly nick: string;
}

/**
 * The way money is paid on one platform; a cash window owns one. It only starts a payment: the club credits it, and the
 * user's model announces that.
 */
export interface IPayChannel {
  /** Takes the place of a payment that was begun before. */
  pay(purchase: TPurchase): void;
  /** For a store whose catalogue comes before the prices. After a failure it may still call again, with success. */
  prepare?(onEnd: (isReady: boolean) => void): void;
  /** The offers of the price file have been read: a store puts in what it knows better. */
  adjust?(offers: readonly PriceData[]): void;
  /** These offers are on show, in the order of the file. */
  announce?(offers: readonly PriceData[]): void;
  destroy?(): void;
}
