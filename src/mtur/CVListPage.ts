import { CTBaseConst } from '../base/CTBaseConst';
import { CEComboList } from '../overall/elements/lists/CEComboList';
import type { CEListElement } from '../overall/elements/lists/CEListElement';
import { CVObject } from '../visuals/CVObject';
import { writeText } from '../visuals/writePart';
import { turText } from './turText';

/** A page of rows with a panel beside them, as tournaments and championships have it. */
export class CVListPage<Row extends CEListElement> extends CVObject {
  protected readonly m_rows: HTMLElement;
  protected readonly m_panel: HTMLElement;
  protected readonly m_list: CEComboList<Row>;
  private readonly m_note: HTMLElement;

  /** `id` names the part of the lobby's page, `sample` the class of its sample row. */
  constructor(id: string, sample: string) {
    super();
    this.create(CTBaseConst.getHtmlsIdLobby(id));
    this.m_rows = this.requirePart('eo_list_turs');
    this.m_panel = this.requirePart('eo_list_tool');
    this.m_note = this.requirePart('eo_list_note');
    const template = this.requirePart(sample);
    template.classList.remove(sample);
    CVObject.removeAllChildren(this.m_rows);
    this.m_list = new CEComboList<Row>(this.m_rows, true, template);
    this.m_list.walkByArrows();
    if (CTBaseConst.isReSizeRem()) this.updateMobileVertical(CTBaseConst.MOBILE_VERTICAL);
  }

  override onDestroy(): void {
    this.m_list.destroy();
    super.onDestroy();
  }

  /** An upright phone has no room for the panel. */
  updateMobileVertical(vertical: boolean): void {
    CVObject.setVisibleD(this.m_panel, !vertical);
  }

  /** A focus that is lost goes on at the chosen row. */
  keepFocus(): void {
    const { activeElement, body } = this.m_note.ownerDocument;
    if (activeElement === body) this.m_list.getSelect()?.displayHTML()?.querySelector('button')?.focus();
  }

  /** Says by a text key why rows are missing; empty: nothing to say. */
  protected setNote(key: string): void {
    writeText(this.m_note, turText(key));
  }

  protected newRowElement(): HTMLElement {
    const element = this.m_list.getTemplateEl();
    if (!element) throw new Error('the list has no sample row');
    return element;
  }
}
