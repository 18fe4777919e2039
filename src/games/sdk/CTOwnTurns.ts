import { CTBaseConst } from '../../base/CTBaseConst';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTNode } from '../../overall/object/CTNode';
import { CTConstGames } from './CTConstGames';
import type { CTPlaceGame } from './CTPlaceGame';
import type { CTSentTurn } from './CTSentTurn';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';

/** The own player's turns from sending to the answer; a refused one is given back. Belongs to the table's logic. */
export class CTOwnTurns {
  /** Turns without an answer, by request id. */
  private readonly m_sent = new Map<number, CTSentTurn>();
  private m_refused: CTPlaceGame | null = null;
  private m_is_sending = false;

  constructor(private readonly m_table: CTTableGame) {}

  /** The seat whose turn was refused, while the table hears of it. */
  getRefusedPlace(): CTPlaceGame | null {
    return this.m_refused;
  }

  /** The turn is just going out: what it changes is seen with the answer. */
  isSending(): boolean {
    return this.m_is_sending;
  }

  send(turn: CTNode, sent: CTSentTurn | null): number {
    this.m_table.addState(CTTableConst.STATE_TURN_MAKE);
    this.m_is_sending = true;
    const id = this.m_table.sendCmd(CTConstGames.METHOD_TURN_MAKE, turn);
    this.m_is_sending = false;
    if (id > 0 && sent) this.m_sent.set(id, sent);
    // A game hears of it when it is done with the press that made the turn.
    if (id < 0) CTBaseConst.addFunRunQueryFreeCursor(() => this.onNotSent(sent), null);
    return id;
  }

  onAnswer(data: CTNode, error: number, id: number): void {
    const sent = this.m_sent.get(id) ?? null;
    this.m_sent.delete(id);
    this.answer(data, error, id, sent);
  }

  private onNotSent(sent: CTSentTurn | null): void {
    if (this.m_table.m_table_v.isDestroy()) return;
    this.answer(new CTNode(), CNErrors.ERROR_NET_IO, -1, sent);
    this.m_table.m_table_v.updateSysButtons();
  }

  private answer(data: CTNode, error: number, id: number, sent: CTSentTurn | null): void {
    this.m_refused = error !== 0 && sent?.giveBack() ? sent.m_place : null;
    if (this.m_refused) this.m_table.delState(CTTableConst.STATE_TURN_MAKE);
    this.m_table.receiveMsgTurnMake(data, error, id);
    this.m_refused = null;
  }
}
