import type { Random } from '../../Random';
import { type Card, readCards, restOf } from '../cards';
import { readBySeat, readFields, readScores, readSeat } from '../position';
import { type Deal, handSize, pack, talonSize } from './rules';
import { BARREL, type Standing } from './score';

/** What a deal begins with beside its cards. */
export interface Start {
  readonly dealer: number;
  /** The golden deals that are left, with this one. */
  readonly golden: number;
  readonly standings: readonly Standing[];
}

const FIELDS = ['hands', 'talon', 'talon2', 'dealer', 'golden', 'scores', 'sticks', 'barrels', 'waited'] as const;
type Fields = Partial<Record<(typeof FIELDS)[number], string>>;

/**
 * "hands: Ah Kh Qh / 9s; talon: 10h As; talon2: Ac; dealer: 2; scores: 880 / 310; sticks: 0 / 2; barrels: 3 / 0;
 * waited: 2 / 0; golden: 1". Every field may be missing, and cards are filled up by chance. A seat with 880 sits on the
 * barrel. A position ends the golden deals, unless it says how many are left.
 */
export function readPosition(text: string, usual: Start, random: Random): Start & { deal: Deal } {
  const fields = readFields(text, FIELDS);
  const seats = usual.standings.length;
  const [golden = 0] = readScores(fields.golden ?? '0', 1);
  return {
    deal: readDeal(fields, seats, random),
    dealer: fields.dealer ? readSeat(fields.dealer, seats) : usual.dealer,
    golden: text ? golden : usual.golden,
    standings: usual.standings.map((standing, seat) => {
      const read = (list?: string): number | undefined => (list ? readScores(list, seats)[seat] : undefined);
      const score = read(fields.scores) ?? standing.score;
      if (score > BARREL) throw new Error(`no score is above ${BARREL}`);
      return {
        score,
        sticks: read(fields.sticks) ?? standing.sticks,
        barrels: Math.max(read(fields.barrels) ?? standing.barrels, Number(score === BARREL)),
        waited: score === BARREL ? (read(fields.waited) ?? standing.waited) : 0,
      };
    }),
  };
}

function readDeal(fields: Fields, seats: number, random: Random): Deal {
  const hands = readBySeat(fields.hands ?? '/'.repeat(seats - 1), seats).map(readCards);
  const [talon = [], talon2 = []] = [fields.talon, fields.talon2].map((cards) => readCards(cards ?? ''));
  const rest = random.shuffle(restOf(pack, [...hands.flat(), ...talon, ...talon2]));
  const fill = (given: readonly Card[], size: number): Card[] => {
    if (given.length > size) throw new Error(`${given.length} cards where there is room for ${size}`);
    return [...given, ...rest.splice(0, size - given.length)];
  };
  return {
    hands: hands.map((hand) => fill(hand, handSize(seats))),
    talon: fill(talon, talonSize(seats)),
    talon2: fill(talon2, seats === 2 ? talonSize(seats) : 0),
  };
}
