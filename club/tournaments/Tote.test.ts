/*
 * Checks the coins that bets take, hold and pay out, on members made directly, so settling needs
 * no club and no session.
 */
import { expect, test } from 'vitest';
import { Member } from '../members/Member';
import { Tote } from './Tote';

const people = (): Record<string, Member> =>
  Object.fromEntries(['A', 'B', 'C'].map((name, index) => [name, new Member(1001 + index, name, name, name)]));

// Pool 350 with 150 on the winner gives A floor(350 * 100 / 150) = 233 and B 116, and the coin
// left over goes to A as the largest backer, whoever bet first. With nobody on 3, stakes go back.
test.each([
  ['A 100 1, B 50 1, C 200 2', 1, [234, 116, 0]],
  ['B 50 1, A 100 1, C 200 2', 1, [234, 116, 0]],
  ['A 100 1, A 40 2', 2, [140, 0, 0]],
  ['A 100 1, C 200 2', 3, [100, 0, 200]],
])('the bets %s pay, when %i wins, %j', (bets, winner, paid) => {
  const [tote, members] = [new Tote(), people()];
  for (const [who, coins, uid] of bets.split(', ').map((bet) => bet.split(' '))) tote.bet(members[who], +uid, +coins);
  // Stakes are already off here, so the differences hold only what settling pays.
  const before = Object.values(members).map(({ coins }) => coins);
  tote.settle(1, winner);
  expect(Object.values(members).map(({ coins }, index) => coins - before[index])).toEqual(paid);
});

test('a new bet on the same player costs or brings back the difference', () => {
  const [tote, { A }] = [new Tote(), people()];
  A.coins = 300;
  tote.bet(A, 1, 200);
  tote.bet(A, 1, 300);
  expect([A.coins, tote.pool]).toEqual([0, 300]);
  tote.bet(A, 1, 50);
  expect([A.coins, tote.sumOn(1)]).toEqual([250, 50]);
  tote.clear(A, 1);
  expect([A.coins, tote.pool, String(tote.describe(A))]).toEqual([300, 0, '<tote/>']);
});

// 410 keeps within the limits and fails only for lack of coins.
test.each([0, 5, 15, 510, 410])('a bet of %i out of 400 coins is refused', (coins) => {
  const [tote, { A }] = [new Tote(), people()];
  A.coins = 400;
  expect(() => tote.bet(A, 1, coins)).toThrow();
  expect([A.coins, tote.pool]).toEqual([400, 0]);
});
