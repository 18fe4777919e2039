import { Button } from '../../overall/elements/controls/Button';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { PriceData } from './PriceData';
import { getOfferStr } from './priceTexts';
import { boolSortPrice } from './readPrices';

/** The offers of one kind as buttons, the cheapest first. The cash window has three. */
export class CEPriceColumn extends CVObject {
  static readonly MAX_COUNT_BUTTONS = 10;

  private readonly m_template: HTMLElement;
  private readonly m_buttons: Button[] = [];
  private m_offers: PriceData[] = [];

  constructor(
    root: Element,
    sample: string,
    private readonly m_onPress: (offer: PriceData) => void,
  ) {
    super();
    this.create(root);
    this.m_template = this.requirePart(sample);
    this.m_template.remove();
    this.m_template.classList.remove(sample);
  }

  override onDestroy(): void {
    this.setOffers([]);
    super.onDestroy();
  }

  setOffers(offers: readonly PriceData[]): void {
    this.m_offers = [...offers].sort(boolSortPrice).slice(0, CEPriceColumn.MAX_COUNT_BUTTONS);
    for (const button of this.m_buttons.splice(this.m_offers.length)) {
      button.removeParentChild();
      button.destroy();
    }
    while (this.m_buttons.length < this.m_offers.length) this.addButton();
    this.updateLanguage();
  }

  updateLanguage(): void {
    for (const [place, button] of this.m_buttons.entries()) button.label = getOfferStr(this.m_offers[place]);
  }

  private addButton(): void {
    const button = new Button(this.m_template.cloneNode(true) as Element);
    button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, this.onPress));
    CVObject.appendChildLUL(this.m_display, button.display());
    this.m_buttons.push(button);
  }

  /** A double click starts one payment: not every way to pay covers the buttons in time. */
  private onPress(event: CTEvent): void {
    if (event.context instanceof UIEvent && event.context.detail > 1) return;
    const offer = this.m_offers.find((_, place) => this.m_buttons[place] === event.target);
    if (offer) this.m_onPress(offer);
  }
}
