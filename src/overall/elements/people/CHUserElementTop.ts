import { CEListElement, type TEid } from '../lists/CEListElement';

/** A row of the top of the day; its eid is the player's id. */
export class CHUserElementTop extends CEListElement {
  private readonly m_number = this.getHtmlObject('eo_number');
  private readonly m_nick = this.getHtmlObject('eo_nick');
  private readonly m_value = this.getHtmlObject('eo_value');

  constructor(display: Element, eid: TEid = '') {
    super(display, eid);
    this.setTitle();
  }

  override clear(): void {
    this.setTitle();
    this.setEl('', '', '');
    super.clear();
  }

  /** `nick` is markup with the player's text escaped. */
  setEl(number: string, nick: string, value: string): void {
    this.setNumber(number);
    this.setNickHtml(nick);
    this.setValue(value);
  }

  setNumber(number: string): void {
    if (this.m_number) this.m_number.textContent = number;
  }

  setNick(nick: string): void {
    if (this.m_nick) this.m_nick.textContent = nick;
  }

  setNickHtml(markup: string): void {
    if (this.m_nick) this.m_nick.innerHTML = markup;
  }

  setValue(value: string): void {
    if (this.m_value) this.m_value.textContent = value;
  }
}
