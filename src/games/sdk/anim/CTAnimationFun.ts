import { CTEvent, type TListener } from '../../../overall/events/CTEvent';
import { CTAnimation } from './CTAnimation';
import { CTAnimElement } from './CTAnimElement';

/** A step of the game that waits until everything queued before it has finished. */
export class CTAnimationFun extends CTAnimation {
  private m_fun: TListener | null = null;

  constructor(fun: TListener) {
    super();
    this.initFun(fun);
  }

  initFun(fun: TListener): void {
    this.init();
    this.m_fun = fun;
    const element = new CTAnimElement();
    element.init(1, null, 0);
    this.addElement(element);
  }

  protected override onEnd(): void {
    if (this.m_fun) CTEvent.CBind_apply(this.m_fun);
  }
}
