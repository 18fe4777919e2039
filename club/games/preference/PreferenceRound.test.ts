/*
 * Plays deals of preference from fixed cards and checks the reports, the open choices, which hands
 * are seen, and the sheet. Most tests replay a string of moves with `after` and then look at the
 * next step. Each move goes to the seat that `askedOf` names, so a string holds no seats, but its
 * order matters. The last two tests let the robot choose, first through a bidding and then over a
 * hundred games.
 */
import { expect, test } from 'vitest';
import { Random } from '../../Random';
import { Refusal } from '../../Refusal';
import { beginRound, ownOffer, playOut } from '../../tables/rounds.fixture';
import { el, type XmlNode } from '../../wire/XmlNode';
import { PASS } from './orders';
import type { PreferenceRound } from './PreferenceRound';
import { askedOf, choicesOf, phases } from './rules';
import { scoresOf } from './sheet';
import { preference } from './wire';

/**
 * All 32 cards are given, three hands of ten and a talon of two, so nothing is left to chance. In
 * moves a card is a number: 7s is 6, 7c is 19, 7h is 45 and the talon is 50,46.
 */
const CARDS =
  'hands: 7s 9s 10s Ks 7c 9c 7h 9h 10h Jh / Qc Ac 7d 8d 9d Jd Qd Kd Ad Ah / 8s Js Qs As 8c 10c Jc Kc 10d Kh; talon: Qh 8h';

const show = (node: XmlNode | undefined): string =>
  Object.entries(node?.attributes ?? {})
    .map(([name, value]) => `${name}=${value}`)
    .join(' ');

/** Makes these moves, and gives for each its seat from 1, the offer and the report. */
function say(round: PreferenceRound, moves: string): string[] {
  // An empty string has no match, so it makes no moves. A discard such as "24,46" has no space and
  // stays one move.
  return (moves.match(/\S+/g) ?? []).map((set) => {
    const seat = askedOf(round.deal);
    const offer = show(ownOffer(round, seat)[0]);
    // Seat, offer and phase are taken before the move, because `play` replaces the deal.
    const { turn } = round.play(seat, el('turn', { gamestate: round.deal.phase, set }));
    return `${seat + 1}: ${offer} > ${show(turn as XmlNode)}`.replaceAll('gamestate=', '');
  });
}

function after(moves: string, position = 'first: 1', conditions = {}): PreferenceRound {
  // A refused move throws here, so a wrong string fails its test at once and not in a later check.
  const round = beginRound(preference, { position: `${CARDS}; ${position}`, conditions });
  say(round, moves);
  return round;
}

/**
 * The viewer -1 is no seat. The moment must be 'report', since it always brings the hand as second
 * node; a missing node would count as a seen hand.
 */
const seenHands = (round: PreferenceRound): boolean[] =>
  [0, 1, 2].map((seat) => round.describeSeat(seat, -1, 'report')[1]?.int('onhands') !== 0);

// Seat 2 wins with 17, discards Qc and 8h and declares nine diamonds, 19. Seat 3 whists, seat 1
// passes, and the hands open. So seat 3 also plays the 7c, 19, from the hand of seat 1, which its
// offer marks with `other=1`.
test('a deal from the first bid to the first trick of an open whist', () => {
  const round = after('');
  expect(say(round, '16 17 100 100 24,46 19 101 100 1 19 26 20')).toEqual([
    '1: 1 min_order=1 lockmin=0 > 1 set=16',
    '2: 1 min_order=17 lockmin=0 > 1 set=17',
    '3: 1 min_order=18 lockmin=0 > 1 set=100',
    '1: 1 min_order=18 lockmin=2 > 1 set=100 vorder=17 widow=50,46 newstate=2',
    '2: 2 > 2 newstate=3',
    '2: 3 min_order=17 lockmin=1 > 3 set=19',
    '3: 5 variant=101,100 > 5 set=101 newstate=5',
    '1: 5 variant=101,100 > 5 set=100 newstate=6',
    '3: 6 > 6 set=1 newstate=7',
    '3: 7 set=6,8,9,12,19,21,45,47,48,49 other=1 > 7 set=19 other=1',
    '2: 7 set=26 > 7 set=26',
    '3: 7 set=20,22,23,25 > 7 set=20 clear=1',
  ]);
  expect(show(round.describeSeat(1, -1, 'report')[0])).toMatch(/turnhand=1 bank=1 type=order .* scoreround=1/);
  // The declarer, at index 1, stays closed; both defenders are shown.
  expect(seenHands(round)).toEqual([true, false, true]);
});

