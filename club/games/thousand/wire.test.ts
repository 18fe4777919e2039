/*
 * Plays deals through the turn nodes alone, as a client would, and compares the answers as short
 * strings. A round is built from a position text; the helpers then find the seat to move, answer
 * for it and strip the nodes down to their attributes. Rounds change with each move, so the order
 * of calls within a test matters.
 */
import { expect, test } from 'vitest';
import type { Moment } from '../../tables/Game';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el, XmlNode } from '../../wire/XmlNode';
import { readCards } from '../cards';
import { thousand } from './wire';

type Round = ReturnType<typeof thousand.begin>;

const HANDS = 'hands: 10s Ks 9c 10c Jc Qd 10h / Qs As Qc Ac 10d Ad Jh / 9s 9d Jd 9h Qh Kh Ah; talon: Kd Js Kc';
const NINES = 'hands: As Ac Ad Ah Kh Qh Kd / 9s 9c 9d 9h Js Jc Jd / ; talon: Jh Qd 10d';
const SEATS = [0, 1, 2];

/**
 * The last seat deals, which makes seat 1 the first hand, so the bidding opens with seat 2.
 */
const open = (position: string, places = 3): Round =>
  beginRound(thousand, { position: `dealer: ${places}; ${position}`, conditions: { places } });
/**
 * Gives -1 once nobody is asked, as after the end of a deal.
 */
const toMove = (round: Round): number => SEATS.findIndex((seat) => round.ask(seat));
const read = (node: unknown): XmlNode['attributes'] => XmlNode.parse(String(node)).attributes;
/**
 * Leaves the state and the bare attributes: <turn state="torg" min="105"/> becomes torg min=105.
 */
