import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTConstGames } from './CTConstGames';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { offerRound } from './tableRounds';

/**
 * Each question with its request, how often a player may ask it, the windows of the table's view, and the operations of
 * the table that answer it.
 */
const VOTES = {
  surrender: {
    method: 'sr_request',
    count: 'm_count_surrender',
    most: 3,
    ask: 'showGameSurrenderWin',
    declined: 'showGameSurrenderDecline',
    yes: 'sendSurrenderAccept',
    no: 'sendSurrenderDecline',
  },
  draw: {
    method: 'dw_request',
    count: 'm_count_draw',
    most: 3,
    ask: 'showGameDrawWin',
    declined: 'showGameDrawDecline',
    yes: 'sendDrawAccept',
    no: 'sendDrawDecline',
  },
  finish: {
    method: 'fsh_request',
    count: 'm_count_finish',
    most: 1,
    ask: 'showGameFinish',
    declined: 'showGameFinishDecline',
    yes: 'sendFinishAccept',
    no: 'sendFinishDecline',
  },
} as const;

type TVote = keyof typeof VOTES;

/**
 * What players ask each other: to let one of them give up, to call it a draw, to finish the game between two rounds.
 * Belongs to the table's logic.
 */
export class CTTableVotes {
  /** How often the own player has asked in this game. */
  private m_count_surrender = 0;
  private m_count_draw = 0;
  /** The same in this pause between two rounds. */
  private m_count_finish = 0;
  /** One of the players has asked, and not all have answered. */
  private m_is_open = false;

  constructor(private readonly m_table: CTTableGame) {}

  get isOpen(): boolean {
    return this.m_is_open;
  }

  beginGame(): void {
    this.m_is_open = false;
    this.m_count_draw = this.m_count_surrender = 0;
  }

  endRound(): void {
    this.m_is_open = false;
    this.m_count_finish = 0;
  }

  canAsk(vote: TVote): boolean {
    return this[VOTES[vote].count] < VOTES[vote].most;
  }

  ask(vote: TVote): number {
    const id = this.m_table.sendUser(VOTES[vote].method);
    if (id > 0) this[VOTES[vote].count]++;
    return id;
  }

  /** Players are asked, watchers only told. After a game there is nothing to give up. */
  receiveRequest(vote: TVote, data: CTNode): void {
    const table = this.m_table;
    this.m_is_open = true;
    if (!this.isOtherPlayer(data) || (vote !== 'finish' && !table.isGameRun())) return;
    const { ask, yes, no } = VOTES[vote];
    if (table.isWatcher()) {
      table.m_table_v[ask](data, null, null, true);
      return;
    }
    table.addState(CTTableConst.STATE_OFFER);
    table.m_table_v[ask](data, CTEvent.CBind(table, table[yes]), CTEvent.CBind(table, table[no]));
    table.m_base.sendGameEvents(CTConstGames.SELECT_TURN_ACTIONS);
  }

  /**
   * A game that is not to be finished is back in the pause between two rounds. The server may refuse for a silent player
   * before the window does: who comes back to an open question has only the rest of its time.
   */
  receiveDecline(vote: TVote, data: CTNode): void {
    this.m_is_open = false;
    this.m_table.delState(CTTableConst.STATE_OFFER);
    if (vote === 'finish') offerRound(this.m_table);
    if (this.isOtherPlayer(data)) this.m_table.m_table_v[VOTES[vote].declined](data);
    else this.m_table.m_table_v.closeRequestWin();
  }

  /** False for the own request that comes back, and for a message without a player. */
  private isOtherPlayer(data: CTNode): boolean {
    const user = childNode(data, 'user');
    return !!user && readInt(user, 'uid') !== (this.m_table.getSelfPlace()?.m_uid ?? 0);
  }
}
