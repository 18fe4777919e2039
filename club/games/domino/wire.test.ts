/*
 * Drives the domino rounds through what the clients read and send: a position text sets up a
 * round, a `turn` node makes a move, and offers, reports and descriptions are compared. Whole
 * games between robots and one game at a table then cover scores carried from round to round and
 * the payment.
 */
import { expect, test } from 'vitest';
import type { Moment, Round } from '../../tables/Game';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { TestTables } from '../../tables/TestTables';
import { el, type XmlNode } from '../../wire/XmlNode';
import { domino_kozel, domino_osel } from './wire';

const kozel = (position: string, places = 2) => beginRound(domino_kozel, { position, conditions: { places } });
const osel = (position: string) => beginRound(domino_osel, { position });
const offer = (round: Round, seat = 0) => ownOffer(round, seat)[0]?.attributes;
const play = (round: Round, seat: number, turn: Record<string, string | number>) =>
  (round.play(seat, el('turn', turn), false) as { turn: XmlNode }).turn.attributes;
const tiles = (round: Round, seat: number, viewer: number, moment: Moment) =>
  round.describeSeat(seat, viewer, moment)[1]?.get('deal');

// A double comes before a heavier tile, with 11 first and 00 last among the doubles. Without a
// double the heaviest tile opens: 45 and 36 both have 9 points, and the tie goes to 36, which
// sorts first.
test.each([
  ['hands: 22 66 / 00 11', 1, '11'],
  ['hands: 00 56 / 66 12', 1, '66'],
  ['hands: 00 56 / 46 12', 0, '00'],
  ['hands: 45 01 / 36 12', 1, '36'],
])('with %s the first round is opened by one tile', (position, seat, set1) => {
  const round = kozel(position);
  expect([offer(round, seat), offer(round, 1 - seat)]).toEqual([{ set1 }, undefined]);
});

// In the third row 66 is the first double, so it replaces 25 as the centre. What lay there becomes
// one branch, read from the 66 outwards as 6,6,5,5,2,2,1, and the other end starts anew with 6
// until 46 makes it 6,6,4.
test.each([
  [domino_kozel, '25', ['2', '5'], '25'],
  [domino_kozel, '25 12:1 56:2', ['2,2,1', '5,5,6'], '25'],
  [domino_kozel, '25 12:1 56:2 66:2 46:2', ['6,6,5,5,2,2,1', '6,6,4'], '66'],
  [domino_osel, '25 12:1 56:2 11:1 13:3', ['1', '1,1,2,2,5,5,6', '1,1,3', '1'], '11'],
  [domino_osel, '25 12:1 56:2 11:1 66:2L', ['1', '1,1,2,2,5,5,6,6,6 locked', '1', '1'], '11'],
])('the line %#, %s, is told from its centre', (rules, line, branches, centre) => {
  const ends = beginRound(rules, { position: `line: ${line}` }).describe()[0]?.children ?? [];
  expect(ends.map((end) => end.get('die') + (end.int('lock') ? ' locked' : ''))).toEqual(branches);
  expect(ends.map((end) => end.get('cross'))).toEqual(branches.map(() => centre));
});

test.each([
  ['line: 34; hands: 45 00 / 11', { set2: '4;45' }],
  ['line: 55; hands: 45 00 / 11', { set1: '5;45', set2: '5;45' }],
  ['line: 34; hands: 00 / 11; bazaar: 12 66 36 44', { add: '12,66,36', set1: '3;36' }],
])('%s offers what fits, after drawing for it', (position, expected) => {
  // The turn is named because a position with a line would otherwise keep the turn of the random
  // deal.
  expect(offer(kozel(`${position}; turn: 1`))).toEqual(expected);
});

test('drawn tiles come with the offer, and the others only count them', () => {
  const round = kozel('line: 34; hands: 00 / 11; bazaar: 12 36; turn: 1');
  expect(`${round.ask(0)?.others}`).toBe('<turn countadd="2"/>');
  // The drawn tiles show in the hand from the offer on, and viewer -1 sees a 0 for each tile.
  const seen = [tiles(round, 0, 0, 'begin'), tiles(round, 0, 0, 'offer'), tiles(round, 0, -1, 'context')];
  expect(seen).toEqual(['00', '00,12,36', '0,0,0']);
  expect(play(round, 0, { end1: 36 })).toEqual({ end1: '36', countadd: 2 });
});

