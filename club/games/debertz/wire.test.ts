/*
 * Plays rounds through the same calls that a table makes and checks the attributes that clients
 * would read. Positions fix the cards, so that expected points and card ids can be written down.
 * The helpers send a move, find out whose turn it is by asking the seats, and merge what is told
 * of one seat. The last tests let robots play whole games and try positions that must be refused.
 */
import { expect, test } from 'vitest';
import type { Moment, Round } from '../../tables/Game';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el, XmlNode } from '../../wire/XmlNode';
import { readCards } from '../cards';
import { debertz } from './wire';

/**
 * The first six cards of a hand are dealt at once and the last three come with trumps. Seat 1
 * holds ♣7, and taking ♣K for it completes both a run and the bella.
 */
const FOR_TWO = 'hands: ♦A ♣9 ♣A ♠A ♦Q ♥J ♦K ♣8 ♠9 / ♠8 ♥K ♥10 ♣7 ♠Q ♥9 ♣J ♠K ♣Q; open: ♣K; fresh: ♥A; turn: 1';
/**
 * Seat 1 begins with two baits, so losing this round as maker brings the third.
 */
const FOR_THREE = `hands: ♣Q ♠9 ♥9 ♥7 ♠K ♠7 ♥10 ♠8 ♠J / ♥J ♦9 ♣10 ♣K ♥Q ♥8 ♥K ♦K ♣J / ♦Q ♠A ♦7 ♦J ♣7 ♦A ♣8 ♣9 ♦8;
  open: ♣A; fresh: ♥A; turn: 1; baits: 0 / 2 / 0`;
const SEATS = [0, 1, 2];

/**
 * Going through text turns numbers into strings, which is why the tests expect '52' and not 52.
 */
const sent = (node: unknown): XmlNode['attributes'] => XmlNode.parse(String(node)).attributes;

/** What the move's report adds to it; null for a move that is only answered. */
function move(round: Round, seat: number, action: string, value: number): XmlNode['attributes'] | null {
  const played = round.play(seat, el('turn', { action, [action]: value }), false);
  if ('answer' in played) return null;
  // The action and its value merely echo the move, so they are dropped.
  const { action: _action, [action]: _value, ...added } = sent(played.turn);
  return added;
}

function playCards(round: Round, cards: string): string[] {
  // While cards are played at most one seat has an offer, so the first one found is the one to
  // move.
  const toMove = (): number => SEATS.findIndex((seat) => round.ask(seat));
  return readCards(cards).map((card) => Object.keys(move(round, toMove(), 'set_card', card) ?? {}).join());
}

function seen(round: Round, seat: number, viewer: number, moment: Moment = 'report'): XmlNode['attributes'] {
  // The nodes can be merged because their attribute names do not overlap.
  return Object.assign({}, ...round.describeSeat(seat, viewer, moment).map(sent));
}

test('trumps are named, the seven is exchanged, runs and bella come to light, and both write their points', () => {
  const round = beginRound(debertz, { position: FOR_TWO });
  const combinations = (viewer: number) =>
    [0, 1].map((seat) => seen(round, seat, viewer)).map(({ ct = '-', bella = '-' }) => `${ct} ${bella}`);
  // Clubs are suit 2, the suit of the open ♣K; 0 is a pass.
  expect(ownOffer(round, 0)[0]?.attributes).toEqual({ actions: 'suit', suit: '0,2' });
  expect(round.describe()[0]?.get('card_fres')).toBe('0');
  expect(move(round, 0, 'suit', 2)).toEqual({ newstate: 'replace', card_fres: '52' });
  expect([0, 1].map((seat) => ownOffer(round, seat)[0]?.get('replace'))).toEqual(['0', '1']);
  // Seat 0 is still being asked here but does not hold ♣7 (19), so this is an error and not a late
  // answer.
  expect(() => move(round, 0, 'replace', 19)).toThrow('no move');
  expect(move(round, 1, 'replace', 19)).toEqual({ newstate: 'drawing' });
  // The exchange has already ended the asking, so seat 0's answer changes nothing and is not
  // reported.
  expect(move(round, 0, 'replace', 0)).toBeNull();
  expect([round.describe()[0]?.get('card_open'), seen(round, 1, 0).deal]).toEqual(['19', '0,0,0,0,0,0,0,0,0']);
  expect(combinations(1)).toEqual(['- -', '25 1']);
  playCards(round, '♦A');
  // Seat 0 has played a card, so others learn of its run, with 0 in place of its top card. Seat 1
  // still has nine cards and gives nothing away.
  expect(combinations(-1)).toEqual(['0 -', '- -']);
  expect(playCards(round, '♣Q')).toEqual(['bella,clear_table']);
  // Both runs have three cards; the ace (39) beats the king, so seat 1's run is gone.
  expect(combinations(-1)).toEqual(['39 -', '- 1']);
  // Seat 1 has 20 for the bella and 11 + 3 for the trick.
  expect([seen(round, 0, 0).sr, seen(round, 1, 0)]).toMatchObject(['20', { sr: '34', bank: '1', vsat: '1' }]);
  expect(playCards(round, '♠8 ♠A ♠9 ♠K ♥9 ♥J ♦Q ♣K ♠Q ♣8 ♦K ♣J ♥K ♣A ♣9 ♥10').join()).not.toContain('bella');
  // The cards give 104, the last trick 10, the run and the bella 20 each: 154 = 85 + 69. Nobody
  // has 501, so the game goes on.
  expect([round.isOver, round.result, seen(round, 0, 0).score, seen(round, 1, 0).score]).toEqual([
    true,
    null,
    '85',
    '69',
  ]);
});

