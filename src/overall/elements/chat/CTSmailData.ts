/** One smiley of the chat. */
export class CTSmailData {
  constructor(
    private readonly m_obj: Element,
    readonly m_src: string,
    /** Short text code; may be empty. */
    readonly m_sm_code: string,
    /** The emoji itself; may be empty. */
    readonly m_un_code: string,
  ) {}

  /** A picture element of its own for every place where the smiley is drawn. */
  getTemplate(): Element {
    return this.m_obj.cloneNode(true) as Element;
  }
}
