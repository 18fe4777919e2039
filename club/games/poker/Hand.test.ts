/*
 * Plays whole poker hands without a table or a clock and compares offers, turns, cards and payouts
 * with known results. A position text and a list of stacks become a deck and a hand; the hand is
 * then advanced until somebody must act, given a move, and advanced again until it finishes.
 * Splitting of pots, the cards a robot keeps and the reading of positions are also checked by
 * themselves. Random decks and moves come from fixed seeds, so a failure can be repeated.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { makeConditions } from '../../tables/Conditions';
import { readCards } from '../cards';
import { Deck } from './Deck';
import { Hand, type Move } from './Hand';
import { readPosition } from './position';
import { shareOut, unmatched } from './pots';
import { keptCards, think } from './robot';
import { sum, type Variant, variants } from './variants';
import { pokers_texas } from './wire';

const CONDITIONS = makeConditions(pokers_texas, { chpr: 10 });

/** Chips of 10; the first seat deals. */
function deal(variant: Variant, stacks: readonly number[], position = '', random = new Random(1)): Hand {
  const { stacked } = readPosition(position, { ...CONDITIONS, places: stacks.length }, variant);
  const deck = new Deck(random, stacked);
  // The index of a stack is its seat, from 0. Seat 0 deals and therefore comes last in
  // `hand.players`.
  return new Hand({ variant, balances: new Map(stacks.entries()), dealer: 0, chip: 10, bigBlind: 20, deck });
}

function settle(hand: Hand): void {
  // Without a turn, `advance` begins a round or an exchange, or pays out. After an all-in nobody
  // may be left to act for the rest of the hand, so this can run straight to the finish.
  while (!hand.turn && hand.state !== 'finish') hand.advance();
}

/** "call raise:60": the moves of whoever is to act. */
function play(hand: Hand, moves: string): Hand {
  settle(hand);
  // Empty pieces are dropped, so an empty text means no moves and a trailing space does no harm.
  for (const [action, coins] of moves.split(' ').flatMap((move) => (move ? [move.split(':')] : []))) {
    if (!hand.turn) throw new Error(`nobody can ${action}`);
    // A move without a colon has NaN for coins. The hand looks at coins only for a bet or a raise,
    // and there NaN is in no list of amounts.
    hand.play(hand.turn, { action, coins: Number(coins) });
    settle(hand);
  }
  return hand;
}

const FOUR = [1000, 1000, 1000, 1000];
/**
 * The third card of each seat lies open. The fours are lowest, and clubs rank below diamonds, so
 * the third seat must open.
 */
const STUD = 'hands: As Ks 9h / 2s 3s 4d / Ah Kh 4c / 7s 7h Qd';
const bySeat = (hand: Hand) => [...hand.players].sort((one, other) => one.seat - other.seat);

// Seats count from 1 here, and amounts are coins to add, not totals. In omaha the first to act
// faces a pot of 30 and a call of 20, so the highest raise is 20 + (30 + 20) = 70. After an all-in
// that raises by only 30, the first raiser may just fold or call.
test.each([
  ['texas', FOUR, '', 4, 'fold,call,raise,all_in', 20, [40, 60, 1000]],
  ['texas', FOUR, 'fold fold', 2, 'fold,call,raise,all_in', 10, [30, 50, 990]],
  ['texas', FOUR, 'fold fold call', 3, 'check,raise,all_in', 0, [20, 40, 980]],
  ['texas', FOUR, 'raise:60', 1, 'fold,call,raise,all_in', 60, [100, 120, 1000]],
  ['texas', [1000, 1000, 90, 1000], 'raise:60 call fold', 3, 'fold,call,all_in', 40, []],
  ['texas', [1000, 1000, 90, 1000], 'raise:60 call fold all_in', 4, 'fold,call', 30, []],
  ['texas', [1000, 1000], '', 1, 'fold,call,raise,all_in', 10, [30, 50, 990]],
  ['texas', [1000, 1000], 'call check', 2, 'check,bet,all_in', 0, [20, 40, 980]],
  ['texas', [1000, 150], 'all_in', 2, 'fold,all_in', 980, []],
  ['texas', [9000, 9000], '', 1, 'fold,call,raise,all_in', 10, [30, 190, 8990]],
  ['omaha', FOUR, '', 4, 'fold,call,raise', 20, [40, 60, 70]],
  ['omaha', FOUR, 'raise:70', 1, 'fold,call,raise', 70, [120, 140, 240]],
  ['stud', FOUR, '', 3, 'call', 20, []],
  ['stud', FOUR, 'call', 4, 'fold,call,raise', 20, [40]],
  ['stud', FOUR, 'call raise:40', 1, 'fold,call,raise', 40, [80]],
  ['stud', FOUR, 'call call call call', 3, 'check,raise', 0, [20]],
  ['stud', FOUR, 'call raise:40 raise:80 raise:120 raise:140', 4, 'fold,call', 120, []],
] as const)('%s with %j after %j: seat %i may %s', (name, stacks, moves, seat, actions, call, amounts) => {
  const hand = play(deal(variants[name], stacks, name === 'stud' ? STUD : ''), moves);
  const offer = hand.choices;
  // The first two amounts and the last one stand for the whole list; shorter lists stay as they
  // are.
  const ends = offer.amounts.filter((_coins, index) => index < 2 || index === offer.amounts.length - 1);
  expect([hand.turn?.seat, offer.actions.join(), offer.call, ends]).toEqual([seat - 1, actions, call, amounts]);
});

