import { getStringSuit, type TGetText } from '../cards/cardNames';
import { BIDS, suitOfIcon, type TBid, writeBid } from './elements/bids';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';

/** The keys of what is said with a word and no number, by code. */
export const WORDS: Readonly<Record<number, string | undefined>> = {
  [Pref.GAME_ORDER_PASS]: 'GAMES_PREF_ORDER_PASS',
  [Pref.GAME_ORDER_VIST]: 'GAMES_PREF_ORDER_VIST',
  [Pref.GAME_ORDER_HALF_VIST]: 'GAMES_PREF_ORDER_HALF_VIST',
  [Pref.GAME_ORDER_MIZER]: 'GAMES_PREF_ORDER_MISER',
  [Pref.GAME_ORDER_MIZER_NO_PRI]: 'GAMES_PREF_ORDER_MISER_BP',
  [Pref.GAME_NO_3_CARDS_PASS]: 'GAMES_PREF_ORDER_BES3',
};

/** The keys of the table's caption, by state. */
export const CAPTIONS: Readonly<Record<number, string | undefined>> = {
  [Pref.GAME_STAT_HAGGLE]: 'GAMES_PREF_STAT_HAGGLE',
  [Pref.GAME_STAT_PULLING]: 'GAMES_PREF_STAT_PULLING',
  [Pref.GAME_STAT_ORDER]: 'GAMES_PREF_STAT_ORDER',
  [Pref.GAME_STAT_SELECT]: 'GAMES_PREF_STAT_SELECT',
  [Pref.GAME_STAT_WHIST]: 'GAMES_PREF_STAT_WHIST',
  [Pref.GAME_STAT_OP_CL]: 'GAMES_PREF_STAT_OP_CL',
  [Pref.GAME_STAT_PLAY]: 'GAMES_PREF_STAT_PLAY',
  [Pref.GAME_STAT_MY_GAME]: 'GAMES_PREF_STAT_MY_GAME',
};

/** The keys of a question and of its answers, by state. */
export const QUESTIONS: Readonly<Record<number, readonly string[] | undefined>> = {
  [Pref.GAME_STAT_SELECT]: ['GAMES_PREF_PLAY_MISER', 'GAMES_PREF_PLAY_MISER_YA', 'GAMES_PREF_PLAY_MISER_PART'],
  [Pref.GAME_STAT_WHIST]: [
    'GAMES_PREF_PLAY_VIST',
    'GAMES_PREF_ORDER_VIST',
    'GAMES_PREF_ORDER_HALF_VIST',
    'GAMES_PREF_ORDER_PASS',
  ],
  [Pref.GAME_STAT_OP_CL]: ['GAMES_PREF_PLAY_OP_CL', 'GAMES_PREF_PLAY_OP', 'GAMES_PREF_PLAY_CL'],
};

export function writeSign(bid: TBid, getText: TGetText): string {
  return writeBid(bid, getText('GAMES_PREF_ORDER_BK'), getText('GAMES_PREF_ORDER_BP'));
}

/** A bid or an answer as it is spoken; empty for an unknown code. */
export function writeOrder(order: number, getText: TGetText): string {
  const [bid, word] = [BIDS.get(order), WORDS[order]];
  if (!bid) return word ? getText(word) : '';
  return bid.icon > 0 ? `${bid.level} ${getStringSuit(suitOfIcon(bid.icon), getText)}` : writeSign(bid, getText);
}

/** The same for those who listen, without the abbreviations of the drawn signs. */
export function nameOrder(order: number, getText: TGetText): string {
  const bid = BIDS.get(order);
  if (order === Pref.GAME_ORDER_MIZER_NO_PRI) return getText('GAMES_PREF_WORDS_MISER_BP');
  if (bid?.icon !== 0) return writeOrder(order, getText);
  return `${bid.level} ${getText(bid.hasTalon ? 'GAMES_PREF_WORDS_BK' : 'GAMES_PREF_WORDS_BP')}`;
}
