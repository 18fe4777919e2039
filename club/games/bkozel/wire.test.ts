/*
 * Drives rounds through ask, play, skip and describe, and compares the XML that each viewer would
 * get. Positions written as text fix the hands, while cards travel as numbers, so ♠6 is 5 and ♥A
 * is 52. The cases cover who sees which card, how late messages are answered, and when the scores
 * end a game.
 */
import { expect, test } from 'vitest';
import type { Answer, Report } from '../../tables/Game';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el } from '../../wire/XmlNode';
import { bkozel } from './wire';

const open = (position: string, places = 2) => beginRound(bkozel, { position, conditions: { places } });

function turnOf(report: Report | Answer, viewer: number): string {
  if ('answer' in report) return 'nothing';
  return String(typeof report.turn === 'function' ? report.turn(viewer) : report.turn);
}

const turn = (values: Record<string, string | number>): string => String(el('turn', values));

test('the last play of a trick tells each viewer its own new cards, and nobody what was thrown', () => {
  const round = open('hands: 6s 7s Ah 6d / 6c 7c 6h Kh; deck: 8c 9c 10c Jc; trump: Kd; turn: 1');
  expect(String(ownOffer(round, 0))).toBe(turn({ set: '5,6;52;31' }));
  round.play(0, el('turn', { set: '5,6' }), false);
  expect(String(ownOffer(round, 1))).toBe(turn({ ctadd: 2 }));
  // One card cannot answer two. The refusal comes before the round replaces its game, so the seat
  // can still play properly afterwards.
  expect(() => round.play(1, el('turn', { set: '18' }), false)).toThrow();
  const report = round.play(1, el('turn', { set: '18,51' }), false);
  // Seat 0 keeps the trick and draws first, so the deck 20, 21, 22, 23 goes out as 20,22 and
  // 21,23. The viewer -1 has no seat and learns only the count.
  const want = ['20,22', '21,23', '0,0'].map((deal) => turn({ set: '0,0', cl: 1, deal }));
  expect([0, 1, -1].map((viewer) => turnOf(report, viewer))).toEqual(want);
  expect(round.describeSeat(0, 1).join('')).toMatch(/bank="1" vsat="1" sround="4".*deal="0,0,0,0"/);
});

test('a player whose time is up is told which cards were thrown; the board keeps them face down', () => {
  const round = open('hands: As / 6c 7c 8h Kh / 6h; trump: Kd; turn: 1', 3);
  round.play(0, el('turn', { set: 13 }), false);
  const report = round.play(1, round.skip(1), true);
  // ♣6 does not beat the ace, so only the seat that lost it reads 18.
  expect([turnOf(report, 1), turnOf(report, 0)]).toEqual([turn({ set: 18 }), turn({ set: 0 })]);
  expect(String(round.describe())).toContain('cards="13;0" trump="38" decknum="24"');
});

test('the first of lead and declaration counts, and the late one does nothing', () => {
  const position = 'hands: 6s 7s 6h 7h / As Ac Ad Ah; turn: 1';
  const [lead, moscow] = [el('turn', { set: 5 }), el('turn', { tcomb: 4, set: '13,26,39,52' })];
  const round = open(position);
  expect([round.ask(1)?.isOptional, String(round.ask(1)?.others), round.ask(0)?.robotSeconds]).toEqual([
    true,
    turn({ que: 1 }),
    4,
  ]);
  expect(turnOf(round.play(1, moscow, false), 0)).toBe(turn({ tcomb: 4, set: '13,26,39,52', beat: 1 }));
  // Seat 0 was on turn when seat 1 declared, so its lead is answered with nothing instead of an
  // error, and it now owes four cards.
  expect([turnOf(round.play(0, lead, false), 0), String(ownOffer(round, 0))]).toEqual(['nothing', turn({ ctadd: 4 })]);
  expect(String(round.describe())).toContain('tcomb="4"');
  const other = open(position);
  other.play(0, lead, false);
  expect([turnOf(other.play(1, moscow, false), 1), String(ownOffer(other, 1))]).toEqual([
    'nothing',
    turn({ ctadd: 1 }),
  ]);
});

test.each([
  ['0 / 5', null],
  ['0 / 6', ['win', 'lose']],
])('from the scores %s a round without a trick gives %j', (scores, want) => {
  // The second seat takes no trick and writes 6. From 5 it comes to 11, which is still allowed;
  // from 6 it comes to 12 and loses.
  const round = open(`hands: As Ac Ad Ah / 6s 7s 6h 7h; trump: Kd; left: 0; turn: 1; scores: ${scores}`);
  playOut(round, 2);
  expect(round.result?.outcomes ?? null).toEqual(want);
});

test.each(['hands: 6s 7s 8s 9s 10s / 6c', 'hands: 6s / 6s', 'left: 3', 'left: few', 'pile: 6s'])(
  '"%s" is no position',
  (text) => {
    expect(() => open(text)).toThrow();
  },
);

test.each([2, 3, 4])('%i robots share all 120 points in every round, until the game has a winner', (places) => {
  let last: ReturnType<typeof open> | null = null;
  for (let seed = 1; !last?.result; seed++) {
    // The type is written out because round and last would otherwise be inferred from each other,
    // which TypeScript rejects.
    const round: ReturnType<typeof open> = beginRound(bkozel, { seed, conditions: { places }, last });
    playOut(round, places);
    const points = Array.from({ length: places }, (_none, seat) => round.describeSeat(seat, -1)[0]?.int('sround') ?? 0);
    expect(points.reduce((sum, one) => sum + one)).toBe(120);
    last = round;
  }
  expect(last.result.outcomes).toContain('win');
});
