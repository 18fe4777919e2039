import { CVObject } from '../../../visuals/CVObject';
import { writeText } from '../../../visuals/writePart';
import type { TextFormat } from './TextFormat';

/** An element that shows a text. */
export class TextField extends CVObject {
  private m_text = '';

  constructor(element: Element) {
    super();
    this.create(element);
    writeText(element, '');
  }

  static newTextField(element: Element | null | undefined): TextField | null {
    return element ? new TextField(element) : null;
  }

  /** The text last set, whatever others have written into the element since. */
  get text(): string {
    return this.m_text;
  }

  /** The text replaces all that the element holds. */
  set text(text: string) {
    this.m_text = text;
    if (this.m_display?.firstElementChild) this.m_display.replaceChildren();
    writeText(this.m_display, text);
  }

  /** For markup that the client has composed itself: a player's text in it must be escaped. */
  set htmlText(markup: string) {
    this.m_text = markup;
    if (this.m_display) this.m_display.innerHTML = markup;
  }

  setTextFormat(format: TextFormat): void {
    const style = this.displayHTML()?.style;
    if (!style) return;
    style.fontFamily = format.name;
    style.fontWeight = format.bold ? 'bold' : '';
    style.fontSize = Number.isNaN(format.size) ? '' : `${format.size}px`;
    style.fontStyle = format.italic ? 'italic' : '';
  }
}
