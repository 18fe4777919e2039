/*
 * Runs rounds through the interface that tables use and compares the XML that seats receive.
 * Positions are given as text, where seats count from 1, while the calls on a round count them
 * from 0. The checks cover what each viewer may see at each moment, how scores move at the end of
 * a round, and whole games between robots.
 */
import { expect, test } from 'vitest';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el } from '../../wire/XmlNode';
import { stoodno } from './wire';

const open = (position: string, places = 2) => beginRound(stoodno, { position, conditions: { places } });

test.each([
  ['Ks', { actions: 'set,skip', set_card: 12 }],
  ['Kd', { actions: 'skip' }],
])('a seat without a fitting card draws %s in a report of its own', (deck, offer) => {
  const round = open(`hands: 6h / 6c; pile: 9s; deck: ${deck}; turn: 1`);
  // A draw is due at the start, so nobody is asked until `follow` has made it; the second call
  // finds nothing more to draw.
  expect([round.ask(0), round.follow()?.turn, round.follow()]).toEqual([null, undefined, null]);
  expect(String(ownOffer(round, 0))).toBe(String(el('turn', offer)));
  const cards = (moment: 'report' | 'offer') => String(round.describeSeat(0, 1, moment)[1]);
  // Seat 1 looks on, so both the hand and the drawn card show as 0.
  expect(cards('report')).toBe(String(el('cards', { deal: '0,0', add: 0 })));
  expect(cards('offer')).not.toContain('add');
  round.play(0, el('turn', { action: 'skip', skip: 1 }));
  expect(cards('report')).not.toContain('add');
});

test('the last report carries the scores; the end shows the hands and who had exactly 101', () => {
  const round = open('hands: Qs / 10c / 10h; pile: 9s; turn: 1; scores: 5 / 91 / 92', 3);
  // The queen takes 40 off 5. The tens bring the others to 101, which becomes 0, and to 102, which
  // loses.
  const report = round.play(0, el('turn', { action: 'set', set_card: 11, suit: 4 }));
  expect(String(report.turn)).toBe(String(el('turn', { action: 'set', set_card: 11, suit: 4, subs: 40 })));
  const read = (moment: 'report' | 'end' | 'context') =>
    [0, 1, 2].map((seat) => {
      const [game, cards] = round.describeSeat(seat, 0, moment);
      return `${game?.get('score')}:${game?.get('cls')}:${cards?.get('deal')}`;
    });
  expect(read('report')).toEqual(['-35::', '0::0', '102::0']);
  // Only the end carries `cls`, while the hands stay open in the context too.
  expect(read('end')).toEqual(['-35::', '0:1:22', '102::48']);
  expect(read('context')).toEqual(['-35::', '0::22', '102::48']);
  expect(round.result?.outcomes).toEqual(['win', 'win', 'lose']);
});

test('a short deck leaves its other cards under the pile', () => {
  const [table] = open('hands: 6h / 6c; pile: 9s; left: 2').describe();
  // Of 36 cards two are in hands and two in the deck, so 32 lie in the pile, with ♠9 (8) on top as
  // the last.
  expect([table?.int('cdeck'), table?.get('table_cards').split(',').length]).toEqual([2, 32]);
  expect(table?.get('table_cards')).toMatch(/,8$/);
});

test.each([2, 3, 4])('%i robots play games to their end', (places) => {
  for (let seed = 1; seed <= 1000; seed += 100) {
    let round = beginRound(stoodno, { seed, conditions: { places } });
    playOut(round, places);
    // Each round takes over the standing of the one before, until the scores give a result.
    for (let next = seed + 1; !round.result; next++) {
      round = beginRound(stoodno, { seed: next, conditions: { places }, last: round });
      playOut(round, places);
    }
    expect(round.result.outcomes).toContain('win');
  }
});
