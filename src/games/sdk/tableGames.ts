import { CTEvent } from '../../overall/events/CTEvent';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTConstGames } from './CTConstGames';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { isNextGame, readGameRows, readSparingRows, type TRateMap } from './gameResults';
import { endTurns } from './tableRounds';

/* One game after another at a table: its offer and the players' answers, its beginning, its end and result. */

/** After a game a button offers the next one, and watchers have nothing to answer. */
export function receiveOffer(table: CTTableGame): void {
  table.addState(CTTableConst.STATE_OFFER);
  if (table.isState(CTTableConst.STATE_GAME_END)) return;
  table.addState(CTTableConst.STATE_GAME_BEGIN);
  if (table.m_watcher) return;
  const accept = CTEvent.CBind(table, table.sendGameAccept);
  table.m_table_v.showGameOfferWin(accept, CTEvent.CBind(table, table.sendGameDecline));
  showGameRate(table, true);
  table.m_base.sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
}

/** After a game the own player is asked once, when the first of the others wants another one. */
export function receiveAccept(table: CTTableGame, data: CTNode): void {
  const isOffered = table.isState(CTTableConst.STATE_GAME_END | CTTableConst.STATE_OFFER);
  if (table.m_watcher || !isOffered || table.isState(CTTableConst.STATE_IN_QUESTION)) return;
  table.addState(CTTableConst.STATE_IN_QUESTION);
  if (table.m_base.isTurnir()) return;
  const accept = CTEvent.CBind(table, table.sendGameAccept);
  table.m_table_v.showGameAcceptWin(data, accept, CTEvent.CBind(table, table.sendGameDecline));
  table.m_base.sendGameEvents(CTConstGames.SELECT_GAME_OFFER);
}

/** The own refusal is only an echo, unless the server has given it for a player whose time was up. */
export function receiveDecline(table: CTTableGame, data: CTNode): void {
  const isSelf = readInt(childNode(data, 'user') ?? data, 'uid') === table.m_base.getUID();
  if (isSelf) table.m_declined = true;
  if (isSelf && !table.isState(CTTableConst.STATE_OFFER)) return;
  showGameRate(table, false);
  table.setState(CTTableConst.STATE_JOIN);
  table.m_table_v.closeWinDialog();
}

/** The stars of the players' ratings, which are shown while a game is offered. */
export function showGameRate(table: CTTableGame, show: boolean): void {
  if (table.m_base.isTurnir()) return;
  for (const seat of table.m_places) seat.getPlaceV().showGameRate(show);
}

export function showBegin(table: CTTableGame): void {
  table.m_table_v.dropGameEnd();
  table.m_table_v.closeRequestWin();
  for (const seat of table.m_places) seat.getPlaceV().enabledSit(false);
  table.m_table_v.onGameBegin();
}

export function endGame(table: CTTableGame): void {
  table.setState(CTTableConst.STATE_GAME_END);
  table.m_table_v.closeRequestWin();
  endTurns(table);
  for (const seat of table.m_places) {
    if (!table.m_base.isTurnir()) seat.getPlaceV().enabledSit(true);
    seat.receiveGameEnd();
  }
}

/** The last game of a tournament match has no result of its own: that of the match follows. */
export function tellResult(table: CTTableGame, data: CTNode, rates: TRateMap): void {
  const isTurnir = table.m_base.isTurnir();
  if (!isTurnir || isNextGame(data)) table.m_table_v.showGameEnd(readGameRows(data, rates, isTurnir));
  table.m_base.sendEndGame();
  table.m_base.sendGameEvents(CTConstGames.SELECT_GAME_END);
}

export function showSparingResult(table: CTTableGame, data: CTNode, rates: TRateMap): void {
  const rate = childNode(data, 'plrs')?.getAttr('rate');
  table.m_table_v.showGameEnd(readSparingRows(data, rates), rate ? CTFunStat.parseIntDef(rate) + 1 : 1);
}
