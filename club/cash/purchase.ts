import type { Club } from '../Club';
import { changeCoins, receivePayment, thankForPayment } from '../members/changes';
import type { Member } from '../members/Member';
import { MIN_BALANCE } from '../members/profile';
import { FREE_COINS } from '../members/Refill';
import { type Price, pricesInMoney } from './prices';

/** Something that is paid with money, wherever that happens. */
export interface Purchase {
  readonly payee: Member;
  readonly offer: Price;
  readonly payer: Member;
}

/** By the ids of the three; null when one of them is unknown. */
export function findPurchase({ members }: Club, to: unknown, price: unknown, from: unknown): Purchase | null {
  const [payee, payer] = [to, from].map((uid) => members.byUid(Number(uid)));
  const offer = pricesInMoney.find(({ id }) => id === Number(price));
  return payee && payer && offer ? { payee, offer, payer } : null;
}

export function creditPurchase(club: Club, { payee, offer, payer }: Purchase): void {
  const tariff = offer.status ? ({ club: 'w', vip: 'g' } as const)[offer.status] : 'f';
  club.log(`${payer.nick} pays price ${offer.id} for ${payee.nick}`);
  if (offer.status && payee.coins < MIN_BALANCE) changeCoins(payee, payee.coins + FREE_COINS[offer.status]);
  receivePayment(payee, tariff, offer.amount, offer.price * 100);
  if (payer !== payee) thankForPayment(payer, payee.nick, tariff, offer.amount, offer.price * 100);
}
