/*
 * Draws one tile as a stack of layers and lets the pointer highlight or choose it. Two bit masks
 * drive it: one says what is permitted, the other what is shown, and changes to the shown mask go
 * through `setFSets`, which clips them to the permitted one and touches only what differs. Pointer
 * handlers switch a bit first and then dispatch an event carrying the tile, so listeners read the
 * new state. Permission therefore has to be granted before a bit can be shown.
 */
import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CTConstGames } from '../CTConstGames';
import { CEPieceView } from './CEPieceView';
import type { IObjParams } from './ObjElem';

/** The context of a tile's events. */
export interface IObjEvent {
  readonly id: number;
  /**
   * The tile itself, so that after a click a listener can ask `isSets(ACTION_S_CLICK)` whether it
   * was chosen or released.
   */
  readonly obj: CEObjContent;
}

/**
 * One tile of a hand or a board. What it may do and what it shows are two masks over the same bits; it never shows what
 * it may not. A subclass supplies the drawings. As `init` runs within the constructor, fields of a subclass that `init`
 * fills are written with `declare`.
 */
export class CEObjContent extends CEPieceView {
  /** The veil. */
  static readonly ACTION_BLACK = 1;
  /** The layer under the pointer. */
  static readonly ACTION_S_OVER = 2;
  /** The layer of a chosen tile. */
  static readonly ACTION_S_CLICK = 4;
  /** The face stands as under the pointer. */
  static readonly ACTION_SHIFT = 8;
  /** The face stands as when chosen. */
  static readonly ACTION_SH_SET = 16;

  m_actions = 0;
  /**
   * A subset of `m_actions` whenever `setActions` or `setFSets` has finished.
   */
  m_fsets = 0;
  protected m_s_over: SVGElement | null = null;
  protected m_s_click: SVGElement | null = null;
  protected m_alfa_black = CEPieceView.DEF_BLACK;

  constructor(display: SVGElement | Document, id = 0, height = 0, width = 0) {
    super(display);
    // Runs after `super` because this class's field initialisers run in between; called any
    // earlier, the layers it stores would be reset to null.
    this.init(id, height, width);
  }

  /** A size of 0 is taken from the drawing. */
  init(id = 0, height = 0, width = 0): void {
    // A tile that already has a face or a button is left as it is, id included.
    if (this.m_obj || this.m_button) return;
    this.m_id = id;
    const obj = this.onGetObject(id);
    this.m_oldPos.width = width || (obj ? EBase.getAttribute(obj, 'width', 0) : 0);
    this.m_oldPos.height = height || (obj ? EBase.getAttribute(obj, 'height', 0) : 0);
    this.m_obj = this.addLayer(obj, true);
    this.m_black = this.addLayer(this.onGetBlack());
    this.m_s_over = this.addLayer(this.onGetSOver());
    this.m_s_click = this.addLayer(this.onGetSClick());
    this.addButton(this.onGetButton());
  }

  override clear(): void {
    super.clear();
    this.m_s_over = null;
    this.m_s_click = null;
    this.m_actions = 0;
    this.m_fsets = 0;
  }

  getObjId(): number {
    return this.m_id;
  }

  /**
   * With null `params` both masks stay, so a chosen tile remains chosen under its new id.
   */
  objChange(id: number, params: IObjParams | null = null): boolean {
    this.m_id = id;
    if (this.m_obj) this.m_obj = this.onChangeObject(this.m_obj, id);
    this.resizeObj(this.m_obj);
    if (this.isActiveButton()) this.setButton(true);
    this.setAllParams(params);
    return true;
  }

  isActiveButton(): boolean {
    const { ACTION_S_OVER, ACTION_S_CLICK, ACTION_SHIFT, ACTION_SH_SET } = CEObjContent;
    return (this.m_actions & (ACTION_S_OVER | ACTION_S_CLICK | ACTION_SHIFT | ACTION_SH_SET)) !== 0;
  }

  setActions(mask = 0): void {
    this.m_actions = mask;
    this.setButton(this.isActiveButton());
    // Clips what is shown to the new permission: with 5 shown, `setActions(1)` leaves 1 and hides
    // the chosen layer.
    this.setFSets(this.m_fsets);
  }

  setFSets(mask = 0): void {
    const { ACTION_BLACK, ACTION_S_OVER, ACTION_S_CLICK } = CEObjContent;
    const sets = mask & this.m_actions;
    // XOR leaves just the bits that differ: from 6 to 4 gives 2, so only the pointer layer is
    // switched.
    const changed = sets ^ this.m_fsets;
    this.m_fsets = sets;
    if (changed & ACTION_BLACK && this.m_obj) this.setVeil(this.isSets(ACTION_BLACK), this.m_alfa_black);
    if (changed & ACTION_S_OVER) CVObject.setVisibleD(this.m_s_over, this.isSets(ACTION_S_OVER));
    if (changed & ACTION_S_CLICK) CVObject.setVisibleD(this.m_s_click, this.isSets(ACTION_S_CLICK));
    this.placeFace(changed);
  }

