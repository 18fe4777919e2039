import { CVObject } from '../../../visuals/CVObject';
import { countMetka, readMetka } from '../bars/countMetka';
import { CEListElement } from '../lists/CEListElement';
import { CEUserElement } from '../people/CEUserElement';

/** A conversation in the list of the private messages. Every press on it is a "click" with the partner's id. */
export class CEUserElChat extends CEUserElement {
  /** Counts the unread lines. */
  private readonly m_metka = this.getHtmlObject('eo_metka');

  constructor(display: Element, uid = '') {
    super(display, uid);
    this.clearMetka();
  }

  override clearReuse(): void {
    super.clearReuse();
    this.clearMetka();
  }

  clearMetka(): void {
    this.setMetka('');
  }

  setMetka(text: string): void {
    if (this.m_metka) this.m_metka.textContent = text;
    CVObject.setVisibleD(this.m_metka, text !== '');
  }

  addMetka(): void {
    this.setMetka(countMetka(this.m_metka?.textContent ?? ''));
  }

  getUnread(): number {
    return readMetka(this.m_metka?.textContent ?? '');
  }

  /** Stays highlighted wherever the player presses next. */
  override setSelect(): void {
    this.getElement().classList.add(CEListElement.DEF_NAME_CL_ACTIVE);
  }

  override onItemClick(): void {
    this.castClick();
  }

  override onClickAvatar(): void {
    // the same press reaches the row
  }

  protected override castClick(): void {
    super.castClick(String(this.getEid()));
  }
}
