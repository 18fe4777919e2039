import type { Random } from '../../Random';
import { readCards, restOf } from '../cards';
import { readBySeat, readFields, readScores, readSeat } from '../position';
import { ALL_CARDS, type Deal, dealFrom, pack } from './rules';
import type { Standing } from './score';

/** What a round begins with. */
export interface Start {
  readonly deal: Deal;
  readonly first: number;
  readonly standings: readonly Standing[];
}

/**
 * "hands: 7c Kc Qc / Ah; open: Ac; fresh: 7h; turn: 2; scores: 480 / 310; baits: 2 / 0". Every field may be missing,
 * and hands are filled up by chance. A hand's seventh to ninth card come once trumps are named.
 */
export function readPosition(text: string, usual: Omit<Start, 'deal'>, random: Random): Start {
  const fields = readFields(text, ['hands', 'open', 'fresh', 'turn', 'scores', 'baits']);
  const seats = usual.standings.length;
  const dealt = fields.hands === undefined ? [] : readBySeat(fields.hands, seats).map(readCards);
  if (dealt.some((hand) => hand.length > ALL_CARDS)) throw new Error(`a hand has at most ${ALL_CARDS} cards`);
  const [open, fresh] = [fields.open, fields.fresh].map((card) => readCards(card ?? '')[0]);
  const rest = restOf(pack, [...dealt.flat(), ...(open ? [open] : []), ...(fresh ? [fresh] : [])]);
  const [scores, baits] = [fields.scores, fields.baits].map((list) => (list ? readScores(list, seats) : []));
  return {
    deal: dealFrom(random.shuffle(rest), seats, { dealt, open, fresh }),
    first: fields.turn ? readSeat(fields.turn, seats) : usual.first,
    standings: usual.standings.map((standing, seat) => ({
      score: scores?.[seat] ?? standing.score,
      baits: baits?.[seat] ?? standing.baits,
    })),
  };
}
