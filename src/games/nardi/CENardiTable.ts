import { TextField } from '../../overall/elements/controls/TextField';
import { CETableGame } from '../sdk/CETableGame';
import { CENardiBoard } from './CENardiBoard';
import { CENardiControls } from './CENardiControls';
import { CENardiDice } from './CENardiDice';
import { CENardiPicker } from './CENardiPicker';
import type { CENardiPlace } from './CENardiPlace';
import type { CTNardiTable } from './CTNardiTable';
import { describeNardi, describeRoundEnd } from './describeNardi';
import { positionOf, stackOf, WHITE } from './nardiPoints';
import type { TStep } from './nardiSteps';

/** The screen of both kinds of backgammon. It holds the board, the picking of steps, the dice, the buttons and the cube. */
export class CENardiTable extends CETableGame {
  private m_board!: CENardiBoard;
  private m_picker!: CENardiPicker;
  private m_dice!: CENardiDice;
  private m_controls!: CENardiControls;
  /** None at a table without doubling. */
  private m_cub_dawe: SVGElement | null = null;
  private m_stake_text: TextField | null = null;

  override createParts(): void {
    const frame = this.getResInTable<SVGSVGElement>('vmcl_game_nardi_table_svg');
    const board = this.getResInTable('eo_table_view');
    if (!frame || !board) throw new Error('No backgammon board');
    this.m_dice = new CENardiDice(this, frame);
    this.m_controls = new CENardiControls(this, this.m_dice);
    this.m_board = new CENardiBoard(this, board);
    this.m_picker = new CENardiPicker(this, this.m_board);
    this.createCube();
  }

  private createCube(): void {
    const [cube, number] = ['eo_cub_dawe', 'eo_dawe_num'].map((name) => this.getResInTable<SVGElement>(name));
    if (this.logicTable().isUpstake()) {
      this.m_cub_dawe = cube;
      this.m_stake_text = TextField.newTextField(number);
    } else {
      for (const part of [cube, number]) part?.remove();
    }
  }

  override onDestroy(): void {
    for (const part of [this.m_picker, this.m_board, this.m_controls, this.m_stake_text]) part?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_controls.updateLanguage();
    this.m_picker.draw();
  }

  logicTable(): CTNardiTable {
    return this.m_table as CTNardiTable;
  }

  viewPlace(pos: number): CENardiPlace {
    return this.getPlaceV(pos) as CENardiPlace;
  }

  override describe(): string[] {
    return describeNardi(this);
  }

  /** The stack that shows a position. The colour matters for trays and bars. */
  getLInd(position: number, color: number = WHITE): number {
    return stackOf(position, color, this.logicTable().m_board_or);
  }

  /** The position that a stack shows. */
  getSInd(stack: number): number {
    return positionOf(stack, this.logicTable().m_board_or);
  }

  setBoard(): void {
    this.m_board.setBoard();
  }

  animSteps(steps: readonly TStep[], color: number): void {
    this.m_board.animSteps(steps, color);
  }

  setCubiks(a = 0, b = 0): void {
    this.m_dice.setCubiks(a, b);
  }

  animCubiks(a = 0, b = 0): void {
    this.m_dice.animCubiks(a, b);
  }

  /** Until somebody doubles, the cube shows faintly what the stake would become. */
  updateStake(): void {
    const stake = this.logicTable().m_stake;
    if (this.m_cub_dawe) this.m_cub_dawe.style.opacity = stake < 2 ? '0.5' : '1';
    if (this.m_stake_text) this.m_stake_text.text = String(stake < 2 ? 2 * stake : stake);
  }

  showTurnOffer(): void {
    const seat = this.logicTable().getSelfPlace();
    if (!seat) return;
    this.m_picker.clearSetTurn();
    this.m_controls.showTurnOffer(seat);
    if (seat.m_steps.length > 0) seat.viewPlace().addOfferStep(() => this.m_picker.showTouch());
    this.m_picker.pressEarly();
  }

  closeTurnOffer(): void {
    this.m_picker.clearSetTurn();
    this.m_controls.lockButtons();
  }

  hidenButtons(): void {
    this.m_picker.pressEarly();
    this.m_controls.hidenButtons();
  }

  /** Brings checkers and dice to rest at once. */
  stopAnims(): void {
    this.stopAnimQueue();
    this.stopAnimAtOnce();
  }

  /** Nothing of the turn that was going on stays, and nothing of it is drawn later. */
  clearTurn(): void {
    this.stopAnims();
    this.hidenButtons();
    this.m_dice.clearCubiks();
  }

  /** Draws a whole state. */
  animReplace(): void {
    this.m_board.setColorPlay(this.logicTable().m_board_or === WHITE);
    this.setBoard();
  }

  animRoundBegin(): void {
    this.clearTurn();
    this.updateStake();
    this.animReplace();
  }

  animRoundEnd(): void {
    this.clearRound();
    this.m_words.say(describeRoundEnd(this.logicTable()));
  }

  animGameEnd(): void {
    this.clearGame();
  }

  clearGame(): void {
    this.clearRound();
  }

  private clearRound(): void {
    this.clearTurn();
    for (const pos of this.m_places_v.keys()) this.viewPlace(pos).clearRound();
    this.setBoard();
    this.updateStake();
  }
}
