import { CTAnimation } from './CTAnimation';
import { CTAnimElementObj } from './CTAnimElementObj';

type TFlight = Parameters<CTAnimElementObj['initObj']>;

/** One object flies. */
export class CTAnimationObj extends CTAnimation {
  constructor(...flight: TFlight) {
    super();
    this.initObj(...flight);
  }

  initObj(...flight: TFlight): void {
    this.init();
    const element = new CTAnimElementObj();
    element.initObj(...flight);
    this.addElement(element);
  }
}
