import type { Random } from '../../Random';
import { readBySeat, readFields, readScores, readSeat } from '../position';
import { emptyLine, type Line, lay } from './line';
import { beginning, type Domino, handSize } from './rules';
import { allTiles, readTile, type Tile } from './tiles';

/**
 * A round from a text such as "line: 25 12:1 11:1 13:3 33:3L; hands: 14 66 / 00 *; bazaar: 45 46; scores: 0 / 90; turn: 2".
 * The line is laid in this order, each tile at the end behind its colon, with L locked. `bazaar` is drawn first; tiles
 * that are not named follow it, or go to the hand with the star. What is left out is as in `dealt`, or by chance.
 */
export function readPosition(dealt: Domino, text: string, random: Random): Domino {
  const fields = readFields(text, ['line', 'hands', 'bazaar', 'scores', 'turn']);
  const seats = dealt.hands.length;
  const rest = random.shuffle(allTiles);
  const line = readLine(fields.line ?? '', dealt, rest);
  const first = wordsOf(fields.bazaar ?? '').map((word) => take(word, rest));
  const hands = fields.hands
    ? readHands(readBySeat(fields.hands, seats), rest)
    : dealt.hands.map(() => rest.splice(0, handSize(dealt.variant, seats)).sort());
  if (hands.some((hand) => hand.length === 0)) throw new Error('a hand is empty');
  const usual = dealt.opening && !line.centre ? null : dealt.turn;
  const leader = fields.turn ? readSeat(fields.turn, seats) : usual;
  const scores = fields.scores ? readScores(fields.scores, seats) : dealt.scores;
  return { ...dealt, line, hands, bazaar: [...first, ...rest], scores, ...beginning(hands, leader) };
}

const wordsOf = (text: string): string[] => text.split(/[\s,]+/).filter(Boolean);

/** Takes the named tile out of those that are left. */
function take(word: string, rest: Tile[]): Tile {
  const tile = readTile(word);
  if (!tile) throw new Error(`"${word}" is no tile`);
  if (!rest.includes(tile)) throw new Error(`${tile} is there twice`);
  rest.splice(rest.indexOf(tile), 1);
  return tile;
}

function readLine(text: string, { variant }: Domino, rest: Tile[]): Line {
  return wordsOf(text).reduce((line, word) => {
    const [tile = '', end = '1'] = word.split(':');
    const move = { tile: take(tile, rest), end: Number.parseInt(end, 10) - 1, isLocked: /l$/i.test(end) };
    const longer = lay(line, move, variant.hasCross);
    if (!longer) throw new Error(`"${word}" does not fit`);
    return longer;
  }, emptyLine);
}

function readHands(parts: readonly string[], rest: Tile[]): Tile[][] {
  const named = parts.map((part) => wordsOf(part.replace('*', '')).map((word) => take(word, rest)));
  return named.map((hand, seat) => (parts[seat]?.includes('*') ? [...hand, ...rest.splice(0).sort()] : hand));
}
