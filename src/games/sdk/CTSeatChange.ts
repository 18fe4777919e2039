import type { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';

/** The blocked address of another player at the table. */
const ERROR_DOUBLE_IP = 9001028;
/** Too few coins; somebody else was quicker. */
const REFUSALS = new Map([
  [101106, 'LOBBY_ERROR_JOIN_GAME_NO_COINS'],
  [101108, 'LOBBY_ERROR_TABLE_FULL'],
]);

/** How the own player, who watches, takes a seat, and leaves it again. Belongs to the table's logic. */
export class CTSeatChange {
  /** The state of the game from before the request for a seat. */
  private m_base_old = 0;

  constructor(private readonly m_table: CTTableGame) {}

  /** The player has pressed a free seat, counted from 1. */
  choose(place: number): void {
    const table = this.m_table;
    if (!table.m_base.isLogin()) {
      table.m_base.sendBeginAuthor();
      return;
    }
    if (!table.m_base.isRatingRoom() || table.isState(CTTableConst.STATE_SEND_JOIN) || !table.m_watcher) return;
    table.sendWatcherToPlayer(place > 0 ? place : -1);
  }

  request(place: number): number {
    const table = this.m_table;
    if (table.m_base.isTurnir()) return -1;
    this.m_base_old = table.m_state & CTTableConst.STATE_MASK_BASE;
    table.addState(CTTableConst.STATE_SEND_JOIN);
    const id = table.sendCmd('wr_to_pr', requestNode('place', { id: place }));
    if (id < 0) this.cancel();
    return id;
  }

  onTaken(data: CTNode, error: number): void {
    const table = this.m_table;
    if (error) {
      this.cancel();
      const refusal = REFUSALS.get(error);
      if (error === ERROR_DOUBLE_IP) table.m_table_v.showWinDoibleIP(error);
      else if (refusal) table.m_table_v.showGameErrorWin(table.m_base.getLanguageStr(refusal));
      else table.showError(error);
      return;
    }
    if (data.isNode('dublip')) table.m_table_v.showWinDoibleIP(0);
    table.setState(CTTableConst.STATE_JOIN);
    table.m_watcher = false;
    table.addPlaces(data);
    table.sendGameReady();
  }

  onLeft(data: CTNode, error: number): void {
    if (error) return;
    const table = this.m_table;
    table.setState(CTTableConst.STATE_JOIN);
    table.m_watcher = true;
    table.addPlaces(data);
    table.parsingContext(data);
  }

  /** The seat was not given. What the server has told since the request stays. */
  private cancel(): void {
    const table = this.m_table;
    if (!table.isState(CTTableConst.STATE_SEND_JOIN)) return;
    table.setState((table.m_state & ~CTTableConst.STATE_MASK_BASE) | this.m_base_old);
  }
}
