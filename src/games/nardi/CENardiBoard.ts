import { CTEvent } from '../../overall/events/CTEvent';
import { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTAnimationObj } from '../sdk/anim/CTAnimationObj';
import type { CENardiTable } from './CENardiTable';
import { CEPosFishki } from './CEPosFishki';
import { BAR, BLACK, CORNERS, isPoint, otherColor, placeOf, TOP_BAR, TOP_TRAY, TRAY, WHITE } from './nardiPoints';
import type { TStep } from './nardiSteps';

const PICTURE = [0, 0, 771.2, 667.9] as const;
/** Milliseconds. */
const FLIGHT_TIME = 600;
const STEP_PAUSE = 250;

/** The picture of the board and the stacks on it. Drawn from the logic's counts, then changed by flights alone. */
export class CENardiBoard extends CVObject {
  /** A stack has changed and lost its signs. */
  static readonly EVENT_DRAWN = 'event_drawn';

  /** By the numbers of the screen. */
  readonly m_cells: CEPosFishki[];
  /** These and the two trays that are not in use. */
  readonly m_stacks: CEPosFishki[] = [];
  private readonly m_table_b: SVGElement;
  private readonly m_table_w: SVGElement;
  /** The colours beside the lower and the upper seat. */
  private readonly m_num_w: Element | null;
  private readonly m_num_b: Element | null;
  private readonly m_obj_0_m: CEPosFishki;
  private readonly m_obj_0_m_left: CEPosFishki;
  private readonly m_obj_0_t: CEPosFishki;
  private readonly m_obj_0_t_left: CEPosFishki;

  constructor(
    private readonly m_table_v: CENardiTable,
    private readonly m_table_svg: Element,
  ) {
    super();
    this.create(m_table_svg);
    this.m_table_b = EBase.createUseSvg(m_table_v.getDocument(), '#vm_lib_nardi_table1', ...PICTURE);
    this.m_table_w = EBase.createUseSvg(m_table_v.getDocument(), '#vm_lib_nardi_table2', ...PICTURE);
    m_table_svg.replaceChildren(this.m_table_b, this.m_table_w);
    this.m_num_w = m_table_v.getResInTable('eo_place_fishka_white');
    this.m_num_b = m_table_v.getResInTable('eo_place_fishka_black');
    this.m_obj_0_t_left = this.addStack(TOP_TRAY, CORNERS.upperRight);
    this.m_obj_0_m_left = this.addStack(TRAY, CORNERS.lowerLeft);
    this.m_obj_0_m = this.addStack(TRAY, CORNERS.lowerRight);
    const points = Array.from({ length: BAR }, (_, i) => this.addStack(i + 1));
    this.m_obj_0_t = this.addStack(TOP_TRAY, CORNERS.upperLeft);
    this.m_cells = [this.m_obj_0_m, ...points, this.m_obj_0_t, this.addStack(TOP_BAR)];
    this.setColorPlay(true);
  }

  override onDestroy(): void {
    for (const stack of this.m_stacks) stack.destroy();
    super.onDestroy();
  }

  private addStack(number: number, place = placeOf(number)): CEPosFishki {
    const group = EBase.createGroupSvg(this.m_table_v.getDocument(), place);
    group.setAttribute('class', `eo_stack_${number}`);
    const stack = new CEPosFishki(this.m_table_svg.appendChild(group));
    stack.setNumber(number);
    this.m_stacks.push(stack);
    return stack;
  }

  /** Whether white is at the bottom. */
  setColorPlay(white: boolean): void {
    CVObject.setVisibleD(this.m_table_w, white);
    CVObject.setVisibleD(this.m_table_b, !white);
    if (this.m_num_w) EBase.setAttributeHref(this.m_num_w, CEPosFishki.getSprite(white ? WHITE : BLACK));
    if (this.m_num_b) EBase.setAttributeHref(this.m_num_b, CEPosFishki.getSprite(white ? BLACK : WHITE));
  }

  setBoard(): void {
    const { m_board_w: white, m_board_b: black } = this.m_table_v.logicTable();
    this.chooseTrays();
    for (let position = TRAY; position <= BAR; position++) {
      this.getStack(position, WHITE).setCount(white[position], WHITE);
      const isBlack = !isPoint(position) || (white[position] <= 0 && black[position] > 0);
      if (isBlack) this.getStack(position, BLACK).setCount(black[position], BLACK);
    }
    this.sendDrawn();
  }

  /** Each colour bears off beside its home. */
  private chooseTrays(): void {
    const table = this.m_table_v.logicTable();
    const isWhite = table.m_board_or === WHITE;
    for (const tray of [this.m_obj_0_m, this.m_obj_0_m_left, this.m_obj_0_t, this.m_obj_0_t_left]) tray.setCount(0);
    this.m_cells[TRAY] = table.isNShort() && !isWhite ? this.m_obj_0_m_left : this.m_obj_0_m;
    this.m_cells[TOP_TRAY] = table.isNShort() && isWhite ? this.m_obj_0_t_left : this.m_obj_0_t;
  }

  private getStack(position: number, color: number): CEPosFishki {
    return this.m_cells[this.m_table_v.getLInd(position, color)];
  }

  /** The logic's counts change at once, the stacks one flight after the other. */
  animSteps(steps: readonly TStep[], color: number): void {
    for (const [i, step] of steps.entries()) {
      if (i > 0) this.m_table_v.addPause(STEP_PAUSE);
      this.animStep(step, color);
      this.m_table_v.logicTable().commitBoard(step.from, step.to, color, step.hit);
    }
  }

  /** Measured by the logic's counts: the stacks will look like them when the flights before this one are over. */
  private animStep({ from, to, hit }: TStep, color: number): void {
    const view = this.m_table_v;
    const [own, other] = [color, otherColor(color)].map((side) => view.logicTable().getCounts(side));
    const [source, target] = [this.getStack(from, color), this.getStack(to, color)];
    const start = source.getCoordF_new(own[from]);
    const end = target.getCoordMet_new(isPoint(to) ? Math.max(own[to], other[to]) : own[to]);
    const checker = EBase.createUseSvg(
      view.getDocument(),
      CEPosFishki.getSprite(color),
      0,
      0,
      start.width,
      start.height,
    );
    const turn = new Point(getAngle(source), getAngle(target));
    const [lift, drop] = [() => this.delFigur(source), () => this.addFigur(target, color)];
    const flight = new CTAnimationObj(view.getLayerAnim(), checker, end, FLIGHT_TIME, start, turn, lift, drop);
    const bar = this.getStack(BAR, otherColor(color));
    flight.setDelta(0);
    view.addAnimQueue(flight);
    if (hit) view.addStep(() => this.addBase(bar));
  }

  private delFigur(stack: CEPosFishki): void {
    stack.setCount(stack.getCount() - 1);
    this.sendDrawn();
  }

  /** It takes the place of a checker of the other colour. */
  private addFigur(stack: CEPosFishki, color: number): void {
    this.m_table_v.startSoundStr('lib_fishka_step');
    stack.setCount(stack.getColor() === color ? stack.getCount() + 1 : 1, color);
    this.sendDrawn();
  }

  private addBase(bar: CEPosFishki): void {
    bar.setCount(bar.getCount() + 1);
    this.sendDrawn();
  }

  private sendDrawn(): void {
    this.dispatchEvent(new CTEvent(CENardiBoard.EVENT_DRAWN, 0, null, null, this));
  }
}

function getAngle(stack: CEPosFishki): number {
  return EBase.localToGlobalAngle(stack.display() as SVGGElement);
}
