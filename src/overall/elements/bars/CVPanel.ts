import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { passFocus } from '../../../visuals/passFocus';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import type { CTPanelEventData } from './CTPanelEventData';
import { CVElementPanel } from './CVElementPanel';

const PID_GAMES = 'games';
const MARK_LAST = 'cl_active_t2_unset';

/**
 * A group of a menu. Its template holds every item that the group may show; the program picks which of them stand on
 * the page. A click only asks: the lobby chooses the item when it shows what was asked for.
 */
export class CVPanel extends CVObject {
  readonly m_pid: string;
  private readonly m_elements: readonly CVElementPanel[];
  /** The items on the page, in their order. */
  private m_active_els: CVElementPanel[] = [];
  private m_select: CVElementPanel | null = null;
  /** The last choice stays marked while another group holds the selection. */
  private m_unselect_active = false;
  private m_unselect: CVElementPanel | null = null;
  private readonly m_el_open: CVElementPanel | null;
  private readonly m_el_close: CVElementPanel | null;
  private readonly m_tname: HTMLElement | null;
  /** How many items the folded group shows. */
  private m_visible = 0;

  constructor(display: Element) {
    super();
    this.create(display);
    this.m_pid = display.getAttribute('data-pid') ?? '';
    this.m_tname = this.getHtmlObject('eo_cvpanel_name');
    this.m_el_open = CVElementPanel.newElementPanel(this.getHtmlObject('eo_cvpanel_el_open'), false);
    this.m_el_close = CVElementPanel.newElementPanel(this.getHtmlObject('eo_cvpanel_el_close'), false);
    this.m_elements = [...display.getElementsByClassName('eo_cvpanel_el')].map((item) => new CVElementPanel(item));
    for (const item of this.m_elements) {
      if (CTBaseConst.isPlatformYandexApp()) makeRelative(item.getIcon());
      this.takeOut(item);
    }
    this.takeOutFolding();
  }

  override onDestroy(): void {
    this.clearPanel();
    for (const item of [...this.m_elements, this.m_el_open, this.m_el_close]) item?.destroy();
    super.onDestroy();
  }

  /** Shows the first `count` items, or all; folded, `visible` of them stay in view. */
  initPanel(count = -1, visible = -1): void {
    this.clearPanel();
    for (const item of this.m_elements.slice(0, count < 0 ? undefined : count)) this.show(item);
    this.setVisible(visible);
    this.updateLanguage();
  }

  /** Puts one item at the end; false when the template does not have it. */
  addItem(sid: string, id = 0, postfix = '', prefix = ''): boolean {
    const item = this.findItem(sid);
    if (!item) return false;
    this.show(item);
    item.setId(id);
    item.setPostfix(postfix);
    item.setPrefix(prefix);
    return true;
  }

  removeItem(sid: string): boolean {
    for (const item of this.m_active_els.filter((one) => one.isSid(sid))) this.hide(item);
    this.m_active_els = this.m_active_els.filter((item) => !item.isSid(sid));
    return true;
  }

  clearPanel(): void {
    for (const item of this.m_active_els) this.hide(item);
    this.m_active_els = [];
    this.takeOutFolding();
    if (this.m_tname) this.m_tname.textContent = '';
  }