test('in stud the best open cards begin the later rounds, and the last card lies face down', () => {
  const hand = play(
    deal(variants.stud, [1000, 1000], 'hands: As Ah 9h 9d 2c 3c 4c / Ks Kh Ad Qd 2d 3d 5c'),
    'call call check',
  );
  expect([hand.round, hand.turn?.seat, hand.choices.amounts]).toEqual([2, 0, [40]]);
  // Six checks by two players end rounds 2, 3 and 4.
  play(hand, 'check '.repeat(6));
  expect([hand.round, hand.choices.amounts]).toEqual([5, [80]]);
  expect(hand.seen(bySeat(hand)[0])).toEqual([0, 0, ...readCards('9h 9d 2c 3c'), 0]);
});

test.each<[string, Move]>([
  ['a move that is not offered', { action: 'check' }],
  ['an amount that is not in the list', { action: 'raise', coins: 50 }],
])('%s is refused', (_name, move) => {
  const hand = deal(variants.texas, FOUR);
  expect(() => hand.turn && hand.play(hand.turn, move)).toThrow('not offered');
  // Only the blinds, 10 and 20, are in the pot: a refusal comes before anything is paid.
  expect(hand.pot).toBe(30);
});

test('in draw poker seats that are all in exchange too, kept cards first, and no betting follows', () => {
  const hand = play(deal(variants.draw, [500, 100], 'hands: / 2s Ah 3d Ad 9c Ac As'), 'all_in all_in');
  // The dealer, seat 0, is last in the order of play, so seat 1 comes first.
  const [second, first] = hand.players;
  // No card, the same card twice, and a card beyond the fifth. A refusal keeps the turn, so the
  // valid exchange below still works.
  for (const positions of [[], [1, 1], [6]])
    expect(() => hand.play(second, { action: 'replace_card', positions })).toThrow();
  expect(hand.play(second, { action: 'replace_card', positions: [1, 3] }).drawn).toEqual(readCards('Ac As'));
  play(hand, 'noreplace_card');
  expect([hand.state, second.cards]).toEqual(['finish', readCards('Ah Ad 9c Ac As')]);
  // Of the 500 chips 400 were unmatched and go back; the four aces win 100 from each side.
  expect([first.balance, second.balance]).toEqual([400, 200]);
});

test.each([
  ['20f 10f 60', [0, 0, 1], [0, 0, 40], [0, 0, 50]],
  ['300 200 300', [2, 3, 1], [0, 0, 0], [200, 600, 0]],
  ['60 150 300 300 40f', [3, 2, 1, 1, 0], [0, 0, 0, 0, 0], [280, 270, 150, 150, 0]],
  ['60 150 300 300 40f', [3, 4, 2, 1, 0], [0, 0, 0, 0, 0], [0, 550, 300, 0, 0]],
  ['500 200 10f', [1, 2, 0], [300, 0, 0], [0, 410, 0]],
  ['130 130 10f', [1, 1, 0], [0, 0, 0], [130, 140, 0]],
  ['30 100 100', [2, 2, 1], [0, 0, 0], [40, 190, 0]],
  ['100 60 250f 250f', [1, 2, 0, 0], [0, 0, 0, 0], [420, 240, 0, 0]],
])('bets of %s with hands worth %j: %j goes back, %j is won', (bets, values, back, wins) => {
  // `shareOut` takes the dealer last, because the odd chip goes to the first winner in the order
  // of play: of 270 shared by two, seat 1 gets 140 and the dealer 130.
  const fromDealer = <T>([dealer, ...others]: T[]): T[] => [...others, dealer];
  const stakes = bets.split(' ').map((bet, seat) => ({
    allbet: Number.parseInt(bet, 10),
    value: bet.endsWith('f') ? null : values[seat],
  }));
  // Unmatched chips must go back before the pots are shared, as in a hand. With 500, 200 and a
  // folded 10, first 300 returns and then 410 is won.
  expect(unmatched(stakes)).toEqual(back);
  const matched = stakes.map(({ allbet, value }, seat) => ({ allbet: allbet - back[seat], value }));
  expect(shareOut(fromDealer(matched), 10)).toEqual(fromDealer(wins));
});

