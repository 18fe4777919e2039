import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode } from '../../overall/struct/requestNode';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CTTableGame } from '../sdk/CTTableGame';
import type { CENardiTable } from './CENardiTable';
import type { CTNardiPlace } from './CTNardiPlace';
import { BAR, BLACK, isPoint, otherColor, WHITE } from './nardiPoints';
import { findLacking, readCounts, type TStep } from './nardiSteps';

/** An own step of this turn, with the board as it stood before. */
interface TSentStep extends TStep {
  readonly white: readonly number[];
  readonly black: readonly number[];
}

/**
 * A table of long or short backgammon: the checkers of both colours and the stake. It knows no rules. The own steps
 * are on its board from the moment they are sent, so it keeps what is needed to take each of them back.
 */
export class CTNardiTable extends CTTableGame {
  static readonly TYPE_GAME_LONG = 1;
  static readonly TYPE_GAME_SHORT = 2;
  static readonly TYPE_COLOR_W = WHITE;
  static readonly TYPE_COLOR_B = BLACK;

  /** Checkers by position. */
  m_board_w = readCounts();
  m_board_b = readCounts();
  /** The same when the own dice fell. */
  private m_board_roll_w = readCounts();
  private m_board_roll_b = readCounts();
  /** The colour at the bottom of the screen. */
  m_board_or: number = WHITE;
  /** What the cube multiplies a round by. */
  m_stake = 1;
  private m_upstake = false;
  /** The points that win a match. */
  m_max_score = 1;
  /** The server has confirmed a step of the own turn, which can therefore be taken back. */
  m_set_steps = false;
  private m_sent: TSentStep[] = [];
  /** The player has ended the turn, so that no step can follow the sent ones. */
  m_is_committed = false;
  /** The steps that were offered first on the saved board. */
  private m_offered: readonly (readonly number[])[] | null = null;

  constructor(
    base: CTBaseGame,
    private readonly m_type_nardi: number = CTNardiTable.TYPE_GAME_LONG,
  ) {
    super(base);
  }

  getTypeNardi(): number {
    return this.m_type_nardi;
  }

  isNShort(): boolean {
    return this.getTypeNardi() === CTNardiTable.TYPE_GAME_SHORT;
  }

  isUpstake(): boolean {
    return this.m_upstake;
  }

  viewTable(): CENardiTable {
    return this.m_table_v as CENardiTable;
  }

  logicPlace(index: number): CTNardiPlace | null {
    return this.getPlace(index) as CTNardiPlace | null;
  }

  override getSelfPlace(): CTNardiPlace | null {
    return super.getSelfPlace() as CTNardiPlace | null;
  }

  getCounts(color: number): number[] {
    return color === BLACK ? this.m_board_b : this.m_board_w;
  }

  // ---------- the board ----------

  /** Both trays have the position 0, so the other colour gives way on points only. */
  commitBoard(from: number, to: number, color: number, hit = false): void {
    const [own, other] = [this.getCounts(color), this.getCounts(otherColor(color))];
    own[from]--;
    own[to]++;
    if (isPoint(to)) other[to] = 0;
    if (hit) other[BAR]++;
  }

  /** Makes an own step that is on its way to the server. */
  makeStep(step: TStep): void {
    this.m_sent.push({ ...step, white: [...this.m_board_w], black: [...this.m_board_b] });
    this.viewTable().animSteps([step], this.m_board_or);
  }

  /** Takes the own steps back from this one on; by default the last. */
  backSteps(index = this.m_sent.length - 1): void {
    const [first] = this.m_sent.splice(index);
    if (first) this.restoreBoard(first.white, first.black);
  }

  /** The own seat may make these steps now. */
  noteOffer(steps: readonly (readonly number[])[]): void {
    this.m_offered ??= steps;
  }

  /**
   * The own turn as the server has played it. Where the player has ended it, all of it was made here, though the server
   * may tell a step over two dice as two. When time ran out, it is not all that was sent here, or something else. Gives
   * the steps that were not made here.
   */
  endOwnTurn(turn: readonly TStep[]): readonly TStep[] {
    const missing = this.m_is_committed ? [] : this.correctSteps(turn);
    this.forgetSteps();
    return missing;
  }

