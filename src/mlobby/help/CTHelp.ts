/** One topic of the help, with a title and a page in each language. It owns the pages. */
export class CTHelp {
  static readonly CLASS_TITLE = 'eo_titel';
  static readonly CLASS_PAGE = 'eo_page';
  static readonly ATR_LANG = 'data-language';

  private m_titles = new Map<string, string>();
  private m_texts = new Map<string, Element>();
  private m_active = false;
  private m_id = 0;

  /** Takes the pages out of the topic's element. */
  parsingHelp(item: Element | null, id: number): boolean {
    if (!item) return false;
    this.m_titles = new Map();
    this.m_texts = new Map();
    for (const version of item.children) this.readVersion(version);
    this.m_id = id;
    this.m_active = true;
    return true;
  }

  private readVersion(version: Element): void {
    const language = version.getAttribute(CTHelp.ATR_LANG);
    const title = version.querySelector(`.${CTHelp.CLASS_TITLE}`);
    const page = version.querySelector(`.${CTHelp.CLASS_PAGE}`);
    if (!language || !title || !page) return;
    this.m_titles.set(language, title.textContent);
    this.m_texts.set(language, page);
    page.remove();
  }

  getTitle(language: string): string {
    return this.m_titles.get(language) ?? '';
  }

  getElement(language: string): Element | null {
    return this.m_texts.get(language) ?? null;
  }

  getID(): number {
    return this.m_id;
  }

  isActive(): boolean {
    return this.m_active;
  }
}
