import { formatBalance } from '../../overall/elements/formatBalance';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CTBaseGame } from './CTBaseGame';
import type { CTTableGame } from './CTTableGame';
import { writeCount } from './tableLines';

/*
 * What the next step at a table costs. Whoever agrees to a game, gives one up or leaves it reads it here first. Partners
 * win and lose together: a text whose key has a twin in "_PAIRS" is another one at their table.
 */

export function writeForSides(base: CTBaseGame, key: string): string {
  const forPairs = base.m_table?.m_table_v.isTeam() ? base.getLanguageStr(`${key}_PAIRS`) : '';
  return forPairs || base.getLanguageStr(key);
}

/** The stake in the words of this key; empty where no coins are played for. */
export function writeStake(base: CTBaseGame, key: string): string {
  const bet = base.isTurnir() ? 0 : (base.getConvention()?.getBet() ?? 0);
  if (bet <= 0) return '';
  const words = writeForSides(base, key).replace('{value}', () => writeCount('GAMES_WORDS_COINS', bet));
  return words.replace('{number}', formatBalance(bet));
}

/** The button for the next game. */
export function nameNewGame(base: CTBaseGame): string {
  if (base.isTurnir()) return base.getLanguageStr('TURNIR_GAMES_BUTTON_NEW_GAME');
  return writeStake(base, 'GAMES_BUTTON_NEW_GAME_STAKE') || base.getLanguageStr('GAMES_BUTTON_NEW_GAME');
}

/** What who leaves a game that runs reads first; empty where it costs no coins. */
export function warnOfExit(base: CTBaseGame): string {
  const cost = writeStake(base, 'GAMES_WIN_SURRENDER_COST');
  return cost && `${base.getLanguageStr('LOBBY_GAME_TEXT_EXIT')} ${cost}`;
}

/** The message comes from the own player's partner. */
export function isFromPartner(table: CTTableGame, data: CTNode): boolean {
  const user = childNode(data, 'user');
  const asker = user && table.m_places.find(({ m_uid }) => m_uid === readInt(user, 'uid'));
  const own = table.getSelfPlace();
  return !!asker && !!own && table.m_table_v.isTeam() && asker.getId() % 2 === own.getId() % 2;
}
