import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CEButtonOrder } from './CEButtonOrder';
import { CTCard } from './CTCard';
import { getStringSuit } from './cardNames';

/** The buttons by their suits. The first one names none: it passes or cancels. */
const BUTTONS = ['eo_button', 'eo_bk0', 'eo_bk1', 'eo_bk2', 'eo_bk3'];

/**
 * Asks for a suit. A press on a button that is offered closes the window and raises "click" with the suit, 0 for none.
 * The table's view owns it; it begins closed.
 */
export class CEWinSuit extends CVObject {
  /** The question, among the game's texts. */
  static readonly TEXT_INFO_TORG = 'TEXT_INFO_TORG';

  private readonly m_text: Element | null;
  private readonly m_buttons: readonly CEButtonOrder[];

  /** `m_none`: the key of the text on the button without a suit; `m_onShow` hears whether the window is open. */
  constructor(
    display: Element | null,
    private readonly m_none: string,
    private readonly m_onShow: (isOpen: boolean) => void = () => undefined,
  ) {
    super();
    this.create(display);
    this.m_text = this.getElObject<Element>('eo_text_suit');
    this.m_buttons = BUTTONS.map((name, suit) => {
      const button = new CEButtonOrder(this.getElObject<Element>(name));
      button.setMasti(suit);
      this.listenTo(button, CTEvent.EVENT_CLICK, this.onButtonClick);
      return button;
    });
    this.close();
  }

  override onDestroy(): void {
    for (const button of this.m_buttons) button.destroy();
    super.onDestroy();
  }

  updateLanguage(core: { getLanguageStr(key: string): string }): void {
    const getText = (key: string): string => core.getLanguageStr(key);
    this.m_text?.replaceChildren(getText(CEWinSuit.TEXT_INFO_TORG));
    this.m_display?.setAttribute('aria-label', getText(CEWinSuit.TEXT_INFO_TORG));
    for (const [suit, button] of this.m_buttons.entries()) {
      button.setText(suit === CTCard.CsNone ? getText(this.m_none) : getStringSuit(suit, getText));
    }
  }

  /** Offers these suits, or all. The others are dark, and the button without a suit is there only with 0 in the list. */
  open(suits: readonly number[] = [...BUTTONS.keys()]): void {
    for (const [suit, button] of this.m_buttons.entries()) button.enabled = suits.includes(suit);
    this.m_buttons[CTCard.CsNone].visible_d = suits.includes(CTCard.CsNone);
    this.visible_d = true;
    this.m_onShow(true);
  }

  close(): void {
    this.visible_d = false;
    this.m_onShow(false);
  }

  isOpen(): boolean {
    return this.visible_d;
  }

  private onButtonClick({ context: suit }: CTEvent<number>): void {
    if (!this.isOpen() || !this.m_buttons[suit].enabled) return;
    this.close();
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, suit, null, this));
  }
}
