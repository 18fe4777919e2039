import { CElementsConst } from '../../overall/elements/CElementsConst';
import { isSecondPress, ONE_SPOT } from '../../overall/elements/windows/secondPress';
import { CTEvent } from '../../overall/events/CTEvent';
import type { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CEPieceView } from '../sdk/anim/CEPieceView';
import { CTConstGames } from '../sdk/CTConstGames';
import { CTCard } from './CTCard';
import { nameCard, namePassing } from './cardNames';

/** The context of a card's events. */
export interface ICardEvent {
  readonly id: number;
  readonly card: CECardContent;
  /** The second press of a double click or double tap, which may meet another card than the first. */
  readonly isDouble: boolean;
}

/**
 * One card of a hand. Enabled, it lifts under the pointer and reports presses ("event_ok"); selectable as well, a press
 * raises it, and the next one lowers it.
 */
export class CECardContent extends CEPieceView {
  /** Enabled. */
  private m_fshift = false;
  /** Selectable. */
  private m_fset = false;
  /** Selected; counts only while the card is enabled and selectable. */
  private m_set = false;
  private m_isLifted = false;
  /** A press passes the attack on, as far as those who listen are told. */
  private m_passes = false;

  constructor(display: SVGElement | Document, id = 0, height = 0) {
    super(display);
    this.init(id, height);
  }

  init(id = 0, height = 0): void {
    if (this.m_obj) return;
    const high = height > 0 ? height : CTCard.DEF_HEIGHT;
    this.m_id = id;
    this.m_oldPos.width = CTCard.getWidthCard(high);
    this.m_oldPos.height = high;
    this.m_fshift = false;
    this.m_fset = false;
    this.m_set = false;
    this.m_obj = this.addLayer(CTCard.getCardObj(this.document(), id, high), true);
  }

  getCardId(): number {
    return this.m_id;
  }

  /** Shows another card, without a veil. False for an id that no card has. */
  cardChange(id: number): boolean {
    if (id < CTCard.CidNone || id > CTCard.CidJokerRed) return false;
    this.m_id = id;
    if (this.m_obj) EBase.setAttributeHref(this.m_obj, CTCard.CECARD_NAME + id);
    this.setBlack(false);
    if (this.m_fshift) this.setButton(true);
    return true;
  }

  getShift(): boolean {
    return this.m_fshift;
  }

  getFset(): boolean {
    return this.m_fset;
  }

  getSet(): boolean {
    return this.m_set;
  }

  isSet(): boolean {
    return this.m_fshift && this.m_fset && this.m_set;
  }

  /** Whether the card stands out of its row, lifted or selected. */
  isActiveShift(): boolean {
    return this.m_fshift && !!this.m_obj && (this.m_isLifted || this.isSet());
  }

  /** Selects or deselects, when the card can be selected at all. */
  aplySet(selected: boolean): void {
    if (this.isSet() !== selected) this.onMouseClick(null, false);
  }

  /** Stands out like a selected card without being one, until its state is set anew. */
  raise(): void {
    this.moveFace(this.m_setPos);
  }

  /** Always leaves the card unselected. */
  setShift(enabled: boolean, selectable = false, shift: Point | null = null, setPos: Point | null = null): void {
    if (shift) this.m_shift = shift.clone();
    if (setPos) this.m_setPos = setPos.clone();
    this.m_fset = selectable;
    this.m_fshift = enabled;
    this.m_passes = false;
    if (enabled && !this.m_button) this.addButton(this.newShade());
    this.setButton(enabled);
    this.select(false);
  }

  /** Brings back the state that the card reported. */
  updateSetShift(enabled: boolean, selectable: boolean, selected: boolean): void {
    if (enabled !== this.m_fshift || selectable !== this.m_fset) this.setShift(enabled, selectable);
    this.select(selected);
  }

  /** The name says so, until the card's state is set anew. */
  setPassing(): void {
    this.m_passes = true;
    this.updateLanguage();
  }

  setBlack(black = false, opacity = CEPieceView.DEF_BLACK): void {
    if (black && !this.m_black) this.addVeil(opacity);
    else this.setVeil(black, opacity);
  }

  override onMouse(event: Event): void {
    if (!this.m_fshift || !this.m_obj) return;
    const isOver = event.type === CTEvent.MOUSE_OVER;
    if (isOver) this.lift();
    else this.select(this.m_set);
    this.report(isOver ? CTConstGames.EVENT_MOUSE_IN : CTConstGames.EVENT_MOUSE_OUT);
  }

  override onMouseClick(_event: Event | null, send = true): void {
    if (!this.m_fshift) return;
    if (this.m_fset) this.select(!this.m_set);
    if (send) this.report(CElementsConst.EVENT_OK, isSecondPress(ONE_SPOT));
  }

  protected override getSign(): string {
    return this.m_passes ? namePassing(this.m_id) : nameCard(this.m_id);
  }

  /** Most cards of a table are only looked at, so veils and buttons are made when they are needed. */
  private newShade(): SVGElement {
    return CTCard.getBlackCard(this.document(), this.height);
  }

  /** It comes into the page finished, and beneath the part that takes the pointer. */
  private addVeil(opacity: number): void {
    const veil = this.newShade();
    this.m_black = veil;
    this.resizeObj(veil);
    this.setVeil(true, opacity);
    if (this.m_button) CVObject.beforeLUL(this.m_button, veil);
    else CVObject.appendChildLUL(this.m_display, veil);
  }

  private lift(): void {
    this.m_isLifted = true;
    this.moveFace(this.m_shift);
  }

  private select(selected: boolean): void {
    this.m_set = selected;
    this.m_isLifted = false;
    this.moveFace(this.isSet() ? this.m_setPos : null);
    if (this.m_fshift && this.m_fset) this.m_button?.setAttribute('aria-pressed', String(selected));
    else this.m_button?.removeAttribute('aria-pressed');
  }

  private report(type: string, isDouble = false): void {
    const context: ICardEvent = { id: this.m_id, card: this, isDouble };
    this.dispatchEvent(new CTEvent(type, 0, context, null, this));
  }
}