// A number is the count of choices, a list the choices themselves. After two passes all 29 bids
// and the pass are open, 30. After two pass rounds bids begin at 6, which leaves 24 and the pass,
// 25.
test.each([
  ['two passes', '100 100', 'first: 1', 30],
  ['two pass rounds', '', 'first: 1; passround: 2', 25],
  ['an own misere and nine spades', '16 17 100', 'first: 1', [22, 100]],
  ['an own misere without talon and a bid above it', '22 23 100', 'first: 1', [100]],
  ['the highest bid', '29', 'first: 1', [100]],
  ['an own bid', '1 21 100', 'first: 1', [23, 24, 25, 26, 27, 28, 29, 100]],
  ['ten without talon', '29 100 100', 'first: 1', [24, 25, 26, 27, 28]],
  ['a pass against seven', '6 100 100 50,46 6 100', 'first: 1', [101, 102, 100]],
  ['a pass against eight', '6 100 100 50,46 11 100', 'first: 1', [101, 100]],
  ['a half whist', '6 100 100 50,46 6 100 102', 'first: 1', [101, 100]],
])('what is open after %s', (_name, moves, position, want) => {
  const choices = choicesOf(after(moves, position).deal);
  expect(typeof want === 'number' ? choices.length : choices).toEqual(want);
});

// Seats count from 0 here. Each move breaks one rule and is otherwise plausible: the "1" sent with
// phase 4 would be a good answer in phase 6, and card 52 is an ace of hearts played on a club by a
// hand that holds clubs.
test.each([
  ['a bid below the last', '6', 1, 1, '6'],
  ['another seat', '6', 2, 1, '7'],
  ['a move of another phase', '6 100 100 50,46 6 101 100', 1, 4, '1'],
  ['one card twice', '6 100 100', 0, 2, '50,50'],
  ['a card of another hand', '6 100 100', 0, 2, '50,52'],
  ['an exit that the table does not allow', '6 100 100 50,46', 0, 3, '200'],
  ['a card that does not follow', '6 100 100 50,46 6 101 101 19', 1, 7, '52'],
])('%s is refused', (_name, moves, seat, gamestate, set) => {
  expect(() => after(moves).play(seat, el('turn', { gamestate, set }))).toThrow(Refusal);
});

test.each([
  ['both pass', '6 100 100 50,46 6 100 100', [40 - 13, -13, -14]],
  ['a half whist stands', '6 100 100 50,46 6 100 102 100', [23, -13, -10]],
  ['the declarer exits', '6 100 100 50,46 200', [-80, 40, 40]],
])('a deal is not played when %s; the sheet changes with its end', (_name, moves, scores) => {
  // Without this condition the move 200 of the last row would be refused; the other rows do not
  // use it.
  const round = after(moves, 'first: 1', { exitnot3: 1 });
  const told = (moment: 'report' | 'end') =>
    [0, 1, 2].map((seat) => round.describeSeat(seat, 0, moment)[0]?.int('score'));
  // The report still gives the sheet from before the deal; the end gives the new one.
  expect([round.isOver, told('report'), told('end')]).toEqual([true, [0, 0, 0], scores]);
  // With 'finish' the result is reckoned from the sheet, and the empty one passed in is not used.
  expect(round.breakOff({ reason: 'finish' }, { outcomes: [] }).cash).toEqual(scores.map((score) => 100 + score));
});

// The half whist gives the word back to seat 2, whose 101 replaces its pass. It is then the only
// whister, so the 102 of seat 3 becomes 100.
test('a half whist counts as a pass when the partner whists after all', () => {
  const round = after('6 100 100 50,46 6 100 102');
  expect([say(round, '101'), round.deal.answers]).toEqual([
    ['2: 5 variant=101,100 > 5 set=101 newstate=6'],
    [0, 101, 100],
  ]);
});

// The declarer also has the first lead, so the hands stay closed until the 7c is played. Seat 2
// then says 1 and seat 3 says 1; the second answer decides, and seat 3 plays the cards of seat 2
// as well.
test("a misere's declarer leads before the hands open and the defenders agree who plays them", () => {
  const round = after('16 100 100');
  expect([say(round, '50,12'), seenHands(round)]).toEqual([['1: 2 > 2 newstate=7'], [false, false, false]]);
  expect([say(round, '19')[0], seenHands(round)]).toEqual([expect.stringMatching(/newstate=4$/), [false, true, true]]);
  expect(show(round.describe(-1, 'context')[0])).toContain('cards=19 widow=0,0 gamestate=7');
  expect(say(round, '1 1 24')).toEqual([
    '2: 4 > 4 set=1',
    '3: 4 > 4 set=1 newstate=7',
    '3: 7 set=24,26 other=1 > 7 set=24 other=1',
  ]);
});

