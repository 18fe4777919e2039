import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTPlaceGame, type TTurnValues } from '../sdk/CTPlaceGame';
import type { CENardiPlace } from './CENardiPlace';
import type { CTNardiTable } from './CTNardiTable';
import { readOffer, readSteps, type TStep } from './nardiSteps';

/** A seat at a backgammon table: its colour, scores and dice. The own seat also knows its offer and sends the choices. */
export class CTNardiPlace extends CTPlaceGame {
  static readonly STATE_NONE = 0;
  /** To roll one die for the first turn. */
  static readonly STATE_FIRSTBKICK = 1;
  /** To roll, or with `m_dawe` to double first. */
  static readonly STATE_BRICK = 2;
  /** To make a step, take the turn back or end it. */
  static readonly STATE_STEP = 4;
  /** To answer a double. */
  static readonly STATE_DAWE = 8;

  static readonly DAWE_NO = 0;
  /** Also offers a double. */
  static readonly DAWE_YES = 1;
  static readonly DAWE_AGAIN = 2;

  m_state = CTNardiPlace.STATE_NONE;
  /** Sources, each followed by its targets; a target that hits is negative. */
  m_steps: number[][] = [];
  m_dawe = false;
  m_score = 0;
  m_color = 0;
  m_scoreraund = 0;
  /** Both dice as two digits; 0 is none. */
  m_brick = 0;
  m_firstbrick = 0;
  /** Takes back what the last choice has changed here. */
  private m_undo: (() => void) | null = null;

  viewPlace(): CENardiPlace {
    return this.m_place_v as CENardiPlace;
  }

  logicTable(): CTNardiTable {
    return this.m_table as CTNardiTable;
  }

  /** Whether the seat has this offer and has not answered it. */
  isAsked(state: number): boolean {
    return this.m_state === state && this.isOfferOpen();
  }

  /** The opening roll as the two dice show it: the seat in front has the first one. */
  getOpening(die: number): [number, number] {
    return (this.m_table.isWatcher() ? this.m_id === 0 : this.isSelfUID()) ? [die, 0] : [0, die];
  }

  override clearGame(): void {
    this.m_score = this.m_scoreraund = 0;
    this.clearRound();
  }

  private clearRound(): void {
    this.clearTurn();
    this.m_brick = this.m_firstbrick = 0;
    this.m_dawe = false;
  }

  private clearTurn(): void {
    this.m_state = CTNardiPlace.STATE_NONE;
    this.m_steps = [];
  }

  // ---------- the player's choices ----------

  /** `undo` puts back what the view has changed for it. */
  sendBrick(undo: () => void): void {
    this.sendChoice([[this.m_state === CTNardiPlace.STATE_BRICK ? 'brick' : 'firstbrick', 1]], undo);
  }

  sendStep(step: TStep): void {
    const table = this.logicTable();
    table.makeStep(step);
    this.sendChoice(Object.entries({ begin: step.from, end: step.to }), () => table.backSteps());
  }

  sendCommit(): void {
    const table = this.logicTable();
    const { m_set_steps } = table;
    table.m_set_steps = false;
    table.m_is_committed = true;
    this.sendChoice([['commit', 1]], () => {
      table.m_set_steps = m_set_steps;
      table.m_is_committed = false;
    });
  }

  sendRollback(): void {
    this.sendChoice([['rollback', 1]]);
  }

  sendUpstake(type: number): void {
    this.sendChoice([['upstake', type]]);
  }

  /** The last choice was refused; its offer is read anew after this. */
  undoChoice(): void {
    this.m_undo?.();
    this.m_undo = null;
  }

  private sendChoice(values: TTurnValues, undo: (() => void) | null = null): void {
    this.m_undo = undo;
    this.clearTurn();
    this.sendTurnMake(values);
  }

  // ---------- what the server says ----------

  private parseGame(place: CTNode): void {
    const game = childNode(place, 'game');
    if (!game) return;
    this.m_score = readInt(game, 'score');
    this.m_color = readInt(game, 'color');
    this.m_scoreraund = readInt(game, 'scoreraund');
    this.m_brick = readInt(game, 'brick');
    this.m_firstbrick = readInt(game, 'firstbrick');
    this.setGScore(this.m_score);
    this.viewPlace().updateScores();
  }

