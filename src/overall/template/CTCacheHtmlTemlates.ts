/** The masters of all page templates by id. Screens get copies; a copy has no id and is found in by class names. */
export class CTCacheHtmlTemlates {
  /** Gets every copy before a screen does, to write the texts that its markup names by key. */
  static onCopy: ((copy: Element) => void) | null = null;

  private readonly m_templates = new Map<string, Element>();

  static copy<E extends Element = HTMLElement>(master: Element | undefined): E | null {
    if (!master) return null;
    const copy = master.cloneNode(true) as E;
    CTCacheHtmlTemlates.onCopy?.(copy);
    return copy;
  }

  /** Empties the container and keeps each of its elements under its id. The first one of an id wins. */
  addTemplateHTMLs(container: Element): void {
    for (const child of [...container.childNodes]) {
      child.remove();
      if (!(child instanceof Element) || !child.id || this.m_templates.has(child.id)) continue;
      this.m_templates.set(child.id, child);
      child.id = '';
    }
  }

  getTemplateHTMLs<E extends Element = HTMLElement>(id: string): E | null {
    return CTCacheHtmlTemlates.copy<E>(this.m_templates.get(id));
  }
}
