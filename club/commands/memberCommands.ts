import {
  changeCoins,
  changeRating,
  changeStatus,
  changeTicket,
  giveAward,
  giveThing,
  receivePayment,
  thankForPayment,
} from '../members/changes';
import type { Tariff } from '../members/Payment';
import { nowInSeconds } from '../members/Refill';
import { findPerson } from '../platforms/people';
import { enrol } from '../platforms/socialSignIn';
import { el } from '../wire/XmlNode';
import { type Command, findMember, readChoice, readNumber } from './Command';

const TARIFFS: readonly Tariff[] = ['f', 'w', 'g'];

/** What happens to members from outside: money, presents, tickets. */
export const memberCommands: Command[] = [
  {
    usage: 'members',
    run: (club) =>
      [...club.members.all].map(({ uid, nick, status, coins, isOnline }) => ({ uid, nick, status, coins, isOnline })),
  },
  {
    usage: 'enrol vk|ml|ok|fb anna|boris|kate|nobody',
    run: (club, network, who) => enrol(club, readChoice(network, ['vk', 'ml', 'ok', 'fb']), findPerson(who)),
  },
  { usage: 'balance WHO COINS', run: (club, who, coins) => changeCoins(findMember(club, who), readNumber(coins)) },
  {
    usage: 'rating WHO GAME_NUMBER RATING',
    run: (club, who, game, rating) => changeRating(findMember(club, who), readNumber(game), readNumber(rating)),
  },
  {
    usage: 'status WHO ordinary|club|vip|blocked',
    run: (club, who, status) =>
      changeStatus(findMember(club, who), readChoice(status, ['ordinary', 'club', 'vip', 'blocked'])),
  },
  {
    usage: 'limit WHO [on|off]',
    run: (club, who, state = 'on') => {
      findMember(club, who).isLimited = readChoice(state, ['on', 'off']) === 'on';
      return 'holds from the next sign-in';
    },
  },
  {
    usage: 'gift WHO THING_NUMBER [FROM] [WORDS]',
    run: (club, who, thing, from, ...words) => {
      const giver = from ? findMember(club, from) : null;
      giveThing(club, findMember(club, who), readNumber(thing), giver, words.join(' '));
    },
  },
  {
    usage: 'award WHO GAME_NAME PLACE COINS',
    run: (club, who, game, place, coins) =>
      giveAward(club, findMember(club, who), game ?? '', readNumber(place), readNumber(coins)),
  },
  {
    usage: 'pay WHO f|w|g COINS_OR_DAYS [PRICE]',
    run: (club, who, tariff, amount, price) =>
      receivePayment(findMember(club, who), readChoice(tariff, TARIFFS), readNumber(amount), readNumber(price, 9900)),
  },
  {
    usage: 'payfor WHO OTHER f|w|g COINS_OR_DAYS [PRICE]',
    run: (club, who, other, tariff, amount, price) => {
      const receiver = findMember(club, other);
      const kind = readChoice(tariff, TARIFFS);
      receivePayment(receiver, kind, readNumber(amount), readNumber(price, 9900));
      thankForPayment(findMember(club, who), receiver.nick, kind, readNumber(amount), readNumber(price, 9900));
    },
  },
  {
    usage: 'offer WHO f|w|g COINS_OR_DAYS [PRICE] [SECONDS_AGO]',
    run: (club, who, tariff, amount, price, ago) => {
      const date = new Date(Date.now() - readNumber(ago, 0) * 1000);
      const offer = { date, currency: 'RUB', price: readNumber(price, 4900), amount: readNumber(amount) };
      findMember(club, who).offers.set(readChoice(tariff, TARIFFS), offer);
    },
  },
  {
    usage: 'refill WHO TYPE SECONDS_LEFT PERIOD COINS',
    run: (club, who, type, left, period, cash) => {
      const refill = { time: nowInSeconds() + readNumber(left), period: readNumber(period), cash: readNumber(cash) };
      findMember(club, who).refills.set(readNumber(type), refill);
    },
  },
  { usage: 'ticket WHO ID', run: (club, who, id) => changeTicket(findMember(club, who), readNumber(id), true) },
  { usage: 'unticket WHO ID', run: (club, who, id) => changeTicket(findMember(club, who), readNumber(id), false) },
  {
    usage: 'tote WHO TOURNAMENT BET WIN ALL',
    run: (club, who, tur, bet, win, all) => {
      const tote = { tur: readNumber(tur), bet: readNumber(bet), win: readNumber(win), all: readNumber(all) };
      findMember(club, who).session?.push('/turnirs/rtote', el('tote', tote));
    },
  },
];
