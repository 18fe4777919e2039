import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTConstGames } from './CTConstGames';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { offerRound } from './tableRounds';

/* What players ask each other: to let one of them give up, to call it a draw, to finish the game between two rounds. */

/** For each question the windows of the table's view, and the operations of the table that answer it. */
const VOTES = {
  surrender: {
    ask: 'showGameSurrenderWin',
    declined: 'showGameSurrenderDecline',
    yes: 'sendSurrenderAccept',
    no: 'sendSurrenderDecline',
  },
  draw: { ask: 'showGameDrawWin', declined: 'showGameDrawDecline', yes: 'sendDrawAccept', no: 'sendDrawDecline' },
  finish: {
    ask: 'showGameFinish',
    declined: 'showGameFinishDecline',
    yes: 'sendFinishAccept',
    no: 'sendFinishDecline',
  },
} as const;

type TVote = keyof typeof VOTES;

/** Players are asked, watchers only told. */
export function receiveRequest(table: CTTableGame, vote: TVote, data: CTNode): void {
  if (!isOtherPlayer(table, data)) return;
  const { ask, yes, no } = VOTES[vote];
  if (table.isWatcher()) {
    table.m_table_v[ask](data, null, null, true);
    return;
  }
  table.addState(CTTableConst.STATE_OFFER);
  table.m_table_v[ask](data, CTEvent.CBind(table, table[yes]), CTEvent.CBind(table, table[no]));
  table.m_base.sendGameEvents(CTConstGames.SELECT_TURN_ACTIONS);
}

/** A game that is not to be finished is back in the pause between two rounds. */
export function receiveDecline(table: CTTableGame, vote: TVote, data: CTNode): void {
  table.delState(CTTableConst.STATE_OFFER);
  if (vote === 'finish') offerRound(table);
  if (isOtherPlayer(table, data)) table.m_table_v[VOTES[vote].declined](data);
}

/** Tells the player that the server has refused a request. */
export function showError(table: CTTableGame, error: number): void {
  if (error) table.m_table_v.showGameErrorWin(`Erorr: ${error}`);
}

/** False for the own request that comes back, and for a message without a player. */
function isOtherPlayer(table: CTTableGame, data: CTNode): boolean {
  const user = childNode(data, 'user');
  return !!user && readInt(user, 'uid') !== (table.getSelfPlace()?.m_uid ?? 0);
}