test('who has drawn all in vain passes; with an empty bazaar the club passes for the seat', () => {
  // Seat 0 can still draw 12, so `follow` does nothing at first. After 56 the ends are 5 and 6,
  // which neither 00 nor 12 has, and the bazaar is empty.
  const round = kozel('line: 66; hands: 00 / 06 16 *; bazaar: 12; turn: 1');
  expect([round.follow(), offer(round)]).toEqual([null, { add: '12' }]);
  expect(play(round, 0, { countadd: 1 })).toEqual({ countadd: 1 });
  play(round, 1, { end1: '56' });
  expect(round.follow()).toMatchObject({ seat: 0, turn: { attributes: { countadd: 0 } } });
});

// The free ends are 3 and 4, and the seat on turn holds 45 and 33. Locks need the four ends of a
// cross, which this line does not have yet.
test.each([
  ['out of turn', 1, { end1: 13 }],
  ['a tile of another hand', 0, { end1: 13 }],
  ['the wrong end', 0, { end1: 45 }],
  ['an end that is not open yet', 0, { end3: 33 }],
  ['a pass with a tile that fits', 0, { countadd: 0 }],
  ['a lock with the first double', 0, { end1: 33, lock1: 1 }],
  ['a lock with another tile', 0, { end2: 45, lock2: 1 }],
  ['what is no tile', 0, { end1: 37 }],
])('%s is refused', (_name, seat, turn) => {
  expect(() => play(osel('line: 34; hands: 45 33 / 13; turn: 1'), seat, turn)).toThrow(/no (move|tile)/);
});

test('the first double is the cross, and four locks block the round whatever the bazaar holds', () => {
  expect(play(osel('line: 34; hands: 45 33 / 13; turn: 1'), 0, { end1: 33 })).toEqual({ end1: '33', cross: '33' });
  // End 4 alone is still open, with a 4. The robot locks it because its other tile, 12, has no 4.
  const round = osel('line: 00 01:1 02:2 03:3 04:4 11:1L 22:2L 33:3L; hands: 44 12 / 56; turn: 1');
  expect(`${round.think()}`).toBe('<turn end4="44" lock4="1"/>');
  round.play(0, round.think());
  expect([round.isOver, tiles(round, 1, 0, 'end')]).toEqual([true, '56']);
});

test.each([
  [domino_kozel, 2, 0],
  [domino_kozel, 4, 1],
  [domino_osel, 3, 0],
  [domino_osel, 4, 0],
])('robots play whole games to a result (%#)', (rules, places, team) => {
  for (let seed = 0; seed < 10; seed++) {
    let last = beginRound(rules, { seed, conditions: { places, team } });
    // Each round takes scores and leader from the one before; the bound turns a game that does not
    // end into a failure.
    for (let rounds = 1; ; rounds++) {
      playOut(last, places);
      if (last.result) break;
      expect(rounds).toBeLessThan(60);
      last = beginRound(rules, { seed: seed * 100 + rounds, conditions: { places, team }, last });
    }
    expect(new Set(last.result.outcomes)).toEqual(new Set(['win', 'lose']));
  }
});

test.each(['line: 25 34', 'hands: 11 / 11', 'hands: 17 / 22', 'hands: 11 /'])('"%s" is no position', (position) => {
  expect(() => kozel(position)).toThrow();
});

test('at a table the goat pays the winner', async () => {
  const tables = await TestTables.open((place) => (place.child('turn')?.has('set1') ? { end1: 13 } : undefined));
  const anna = await tables.host('anna', 'domino_kozel', { chpr: 100 });
  const [before = 0] = tables.coinsOf('anna');
  // Laying 13 empties the hand, and the 56 left opposite lifts 90 by 11 to 101, the limit.
  tables.run('position', 'anna', 'line: 34; hands: 13 / 56; scores: 0 / 90; turn: 1');
  tables.run('robot', 'anna');
  await anna.playUntil('gend');
  expect(tables.coinsOf('anna')).toEqual([before + 100]);
});