  override onReceiveContext(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    this.viewPlace().animReplace();
  }

  override onReceiveRoundBegin(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    return true;
  }

  override onReceiveTurnOffer(_user: CTNode, place: CTNode): boolean {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn || !this.isSelfUID()) return !!turn;
    const isShort = this.logicTable().isNShort();
    this.m_state = readState(turn, isShort);
    this.m_steps = turn.isAttr('nostep') ? [] : readOffer(turn.getAttr('step'));
    if (this.m_state === CTNardiPlace.STATE_STEP) this.logicTable().noteOffer(this.m_steps);
    this.m_dawe = isShort && (readInt(turn, 'stake') > 0 || turn.isAttr('upstake'));
    this.logicTable().viewTable().showTurnOffer();
    return true;
  }

  override onEndOffer(): void {
    this.clearTurn();
    this.m_dawe = false;
  }

  override onReceiveTurnMake(_user: CTNode, place: CTNode): void {
    this.parseGame(place);
    const turn = childNode(place, 'turn');
    if (!turn) return;
    const table = this.logicTable();
    this.receiveDice(turn);
    if (turn.isAttr('step') && this.isSelfUID()) table.m_set_steps = true;
    if (turn.isAttr('set')) this.receiveSteps(turn);
    if (turn.isAttr('upstake')) this.receiveUpstake(turn);
    if (turn.isAttr('rollback') && this.isSelfUID()) table.backBoard();
  }

  private receiveDice(turn: CTNode): void {
    const table = this.logicTable();
    const first = readInt(turn, 'firstbrick');
    if (first > 0) {
      this.viewPlace().sayDice(first);
      table.viewTable().animCubiks(...this.getOpening(first));
    }
    if (!turn.isAttr('brick')) return;
    const dice = readInt(turn, 'brick');
    this.viewPlace().sayDice(dice);
    table.viewTable().animCubiks(Math.trunc(dice / 10), dice % 10);
    if (this.isSelfUID()) table.saveBoard();
  }

  private receiveSteps(turn: CTNode): void {
    const table = this.logicTable();
    const steps = readSteps(turn.getAttr('set'), table.isNShort() ? CTFunStat.setMas(turn.getAttr('del')) : []);
    if (this.isSelfUID()) {
      table.viewTable().hidenButtons();
      const missing = table.endOwnTurn(steps);
      if (missing.length > 0 || steps.length === 0) this.viewPlace().saySteps(missing);
    } else {
      this.viewPlace().saySteps(steps);
      table.viewTable().animSteps(steps, this.m_color);
    }
  }

  private receiveUpstake(turn: CTNode): void {
    const table = this.logicTable();
    if (turn.isAttr('value')) table.m_stake = readInt(turn, 'value');
    table.viewTable().updateStake();
    const type = readInt(turn, 'upstake');
    const isAnswer = type === CTNardiPlace.DAWE_NO || type === CTNardiPlace.DAWE_YES;
    if (isAnswer && turn.isAttr('upstakeanswer')) this.viewPlace().showActionDawe(type);
  }

  override onReceiveRoundEnd(_user: CTNode, _place: CTNode): void {
    this.viewPlace().animRoundEnd();
  }

  override onReceiveGameEnd(): void {
    this.clearRound();
    this.viewPlace().animRoundEnd();
  }
}

/** Of several things that an offer names, the one that counts. */
function readState(turn: CTNode, isShort: boolean): number {
  if (turn.isAttr('nostep')) return CTNardiPlace.STATE_STEP;
  if (isShort && turn.isAttr('upstake')) return CTNardiPlace.STATE_DAWE;
  if (turn.isAttr('step')) return CTNardiPlace.STATE_STEP;
  if (turn.isAttr('brick')) return CTNardiPlace.STATE_BRICK;
  return turn.isAttr('firstbrick') ? CTNardiPlace.STATE_FIRSTBKICK : CTNardiPlace.STATE_NONE;
}
