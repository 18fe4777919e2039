import { CTBaseConst } from '../../base/CTBaseConst';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';
import { CTConstGames } from './CTConstGames';
import type { CTSentTurn } from './CTSentTurn';
import { CTTableSeats } from './CTTableSeats';
import { CTTableState } from './CTTableState';

/** How often a player may ask the others: per game, and per pause between rounds. */
const MAX_SURRENDER = 3;
const MAX_DRAW = 3;
const MAX_FINISH = 1;

/** What the own player tells the server. Every `send…` gives the request id, or -1 when nothing could be sent. */
export class CTTableRequests extends CTTableSeats {
  m_count_surrender = 0;
  m_count_draw = 0;
  m_count_finish = 0;

  /** The state of the game from before the request for a seat. */
  private m_base_old = 0;
  /** Turns without an answer, by request id. */
  private readonly m_sent_turns = new Map<number, CTSentTurn>();
  private m_turn_refused = false;

  isSendSurrenderRequest(): boolean {
    return this.m_count_surrender < MAX_SURRENDER;
  }

  isSendDrawRequest(): boolean {
    return this.m_count_draw < MAX_DRAW;
  }

  isSendFinishRequest(): boolean {
    return this.m_count_finish < MAX_FINISH;
  }

  sendCmd(method: string, node: CTNode): number {
    const id = this.m_base.sendToServer(method, node);
    this.m_table_v.updateSysButtons();
    return id;
  }

  private sendUser(method: string): number {
    return this.sendCmd(method, requestNode('user', { id: this.m_base.getUID() }));
  }

  sendGameReady(): number {
    return this.sendUser(CTConstGames.METHOD_GAME_READY);
  }

  /** Asks for a seat, counted from 1; -1 is any. */
  sendWatcherToPlayer(place: number): number {
    if (this.m_base.isTurnir()) return -1;
    this.m_base_old = this.m_state & CTTableState.STATE_MASK_BASE;
    this.addState(CTTableState.STATE_SEND_JOIN);
    const id = this.sendCmd('wr_to_pr', requestNode('place', { id: place }));
    if (id < 0) this.cancelJoin();
    return id;
  }

  /** The seat was not given. What the server has told since the request stays. */
  protected cancelJoin(): void {
    if (!this.isState(CTTableState.STATE_SEND_JOIN)) return;
    this.setState((this.m_state & ~CTTableState.STATE_MASK_BASE) | this.m_base_old);
  }

  sendPlayerToWatcher(): number {
    return this.sendUser('pr_to_wr');
  }

  protected showGameRate(show: boolean): void {
    if (this.m_base.isTurnir()) return;
    for (const seat of this.m_places) seat.getPlaceV().showGameRate(show);
  }

  sendGameAccept(): number {
    this.showGameRate(false);
    this.addState(CTTableState.STATE_ACCEPT);
    return this.sendUser('gaccept');
  }

  /** A tournament game can't be declined. */
  sendGameDecline(): number {
    if (this.m_base.isTurnir()) return -1;
    this.showGameRate(false);
    this.addState(CTTableState.STATE_DECLINE);
    return this.sendUser('gdecline');
  }

  sendRoundAccept(): number {
    this.addState(CTTableState.STATE_ACCEPT);
    return this.sendUser('rd_accept');
  }

  sendRoundDecline(): number {
    this.addState(CTTableState.STATE_DECLINE);
    return this.sendUser('rd_decline');
  }

  sendSurrenderRequest(): number {
    const id = this.sendUser('sr_request');
    if (id > 0) this.m_count_surrender++;
    return id;
  }

  sendSurrenderAccept(): number {
    return this.sendUser('sr_accept');
  }

  sendSurrenderDecline(): number {
    return this.sendUser('sr_decline');
  }

  sendDrawRequest(): number {
    const id = this.sendUser('dw_request');
    if (id > 0) this.m_count_draw++;
    return id;
  }

  sendDrawAccept(): number {
    return this.sendUser('dw_accept');
  }

  sendDrawDecline(): number {
    return this.sendUser('dw_decline');
  }

  sendFinishRequest(): number {
    const id = this.sendUser('fsh_request');
    if (id > 0) this.m_count_finish++;
    return id;
  }

  sendFinishAccept(): number {
    return this.sendUser('fsh_accept');
  }

  sendFinishDecline(): number {
    return this.sendUser('fsh_decline');
  }

  /** Called by the seat, which adds what is needed to take the turn back. */
  sendTurnMake(turn: CTNode, sent: CTSentTurn | null = null): number {
    this.addState(CTTableState.STATE_TURN_MAKE);
    const id = this.sendCmd(CTConstGames.METHOD_TURN_MAKE, turn);
    if (id > 0 && sent) this.m_sent_turns.set(id, sent);
    // A game hears of it when it is done with the press that made the turn.
    if (id < 0) CTBaseConst.addFunRunQueryFreeCursor(() => this.onTurnNotSent(sent), null);
    return id;
  }

  private onTurnNotSent(sent: CTSentTurn | null): void {
    if (this.m_table_v.isDestroy()) return;
    this.answerTurn(new CTNode(), CNErrors.ERROR_NET_IO, -1, sent);
    this.m_table_v.updateSysButtons();
  }

  protected onAnswerTurn(data: CTNode, error: number, id: number): void {
    const sent = this.m_sent_turns.get(id) ?? null;
    this.m_sent_turns.delete(id);
    this.answerTurn(data, error, id, sent);
  }

  private answerTurn(data: CTNode, error: number, id: number, sent: CTSentTurn | null): void {
    this.m_turn_refused = error !== 0 && !!sent?.giveBack();
    if (this.m_turn_refused) this.delState(CTTableState.STATE_TURN_MAKE);
    this.receiveMsgTurnMake(data, error, id);
    this.m_turn_refused = false;
  }

  /** While `receiveMsgTurnMake` runs: the turn was refused, and its offer is still the player's to answer. */
  isTurnRefused(): boolean {
    return this.m_turn_refused;
  }

  /**
   * The answer to a turn; error 1001 with id -1 when it could not be sent. The player has been told of a refusal, and
   * the seat's clocks run on. A game puts its picture back before it calls this one, which shows the offer again.
   */
  receiveMsgTurnMake(_data: CTNode, _error: number, _id: number): void {
    if (this.isTurnRefused()) this.getSelfPlace()?.repeatTurnOffer();
  }
}
