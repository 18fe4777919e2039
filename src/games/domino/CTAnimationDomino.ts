/*
 * Flies a single tile with the means made for cards: the element creates domino flight data, which
 * picks the tile drawings, and the constructor passes its arguments on to initCard unchanged.
 */
import { CTAnimation } from '../sdk/anim/CTAnimation';
import { CTAnimElementCard } from '../sdk/anim/CTAnimElementCard';
import { CTAnimDataDomino } from './CTAnimDataDomino';

class CTAnimElementDomino extends CTAnimElementCard {
  protected override newData(): CTAnimDataDomino {
    return new CTAnimDataDomino();
  }
}

/** One tile flies. */
export class CTAnimationDomino extends CTAnimation {
  constructor(...flight: Parameters<CTAnimElementCard['initCard']>) {
    super();
    this.init();
    const element = new CTAnimElementDomino();
    element.initCard(...flight);
    this.addElement(element);
  }
}
