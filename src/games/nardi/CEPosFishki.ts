import { CTEvent } from '../../overall/events/CTEvent';
import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';
import { EBase } from '../../visuals/EBase';
import { BLACK, WHITE } from './nardiPoints';

const MAX_COUNT = 15;
/** From seven checkers on they lie closer, to stay on their half of the board. */
const CLOSE_FROM = 7;
const CLOSE_DELTAS = [-30.4, -28.8, -27.3, -25.1, -22.6, -20.8, -19.1, -17.7, -17.7];
/** The whole length of a point: on a phone a checker alone is too small for a finger. */
const AREA = { x: -22.35, y: -270, width: 44.7, height: 295 };

/**
 * The checkers on one point, bar or tray, with the signs of picking a step. The lowest checker lies on the group's
 * origin, the others above it. Its events are those of the pointer with "_my" appended; they carry the stack's number.
 */
export class CEPosFishki extends CVObject {
  static readonly VM_LIB_NARDI_FISHKA_WHITE = '#vm_lib_nardi_fishka_white';
  static readonly VM_LIB_NARDI_FISHKA_RED = '#vm_lib_nardi_fishka_red';
  static readonly VM_LIB_NARDI_FISHKA_CIRCLE = '#vm_lib_nardi_fishka_circle';
  static readonly VM_LIB_NARDI_FISHKA_METKA = '#vm_lib_nardi_fishka_metka';
  static readonly VM_LIB_NARDI_TOCH = '#vm_lib_nardi_toch';
  /** From one checker's centre to the next, and the radii of what is drawn. */
  static readonly base_delta = -35;
  static readonly fishka_r = 20;
  static readonly circle_r = 24;
  static readonly metka_r = 18;
  static readonly tochka_r = 10.25;

  /** The lowest first. */
  private readonly m_fishki: SVGElement[] = [];
  /** Checkers that wait to be used again. */
  private readonly m_steck_w: SVGElement[] = [];
  private readonly m_steck_b: SVGElement[] = [];
  private readonly m_select: SVGElement;
  private readonly m_metka: SVGElement;
  private readonly m_toch: SVGElement;
  private readonly m_area: SVGElement;
  private m_count = 0;
  private m_color: number = WHITE;
  private m_number = 0;

  constructor(private readonly m_group: SVGGElement) {
    super();
    this.create(m_group);
    m_group.replaceChildren();
    this.m_select = this.newSprite(CEPosFishki.VM_LIB_NARDI_FISHKA_CIRCLE, CEPosFishki.circle_r);
    this.m_metka = this.newSprite(CEPosFishki.VM_LIB_NARDI_FISHKA_METKA, CEPosFishki.metka_r);
    this.m_toch = this.newSprite(CEPosFishki.VM_LIB_NARDI_TOCH, CEPosFishki.tochka_r);
    this.m_area = m_group.ownerDocument.createElementNS(EBase.SVG, 'rect');
    for (const [name, value] of Object.entries({ ...AREA, class: 'vmcl_nardi_press' }))
      EBase.setAttribute(this.m_area, name, value);
    for (const type of pointerEvents()) this.listenElement(m_group, type, this.onMouse);
  }

  override onDestroy(): void {
    for (const type of pointerEvents()) this.unlistenElement(this.m_group, type, this.onMouse);
    this.setButton(null);
    this.m_group.replaceChildren();
    for (const list of [this.m_fishki, this.m_steck_w, this.m_steck_b]) list.length = 0;
    super.onDestroy();
  }

  static getSprite(color: number): string {
    return color === BLACK ? CEPosFishki.VM_LIB_NARDI_FISHKA_RED : CEPosFishki.VM_LIB_NARDI_FISHKA_WHITE;
  }

  /** Where the centre of a checker lies, counted from 0, in a stack of so many. */
  static getDY(position: number, count: number): number {
    return position * (CLOSE_DELTAS[Math.min(count, MAX_COUNT) - CLOSE_FROM] ?? CEPosFishki.base_delta);
  }

