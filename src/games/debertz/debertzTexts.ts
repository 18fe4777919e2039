import { isolateNick } from '../../overall/object/isolateNick';
import { CTCard } from '../cards/CTCard';
import type { TGetText } from '../cards/cardNames';
import { CTConstGames } from '../sdk/CTConstGames';
import { CTTableConst } from '../sdk/CTTableConst';
import { CTDebertzTable } from './CTDebertzTable';

/** What is being decided; after a round, why a player has written nothing. */
export function writeHint(table: CTDebertzTable, getText: TGetText): string {
  const bait = table.logicPlaces().find((seat) => seat.isBait());
  const isPlaying = table.isGameRun() && !table.isState(CTTableConst.STATE_ROUND_END);
  if (!isPlaying) return bait ? getText('TEXT_HINT_BAID').replace('{name}', () => isolateNick(bait.m_nick)) : '';
  if (table.m_gstate === CTDebertzTable.GAMES_STATE_TRUMP) return getText('TEXT_HINT_TRUMP');
  return table.m_gstate === CTDebertzTable.GAMES_STATE_REPLACE ? getText('TEXT_HINT_REPLACE7') : '';
}

/** The top card of a run, in short, as it stands after "from": "J clubs", "J червей". Some texts have one form only. */
export function getstringCard(card: number, getText: TGetText): string {
  const ace = CTCard.getRang(card) === CTCard.CrAce && getText('TEXT_COMB_ACE');
  const suit = CTCard.getSuitStr(card) + CTConstGames.PREFIX_SUIT;
  return `${ace || CTCard.getRangString(card)}\u00a0${getText(`${suit}_from`) || getText(suit)}`;
}
