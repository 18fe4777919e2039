import type { Club } from '../Club';
import type { PaidStatus } from '../cash/prices';
import { writeBalance } from '../services/banker';
import { encodeText } from '../wire/playerText';
import { el } from '../wire/XmlNode';
import { writeDay } from './dates';
import { type Item, itemAttributes } from './Item';
import type { Member, Status } from './Member';
import type { Tariff } from './Payment';

/** The cup among the things: an award, never for sale. */
const CUP = 21;
/** Seconds. */
const MONTH = 30 * 24 * 3600;

// What happens to a member, told to the client that shows it.

/** Decides when the client is told. */
export type Tell = (tell: () => void) => void;

const atOnce: Tell = (tell) => tell();

export function changeCoins(member: Member, coins: number, when = atOnce): void {
  member.coins = coins;
  when(() => member.session?.push('/bankerfun/balance_update', writeBalance(member.session)));
}

export function changeRating(member: Member, game: number, rating: number, when = atOnce): void {
  const change = rating - (member.ratings.get(game) ?? 0);
  const day = writeDay(new Date());
  if (member.gains.day !== day) member.gains = { day, byGame: new Map() };
  member.gains.byGame.set(game, changeOfTheDay(member, game) + change);
  member.rating += change;
  member.ratings.set(game, rating);
  const attributes = { user: member.uid, urfun: member.rating, urreal: 0, gid: game, grfun: rating, grreal: 0 };
  when(() => member.session?.push('/user/rating_upd', el('rating', attributes)));
}

/** What the rating has gained today, in one game or in all. */
export function changeOfTheDay({ gains }: Member, game?: number): number {
  const counted = [...gains.byGame].filter(([number]) => game === undefined || number === game);
  return gains.day === writeDay(new Date()) ? counted.reduce((sum, [, change]) => sum + change, 0) : 0;
}

/** Gives a thing; who is away finds it at the next visit. */
export function giveThing(
  club: Club,
  member: Member,
  thing: number,
  from: Member | null,
  info: string,
  seconds = MONTH,
): Item {
  const since = new Date();
  const till = new Date(since.getTime() + seconds * 1000);
  const item = { id: club.nextItem(), thing, from, since, till, info };
  member.items.unshift(item);
  if (member.session) {
    const attributes = { item_id: item.id, id: thing, thing, ...itemAttributes(item, member) };
    member.session.push('/lobby/checkthing', el('thing', attributes));
  } else if (from) {
    member.news.push({ type: 2, param: ['thing', from.uid, member.uid, thing, item.id].join(':') });
  }
  return item;
}

/** The cup, with what it was won for. */
export function giveCup(club: Club, member: Member, info: string): Item {
  return giveThing(club, member, CUP, null, info);
}

/** A thing and coins for a place in the top of the day. */
export function giveAward(club: Club, member: Member, game: string, place: number, coins: number): void {
  const info = ['top_day', writeDay(new Date()), game, place, coins].join(':');
  const item = giveCup(club, member, info);
  if (!member.session) member.news.push({ type: 3, param: ['top_day', item.id, game, place, coins].join(':') });
  changeCoins(member, member.coins + coins);
}

/** A payment has come in: coins, or days of club or VIP status. */
export function receivePayment(member: Member, tariff: Tariff, amount: number, price: number): void {
  member.payments.set(tariff, { date: new Date(), currency: 'RUB', price, amount });
  member.isLimited = false;
  if (tariff === 'f') {
    changeCoins(member, member.coins + amount);
    member.session?.push('/bankerfun/checkdeposit', el('info', { action: 5, system: 1, limit: 1 }));
  } else {
    addStatusDays(member, tariff === 'w' ? 'club' : 'vip', amount);
    changeStatus(member, member.status, tariff);
  }
}

/** Prolongs the status that the member has, or begins a higher one: VIP also takes days of "Club". */
export function addStatusDays(member: Member, status: PaidStatus, days: number): void {
  const isLonger = member.statusDays > 0 && (member.status === status || member.status === 'vip');
  if (!isLonger) member.statusPaid = new Date();
  member.statusDays = isLonger ? member.statusDays + days : days;
  if (member.status !== 'vip') member.status = status;
}

export function changeStatus(member: Member, status: Status, tariff: Tariff | '' = ''): void {
  member.status = status;
  const limit = member.isLimited ? 0 : 1;
  member.session?.push('/lobby/status', el('status', { type: tariff, id: status, system: 1, limit }));
}

/** Tells a member that somebody's payment for another player has arrived. */
export function thankForPayment(member: Member, other: string, tariff: Tariff, amount: number, price: number): void {
  const attributes = { cur: 'RUB', loc: price, pay: amount, payto: encodeText(other), type: tariff };
  member.session?.push('/lobby/info_pay', el('info_pay', attributes));
}

export function changeTicket(member: Member, id: number, isAdded: boolean): void {
  if (isAdded) member.tickets.push(id);
  else member.tickets.splice(member.tickets.indexOf(id) >>> 0, 1);
  member.session?.push(isAdded ? '/lobby/addbilet' : '/lobby/delbilet', el('bilet', { id }));
}
