/*
 * These tests drive a backgammon round through the same `ask` and `play` calls that a table uses,
 * and compare the messages as short texts. A position text fixes checkers, dice, stake, turn and
 * scores, so that the expected offers can be worked out by hand. Where no dice are given they are
 * random, and those tests check only what holds for any roll. The last test leaves single rounds
 * and plays whole games at a table, with a scripted player against the robot.
 */
import { describe, expect, test } from 'vitest';
import { Refusal } from '../../Refusal';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import type { Choose } from '../../tables/TablePlayer';
import { TestTables } from '../../tables/TestTables';
import { el, type XmlNode } from '../../wire/XmlNode';
import type { NardiRound } from './NardiRound';
import { nardid, nardik } from './wire';

type Values = Record<string, string | number>;

/**
 * Strips the tag and the quotes, so that a turn reads as its bare attributes, such as "brick=1
 * stake=2".
 */
const words = (node: unknown): string => String(node).replace(/^<\w+ |\/>$|"/g, '');
/**
 * What each seat is asked, by seat; an empty text stands for a seat that is not asked anything.
 */
const offers = (round: NardiRound): string[] => [0, 1].map((seat) => words(ownOffer(round, seat)));
const play = (round: NardiRound, seat: number, values: Values): string =>
  words(round.play(seat, el('turn', values)).turn);
/**
 * With `last` the new round takes over the scores and the colours of that round, unless the
 * position names its own.
 */
const short = (position: string, conditions: Record<string, number> = {}, last?: NardiRound): NardiRound =>
  beginRound(nardik, { position, conditions, last: last ?? null });
const CUBE = { maxscore: 7, upstake: 1 };

describe('the opening', () => {
  test('equal dice are rolled again, and in the long game the higher die then rolls both', () => {
    // The dice are used up one by one: 3 and 3 are equal, so both seats are asked again, then seat
    // 0 gets 2 and seat 1 gets 5. Seat 1 begins, and still has to ask for its dice.
    const round = beginRound(nardid, { position: 'dice: 33 25' });
    expect(play(round, 0, { firstbrick: 1 })).toBe('firstbrick=3');
    expect(offers(round)).toEqual(['', 'firstbrick=1']);
    play(round, 1, { firstbrick: 1 });
    expect(offers(round)).toEqual(['firstbrick=1', 'firstbrick=1']);
    for (const seat of [0, 1]) play(round, seat, { firstbrick: 1 });
    expect([round.follow(), ...offers(round)]).toEqual([null, '', 'brick=1']);
  });

  test('in the short game its dice are the first roll', () => {
    const round = short('dice: 56', CUBE);
    for (const seat of [0, 1]) play(round, seat, { firstbrick: 1 });
    // Seat 1 threw the 6 and begins. The larger die is written first, whoever threw it. Black has
    // no step from 1 to 6 below, because five white checkers stand there.
    expect(words(round.follow()?.turn)).toBe('brick=65');
    expect(offers(round)).toEqual(['', 'step=1,7;12,18,17;17,23,22']);
  });
});

describe('a turn', () => {
  const rolled = (): NardiRound => {
    // White has the usual start. Black's single checkers on 5 and 15 can be hit, while his four on
    // 12 close that point.
    const round = short('black: 1:1,5:1,12:4,15:1,17:3,19:5; turn: 1; dice: 31');
    play(round, 0, { brick: 1 });
    return round;
  };

  test('its steps are told only with its end, and its clock is not set anew', () => {
    const round = rolled();
    const before = String(round.describe());
    expect(round.play(0, el('turn', { begin: 8, end: 5 })).isPrivate).toBe(true);
    // The 3 is spent on 8 to 5, so only steps of 1 are left. From 13 there is none, as black holds
    // 12.
    expect([offers(round)[0], round.ask(0)?.isSameTurn]).toEqual(['step=24,23;8,7;6,5;5,4', true]);
    play(round, 0, { begin: 6, end: 5 });
    // The description is still the old one, because the round takes over the checkers only when
    // the turn is committed.
    expect([offers(round)[0], String(round.describe())]).toEqual(['nostep=1', before]);
    // Point 5 is named once under `del`: the first step hits there, and the second joins a checker
    // of its own colour.
    expect(play(round, 0, { commit: 1 })).toBe('set=8,5;6,5 del=5');
    expect(offers(round)).toEqual(['', 'brick=1']);
  });

  test.each<[string, (round: NardiRound) => unknown]>([
    ['is taken back', (round) => play(round, 0, { rollback: 1 })],
    ['begins again when its player returns', (round) => round.onReturn(0)],
  ])('%s', (_name, act) => {
    const round = rolled();
    const first = offers(round);
    play(round, 0, { begin: 8, end: 5 });
    act(round);
    expect(offers(round)).toEqual(first);
  });

  test('the clock plays only what is left of it', () => {
    const round = rolled();
    play(round, 0, { begin: 24, end: 23 });
    // The step made by hand used the 1, so the robot adds a step for the 3. The report names both,
    // and the pattern leaves open which second step is chosen and whether it hits.
    expect(words(round.play(0, round.skip(0)).turn)).toMatch(/^set=24,23;\d+,\d+( |$)/);
  });

  // In order: a closed point, both dice in one step, an end with dice left, an end with one die
  // left, a second roll, a double after the roll, and a step by the seat that is not on turn.
  test.each<[number, Values]>([
    [0, { begin: 13, end: 12 }],
    [0, { begin: 8, end: 4 }],
    [0, { commit: 1 }],
    [0, { commit: 1, set: '8,5' }],
    [0, { brick: 1 }],
    [0, { upstake: 1 }],
    [1, { begin: 1, end: 2 }],
  ])('seat %i is refused %j, and nothing changes', (seat, values) => {
    const round = rolled();
    const before = offers(round);
    expect(() => play(round, seat, values)).toThrow(Refusal);
    expect(offers(round)).toEqual(before);
  });
});

describe('doubling', () => {
  test('the cube goes to who accepts, and only that seat can double next', () => {
    const round = short('turn: 1', CUBE);
    expect(offers(round)).toEqual(['brick=1 stake=2', '']);
    expect(play(round, 0, { upstake: 1 })).toBe('upstake=1 value=2');
    expect(offers(round)).toEqual(['', 'upstake=1']);
    expect(play(round, 1, { upstake: 1 })).toBe('upstake=1 value=2 upstakeanswer=1');
    // Each pass notes the offer and then skips twice, once to roll and once to end the turn. Seat
    // 1 owns the cube at 2 and is offered 4; seat 0 is offered no double before or after that.
    const later = [0, 1, 0].map((seat) => {
      const offer = offers(round)[seat];
      for (let i = 0; i < 2; i++) round.play(seat, round.skip(seat));
      return offer;
    });
    expect(later).toEqual(['brick=1', 'brick=1 stake=4', 'brick=1']);
  });

  test('who declines a redouble loses the stake before it', () => {
    const round = short('turn: 1', CUBE);
    play(round, 0, { upstake: 1 });
    expect(play(round, 1, { upstake: 2 })).toBe('upstake=2 value=4');
    // The stake went from 1 to 2 to 4. Declining halves it to 2, and that is what seat 1 scores.
    // The match goes to 7, so the round is over without a result.
    expect(play(round, 0, { upstake: 0 })).toBe('upstake=0 value=2 upstakeanswer=1');
    expect([round.isOver, round.result, round.describeSeat(1)[0]?.int('score')]).toEqual([true, null, 2]);
  });

  // In the first case the stake is 64 after the double, above what the cube still doubles. In the
  // second it has reached `chcn`, beyond which a single game pays no more.
  test.each([
    ['turn: 1; stake: 32', CUBE],
    ['turn: 1', { chcn: 2, upstake: 1 }],
  ])('a double of "%s" under %j is the last', (position, conditions) => {
    const round = short(position, conditions);
    play(round, 0, { upstake: 1 });
    expect(() => play(round, 1, { upstake: 2 })).toThrow(Refusal);
  });

  test('nobody doubles in the first round at match point, nor where it would change nothing', () => {
    const first = short('turn: 1; scores: 6 / 0', CUBE);
    const paid = short('turn: 1; stake: 2', { chcn: 2, upstake: 1 });
    // The second round follows one that was already at match point, so its cube is in use again
    // although the score is still 6 to 0.
    const rounds = [first, short('turn: 1', CUBE, first), short('turn: 1', { upstake: 1 }), paid];
    expect(rounds.map((round) => offers(round)[0])).toEqual(['brick=1', 'brick=1 stake=2', 'brick=1', 'brick=1']);
  });

  // Black's 15 checkers on 19 have 6 to go each, 90 in all. The robot doubles up to 0.8 of that,
  // 72: white's 60 will do, 78 will not. Black accepts while white has more than 0.75 of 90, 67.5:
  // so against 72, but not against 60.
  test.each([
    ['white: 6:10; black: 19:15', 0, 'upstake=1'],
    ['white: 6:13; black: 19:15', 0, 'brick=1'],
    ['white: 6:12; black: 19:15', 1, 'upstake=1'],
    ['white: 6:10; black: 19:15', 1, 'upstake=0'],
  ])('with %s the robot on seat %i says %s', (position, seat, want) => {
    const round = short(`${position}; turn: 1`, CUBE);
    if (seat === 1) play(round, 0, { upstake: 1 });
    expect(words(round.think(seat))).toBe(want);
  });
});

// The points times the stake are 1, 4 and 6, each worth 10. The last is cut to 5 by `chcn`, so the
// loser is left with 0 and not less.
test.each([
  ['black: 20:14; stake: 1', [60, 40], undefined],
  ['black: 20:15; stake: 2', [90, 10], 'mars'],
  ['black: 6:1,20:14; stake: 2', [100, 0], 'koks'],
])('a single short game against %s pays %j, and %s is named', (position, cash, reason) => {
  const round = short(`white: 1:1; turn: 1; ${position}`, { chpr: 10, chcn: 5 });
  playOut(round, 2);
  expect(round.result).toEqual({ outcomes: ['win', 'lose'], cash, reason });
});

// Too many checkers, a point that black's start already holds, a bar that the long game does not
// have, a die above 6, and a stake that is no power of two.
test.each(['white: 24:16', 'white: 12:1', 'white: 25:1', 'dice: 7', 'stake: 3'])('"%s" is no position', (position) => {
  expect(() => beginRound(nardid, { position })).toThrow();
});

/** Rolls, accepts every double and makes the first step that is offered. */
const chooseFirst: Choose = (place: XmlNode): Values | undefined => {
  const turn = place.child('turn');
  // Of "8,5:1,7;6,3" this takes 8 and 5: the first source and its first target, without the mark
  // of a hit.
  const [begin = 0, end = 0] = (turn?.get('step') ?? '').split(/[,;:]/);
  if (turn?.has('step')) return { begin, end };
  if (turn?.has('nostep')) return { commit: 1 };
  // `brick` comes before `upstake`, and an offer to roll may carry a stake as well, so this player
  // accepts doubles but never makes one.
  const asked = ['firstbrick', 'brick', 'upstake'].find((name) => turn?.has(name));
  return asked ? { [asked]: 1 } : undefined;
};

test.each([
  ['nardid', {}],
  ['nardik', { maxscore: 3, upstake: 1 }],
])(
  'a game of %s against a robot ends with the bank paid to the winner',
  async (game, conditions) => {
    const tables = await TestTables.open(chooseFirst, { minute: 200 });
    const anna = await tables.host('anna', game, { ...conditions, chpr: 100, turntime: 600, gametime: 7200 });
    tables.run('robot', 'anna');
    const result = anna.placeIn(await anna.playUntil('gend'))?.child('result');
    // Many turns must have been sent, so a game that breaks off early does not pass.
    expect(anna.methods.filter((method) => method === 'tn_make').length).toBeGreaterThan(40);
    // Either side may win, so the expected coins follow from the result that was announced.
    expect(tables.coinsOf('anna')).toEqual([result?.get('result') === 'win' ? 1100 : 900]);
  },
  60_000,
);
