import type { Rectangle } from '../../../overall/object/Rectangle';
import { CTAnimation } from './CTAnimation';
import type { TAnimCall } from './CTAnimElement';
import { CTAnimElementCard } from './CTAnimElementCard';
import type { IFlightSource, IFlightTarget } from './IFlight';

/** One card flies. */
export class CTAnimationCard extends CTAnimation {
  /** The arguments are those of `initCard` of `CTAnimElementCard`. */
  constructor(
    window: Element,
    out: IFlightSource | Rectangle,
    in_: IFlightTarget | Rectangle,
    id: number,
    time = 500,
    idbegin = -1,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
  ) {
    super();
    this.initCard(window, out, in_, id, time, idbegin, funBegin, funEnd);
  }

  initCard(...flight: ConstructorParameters<typeof CTAnimationCard>): void {
    this.init();
    const element = new CTAnimElementCard();
    element.initCard(...flight);
    this.addElement(element);
  }
}