  /** Folds the group to its first `visible` items; 0 takes the folding away. */
  setVisible(visible = -1): void {
    this.m_visible = visible;
    this.takeOutFolding();
    const { m_el_open: open, m_el_close: close } = this;
    if (visible === 0 || !open || !close) return;
    CVObject.appendChildLUL(this.m_display, open.display());
    CVObject.appendChildLUL(this.m_display, close.display());
    open.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickOpen));
    close.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickClose));
    this.onClickClose();
  }

  /** Chooses an item; with an empty `sid` the one chosen before, else the first. */
  setSelect(sid: string, _event_ch = true): void {
    const wanted = sid || (this.m_select ?? this.m_active_els[0])?.getSid();
    this.setSelect_ex((item) => item.getSid() === wanted);
  }

  setSelectId(id: number, _event_ch = true): void {
    this.setSelect_ex((item) => item.isId(id));
  }

  deSelect(): void {
    const item = this.m_select;
    if (!item) return;
    if (this.m_unselect_active) {
      this.m_unselect = item;
      item.getElement().classList.add(MARK_LAST);
    }
    item.setActive(false);
    this.m_select = null;
  }

  /** Whether the last choice stays marked while another group holds the selection. */
  initSetUnSet(unselect: boolean): void {
    this.m_unselect_active = unselect;
    if (!unselect) this.unmark();
  }

  setPostfixId(id: number, postfix: string): void {
    this.getItem('', id)?.setPostfix(postfix);
  }

  /** An item on the page, by its sid or with an empty one by its number. */
  getItem(sid: string, id = 0): CVElementPanel | null {
    return this.m_active_els.find((item) => (sid ? item.isSid(sid) : item.isId(id))) ?? null;
  }

  findItem(sid: string): CVElementPanel | null {
    return this.m_elements.find((item) => item.isSid(sid)) ?? null;
  }

  updateLanguage(): void {
    const name = CELanguageConst.PREFIX_NAVIGATOR + this.m_pid;
    if (this.m_tname) this.m_tname.textContent = CELanguageConst.getLanguageStr(name);
    for (const item of this.m_elements) item.updateLanguage(CELanguageConst.getLanguageStr(this.getKey(item, name)));
    this.m_el_open?.updateLanguage(CELanguageConst.getLanguageStr(CELanguageConst.PREFIX_NAVIGATOR_OPEN));
    this.m_el_close?.updateLanguage(CELanguageConst.getLanguageStr(CELanguageConst.PREFIX_NAVIGATOR_CLOSE));
  }

  getPid(): string {
    return this.m_pid;
  }

  isPid(pid: string): boolean {
    return this.m_pid === pid;
  }

  getSelectSid(): string {
    return this.m_select?.getSid() ?? '';
  }

  getSelectId(): number {
    return this.m_select?.getId() ?? -1;
  }

  private getKey(item: CVElementPanel, name: string): string {
    if (this.m_pid === PID_GAMES) return item.getSid() + CELanguageConst.PREFIX_GAMES_NAME;
    return this.m_elements.length === 1 ? name : `${name}_${item.getSid()}`;
  }

  private setSelect_ex(isWanted: (item: CVElementPanel) => boolean): void {
    const old = this.m_select;
    if (old && isWanted(old)) return;
    old?.setActive(false);
    this.m_select = this.m_active_els.find(isWanted) ?? null;
    if (this.m_select) {
      this.unmark();
      this.m_select.setActive(true);
    }
    // only a change between "nothing" and "something" concerns the other groups
    if (!old !== !this.m_select) {
      const target = this.m_select && this;
      this.dispatchEvent(new CTEvent(CElementsConst.EVENT_ITEM_CHANGE, 0, null, null, target));
    }
  }

  private unmark(): void {
    this.m_unselect?.getElement().classList.remove(MARK_LAST);
    this.m_unselect = null;
  }

  private show(item: CVElementPanel): void {
    CVObject.appendChildLUL(this.m_display, item.display());
    item.setVisible();
    item.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickItem));
    this.m_active_els.push(item);
  }

  private hide(item: CVElementPanel): void {
    item.removeEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickItem));
    item.removeParentChild();
  }

  private takeOut(item: CVElementPanel | null): void {
    CVObject.removeChildPLUL(this.m_display, item?.display());
  }

  private takeOutFolding(): void {
    this.m_el_open?.removeEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickOpen));
    this.m_el_close?.removeEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickClose));
    this.takeOut(this.m_el_open);
    this.takeOut(this.m_el_close);
  }

  private fold(folded: boolean): void {
    const isMore = this.m_active_els.length > Math.max(0, this.m_visible);
    this.m_el_open?.setVisible(folded && isMore);
    this.m_el_close?.setVisible(!folded);
    for (const [place, item] of this.m_active_els.entries()) item.setVisible(!folded || place < this.m_visible);
  }

  /** The keyboard goes on at the first item that has come into view. */
  private onClickOpen(): void {
    const first = this.m_active_els[Math.max(0, this.m_visible)];
    passFocus(this.m_el_open?.display(), first?.display(), () => this.fold(false));
  }

  private onClickClose(): void {
    passFocus(this.m_el_close?.display(), this.m_el_open?.display(), () => this.fold(true));
  }

  private onClickItem(event: CTEvent<CTPanelEventData>): void {
    if (event.target === this.m_select) return;
    event.context.m_pid = this.m_pid;
    event.target = this;
    this.dispatchEvent(event);
  }
}

/** The application of Yandex serves the client from a folder. */
function makeRelative(icon: Element | null): void {
  const address = icon?.getAttribute('src');
  if (address?.startsWith('/')) icon?.setAttribute('src', address.slice(1));
}