  private correctSteps(turn: readonly TStep[]): readonly TStep[] {
    const steps = turn.slice(this.countHeld(turn));
    const differs = this.m_sent.findIndex(({ from, to }, i) => from !== steps[i]?.from || to !== steps[i].to);
    if (differs >= 0) this.backSteps(differs);
    const missing = steps.slice(this.m_sent.length);
    this.viewTable().animSteps(missing, this.m_board_or);
    return missing;
  }

  /** How many steps of the own turn the saved board held already: a whole state may come in the middle of a turn. */
  private countHeld(turn: readonly TStep[]): number {
    const saved = this.m_board_or === BLACK ? this.m_board_roll_b : this.m_board_roll_w;
    return this.m_offered ? findLacking(turn, this.m_offered, saved) : 0;
  }

  saveBoard(): void {
    this.m_board_roll_w = [...this.m_board_w];
    this.m_board_roll_b = [...this.m_board_b];
    this.m_offered = null;
    this.forgetSteps();
  }

  backBoard(): void {
    this.restoreBoard(this.m_board_roll_w, this.m_board_roll_b);
    this.forgetSteps();
  }

  /** Without an argument the board, else its saved copy. */
  clearBoard(which = 0): void {
    const boards = which ? [this.m_board_roll_w, this.m_board_roll_b] : [this.m_board_w, this.m_board_b];
    for (const counts of boards) counts.fill(0);
  }

  private restoreBoard(white: readonly number[], black: readonly number[]): void {
    this.viewTable().stopAnims();
    this.m_board_w = [...white];
    this.m_board_b = [...black];
    this.viewTable().setBoard();
  }

  private forgetSteps(): void {
    this.m_sent = [];
    this.m_set_steps = this.m_is_committed = false;
  }

  private parsingGame(game: CTNode | null): void {
    const board = game && childNode(game, 'board');
    if (!board) return;
    this.m_board_w = readCounts(board.getAttr('white'));
    this.m_board_b = readCounts(board.getAttr('black'));
    if (this.isNShort()) this.m_stake = CTFunStat.setMas(board.getAttr('stake'))[0] ?? this.m_stake;
  }

  /** A seat has no colour before its first game. */
  private updateOrientir(): void {
    const seat = this.isWatcher() ? this.logicPlace(0) : this.getSelfPlace();
    if (seat) this.m_board_or = seat.m_color === BLACK ? BLACK : WHITE;
  }

  private clearRound(): void {
    this.forgetSteps();
    this.m_board_or = WHITE;
    this.m_stake = 1;
    this.clearBoard();
    this.clearBoard(1);
  }

  private clearGame(): void {
    for (const seat of this.m_places) seat.clearGame();
    this.clearRound();
    this.viewTable().clearGame();
  }

  // ---------- what the server says ----------

  override parseConvention(convention: CTNode): void {
    super.parseConvention(convention);
    if (!this.isNShort()) return;
    this.m_upstake = CTFunStat.parseIntDef(this.m_convention.m_object.get('upstake')) > 0;
    this.m_max_score = CTFunStat.parseIntDef(this.m_convention.m_object.get('maxscore'));
  }

  override onParseGame(game: CTNode): void {
    this.viewTable().clearTurn();
    this.parsingGame(game);
    this.viewTable().updateStake();
    this.saveBoard();
  }

  override onCommitGame(_game: CTNode): void {
    this.updateOrientir();
    this.viewTable().animReplace();
  }

  override onReceiveGameBegin(_data: CTNode): void {
    this.clearGame();
  }

  override onReceiveRoundBegin(data: CTNode): void {
    this.parsingGame(childNode(data, 'game'));
    this.updateOrientir();
    this.viewTable().animRoundBegin();
  }

  override receiveMsgTurnMake(data: CTNode, error: number, id: number): void {
    (this.getRefusedPlace() as CTNardiPlace | null)?.undoChoice();
    super.receiveMsgTurnMake(data, error, id);
  }

  override onReceiveRoundEnd(_data: CTNode): void {
    this.clearRound();
    this.viewTable().animRoundEnd();
  }

  override onReceiveGameEnd(_data: CTNode): void {
    this.clearGame();
    this.viewTable().animGameEnd();
  }
}
