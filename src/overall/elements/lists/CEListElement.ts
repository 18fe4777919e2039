import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

/** The key of an item: a number counts as its decimal text. */
export type TEid = string | number;

const MAX_ACTIVE_CLASSES = 5;

/** An item of a list, or a tool or tab button that stands alone. */
export class CEListElement extends CVObject {
  static readonly NAME_EO_ELM = 'eo_elm';
  static readonly DEF_NAME_CL_ACTIVE = 'cl_active';
  static readonly DEF_NAME_CL_ACTIVE_ACT = 'cl_active_act';
  static readonly DEF_NAME_CL_DISABLE = 'cl_disable';

  /** Takes the clicks, the tooltip and the state classes. */
  private readonly m_element: HTMLElement;
  private m_eid: TEid;
  private m_data: unknown = null;
  private m_active: string[] = [CEListElement.DEF_NAME_CL_ACTIVE];
  private m_disable = CEListElement.DEF_NAME_CL_DISABLE;

  constructor(display: Element, eid: TEid = '') {
    super();
    this.create(display);
    this.m_element = this.findElement() ?? (display as HTMLElement);
    this.m_eid = eid;
    this.listenElement(this.m_element, CTEvent.MOUSE_CLICK, this.onItemClick);
  }

  /** `active` may hold several classes, parted by blanks. */
  initClass(active = CEListElement.DEF_NAME_CL_ACTIVE, disable = CEListElement.DEF_NAME_CL_DISABLE): void {
    this.m_active = active.split(' ').filter(Boolean).slice(0, MAX_ACTIVE_CLASSES);
    this.m_disable = disable;
  }

  /** Overridden where another part takes the clicks; called by the constructor. */
  protected findElement(): HTMLElement | null {
    return this.getHtmlObject(CEListElement.NAME_EO_ELM);
  }

  /** Overridden to reset the looks that the data has given to the item. */
  clear(): void {
    this.m_data = null;
    this.m_eid = '';
  }

  clearAll(): void {
    this.m_data = null;
    this.m_eid = '';
  }

  /** Called by the list that takes the item out: the next use finds nothing of this one. */
  clearReuse(): void {
    this.unSelect();
    this.setEnable();
    this.clear();
    this.clearAll();
    this.setTitle();
    this.listenersClear();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_element, CTEvent.MOUSE_CLICK, this.onItemClick);
    this.m_data = null;
    super.onDestroy();
  }

  onItemClick(_event?: Event): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, this.m_eid, null, this));
  }

  /** False refuses the data, and the list does not take the item. */
  initData(eid: TEid, data: unknown = null): boolean {
    this.m_eid = eid;
    this.m_data = data;
    return true;
  }

  updateLanguageEl(): void {
    // a hook: writes the item's texts in the new language
  }

  isEid(eid: TEid): boolean {
    return typeof eid === typeof this.m_eid ? eid === this.m_eid : String(eid) === String(this.m_eid);
  }

  getEid(): TEid {
    return this.m_eid;
  }

  setEid(eid: TEid): void {
    this.m_eid = eid;
  }

  getData(): unknown {
    return this.m_data;
  }

  setData(data: unknown): void {
    this.m_data = data;
  }

  override setTitle(title = ''): void {
    this.m_element.setAttribute('title', title);
  }

  /** Only the look: a disabled item still reports its clicks. */
  setEnable(): void {
    this.m_element.classList.remove(this.m_disable);
  }

  setDisable(): void {
    this.m_element.classList.add(this.m_disable);
  }

  isEnable(): boolean {
    return !this.m_element.classList.contains(this.m_disable);
  }

  setSelect(): void {
    this.m_element.classList.add(...this.m_active);
  }

  unSelect(): void {
    this.m_element.classList.remove(...this.m_active);
  }

  isSelect(): boolean {
    return this.m_active.every((name) => this.m_element.classList.contains(name));
  }

  getElement(): HTMLElement {
    return this.m_element;
  }
}