  getActions(): number {
    return this.m_actions;
  }

  getFSets(): number {
    return this.m_fsets;
  }

  getAllParams(): IObjParams {
    return { actions: this.m_actions, fsets: this.m_fsets };
  }

  /** Brings back the masks; the pointer's state is not among them. */
  setAllParams(params: IObjParams | null): void {
    if (!params) return;
    // Empties the shown mask first, so that nothing of the former state survives under the new
    // permission.
    this.setFSets(0);
    this.setActions(params.actions);
    // Must follow `setActions`, which sets the mask that clips these bits. Saved actions 7 with 6
    // shown come back as 4.
    this.setFSets(this.m_fsets | this.delMaska(params.fsets, CEObjContent.ACTION_S_OVER));
  }

  /**
   * Gives back the permission only; a mark that `setLock` removed is not shown again.
   */
  setUnLock(): void {
    this.setActions(this.addMaska(this.m_actions, CEObjContent.ACTION_S_CLICK | CEObjContent.ACTION_S_OVER));
  }

  /**
   * The choice is lost too, while veil and shift bits stay: actions 7 become 1.
   */
  setLock(): void {
    this.setActions(this.delMaska(this.m_actions, CEObjContent.ACTION_S_CLICK | CEObjContent.ACTION_S_OVER));
  }

  setLockBase(): void {
    this.setActions(0);
  }

  setBlack(black = false): void {
    // Without this permission `setFSets` would drop the bit. It remains granted when `black` is
    // false.
    this.setActions(this.addMaska(this.m_actions, CEObjContent.ACTION_BLACK));
    this.switchSet(CEObjContent.ACTION_BLACK, black);
  }

  unSetClick(): void {
    this.switchSet(CEObjContent.ACTION_S_CLICK, false);
  }

  isAction(bits: number): boolean {
    // Several bits must all be present; one of them is not enough.
    return (this.m_actions & bits) === bits;
  }

  isSets(bits: number): boolean {
    return (this.m_fsets & bits) === bits;
  }

  delMaska(mask: number, bits: number): number {
    return mask & ~bits;
  }

  addMaska(mask: number, bits: number): number {
    return mask | bits;
  }

  override onMouse(event: Event): void {
    if (!this.isAction(CEObjContent.ACTION_S_OVER) || !this.m_obj) return;
    // Any other event type counts as leaving the tile.
    const isOver = event.type === CTEvent.MOUSE_OVER;
    this.switchSet(CEObjContent.ACTION_S_OVER, isOver);
    this.report(isOver ? CTConstGames.EVENT_MOUSE_IN : CTConstGames.EVENT_MOUSE_OUT);
  }

  /**
   * Each click toggles the choice; with `send` false it changes without telling listeners.
   */
  override onMouseClick(_event: Event | null, send = true): void {
    if (!this.isAction(CEObjContent.ACTION_S_CLICK)) return;
    this.switchSet(CEObjContent.ACTION_S_CLICK, !this.isSets(CEObjContent.ACTION_S_CLICK));
    if (send) this.report(CElementsConst.EVENT_OK);
  }

  protected onGetObject(_id: number): SVGElement | null {
    return null;
  }

  /** Points the drawing at another id. */
  protected onChangeObject(obj: SVGElement, _id: number): SVGElement {
    return obj;
  }

  protected onGetSOver(): SVGElement | null {
    return null;
  }

  protected onGetSClick(): SVGElement | null {
    return null;
  }

  protected onGetBlack(): SVGElement | null {
    return null;
  }

  protected onGetButton(): SVGElement | null {
    return null;
  }

  protected override getSign(): string {
    return String(this.m_id);
  }

  /**
   * The same order in which `init` adds them, with null for a layer that is absent.
   */
  protected override layers(): (SVGElement | null)[] {
    return [this.m_obj, this.m_black, this.m_s_over, this.m_s_click, this.m_button];
  }

  protected report(type: string): void {
    const context: IObjEvent = { id: this.m_id, obj: this };
    this.dispatchEvent(new CTEvent(type, 0, context, null, this));
  }

  protected switchSet(bit: number, isOn: boolean): void {
    this.setFSets(isOn ? this.addMaska(this.m_fsets, bit) : this.delMaska(this.m_fsets, bit));
  }

  /** When both change at once, the place under the pointer counts. */
  private placeFace(changed: number): void {
    const { ACTION_SHIFT, ACTION_SH_SET } = CEObjContent;
    if (!(changed & (ACTION_SHIFT | ACTION_SH_SET))) return;
    if (changed & ACTION_SHIFT && this.isSets(ACTION_SHIFT)) this.moveFace(this.m_shift);
    else this.moveFace(this.isSets(ACTION_SH_SET) ? this.m_setPos : null);
  }
}
