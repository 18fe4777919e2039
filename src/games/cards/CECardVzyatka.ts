import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';

/** A template has at least so many numbers for marks. */
const MIN_MARKS = 13;

/** Shows how many tricks a seat has taken: a row of marks, with the number on the last of them. */
export class CECardVzyatka extends CVObject {
  // To this size a taken trick shrinks on its way to the marks.
  static readonly DEF_WIDTH = 22;
  static readonly DEF_HEIGHT = 29;

  private readonly m_arr: SVGElement[] = [];
  private readonly m_text: Element | null;

  constructor(display: Element | null) {
    super();
    this.create(display);
    const numbers = Math.max(display?.childNodes.length ?? 0, MIN_MARKS);
    for (let i = 1; i <= numbers; i++) {
      const mark = this.getElObject<Element>(`eo_vzyatka_${i}`);
      if (mark instanceof SVGElement) this.m_arr.push(mark);
    }
    this.m_text = this.getElObject<Element>('eo_text');
    this.setCount();
  }

  setCount(count = 0): void {
    this.m_arr.forEach((mark, i) => {
      CVObject.setVisibleD(mark, i < count);
    });
    const last = this.m_arr[Math.min(count, this.m_arr.length) - 1];
    if (!this.m_text) return;
    this.m_text.textContent = last ? String(count) : '';
    CVObject.setVisibleD(this.m_text, !!last);
    for (const name of last ? ['x', 'y'] : [])
      EBase.setAttribute(this.m_text, name, EBase.getAttribute(last, name), '');
  }
}