const words = (node: unknown): string => String(node).replace(/^<turn state=|"|\/>$|><\/turn>$/g, '');
const offer = (round: Round): string => `${toMove(round) + 1} ${words(ownOffer(round, toMove(round))[0])}`;

/** The seat to move answers; gives the report as the viewer gets it. */
function move(round: Round, values: Record<string, number>, viewer = -1): string {
  const seat = toMove(round);
  // The state is taken from the current offer, so a test names only the values. The default viewer
  // of -1 matches no seat and therefore sees hidden cards as 0.
  const { turn } = round.play(seat, el('turn', { state: ownOffer(round, seat)[0]?.get('state') ?? '', ...values }));
  return words(typeof turn === 'function' ? turn(viewer) : turn);
}

const playCards = (round: Round, cards: string): string[] => readCards(cards).map((card) => move(round, { card }));

function seen(round: Round, seat: number, moment: Moment = 'report', viewer = seat): XmlNode['attributes'] {
  // The attributes of all the seat's nodes are merged into one object, and their values stay
  // strings.
  return Object.assign({}, ...round.describeSeat(seat, viewer, moment).map(read));
}

/** All leave the talon to the first hand, which passes these cards on. */
function declare(position: string, cards: string, places = 3): Round {
  const round = open(position, places);
  while (offer(round).includes('torg')) move(round, { pass: 1 });
  move(round, Object.fromEntries(readCards(cards).map((card, i) => [`c${i + 1}`, card])));
  return round;
}

test('three bid, the talon is shown and passed on, and a marriage follows the first trick', () => {
  const round = open(HANDS);
  // Seat 1 passes in the third bid and is left out from then on. Only seat 3 holds a marriage, the
  // king and queen of hearts, so its max of 220 is 100 above that of the others.
  const bids = [105, 110, 0, 115, 120, 0].map((bet) => [offer(round), move(round, bet ? { bet } : { pass: 1 })]);
  expect(bids).toEqual([
    ['2 torg min=105 max=120 step=5', 'torg bet=105'],
    ['3 torg min=110 max=220 step=5', 'torg bet=110'],
    ['1 torg min=115 max=120 step=5', 'torg bet=0'],
    ['2 torg min=115 max=120 step=5', 'torg bet=115'],
    ['3 torg min=120 max=220 step=5', 'torg bet=120'],
    ['2 torg min=125 max=120 step=5 reason=marriage', 'torg bet=0'],
  ]);
  expect(words(round.ask(2)?.others)).toBe('talon cards=38,10,25');
  // With the offer the three talon cards have joined the seven of the hand, and another viewer
  // sees ten zeros.
  expect(seen(round, 2, 'offer', 0).deal).toBe('0,0,0,0,0,0,0,0,0,0');
  expect(move(round, { c1: 8, c2: 34 }, 1)).toBe('talon c1=0 c2=34');
  expect([offer(round), words(round.ask(2)?.others)]).toEqual(['3 setbet min=120 max=220 step=5 write=1', 'setbet']);
  move(round, { bet: 120 });
  playCards(round, 'Ah');
  expect(offer(round)).toBe('1 play cards=48');
  expect(playCards(round, '10h Jh Kh').slice(1)).toEqual(['play card=49 clear=1', 'play card=51 marriage=1']);
  // The trick brings 11 + 10 + 2 = 23 points and the marriage in hearts 100 more, hence 123.
  expect(seen(round, 2)).toMatchObject({ bank: '1', vsat: '1', sround: '123', order: '120' });
  expect(round.describe(0, 'context')[0]?.get('trump')).toBe('4');
});

// In the first row the marriage in spades allows 160, but 165 has been bid, so the reason is
// noscore rather than marriage. The last two rows differ in who is on the barrel: its seat is held
// to 120, and whoever outbids it needs 125.
test.each([
  ['hands: / Ks Qs 9s 9c Jc Jd Jh / Kh Qh', [160, 165, 0], '2 torg min=170 max=160 step=5 reason=noscore'],
  ['hands: / Kh Qh Kd Qd Ks Qs / ', [300], '3 torg min=305 max=\\d+ step=5 reason=setmax'],
  ['scores: 0 / 880 / 0', [], '2 torg min=120'],
  ['scores: 880 / 0 / 0', [], '2 torg min=125'],
])('at "%s" after %j the offer is "%s"', (position, bets, want) => {
  const round = open(position);
  for (const bet of bets) move(round, bet ? { bet } : { pass: 1 });
  // The wanted text is a pattern that may match a part, which leaves open what a row doesn't fix.
  expect(offer(round)).toMatch(new RegExp(want));
});

test('moves against the rules are refused', () => {
  const round = open(`${HANDS}; scores: 880 / 0 / 0`);
  const refuses = (...all: Record<string, number>[]): void => {
    // A refused move leaves the round unchanged, so several can be tried on the same turn.
    for (const values of all) expect(() => move(round, values)).toThrow();
  };
  expect(() => round.play(2, el('turn', { state: 'torg', pass: 1 }))).toThrow('no move');
  refuses({ bet: 125 }, {});
  move(round, { pass: 1 });
  refuses({ bet: 120 }, { bet: 127 });
  move(round, { pass: 1 });
  refuses({ c1: 9 }, { c1: 9, c2: 9 }, { c1: 9, c2: 52 });
  move(round, { c1: 21, c2: 10 });
  refuses({ write: 1 }, { bet: 115 });
  move(round, { bet: 120 });
  expect(playCards(round, 'Kd')).toEqual(['play card=38']);
  // Seat 2 has diamonds and must follow suit, so the ace of spades (13) is refused; the nine of
  // diamonds (34) is not in its hand.
  refuses({ card: 13 }, { card: 34 });
});

test('the new scores and what has befallen a seat are told with the end of the deal only', () => {
  const round = declare(`${HANDS}; scores: 300 / 495 / 820`, '9c Js');
  expect(move(round, { write: 1 })).toBe('setbet bet=100 write=1');
  const scores = (moment: Moment) =>
    SEATS.map((seat) => seen(round, seat, moment)).map((one) => [one.score, one.cboch, one.samosval].join());
  // The declarer loses 100 and the others gain 60 each: 495 + 60 = 555 is dumped to 0, and 820 +
  // 60 = 880 climbs on the barrel. The mark of the dump comes with 'end' but not with 'context'.
  expect(scores('report')).toEqual(['300,0,', '495,0,', '820,0,']);
  expect(scores('end')).toEqual(['200,0,', '0,0,1', '880,1,']);
  expect(scores('context')).toEqual(['200,0,', '0,0,', '880,1,']);
});

test('four nines end a golden deal, are shown to all, and the same dealer deals it again', () => {
  const round = declare(`${NINES}; golden: 1`, 'Jh 10d');
  expect([offer(round), words(round.skip())]).toEqual(['2 redeal', 'redeal set=0']);
  move(round, { set: 1 });
  expect(seen(round, 1, 'end', -1)).toMatchObject({ redeal: '8,21,34,47,10,23,36,49', score: '0', palka: '0' });
  const next = beginRound(thousand, { last: round });
  // A redealt deal hands on its own start, so it is golden again and goes straight to the talon.
  // At 'begin' the hand still shows seven cards, without the talon.
  expect([offer(next).slice(0, 7), String(seen(next, 0, 'begin').deal).split(',').length]).toEqual(['1 talon', 7]);
});

test('four aces count before the first trick, and each marriage names new trumps', () => {
  const round = declare(NINES, 'Jh 10d');
  move(round, { bet: 300 });
  move(round, { set: 0 });
  const trumps = ['Ah', 'Qh', 'Qd'].map((card) => {
    const [report] = playCards(round, card);
    const trump = round.describe(0, 'context')[0]?.get('trump');
    // The robots' answers close each trick. The ace of hearts draws the ten from seat 3, so the
    // queen takes the next trick and seat 1 keeps the lead.
    for (const seat of [1, 2]) round.play(seat, round.think());
    return `${report} ${trump}`;
  });
  expect(trumps).toEqual(['play card=52 isace=1 0', 'play card=50 marriage=1 4', 'play card=37 marriage=1 3']);
});

test('with two seats the second talon opens in the last trick and goes to its taker', () => {
  const round = declare('hands: As 10s Ks Js 9s Ac Kc Ad 10d Kd / ; talon: Qs Jc; talon2: Ah 10c', 'Jc', 2);
  move(round, { bet: 100 });
  // Each seat has eleven cards after the talon and the passed card, which makes 22 moves.
  const reports = Array.from({ length: 22 }, () => words(round.play(toMove(round), round.think()).turn));
  expect(reports.filter((one) => /talon2|end/.test(one))).toEqual(reports.slice(-2));
  expect(reports.slice(-2).join()).toMatch(/talon2=52,22,play card=\d+ clear=1 end=1$/);
  // The 120 points of the pack and 40 for the marriage in spades; the sum is complete only if the
  // 21 points of the second talon were counted.
  expect(Number(seen(round, 0).sround) + Number(seen(round, 1).sround)).toBe(160);
});

test.each([2, 3])('%i robots play whole games, which begin with a golden deal for each', (places) => {
  for (let seed = 1; seed <= 3; seed++) {
    let last: Round | null = null;
    const golden = new Set<number>();
    for (let count = 0; !last?.result && count < 500; count++) {
      last = beginRound(thousand, { seed: seed * 1000 + count, last, conditions: { places } }) as Round;
      // In a golden deal the first hand moves first. The set absorbs redeals to the same seat, so
      // its size shows whether each seat had such a deal.
      if (last.describe(0, 'begin')[0]?.int('gkon')) golden.add(toMove(last));
      playOut(last, places);
    }
    const winner = last?.result?.outcomes.indexOf('win') ?? -1;
    expect([golden.size, last && seen(last, winner, 'end').score]).toEqual([places, '1000']);
  }
});

test.each([
  ['hands: 8s / / ', 'not in the pack'],
  ['talon: 9s 9c 9d 9h', 'room for 3'],
  ['scores: 900 / 0 / 0', 'above 880'],
])('the position "%s" is refused', (position, why) => {
  expect(() => open(position)).toThrow(why);
});
