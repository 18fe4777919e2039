import { readFields, readScores, readSeat } from '../position';
import { BLACK, type Color, readSide, WHITE } from './notation';
import { HEAD, type Side, sideOf, type Variant } from './rules';

/** What a round is told to begin with; all that is missing is as usual. Seats count from 0. */
export interface Position {
  readonly sides: Readonly<Record<Color, Side>>;
  /** The seat that plays white. */
  readonly whiteSeat?: number;
  /** The seat that rolls first, without an opening. */
  readonly turn?: number;
  /** The next dice, one by one. */
  readonly dice: readonly number[];
  readonly stake: number;
  /** The seat that owns the cube. */
  readonly cube?: number;
  readonly scores?: readonly number[];
}

const FIELDS = ['white', 'black', 'whiteseat', 'turn', 'dice', 'stake', 'cube', 'scores'] as const;

/**
 * "white: 8:3,6:5; black: 25:1,19:5; whiteseat: 2; turn: 1; dice: 31 66; stake: 2; cube: 1; scores: 2 / 0". Checkers
 * that are not named are borne off.
 */
export function readPosition(variant: Variant, text: string): Position {
  const { white, black, whiteseat, turn, dice = '', stake = '1', cube, scores } = readFields(text, FIELDS);
  const sides = { [WHITE]: readColor(variant, WHITE, white), [BLACK]: readColor(variant, BLACK, black) };
  for (let distance = 1; distance <= HEAD; distance++) {
    if (sides[WHITE][distance] && sides[BLACK][variant.facing(distance)])
      throw new Error(`both hold point ${distance}`);
  }
  if (!/^[1-6\s]*$/.test(dice)) throw new Error(`"${dice}" are no dice`);
  if (!/^(1|2|4|8|16|32|64)$/.test(stake)) throw new Error(`"${stake}" is not on the cube`);
  return {
    sides,
    dice: [...dice.replace(/\s/g, '')].map(Number),
    stake: Number(stake),
    ...(whiteseat && { whiteSeat: readSeat(whiteseat, 2) }),
    ...(turn && { turn: readSeat(turn, 2) }),
    ...(cube && { cube: readSeat(cube, 2) }),
    ...(scores && { scores: readScores(scores, 2) }),
  };
}

function readColor(variant: Variant, color: Color, text: string | undefined): Side {
  const side = text === undefined ? sideOf(variant.start) : readSide({ variant, color }, text.replace(/\s/g, ''));
  if (!side) throw new Error(`"${text}" is not 1 to 15 checkers, written like 24:2,13:5`);
  return side;
}
