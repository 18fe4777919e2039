import { CTBaseConst } from '../../../base/CTBaseConst';
import { EBase } from '../../../visuals/EBase';
import { CTEvent } from '../../events/CTEvent';
import { CHIconLabel } from '../controls/CHIconLabel';
import { countMetka } from './countMetka';

/** An icon label with a counter badge and a close button: a tab. */
export class CHIconLMC extends CHIconLabel {
  static readonly NAME_EO_METKA = 'eo_metka_text';
  static readonly NAME_EO_CLOSE = 'eo_close';

  private readonly m_metka: HTMLElement | null;
  private readonly m_close: HTMLElement | null;

  constructor(element: Element) {
    super(element);
    this.m_metka = this.getHtmlObject(CHIconLMC.NAME_EO_METKA);
    this.m_close = this.getHtmlObject(CHIconLMC.NAME_EO_CLOSE);
    this.listenElement(this.m_close, CTEvent.MOUSE_CLICK, this.onClose);
    for (const [type, method] of this.hovering()) this.listenElement(this.m_close && element, type, method);
    this.setClose(false);
    this.clearBadge();
  }

  override clear(): void {
    this.clearBadge();
    super.clear();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_close, CTEvent.MOUSE_CLICK, this.onClose);
    for (const [type, method] of this.hovering()) this.unlistenElement(this.m_display, type, method);
    super.onDestroy();
  }

  /** Fills an SVG icon with a symbol of the page. */
  createIcon(reference: string, viewBox = ''): void {
    const icon = this.getIcon();
    if (!(icon instanceof SVGElement)) return;
    const use = EBase.createUseSvg(icon.ownerDocument, reference, 0, 0);
    if (viewBox) use.setAttribute('viewBox', viewBox);
    icon.replaceChildren(use);
  }

  setMetka(text: string): void {
    if (!this.m_metka) return;
    this.m_metka.textContent = text;
    this.m_metka.style.display = '';
  }

  /** Counts one event more. */
  addMetka(): void {
    this.setMetka(countMetka(this.m_metka?.textContent ?? ''));
  }

  clearMetka(): void {
    if (!this.m_metka) return;
    this.m_metka.textContent = '';
    this.m_metka.style.display = 'none';
  }

  setTitleMetka(text = ''): void {
    this.m_metka?.setAttribute('title', text);
  }

  private clearBadge(): void {
    this.setTitleMetka();
    this.clearMetka();
  }

  /** The focus counts as the pointer does: Tab reaches the close button too. */
  private hovering(): [string, (event: MouseEvent | FocusEvent) => void][] {
    return [
      [CTEvent.MOUSE_OVER, this.onOver],
      [CTEvent.MOUSE_OUT, this.onOut],
      ['focusin', this.onOver],
      ['focusout', this.onOut],
    ];
  }

  private onOver(): void {
    this.setClose(true);
  }

  private onOut(event: MouseEvent | FocusEvent): void {
    const inside = this.m_display?.contains(event.relatedTarget as Node | null);
    if (!inside && !this.m_display?.querySelector(':focus-visible')) this.setClose(false);
  }

  /** Nothing hovers on a touch screen, so the button always shows there. */
  private setClose(visible: boolean): void {
    if (this.m_close) this.m_close.style.visibility = visible || CTBaseConst.isMobilDevice() ? 'visible' : 'hidden';
  }

  private onClose(): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLOSE, 0, this.getEid(), null, this));
  }
}