// Seat 2 begins, so seat 1 bids last and does not lead. No discard is due, and the defenders are
// asked straight after the bid.
test('a misere without talon opens the hands at once when a defender leads', () => {
  const round = after('100 100', 'first: 2');
  expect([say(round, '22')[0], seenHands(round)]).toEqual([
    expect.stringMatching(/set=22 vorder=22 newstate=4$/),
    [false, true, true],
  ]);
});

// The talon shows a heart for each of the first two tricks. Seat 2 takes the first with the ace,
// 52, yet seat 1 begins the second.
test('in a pass round the talon names two suits, and the first hand begins both tricks', () => {
  const round = after('100 100 100');
  expect(show(round.ask(0)?.others as XmlNode)).toBe('gamestate=7 widow=50,0');
  expect(say(round, '49 52 51 48 39 13 6').map((line) => line.split(' >')[0])).toEqual([
    '1: 7 widow=50,0 set=45,47,48,49',
    '2: 7 widow=50,0 set=52',
    '3: 7 widow=50,0 set=51',
    '1: 7 widow=46 set=45,47,48',
    expect.stringMatching(/^2: 7 widow=46 /),
    expect.stringMatching(/^3: 7 widow=46 /),
    '1: 7 set=6,8,9,12,19,21,45,47',
  ]);
  playOut(round, 3);
  // The next round starts one seat further and counts one pass round.
  expect(beginRound(preference, { last: round }).deal).toMatchObject({ first: 1, passRounds: 1 });
});

// The bid 7 can be declared as it is. The bid 23 is no contract, so the robot chooses one, 19.
test.each([
  ['', '100'],
  ['7 100 100 50,46', '7'],
  ['100 23 100', '19'],
  ['6 100 100 50,46 6', '100'],
  ['6 100 100 50,46 6 101 100', '2'],
])('for a silent player after "%s" the club says %s', (moves, set) => {
  expect(after(moves).skip().get('set')).toBe(set);
});

// The error comes while the round is being made, so `beginRound` must be called inside the
// function given to `expect`.
test.each(['hands: As As / /', 'talon: 7s 8s 9s', 'bullet: 11 / 0 / 0', 'mount: -1 / 0 / 0', 'hands: 6s / /'])(
  '"%s" is no position',
  (position) => expect(() => beginRound(preference, { position })).toThrow(),
);

test('robots bid what their hands are worth', () => {
  const round = after('');
  // Each step plays the robot's move before the next is thought out. The discard is reported
  // without a `set`, hence the undefined.
  const words = Array.from(
    { length: 6 },
    () => say(round, round.think().get('set'))[0]?.match(/> \d(?: set=(\d+))?/)?.[1],
  );
  expect(words).toEqual(['16', '17', '100', '100', undefined, '19']);
});

/** Passes every other bid, or no game would end; all else is drawn evenly. */
function randomMove({ deal }: PreferenceRound, random: Random): XmlNode {
  // Cards from a shuffled list are distinct, as a discard must be.
  const drawn = random.shuffle(choicesOf(deal)).slice(0, deal.phase === phases.talon ? 2 : 1);
  return el('turn', { gamestate: deal.phase, set: deal.phase === phases.bid && random.below(2) ? PASS : drawn.join() });
}

test('of a hundred games against two who play at random a robot wins at least seventy', () => {
  // A fixed seed makes the hundred games the same on each run.
  const random = new Random(19);
  let wins = 0;
  for (let game = 0; game < 100; game++) {
    let round: PreferenceRound | null = null;
    while (!round?.result) {
      // The last round hands on its sheet, or null starts a new game. The result stays null until
      // every bullet has reached 6.
      round = beginRound(preference, { seed: random.below(1e9), conditions: { maxbullet: 6 }, last: round });
      // A finished deal asks seat -1, which ends the loop.
      for (let seat = askedOf(round.deal); seat >= 0; seat = askedOf(round.deal)) {
        // The robot changes its seat with each game.
        round.play(seat, seat === game % 3 ? round.think() : randomMove(round, random));
      }
    }
    const scores = scoresOf(round.sheet);
    // A shared first place counts as a win too.
    wins += Number(scores[game % 3] === Math.max(...scores));
  }
  expect(wins).toBeGreaterThanOrEqual(70);
});
