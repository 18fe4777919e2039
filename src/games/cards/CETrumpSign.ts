import { CVObject } from '../../visuals/CVObject';
import { CTCard } from './CTCard';

const SUITS = [CTCard.CsPika, CTCard.CsTrefa, CTCard.CsBubna, CTCard.CsCherva];

/** The sign of the trumps, or of the suit that was asked for. The table's view owns it; it begins hidden. */
export class CETrumpSign extends CVObject {
  private m_suit = CTCard.CsNone;

  constructor(display: Element | null) {
    super();
    this.create(display);
    this.setSuit();
  }

  /** Anything but a suit hides the sign. */
  setSuit(suit = 0): void {
    this.m_suit = SUITS.includes(suit) ? suit : CTCard.CsNone;
    CVObject.setVisibleD(this.m_display, this.m_suit > 0);
    for (const each of SUITS) CVObject.setVisibleD(this.getElObject<Element>(`eo_trump_${each}`), each === suit);
  }

  getSuit(): number {
    return this.m_suit;
  }
}
