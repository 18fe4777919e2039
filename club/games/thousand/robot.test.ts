/*
 * Measures the robot by whole games and pins down single choices. In the games seat 0 is the robot
 * and the two others move at random; deals are played and settled until a seat reaches `GOAL`. The
 * single cases put a hand in seat 1, which is on turn after the opening bid of seat 0, and
 * override only the fields that matter.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { readCards } from '../cards';
import { readPosition } from './position';
import { chooseMove } from './robot';
import { begin, betsOf, handOf, type Move, mayWriteOff, play, playableCards, STEP, type Thousand } from './rules';
import { fresh, GOAL, isOnBarrel, type Standing, settle } from './score';

function open(standings: readonly Standing[], count: number, random: Random, position = ''): Thousand {
  // The dealer moves on by one seat each deal: 2, 0, 1 and so on. The first three deals are golden
  // unless a position is given.
  const dealer = (count + 2) % 3;
  const { deal } = readPosition(position, { dealer, golden: 0, standings }, random);
  return begin(deal, { dealer, isGolden: !position && count < 3, barrels: standings.map(isOnBarrel) });
}

/** Says yes or no with the same chance, and plays any card. */
function randomMove(game: Thousand, random: Random): Move {
  const { phase } = game;
  if (phase === 'play') return { phase, card: random.pick(playableCards(game)) };
  if (phase === 'talon') return { phase, cards: random.shuffle(handOf(game)).slice(0, 2) };
  if (phase === 'redeal') return { phase, isWanted: random.below(2) > 0 };
  const { min, max } = betsOf(game);
  // On the barrel a deal cannot be written off, so a bet of 0 would be refused here.
  const mustBet = phase === 'setbet' && !mayWriteOff(game);
  const isBet = min <= max && (mustBet || random.below(2) > 0);
  // With bets from 105 to 120 `below` gets 4, which gives 105, 110, 115 or 120.
  return { phase, bet: isBet ? min + STEP * random.below((max - min) / STEP + 1) : 0 };
}

function findWinner(random: Random): number {
  let standings: readonly Standing[] = [fresh, fresh, fresh];
  for (let count = 0; standings.every(({ score }) => score < GOAL) && count < 300; count++) {
    let game: Thousand | null = open(standings, count, random);
    // A refused move makes the game null, which ends the loop and throws below.
    while (game && !game.ending) game = play(game, game.turn, game.turn ? randomMove(game, random) : chooseMove(game));
    if (!game) throw new Error('a move was refused');
    standings = settle(standings, game);
  }
  // Gives -1 when 300 deals bring no winner, which does not count for the robot.
  return standings.findIndex(({ score }) => score === GOAL);
}

test('a robot wins at least 70 of 100 games against two that play at random', () => {
  const winners = Array.from({ length: 100 }, (_none, seed) => findWinner(new Random(seed)));
  expect(winners.filter((seat) => seat === 0).length).toBeGreaterThanOrEqual(70);
});

/**
 * The position text is there to keep the deal from being golden, so the phase is the bidding and
 * the least answer to 100 is 105.
 */
const holding = (hand: string, more: Partial<Thousand>): Thousand => ({
  ...open([fresh, fresh, fresh], 0, new Random(1), 'dealer: 3'),
  hands: [[], readCards(hand), []],
  ...more,
});

// Three aces are estimated at 30 + 90 = 120. Off the barrel 10 come off, and 110 covers 105; on it
// 15 are added, and 135 covers the least bet of 120. The last hand reaches 100 + 15 and passes.
test.each([
  ['As Ac Js Jc 9d 9h Jh', false, 0],
  ['As Ac Ad 9s Jc 9d 9h', false, 105],
  ['As Kh Qh 9s Jc 9d 9c', false, 105],
  ['As Ac Ad 9s Jc 9d 9h', true, 120],
  ['As Ac 10s 9s Jc 9d 9h', true, 0],
])('with %s (on the barrel: %s) a robot answers 100 with %i', (hand, isUp, bet) => {
  expect(chooseMove(holding(hand, { barrels: [false, isUp, false] }))).toEqual({ phase: 'torg', bet });
});

test('a robot passes on neither a marriage nor an ace with its ten', () => {
  const move = chooseMove(holding('Qs Ks Ac 10c 10d Kh', { phase: 'talon' }));
  // The order counts too, as the first card goes to the next seat.
  expect(move).toEqual({ phase: 'talon', cards: readCards('Kh 10d') });
});

// The fourth column is the number of tricks that the robot has taken: a king or queen can be
// declared only after one. In the fourth case ♠A is still out and a third seat has yet to play, so
// the ten is held back.
test.each([
  ['takes a trick before it declares', 'Qh Kh As 9c', '', 0, 'As'],
  ['declares its best marriage', 'Qs Ks Qh Kh As', '', 1, 'Qh'],
  ['takes with its dearest card as the last', 'As Ks 9s', 'Js Qs', 0, 'As'],
  ['risks no ten before the last', '10s 9s', 'Js', 0, '9s'],
  ['keeps a marriage together', 'Qs Ks 10c', 'Ah 9h', 0, '10c'],
])('a robot %s', (_name, hand, trick, tricks, want) => {
  const game = holding(hand, { phase: 'play', trick: readCards(trick), tricks: [0, tricks, 0] });
  expect(chooseMove(game)).toEqual({ phase: 'play', card: readCards(want)[0] });
});