test('all in with four stacks: each pot goes to the best of those who paid into it', () => {
  const position = 'hands: As Ah / Ks Kh / Qs Qh / Js Jh; board: 2c 7d 9h 3c 4d';
  // The pots are 4 × 60 = 240, 3 × 90 = 270 and 2 × 150 = 300. The last 200 of the biggest stack
  // is matched by nobody and returns.
  const hand = play(deal(variants.texas, [60, 150, 300, 500], position), 'all_in all_in all_in all_in');
  expect(bySeat(hand).map(({ balance }) => balance)).toEqual([240, 270, 300, 200]);
  expect([hand.pot, hand.board.length]).toEqual([810, 5]);
});

function randomMove({ choices: { actions, amounts } }: Hand, random: Random): Move {
  // At least one position is left, and none occurs twice, so an exchange is not refused.
  const positions = random.shuffle([1, 2, 3, 4, 5]).slice(random.below(5));
  return { action: random.pick(actions), coins: random.pick(amounts), positions };
}

test('ten thousand random hands, which players also leave, lose no coin and deal no card twice', () => {
  const random = new Random(7);
  const kinds = [
    [variants.texas, 10],
    [variants.omaha, 8],
    [variants.stud, 6],
    [variants.draw, 5],
  ] as const;
  for (let count = 0; count < 10_000; count++) {
    const [variant, most] = kinds[count % kinds.length];
    // Every third hand has stacks of 10 to 40, so that blinds and antes alone can put players all
    // in. As there are four kinds of poker, each kind meets both sizes of stack.
    const stacks = Array.from({ length: 2 + random.below(most - 1) }, () => 10 + 10 * random.below(count % 3 ? 60 : 4));
    const hand = deal(variant, stacks, '', random);
    for (settle(hand); hand.turn; settle(hand)) {
      // Whoever leaves may be out of turn or already all in.
      if (random.below(25) === 0) hand.drop(random.pick(hand.inPlay));
      else hand.play(hand.turn, randomMove(hand, random));
    }
    const balances = hand.players.map(({ balance }) => balance);
    const cards = [...hand.board, ...hand.players.flatMap((player) => player.cards)];
    // Folded players keep their cards in this comparison, but cards given away in an exchange are
    // not in it.
    const isSound = balances.every((coins) => coins >= 0 && coins % 10 === 0) && new Set(cards).size === cards.length;
    if (!isSound || sum(balances) !== sum(stacks)) expect.fail(`hand ${count}: ${stacks} became ${balances}`);
  }
});

test.each([
  ['2s 3h 4d 5c 6s', '2s 3h 4d 5c 6s'],
  ['2s 2h 9d 9c As', '2s 2h 9d 9c'],
  ['2s 5s 9s Js Ah', '2s 5s 9s Js'],
  ['2s 5h 9s Jd Ah', 'Ah Jd'],
])('of %s a robot keeps %s', (cards, kept) => {
  expect(keptCards(readCards(cards))).toEqual(readCards(kept));
});

test.each(['texas', 'omaha', 'stud', 'draw'] as const)('in %s a robot beats a player who always calls', (name) => {
  const random = new Random(3);
  let won = 0;
  for (let count = 0; count < (name === 'omaha' ? 40 : 120); count++) {
    const hand = deal(variants[name], [1000, 1000], '', random);
    for (settle(hand); hand.turn; settle(hand)) {
      const call = hand.choices.actions.find((action) => ['check', 'call', 'noreplace_card'].includes(action));
      hand.play(
        hand.turn,
        hand.turn.seat === count % 2 ? think(hand, hand.turn, random) : { action: call ?? 'all_in' },
      );
    }
    // Wins and losses add up over all hands; a single hand may well be lost.
    won += bySeat(hand)[count % 2].balance - 1000;
  }
  expect(won).toBeGreaterThan(0);
});

// With two seats and chips of 10: a card given twice, six cards for the board, a stack that is no
// multiple of 10, a dealer without a seat, and an unknown word for a robot.
test.each(['hands: As / As', 'board: 2s 3s 4s 5s 6s 7s', 'stacks: 15 / 20', 'dealer: 3', 'robots: / dance'])(
  'the position %j is refused',
  (position) => {
    expect(() => deal(variants.texas, [100, 100], position)).toThrow();
  },
);
