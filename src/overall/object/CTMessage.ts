/** One chat message. */
export class CTMessage {
  constructor(
    /** Number in order of arrival, from 1. */
    public m_lidm: number,
    /** The sender's user id. */
    public m_uid: string,
    /** A link in a private message. */
    public m_param: string,
    public m_text: string,
    public m_nick: string,
    public m_color: number,
    public m_status: string,
  ) {}

  isCTMessage(): boolean {
    return true;
  }
}
