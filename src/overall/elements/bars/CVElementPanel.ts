import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CHIconLMC } from './CHIconLMC';
import { CTPanelEventData } from './CTPanelEventData';

/** An item of a menu group, or the control that folds the group. A click carries a `CTPanelEventData`. */
export class CVElementPanel extends CHIconLMC {
  static readonly NAME_CL_ACTIVE = 'cl_active_t2';

  private readonly m_label: HTMLElement | null;
  private readonly m_count: HTMLElement | null;
  private m_id: number | null = null;

  /** Folding controls are made with `m_selectable` false: they are never marked as chosen. */
  constructor(
    display: Element,
    private readonly m_selectable = true,
  ) {
    super(display);
    this.initClass(CVElementPanel.NAME_CL_ACTIVE);
    this.setEid(display.getAttribute('data-sid') ?? '');
    this.m_label = this.getHtmlObject('eo_el_text');
    this.m_count = this.getHtmlObject('eo_el_count');
    this.setTCount('');
    CELanguageConst.labelParts(display); // the base clears the tooltip
  }

  static newElementPanel(display: Element | null | undefined, select = true): CVElementPanel | null {
    return display ? new CVElementPanel(display, select) : null;
  }

  override onItemClick(event?: Event): void {
    event?.preventDefault();
    const request = new CTPanelEventData(this.getSid(), this.m_id ?? 0);
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, request, null, this));
  }

  setVisible(visible = true): void {
    CVObject.setVisibleD(this.m_display, visible);
  }

  updateLanguage(text: string): void {
    if (this.m_label) this.m_label.textContent = text;
  }

  setTCount(text: string): void {
    if (this.m_count) this.m_count.textContent = text;
  }

  setActive(active: boolean): void {
    if (!this.m_selectable) return;
    if (active) this.setSelect();
    else this.unSelect();
  }

  setId(id: number): void {
    this.m_id = id;
  }

  getId(): number | null {
    return this.m_id;
  }

  getSid(): string {
    return String(this.getEid());
  }

  isSid(sid: string): boolean {
    return this.isEid(sid);
  }

  isId(id: number): boolean {
    return this.m_id === id;
  }

  setPostfix(_postfix: string): void {
    // the menu shows names only
  }

  setPrefix(_prefix: string): void {
    // the menu shows names only
  }
}
