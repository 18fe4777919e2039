/*
 * Checks the rules of both games with positions written as text, in the board numbers that clients
 * see. `offers` plays a roll to its end and records each offer, so one list shows what is legal,
 * in which order dice may be used and where a turn stops. After that come the number of different
 * results of a roll, the points for a lost round and the numbering for black. Finally the robot
 * plays whole games against random legal steps.
 */
import { describe, expect, test } from 'vitest';
import { Random } from '../../Random';
import { BLACK, type Color, readSide, translate, WHITE, writeOffer } from './notation';
import { chooseMoves, endingsOf } from './robot';
import {
  type Board,
  beginTurn,
  hasWon,
  makeMove,
  movesOf,
  pointsAgainst,
  type Side,
  sideOf,
  type Turn,
  type Variant,
  variants,
} from './rules';

const { nardid, nardik } = variants;

/** What is offered at first and after each step, when the first of the offered steps is always made. */
function offers(variant: Variant, white: string, black: string, color: Color, dice: number): string[] {
  const sides = [readSide({ variant, color: WHITE }, white), readSide({ variant, color: BLACK }, black)] as Side[];
  // The rules know only the side on turn and its opponent, each by its own distances, so for black
  // the two change places.
  const [own, other] = (color === WHITE ? sides : sides.reverse()) as [Side, Side];
  // 41 stands for a 4 and a 1.
  let turn = beginTurn(variant, { own, other }, [Math.floor(dice / 10), dice % 10]);
  const offered: string[] = [];
  // The update reads the moves of the new turn, and the loop ends when there are none.
  for (let [move] = movesOf(turn); move; [move] = movesOf(turn)) {
    // The first target in the text need not be the step that is made, since `writeOffer` puts the
    // larger die first. With one checker on 6 and a roll of 61 the text is "6,0,5", yet the 1 is
    // played, as the next offer "5,0" shows.
    offered.push(writeOffer({ variant, color }, movesOf(turn)));
    turn = makeMove(turn, move);
  }
  return offered;
}

describe('long backgammon', () => {
  // Five points in a row, 15 to 19. A step from 24 to 20 would make it six.
  const row = '24:10,19:1,18:1,17:1,16:1,15:1';

  // One checker a turn may leave the head, 24 for white and 12 for black; the exceptions are a
  // first 6-6, 4-4 or 3-3. With 6-5 from 20 either die can be played but not both, as black holds
  // 9, so the 6 is the one allowed.
  test.each<[string, string, string, Color, number, string[]]>([
    ['a first 6-6 frees two checkers', '24:15', '12:15', WHITE, 66, ['24,18', '24,18']],
    ['so does 3-3', '24:15', '12:15', WHITE, 33, ['24,21', '24,21;21,18', '21,18', '21,18;18,15']],
    ['so does 4-4 for black', '24:15', '12:15', BLACK, 44, ['12,8', '12,8;8,4', '8,4', '8,4']],
    ['5-5 does not', '24:15', '12:15', WHITE, 55, ['24,19', '19,14', '14,9', '9,4']],
    ['not even when its way is closed', '24:14,21:1', '12:15', BLACK, 55, ['12,7', '7,2']],
    ['a later 3-3 frees one', '24:14,15:1', '12:14,1:1', WHITE, 33, ['24,21', '21,18', '18,15']],
    ['of two dice that exclude each other the larger', '20:1,1:14', '12:14,9:1', WHITE, 65, ['20,14']],
    ['a larger die takes off the last checker', '4:2,2:1', '13:5', WHITE, 65, ['4,0', '4,0']],
    ['the very last checker need not use both dice', '6:1', '13:5', WHITE, 61, ['6,0,5', '5,0']],
  ])('%s', (_name, white, black, color, dice, want) => {
    expect(offers(nardid, white, black, color, dice)).toEqual(want);
  });

  // Only the first offer counts here. Black goes from 12 down to 1 and on from 24 to 13: a 6 takes
  // him from 3 to 21. So a checker on 13 has already passed the row, and the six points 9 to 14
  // are no row for him, since 12 to 9 start his way and 14 and 13 end it.
  test.each<[string, string, string, Color, number, string]>([
    ['black goes on from 1 to 24', '24:15', '12:13,3:1,1:1', BLACK, 62, '12,6,10;3,21,1;1,19,23'],
    ['no row of six before all', row, '12:15', WHITE, 41, '24,23;19,15,18;18,14,17;17,13,16;16,15;15,11,14'],
    ['but behind one checker', row, '12:14,13:1', WHITE, 41, '24,20,23;19,15,18;18,14,17;17,16;16,15;15,11,14'],
    ['or behind one in the tray', '24:10,23:1,22:1,21:1,19:2', '12:14', WHITE, 44, '24,20;23,19;22,18;21,17;19,15'],
    [
      'the ends of his way make no row',
      '15:10,13:1,12:1,11:1,10:1,9:1',
      '8:15',
      WHITE,
      11,
      '15,14;13,12;12,11;11,10;10,9',
    ],
    ['no die takes off a nearer checker', '6:1,4:1,1:1', '13:5', WHITE, 51, '6,1,5;4,3;1,0'],
  ])('%s', (_name, white, black, color, dice, want) => {
    expect(offers(nardid, white, black, color, dice)[0]).toBe(want);
  });
});

