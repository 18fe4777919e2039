import { CVObject } from '../../../visuals/CVObject';
import { TextField } from './TextField';

/** A bar with its percentage, and a line of text above it. */
export class CESimpleProgress extends CVObject {
  static readonly ID_PROGRESS_BAR = 'vm_progress_bar_base';
  static readonly PROGRESS_BAR_TEXT = 'vm_eo_progress_bar_text';
  static readonly PROGRESS_BAR_LABEL = 'vm_eo_progress_bar_label';

  private m_obj: HTMLElement | null = null;
  private m_label: TextField | null = null;
  private m_text: TextField | null = null;

  /** A document gives a copy of its own progress bar. */
  constructor(display: Element | Document) {
    super();
    const isPage = display instanceof Document;
    this.create(isPage ? CVObject.getElementByIdClone(CESimpleProgress.ID_PROGRESS_BAR, display) : display);
  }

  clear(): void {
    this.m_label = CESimpleProgress.destroyCVObject(this.m_label);
    this.m_text = CESimpleProgress.destroyCVObject(this.m_text);
  }

  override onDestroy(): void {
    this.clear();
    super.onDestroy();
  }

  init(text = ''): void {
    this.clear();
    this.m_obj = this.getHtmlObject(CESimpleProgress.PROGRESS_BAR_LABEL);
    this.m_label = TextField.newTextField(this.m_obj);
    this.m_text = TextField.newTextField(this.getHtmlObject(CESimpleProgress.PROGRESS_BAR_TEXT));
    this.setText(text);
    this.reDraw(0, 1);
  }

  setText(text: string): void {
    if (this.m_text) this.m_text.text = text;
  }

  htmlText(text: string): void {
    if (this.m_text) this.m_text.htmlText = text;
  }

  reDraw(pos: number, max: number): void {
    if (!this.m_obj || !this.m_label) return;
    // The page refuses a width that is no number, then the bar keeps what it shows.
    this.m_obj.style.width = `${Math.round((pos / max) * 100)}%`;
    this.m_label.text = this.m_obj.style.width;
  }
}
