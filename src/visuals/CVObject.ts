import { CTObject } from '../overall/object/CTObject';
import * as state from './elementState';
import * as find from './findElement';
import * as tree from './lockedTree';
import * as locks from './pointerLock';

const CONTROLS = 'input, button, textarea, select';

type Method = (...args: never[]) => unknown;
/** A method bound to its view; the page takes it as a listener of any event. */
type Bound<M extends Method> = M & EventListener;

/**
 * The base of every view: wraps one HTML or SVG element, which it neither attaches to the page nor
 * takes out of it by itself. Its static functions are the one way to attach and detach page elements,
 * because they carry the input locks along.
 */
export class CVObject extends CTObject {
  static readonly NAME_ATRIBUTE_LOCK = locks.LOCK_ATTRIBUTE;
  static readonly NAME_ATRIBUTE_SAVE_OLD_PEVENT = locks.OLD_POINTER_ATTRIBUTE;
  /** The property under which list views keep an item's record at its element. */
  static readonly DATA_ITEM = 'data_item';

  static readonly setVisible = state.setVisible;
  static readonly getVisible = state.getVisible;
  static readonly setVisibleD = state.setVisibleD;
  static readonly getVisibleD = state.getVisibleD;
  static readonly setDisplayNone = state.setDisplayNone;
  static readonly setDisplayFlex = state.setDisplayFlex;
  static readonly setDisplayEmpty = state.setDisplayEmpty;
  static readonly setLabel = state.setLabel;

  static readonly getElementObj = find.getElementObj;
  static readonly getHtmlObj = find.getElementObj;
  static readonly getElementById = find.getElementById;
  static readonly getElementByIdClone = find.getElementByIdClone;
  static readonly getChildById = find.getChildById;
  static readonly nodeName = find.nodeName;
  static readonly isTreeParendNode = find.isTreeParendNode;
  static readonly isTreeDocument = find.isTreeDocument;

  static readonly islock = locks.islock;
  static readonly getlockId = locks.getlockId;
  static readonly lock = locks.lock;
  static readonly unlock_ex = locks.unlock_ex;
  static readonly mathLockId = locks.mathLockId;
  static readonly setLULforAppend = locks.setLULforAppend;

  static readonly appendChildLUL = tree.appendChildLUL;
  static readonly appendBeforeLUL = tree.appendBeforeLUL;
  static readonly setLULforAppPrep = tree.setLULforAppPrep;
  static readonly appendLUL = tree.appendLUL;
  static readonly prependLUL = tree.prependLUL;
  static readonly beforeLUL = tree.beforeLUL;
  static readonly removeChildLUL = tree.removeChildLUL;
  static readonly removeChildPLUL = tree.removeChildPLUL;
  static readonly removeAllChildren = tree.removeAllChildren;

  protected m_display: Element | null = null;
  protected m_list_callback: Map<unknown, unknown> | null = new Map();

  static unlock(node: Node | null | undefined, lockId: string): void {
    locks.unlock_ex(node, lockId, false);
  }

  static unlockAll(node: Node | null | undefined): void {
    locks.unlock_ex(node, '', true);
  }

  static removeChildScene(node: Node | null | undefined): void {
    tree.removeChildLUL(node);
  }

  get eShow(): string {
    return 'eShow';
  }

  get eEnable(): string {
    return 'eEnable';
  }

  get eActive(): string {
    return 'eActive';
  }

  create(element: Element | null): boolean {
    if (!element) return false;
    this.m_display = element;
    return true;
  }

  override onDestroy(): void {
    super.onDestroy();
    this.m_display = null;
    this.m_list_callback = null;
  }

  display(): Element | null {
    return this.m_display;
  }

  displayHTML(): HTMLElement | null {
    return this.m_display as HTMLElement | null;
  }

  displaySVG(): SVGElement | null {
    return this.m_display instanceof SVGElement ? this.m_display : null;
  }

  document(): Document {
    return this.m_display?.ownerDocument ?? document;
  }

  get parent(): ParentNode | null {
    return this.m_display?.parentNode ?? null;
  }

  removeParentChild(): boolean {
    return !!tree.removeChildLUL(this.m_display);
  }

  removeChildLUL<N extends Node>(child: N | CVObject | null | undefined): Node | null {
    return tree.removeChildPLUL(this.m_display, child instanceof CVObject ? child.display() : child);
  }

  /** A part that the view cannot do without. */
  protected requirePart<E extends HTMLElement = HTMLElement>(name: string): E {
    const part = this.getHtmlObject<E>(name);
    if (!part) throw new Error(`the template lacks "${name}"`);
    return part;
  }

  /** The method bound to this view, the same callback for every call. */
  createBind<M extends Method>(method: M): Bound<M> {
    const bound = this.getBind(method) ?? (method.bind(this) as Bound<M>);
    this.m_list_callback?.set(method, bound);
    return bound;
  }

  getBind<M extends Method>(method: M): Bound<M> | null {
    return (this.m_list_callback?.get(method) as Bound<M> | undefined) ?? null;
  }

  getBEvent<M extends Method>(method: M): Bound<M> | null {
    return this.getBind(method);
  }

  /** Listens on a page element with a method of this view; `unlistenElement` ends it. */
  protected listenElement(on: EventTarget | null | undefined, type: string, method: Method): void {
    on?.addEventListener(type, this.createBind(method));
  }

  protected unlistenElement(on: EventTarget | null | undefined, type: string, method: Method): void {
    on?.removeEventListener(type, this.getBEvent(method));
  }

  /** Only form controls can be disabled; any other element counts as enabled. */
  get enabled(): boolean {
    return !(this.m_display?.matches(CONTROLS) && (this.m_display as HTMLButtonElement).disabled);
  }

  set enabled(enabled: boolean) {
    if (this.m_display?.matches(CONTROLS)) this.m_display.toggleAttribute('disabled', !enabled);
  }

  get visible(): boolean {
    return state.getVisible(this.m_display);
  }

  set visible(visible: boolean) {
    state.setVisible(this.m_display, visible);
  }

  get visible_d(): boolean {
    return state.getVisibleD(this.m_display);
  }

  set visible_d(visible: boolean) {
    state.setVisibleD(this.m_display, visible);
  }

  get alpha(): number {
    const opacity = Number.parseFloat(this.displayHTML()?.style.opacity ?? '');
    return Number.isNaN(opacity) ? 1 : opacity;
  }

  set alpha(alpha: number) {
    const element = this.displayHTML();
    if (element) element.style.opacity = String(alpha);
  }

  get rotation(): number {
    return 0;
  }

  set rotation(_degrees: number) {
    // elements of the page do not turn
  }

  setTitle(title = ''): void {
    this.m_display?.setAttribute('title', title);
  }

  getResInObject<E extends Element = HTMLElement>(id: string): E | null {
    return this.m_display && find.getElementById<E>(id, this.m_display);
  }

  getChildElementById<E extends Element = HTMLElement>(id: string): E | null {
    return this.m_display && find.getChildById<E>(id, this.m_display);
  }

  getHtmlObject<E extends Element = HTMLElement>(className: string): E | null {
    return find.getElementObj<E>(this.m_display, className);
  }

  getElObject<E extends Element = HTMLElement>(className: string): E | null {
    return this.getHtmlObject<E>(className);
  }

  addStyle(name: string): void {
    this.m_display?.classList.add(name);
  }
}