test('a suit of the second asking ends in a third bait, and the fines are told once', () => {
  const round = beginRound(debertz, { position: FOR_THREE, conditions: { places: 3, fineb: 100 } });
  // Four passes make it seat 1's turn in the second asking, where the open card's suit can no
  // longer be named.
  for (const seat of [0, 1, 2, 0]) move(round, seat, 'suit', 0);
  expect(() => move(round, 1, 'suit', 2)).toThrow('no move');
  // There is no exchange, because the named suit is not that of the open card.
  expect(move(round, 1, 'suit', 4)).toEqual({ newstate: 'drawing', card_fres: '52' });
  playCards(round, '♠7 ♥8 ♠A ♥J ♦7 ♥7 ♦9 ♦A ♥10 ♠8 ♥Q ♣7 ♣J ♣8 ♣Q ♠9 ♥K ♦8 ♣K ♣9 ♥9 ♠J ♦K ♦J ♠K ♣10 ♦Q');
  const ends = (moment: Moment, of = round) =>
    SEATS.map((seat) => seen(of, seat, -1, moment)).map(({ score, bd, fbd, flg }) => [score, bd, fbd, flg].join());
  // Seat 0 gets its own points and the maker's. The 100s are already taken off, but their reasons
  // are told at the end.
  expect(ends('report')).toEqual(['157,0,,', '-100,3,,', '-100,0,,']);
  expect(ends('end')).toEqual(['157,0,,', '-100,3,1,', '-100,0,,1']);
  const next = beginRound(debertz, { last: round, conditions: { places: 3, fineb: 100 } });
  // The next round copies scores and baits without the fine marks, and the lead moves on one seat.
  expect([ends('end', next), SEATS.findIndex((seat) => next.ask(seat))]).toEqual([ends('report'), 1]);
});

test('when all pass twice, the same dealer deals anew', () => {
  const round = beginRound(debertz, { position: FOR_TWO });
  const hand = seen(round, 0, 0).deal;
  const added = [0, 1, 0, 1].map((seat) => move(round, seat, 'suit', 0));
  // The fourth pass throws the cards in, so its report carries the new open card.
  expect(added).toEqual([{}, {}, {}, { redeal: '1', card_open: round.describe()[0]?.get('card_open') }]);
  expect(seen(round, 0, 0).deal).not.toBe(hand);
  expect(ownOffer(round, 0)[0]?.get('suit')).toMatch(/^0,\d$/);
});

// In the second case the seven is the fresh card, which nobody holds, so every seat has to decline
// before play starts.
test.each([
  ['its holder declines', 'hands: ♣7 / ; open: ♣K', ['drawing']],
  ['all have declined', 'fresh: ♣7; open: ♣K', [undefined, 'drawing']],
  ['it is the open card', 'open: ♣7', []],
])('the asking for the seven ends when %s', (_name, position, want) => {
  const round = beginRound(debertz, { position: `${position}; turn: 1` });
  move(round, 0, 'suit', 2);
  const states = want.map((_state, seat) => move(round, seat, 'replace', 0)?.newstate);
  expect([states, ownOffer(round, 0)[0]?.get('actions')]).toEqual([want, 'set_card']);
});

test.each([2, 3])('%i robots play whole games, which the highest score wins', (places) => {
  for (let seed = 1; seed <= 10; seed++) {
    let last: ReturnType<typeof debertz.begin> | null = null;
    for (let count = 0; !last?.result && count < 99; count++) {
      last = beginRound(debertz, { seed: seed * 100 + count, last, conditions: { places, fineb: 100 } });
      playOut(last, places);
    }
    const { outcomes = [], points = [] } = last?.result ?? {};
    // The 501 makes this fail if a game ends below the goal or does not end at all.
    expect(points.filter((_score, seat) => outcomes[seat] === 'win')).toEqual([Math.max(501, ...points)]);
  }
});

test.each([
  ['hands: ♣6 / ♣7', 'not in the pack'],
  ['hands: ♣7 / ; open: ♣7', 'given twice'],
  ['hands: 7s 8s 9s 10s Js Qs Ks As 7c 8c / ', 'at most 9'],
])('the position "%s" is refused', (position, why) => {
  expect(() => beginRound(debertz, { position })).toThrow(why);
});
