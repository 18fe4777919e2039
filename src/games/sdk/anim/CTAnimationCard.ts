import { CTAnimation } from './CTAnimation';
import { CTAnimElementCard } from './CTAnimElementCard';

type TFlight = Parameters<CTAnimElementCard['initCard']>;

/** One card flies. */
export class CTAnimationCard extends CTAnimation {
  constructor(...flight: TFlight) {
    super();
    this.initCard(...flight);
  }

  initCard(...flight: TFlight): void {
    this.init();
    const element = new CTAnimElementCard();
    element.initCard(...flight);
    this.addElement(element);
  }
}
