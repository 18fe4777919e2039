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
    does: 'lists everybody with coins and status',
    run: (club) =>
      [...club.members.all].map(({ uid, nick, status, coins, isOnline }) => ({ uid, nick, status, coins, isOnline })),
  },
  {
    usage: 'enrol vk|ml|ok|fb anna|boris|kate|nobody',
    does: 'makes this person of a network a member',
    run: (club, network, who) => enrol(club, readChoice(network, ['vk', 'ml', 'ok', 'fb']), findPerson(who)),
  },
  {
    usage: 'balance WHO COINS',
    does: 'sets the coins',
    run: (club, who, coins) => changeCoins(findMember(club, who), readNumber(coins)),
  },
  {
    usage: 'rating WHO GAME_NUMBER RATING',
    does: 'sets the rating in one game',
    run: (club, who, game, rating) => changeRating(findMember(club, who), readNumber(game), readNumber(rating)),
  },
  {
    usage: 'status WHO ordinary|club|vip|blocked',
    does: 'gives another status',
    run: (club, who, status) => {
      const member = findMember(club, who);
      changeStatus(member, readChoice(status, ['ordinary', 'club', 'vip', 'blocked']));
      member.statusDays = 0;
    },
  },
  {
    usage: 'limit WHO [on|off]',
    does: 'leaves only the cash desk open until a payment',
    run: (club, who, state = 'on') => {
      findMember(club, who).isLimited = readChoice(state, ['on', 'off']) === 'on';
      return 'holds from the next sign-in';
    },
  },
  {
    usage: 'gift WHO THING_NUMBER [FROM] [WORDS]',
    does: 'gives a thing, from somebody or from the club',
    run: (club, who, thing, from, ...words) => {
      const giver = from ? findMember(club, from) : null;
      giveThing(club, findMember(club, who), readNumber(thing), giver, words.join(' '));
    },
  },
  {
    usage: 'award WHO GAME_NAME PLACE COINS',
    does: 'gives the prize for a place in the top of the day',
    run: (club, who, game, place, coins) =>
      giveAward(club, findMember(club, who), game ?? '', readNumber(place), readNumber(coins)),
  },
  {
    usage: 'pay WHO f|w|g COINS_OR_DAYS [PRICE]',
    does: 'lets a payment come in: f coins, w club days, g VIP days',
    run: (club, who, tariff, amount, price) =>
      receivePayment(findMember(club, who), readChoice(tariff, TARIFFS), readNumber(amount), readNumber(price, 9900)),
  },
  {
    usage: 'payfor WHO OTHER f|w|g COINS_OR_DAYS [PRICE]',
    does: 'the same, with WHO paying for OTHER',
    run: (club, who, other, tariff, amount, price) => {
      const receiver = findMember(club, other);
      const kind = readChoice(tariff, TARIFFS);
      receivePayment(receiver, kind, readNumber(amount), readNumber(price, 9900));
      thankForPayment(findMember(club, who), receiver.nick, kind, readNumber(amount), readNumber(price, 9900));
    },
  },
  {
    usage: 'offer WHO f|w|g COINS_OR_DAYS [PRICE] [SECONDS_AGO]',
    does: 'gives the account an offer, which no screen shows',
    run: (club, who, tariff, amount, price, ago) => {
      const date = new Date(Date.now() - readNumber(ago, 0) * 1000);
      const offer = { date, currency: 'RUB', price: readNumber(price, 4900), amount: readNumber(amount) };
      findMember(club, who).offers.set(readChoice(tariff, TARIFFS), offer);
    },
  },
  {
    usage: 'refill WHO TYPE SECONDS_LEFT PERIOD COINS',
    does: 'sets when free coins are due, and how many',
    run: (club, who, type, left, period, cash) => {
      const refill = { time: nowInSeconds() + readNumber(left), period: readNumber(period), cash: readNumber(cash) };
      findMember(club, who).refills.set(readNumber(type), refill);
    },
  },
  {
    usage: 'ticket WHO ID',
    does: 'gives a ticket for tournaments',
    run: (club, who, id) => changeTicket(findMember(club, who), readNumber(id), true),
  },
  {
    usage: 'unticket WHO ID',
    does: 'takes it away',
    run: (club, who, id) => changeTicket(findMember(club, who), readNumber(id), false),
  },
  {
    usage: 'tote WHO TOURNAMENT BET WIN ALL',
    does: 'tells what a bet on a tournament has won',
    run: (club, who, tur, bet, win, all) => {
      const tote = { tur: readNumber(tur), bet: readNumber(bet), win: readNumber(win), all: readNumber(all) };
      findMember(club, who).session?.push('/turnirs/rtote', el('tote', tote));
    },
  },
];