  static getDYMetka(count: number): number {
    return CEPosFishki.getDY(count - 1, count) + CEPosFishki.base_delta;
  }

  setNumber(number: number): void {
    this.m_number = number;
  }

  getCount(): number {
    return this.m_count;
  }

  getColor(): number {
    return this.m_color;
  }

  /** Also takes ring, mark and dot away. */
  setCount(count: number, color = this.m_color): void {
    if (count < 0 || count > MAX_COUNT) return;
    for (const sign of [this.m_select, this.m_metka, this.m_toch]) sign.remove();
    this.keepCheckers(color === this.m_color ? count : 0);
    this.m_color = color;
    this.m_count = count;
    while (this.m_fishki.length < count) this.m_fishki.push(this.m_group.appendChild(this.takeChecker()));
    for (const [i, checker] of this.m_fishki.entries())
      EBase.setAttribute(checker, 'y', CEPosFishki.getDY(i, count) - CEPosFishki.fishka_r);
  }

  /** The ring round the picked checker. */
  setSelect(show = true): void {
    this.setSign(this.m_select, show && this.m_count > 0, this.getTop() - CEPosFishki.circle_r, this.m_metka);
  }

  /** The mark of a target. */
  setMetka(show = true): void {
    this.setSign(this.m_metka, show, CEPosFishki.getDYMetka(this.m_count) - CEPosFishki.metka_r, this.m_select);
  }

  /** The dot on a checker that can move. */
  setToch(show = true): void {
    this.setSign(this.m_toch, show && this.m_count > 0, this.getTop() - CEPosFishki.tochka_r, this.m_metka);
  }

  /** With a name the whole point is a button, for fingers and keys; without one only what is drawn takes the pointer. */
  setButton(name: string | null): void {
    setDrawnButton(this.m_area, name);
    if (name === null) this.m_area.remove();
    else if (!this.m_area.parentNode) this.m_group.prepend(this.m_area);
  }

  /** The top checker of so many, on the page. */
  getCoordF_new(count = this.m_count): Rectangle {
    return this.getBox(CEPosFishki.getDY(count - 1, count));
  }

  /** Where one more checker lands on so many, on the page. */
  getCoordMet_new(count = this.m_count): Rectangle {
    return this.getBox(CEPosFishki.getDYMetka(count));
  }

  private getBox(y: number): Rectangle {
    const radius = CEPosFishki.fishka_r;
    return EBase.localToGlobalRect(this.m_group, new Rectangle(-radius, y - radius, 2 * radius, 2 * radius));
  }

  private getTop(): number {
    return CEPosFishki.getDY(this.m_count - 1, this.m_count);
  }

  private setSign(sign: SVGElement, show: boolean, y: number, rival: SVGElement): void {
    if (!show) sign.remove();
    if (!show || sign.parentNode) return;
    rival.remove();
    EBase.setAttribute(sign, 'y', y);
    this.m_group.append(sign);
  }

  private getPool(): SVGElement[] {
    return this.m_color === BLACK ? this.m_steck_b : this.m_steck_w;
  }

  private keepCheckers(count: number): void {
    for (const checker of this.m_fishki.splice(count)) {
      checker.remove();
      this.getPool().push(checker);
    }
  }

  private takeChecker(): SVGElement {
    return this.getPool().shift() ?? this.newSprite(CEPosFishki.getSprite(this.m_color), CEPosFishki.fishka_r);
  }

  private newSprite(sprite: string, radius: number): SVGElement {
    return EBase.createUseSvg(this.m_group.ownerDocument, sprite, -radius, -radius, 2 * radius, 2 * radius);
  }

  private onMouse(event: Event): void {
    const type = event.type === CTEvent.MOUSE_DOWN ? CTEvent.EVENT_CLICK : event.type;
    this.dispatchEvent(new CTEvent(`${type}_my`, 0, this.m_number, null, this));
  }
}

function pointerEvents(): string[] {
  return [CTEvent.MOUSE_OVER, CTEvent.MOUSE_OUT, CTEvent.MOUSE_DOWN];
}
