import { isFingerPress, isSecondPress } from '../../overall/elements/windows/secondPress';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CENardiBoard } from './CENardiBoard';
import type { CENardiTable } from './CENardiTable';
import { CTNardiPlace } from './CTNardiPlace';
import { BAR, TRAY } from './nardiPoints';

const NONE = -1;

/**
 * Picking a step with two presses: a source, then one of its targets. It keeps what is picked apart from the stacks and
 * draws it anew whenever they change, so a quick player goes on while the last checker is still in the air.
 */
export class CENardiPicker extends CVObject {
  /** Stacks by the numbers of the screen: the picked one, and the one whose targets the pointer shows. */
  private m_select = NONE;
  private m_hover = NONE;
  /** Where the last press was. */
  private m_pressed = NONE;
  /** The dots wait until the board has come to rest. */
  private m_is_touch = false;
  /** From a step to the next offer: what is pressed meanwhile. */
  private m_early: number[] | null = null;

  constructor(
    private readonly m_table_v: CENardiTable,
    private readonly m_board: CENardiBoard,
  ) {
    super();
    this.listenTo(m_board, CENardiBoard.EVENT_DRAWN, this.draw);
    this.listenElement(m_board.display(), CTEvent.EVENT_DBLCLICK, this.onDoubleClickTable);
    for (const stack of m_board.m_stacks) {
      this.listenTo(stack, `${CTEvent.MOUSE_OVER}_my`, this.onMouseOverM);
      this.listenTo(stack, `${CTEvent.MOUSE_OUT}_my`, this.onMouseOutM);
      this.listenTo(stack, `${CTEvent.EVENT_CLICK}_my`, this.onMouseClickM);
    }
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_board.display(), CTEvent.EVENT_DBLCLICK, this.onDoubleClickTable);
    super.onDestroy();
  }

  /** Begins anew with what the own seat is offered now, which may be nothing. */
  clearSetTurn(): void {
    this.m_select = this.m_hover = NONE;
    this.m_is_touch = false;
    this.draw();
  }

  /** The club has answered the last step, and what was pressed since then counts. */
  pressEarly(): void {
    const early = this.m_early ?? [];
    this.m_early = null;
    this.draw();
    for (const stack of early) this.press(stack);
  }

  showTouch(): void {
    this.m_is_touch = true;
    this.draw();
  }

  draw(): void {
    const isIdle = this.m_select === NONE;
    const sources = this.getOffer().map(([source]) => this.toStack(source));
    const marks = this.getTargets(isIdle ? this.m_hover : this.m_select).map((target) => this.toStack(target));
    for (const [i, stack] of this.m_board.m_cells.entries()) {
      const isTarget = !isIdle && marks.includes(i);
      const isSource = isIdle ? sources.includes(i) : i === this.m_select;
      stack.setToch(isIdle && isSource && this.m_is_touch);
      stack.setMetka(marks.includes(i));
      stack.setSelect(i === this.m_select);
      if (!this.m_early) stack.setButton(isSource || isTarget ? this.getName(i, isTarget) : null);
    }
  }

  private getOffer(): readonly number[][] {
    const seat = this.m_table_v.logicTable().getSelfPlace();
    return seat?.isAsked(CTNardiPlace.STATE_STEP) ? seat.m_steps : [];
  }

  private findEntry(stack: number): readonly number[] | undefined {
    return this.getOffer().find(([source]) => this.toStack(source) === stack);
  }

  /** Positions; those that hit are negative. */
  private getTargets(stack: number): number[] {
    return this.findEntry(stack)?.slice(1) ?? [];
  }

  private toStack(position: number): number {
    return this.m_table_v.getLInd(Math.abs(position), this.m_table_v.logicTable().m_board_or);
  }

  /** What a screen reader says of a stack that can be pressed. */
  private getName(stack: number, isTarget: boolean): string {
    const game = this.m_table_v.getCore();
    if (stack === BAR) return game.getLanguageStr('LABEL_STEP_BAR');
    if (stack === TRAY) return game.getLanguageStr('LABEL_STEP_TRAY');
    const text = game.getLanguageStr(isTarget ? 'LABEL_STEP_TO' : 'LABEL_STEP_FROM');
    const isHit = isTarget && this.getTargets(this.m_select).some((to) => to < 0 && this.toStack(to) === stack);
    const hit = isHit && this.m_table_v.logicTable().isNShort() ? ` (${game.getLanguageStr('LABEL_WORDS_HIT')})` : '';
    return text.replace('{point}', String(this.m_table_v.getSInd(stack))) + hit;
  }

  private onMouseOverM({ context: stack }: CTEvent<number>): void {
    this.m_hover = stack;
    this.draw();
  }

  private onMouseOutM(): void {
    this.m_hover = NONE;
    this.draw();
  }

  private onMouseClickM({ context: stack }: CTEvent<number>): void {
    if (stack === this.m_pressed && isSecondPress()) return;
    this.m_pressed = stack;
    this.press(stack);
  }

  private press(stack: number): void {
    if (this.m_early) {
      this.m_early.push(stack);
      return;
    }
    // no finger will leave the stack, so the targets of a dropped checker go with it
    if (isFingerPress()) this.m_hover = NONE;
    if (stack === this.m_select) this.m_select = NONE;
    else if (this.m_select !== NONE) this.stepTo(stack);
    else if (this.findEntry(stack)) this.m_select = stack;
    this.draw();
  }

  private stepTo(stack: number): void {
    const target = this.getTargets(this.m_select).find((position) => this.toStack(position) === stack);
    if (target === undefined) return;
    const table = this.m_table_v.logicTable();
    const [from, to] = [this.m_select, stack].map((number) => this.m_table_v.getSInd(number));
    this.m_early = [];
    table.getSelfPlace()?.sendStep({ from, to, hit: table.isNShort() && target < 0 });
  }

  /** Not on the picked stack, which this double click has taken up. */
  private onDoubleClickTable(event: Event): void {
    const picked = this.m_board.m_cells[this.m_select]?.display();
    if (!picked || picked.contains(event.target as Node)) return;
    this.m_select = NONE;
    this.draw();
  }
}
