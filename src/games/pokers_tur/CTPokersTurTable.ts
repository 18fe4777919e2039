import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import { ACTION, TABLE } from '../pokers/CTPokersConst';
import { CTPokersTable } from '../pokers/CTPokersTable';
import { optInt } from '../pokers/readAttrs';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { readRates, type TRateMap } from '../sdk/gameResults';
import { ResultUserGame } from '../sdk/ResultUserGame';
import { eachPlace } from '../sdk/tableSeats';
import type { CEPokersTurTable } from './CEPokersTurTable';
import type { CTPokersTurPlace } from './CTPokersTurPlace';

/** A poker table at which many hands make one game: the blinds rise, players drop out, and the end has a result. */
export class CTPokersTurTable extends CTPokersTable {
  declare m_table_v: CEPokersTurTable;
  /** The big blind of each level. */
  m_antes: readonly number[] = [];
  /** The level, from 1; the hands of it that follow the present one; the hands that a level lasts. */
  m_upante_cur = 0;
  m_upante_next = 0;
  m_upante_hand = 0;
  m_stat_old: string = TABLE.NOGAME;
  /** A game has ended here, and nobody has come or left since. */
  m_fgame = false;
  /** The game is over, and its result waits for the showdown. */
  private m_fendgame = false;
  /** The finished hand on the table was the last of its game; never at a tournament, whose match decides. */
  private m_is_over = false;
  private m_rupdg: TRateMap = new Map();
  private m_gameEndData: ResultUserGame[] = [];

  override clearGame(): void {
    this.m_stat_old = TABLE.NOGAME;
    this.m_fendgame = this.m_fgame = this.m_is_over = false;
    this.m_upante_cur = this.m_upante_next = this.m_upante_hand = 0;
    super.clearGame();
  }

  override getSelfPlace(): CTPokersTurPlace | null {
    return super.getSelfPlace() as CTPokersTurPlace | null;
  }

  /** After a game nobody asks but a button. */
  override hasDeclined(): boolean {
    const seat = this.getSelfPlace();
    return !!seat?.isOfferOpen() && seat.m_actions.includes(ACTION.GAME_NEW);
  }

  /** The own player has lost, and the others play on. */
  hasDroppedOut(): boolean {
    return !this.m_is_over && !!this.getSelfPlace()?.isLoser();
  }

  /** Who still has chips gives the game up by leaving, also after a fold; the winner has nothing to lose. */
  override isGameExit(): boolean {
    const isRun = this.isHandRun() || (this.m_stat === TABLE.FINISH && !this.m_is_over);
    return !isRun || (this.getSelfPlace()?.isLoser() ?? true);
  }

  override onParseGame(game: CTNode): void {
    super.onParseGame(game);
    this.m_table_v.upateBlainds();
  }

  override parsingGame(game: CTNode): void {
    const pokers = childNode(game, 'pokers');
    if (!pokers) return;
    if (pokers.isAttr('state')) this.m_stat_old = this.m_stat;
    super.parsingGame(game);
    this.m_upante_cur = optInt(pokers, 'upanteindex') ?? this.m_upante_cur;
    this.m_upante_next = optInt(pokers, 'nextupante') ?? this.m_upante_next;
    this.m_upante_hand = optInt(pokers, 'stepupante') ?? this.m_upante_hand;
    if (!pokers.isAttr('endgame')) return;
    this.m_fgame = this.m_fendgame = true;
    this.m_rupdg = readRates(game);
    this.m_rupd = this.m_rupdg; // for the result of a tournament's match
  }

  protected override readUsers(users: readonly CTNode[]): void {
    super.readUsers(users);
    if (!this.m_fendgame) return;
    this.m_gameEndData = [];
    eachPlace(this, users, (_user, _place, seat) => this.m_gameEndData.push(this.resultOf(seat)));
  }

  private resultOf(seat: CTPlaceGame): ResultUserGame {
    const row = new ResultUserGame();
    row.m_id = String(seat.m_uid);
    row.m_name = seat.m_nick;
    row.m_cash = String(this.m_places[seat.getId()].m_balance);
    row.m_rate = this.m_rupdg.get(row.m_id) ?? row.m_rate;
    return row;
  }

  override commitChangeState(): void {
    const isCalledOff = this.m_stat === TABLE.NOGAME && this.m_stat_old === TABLE.BEGIN;
    if (isCalledOff && this.isPlayer()) this.m_table_v.closeWinDialog();
    if (this.m_stat === TABLE.BEGIN && !this.m_fgame) this.m_history_finish = [];
    if (this.m_stat !== TABLE.FINISH) this.m_is_over = false;
    this.m_table_v.upateBlainds();
    super.commitChangeState();
  }

  /** The result waits in the queue behind the showdown. A tournament shows its own. */
  protected override finishHand(): void {
    if (this.m_fendgame && !this.m_base.isTurnir()) {
      this.m_is_over = true;
      this.m_table_v.showGameEnd(this.m_gameEndData);
    }
    this.m_fendgame = false;
    super.finishHand();
  }
}
