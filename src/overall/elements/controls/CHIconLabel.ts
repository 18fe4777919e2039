import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CEListElement, type TEid } from '../lists/CEListElement';

/** A row, tool or tab button made of an icon and a text. */
export class CHIconLabel extends CEListElement {
  static readonly NAME_EO_ICON = 'eo_icon';
  static readonly NAME_EO_TEXT = 'eo_text';

  private m_icon: Element | null;
  private readonly m_text: HTMLElement | null;
  /** The picture that takes the place of one that does not load. */
  private m_fallback = '';
  private m_is_text = false;
  /** The icon of the template, which a reused label shows again. */
  private readonly m_first_icon: Element | null;
  private readonly m_first_src: string | null;

  constructor(element: Element, eid: TEid = '') {
    super(element, eid);
    this.m_icon = this.getHtmlObject<Element>(CHIconLabel.NAME_EO_ICON);
    this.m_text = this.getHtmlObject(CHIconLabel.NAME_EO_TEXT);
    this.m_first_icon = this.m_icon;
    this.m_first_src = this.m_icon?.getAttribute('src') ?? null;
    this.setTitle();
  }

  static newCHIconLabel(element: Element | null | undefined, eid: TEid = ''): CHIconLabel | null {
    return element ? new CHIconLabel(element, eid) : null;
  }

  override clear(): void {
    this.setTitle();
    super.clear();
  }

  override clearReuse(): void {
    super.clearReuse();
    this.unwatchIcon();
    this.m_fallback = '';
    if (this.m_is_text) this.setText();
    if (this.m_icon !== this.m_first_icon) this.changeIcon(this.m_first_icon);
    if (this.m_first_src !== null) this.m_icon?.setAttribute('src', this.m_first_src);
    else this.m_icon?.removeAttribute('src');
  }

  override onDestroy(): void {
    this.unwatchIcon();
    this.clear();
    super.onDestroy();
  }

  setText(text = ''): void {
    if (!this.m_text) return;
    this.m_is_text = true;
    this.m_text.textContent = text;
  }

  /** For markup that the client has composed itself. */
  setTextHtml(markup = ''): void {
    if (!this.m_text) return;
    this.m_is_text = true;
    this.m_text.innerHTML = markup;
  }

  getIcon(): Element | null {
    return this.m_icon;
  }

  setIcon(address: string, fallback = ''): void {
    if (fallback) {
      this.m_fallback = fallback;
      this.listenElement(this.m_icon, CTEvent.EVENT_LOAD, this.onIconLoad);
      this.listenElement(this.m_icon, CTEvent.EVENT_ERROR, this.onIconError);
    }
    this.m_icon?.setAttribute('src', address);
  }

  /** The new element takes over the place and the looks of the old one. */
  changeIcon(icon: Element | null): void {
    const old = this.m_icon;
    if (!icon || !old) return;
    this.unwatchIcon();
    for (const name of ['class', 'style']) {
      const value = old.getAttribute(name);
      if (value === null) icon.removeAttribute(name);
      else icon.setAttribute(name, value);
    }
    CVObject.beforeLUL(old, icon);
    CVObject.removeChildLUL(old);
    this.m_icon = icon;
  }

  private unwatchIcon(): void {
    this.unlistenElement(this.m_icon, CTEvent.EVENT_LOAD, this.onIconLoad);
    this.unlistenElement(this.m_icon, CTEvent.EVENT_ERROR, this.onIconError);
  }

  private onIconLoad(): void {
    this.unwatchIcon();
  }

  private onIconError(): void {
    this.unwatchIcon();
    if (this.m_fallback && this.m_icon instanceof HTMLImageElement) this.m_icon.src = this.m_fallback;
  }
}
