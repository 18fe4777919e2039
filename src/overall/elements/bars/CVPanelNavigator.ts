import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import type { CTPanelEventData } from './CTPanelEventData';
import { CVPanel } from './CVPanel';

/**
 * A menu of groups. At most one item of the whole menu is chosen. A click is reported as "click" with the
 * `CTPanelEventData` of the item.
 */
export class CVPanelNavigator extends CVObject {
  /** The item of a group that has only one. */
  static readonly DEF_SID_ONLY = '1';

  protected readonly m_list_panels: readonly CVPanel[];
  /** The group that holds the chosen item. */
  private m_select: CVPanel | null = null;

  constructor(display: Element) {
    super();
    this.create(display);
    this.m_list_panels = [...display.getElementsByClassName('eo_cvpanel')].map((group) => new CVPanel(group));
    for (const panel of this.m_list_panels) {
      panel.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickPanel));
      panel.addEventListener(CElementsConst.EVENT_ITEM_CHANGE, CTEvent.CBind(this, this.onChangePanel));
    }
  }

  override onDestroy(): void {
    this.m_select = null;
    for (const panel of this.m_list_panels) panel.destroy();
    super.onDestroy();
  }

  /** Shows every item of every group. */
  initPanels(): void {
    for (const panel of this.m_list_panels) panel.initPanel();
  }

  getPanel(pid: string): CVPanel | null {
    return this.m_list_panels.find((panel) => panel.isPid(pid)) ?? null;
  }

  setSelect(pid: string, sid: string): void {
    const old = this.m_select;
    this.m_select = null;
    old?.deSelect();
    for (const panel of this.m_list_panels.filter((one) => one.isPid(pid))) {
      panel.setSelect(sid);
      this.m_select = panel;
    }
  }

  removeItemSid(pid: string, sid: string): void {
    this.getPanel(pid)?.removeItem(sid);
  }

  updateLanguage(): void {
    for (const panel of this.m_list_panels) panel.updateLanguage();
  }

  protected onClickPanel(event: CTEvent<CTPanelEventData>): void {
    this.dispatchEvent(event);
  }

  /** A group that gains a selection takes it from the one that had it. */
  private onChangePanel(event: CTEvent): void {
    if (this.m_select !== event.target) this.m_select?.deSelect();
    this.m_select = event.target as CVPanel | null;
  }
}
