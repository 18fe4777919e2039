import { CEListElement } from '../lists/CEListElement';

/** One choice of an offer: a large button with up to four lines. It reports its clicks whatever it looks like. */
export class CEItemButton extends CEListElement {
  private readonly m_texts = [1, 2, 3, 4].map((number) => this.getHtmlObject(`eo_text${number}`));

  constructor(element: Element, eid = '') {
    super(element, eid);
    this.initClass(CEListElement.DEF_NAME_CL_ACTIVE, 'cl_refund_disable_pay_el');
  }

  setText(...texts: [string, string?, string?, string?]): void {
    for (const [place, slot] of this.m_texts.entries()) {
      if (slot) slot.textContent = texts[place] ?? '';
    }
  }

  override setEnable(): void {
    super.setEnable();
    this.getElement().classList.add('cl_thing');
  }

  override setDisable(): void {
    super.setDisable();
    this.getElement().classList.remove('cl_thing');
  }
}
