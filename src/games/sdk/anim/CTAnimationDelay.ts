import { CTAnimation } from './CTAnimation';
import { CTAnimElement, type TAnimCall } from './CTAnimElement';

/** Keeps a queue waiting. */
export class CTAnimationDelay extends CTAnimation {
  /** Milliseconds. */
  constructor(time: number, funBegin: TAnimCall | null = null, funEnd: TAnimCall | null = null) {
    super();
    this.initDelay(time, funBegin, funEnd);
  }

  initDelay(time: number, funBegin: TAnimCall | null = null, funEnd: TAnimCall | null = null): void {
    this.init();
    const element = new CTAnimElement();
    element.init(1, null, time, null, funBegin, funEnd);
    this.addElement(element);
  }
}