describe('short backgammon', () => {
  const start = '24:2,13:5,8:3,6:5';

  // ":1" marks a hit. With a checker on the bar, 25, no other source is offered.
  test.each<[string, string, string, Color, number, string[]]>([
    ['single checkers are hit', start, '1:1,5:1,12:4,15:1,17:3,19:5', WHITE, 31, ['24,21,23;13,10;8,5:1,7;6,3,5:1']],
    ['the bar comes first', start, '25:1,1:1,12:5,17:3,19:5', BLACK, 63, ['25,3']],
    ['both dice when they can be used', '20:1,1:14', '14:2,24:13', WHITE, 65, ['20,15', '15,9']],
    ['a hit checker stops the bearing off', '25:1,3:4', '19:2,20:2,24:2', WHITE, 43, ['25,21,22']],
    ['bearing off may begin within a turn', '7:1,2:2', '24:5', WHITE, 61, ['7,1,6;2,1', '6,0']],
  ])('%s', (_name, white, black, color, dice, want) => {
    // Compares only as many offers as are listed; how the turn goes on after them is left open.
    expect(offers(nardik, white, black, color, dice).slice(0, want.length)).toEqual(want);
  });

  // These lists are complete, so their length shows where the turn stops. The second roll could
  // start with either die, but 9 is closed for the sum of both, so the larger must be played. The
  // 3-3 ends after three steps in front of the closed 8.
  test.each<[string, string, number, string[]]>([
    ['25:2,13:13', '1:5,19:2,20:2,21:2,22:2,23:2', 41, ['25,24']],
    ['20:1,1:14', '9:2,24:13', 65, ['20,14']],
    ['20:1,1:14', '8:2,24:13', 33, ['20,17', '17,14', '14,11']],
  ])('%s against %s cannot play all of %i', (white, black, dice, want) => {
    expect(offers(nardik, white, black, WHITE, dice)).toEqual(want);
  });

  test('each first roll has its known number of results', () => {
    const side = sideOf(nardik.start);
    // The 21 rolls by their lower die: 1-1, 2-1 up to 6-1, then 2-2 and so on. So 42 belongs to
    // 1-1 and 75 to 2-2. A wrong legal step or a position counted twice changes these numbers.
    const counts = [1, 2, 3, 4, 5, 6].flatMap((low) =>
      Array.from({ length: 7 - low }, (_, i) =>
        endingsOf(beginTurn(nardik, { own: side, other: side }, [low + i, low])),
      ),
    );
    expect(counts.map(({ length }) => length).join(' ')).toBe(
      '42 15 16 14 8 10 75 17 18 8 14 73 17 9 14 52 9 14 4 7 11',
    );
  });

  // A checker borne off makes it 1, even with another on the bar. With all 15 still in play it is
  // 2, or 3 if one stands in white's home or on the bar.
  test.each([
    ['25:1,20:13', 1],
    ['7:1,20:14', 2],
    ['6:1,20:14', 3],
    ['25:1,20:14', 3],
  ])('a round won against black on %s counts %i', (black, points) => {
    expect(pointsAgainst(readSide({ variant: nardik, color: BLACK }, black) as Side)).toBe(points);
  });
});

// The same function must lead there and back, so each pair is tried both ways. The tray, 0, and
// the bar, 25, keep their numbers for both colours.
test.each([
  ['nardid', 12, 24],
  ['nardid', 13, 1],
  ['nardik', 1, 24],
  ['nardik', 25, 25],
  ['nardik', 0, 0],
] as const)('in %s black has from %i still %i to go', (name, point, distance) => {
  const black = { variant: variants[name], color: BLACK } as const;
  expect([translate(black, point), translate(black, distance)]).toEqual([distance, point]);
});

test.each(['nardid', 'nardik'] as const)(
  'the robot of %s wins 70 of 100 games against any legal steps',
  (name) => {
    const variant = variants[name];
    const random = new Random(7);
    // Makes random legal steps until none is left, so this player too uses its dice as the rules
    // demand.
    const playAny = (turn: Turn): Turn => {
      const moves = movesOf(turn);
      return moves.length > 0 ? playAny(makeMove(turn, random.pick(moves))) : turn;
    };
    const isWon = (board: Board, isRobot: boolean): boolean => {
      const turn = beginTurn(variant, board, [random.below(6) + 1, random.below(6) + 1]);
      const { own, other } = isRobot ? chooseMoves(turn).reduce(makeMove, turn) : playAny(turn);
      // After a turn the sides change places for the next player. The result tells whether the
      // robot won, whoever made the last step.
      return hasWon(own) ? isRobot : isWon({ own: other, other: own }, !isRobot);
    };
    const side = sideOf(variant.start);
    // The robot begins every second game, so having the first turn favours neither side.
    const games = Array.from({ length: 100 }, (_, i) => isWon({ own: side, other: side }, i % 2 === 0));
    expect(games.filter(Boolean).length).toBeGreaterThanOrEqual(70);
  },
  60_000,
);
