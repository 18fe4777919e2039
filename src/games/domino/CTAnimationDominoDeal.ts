import { CTAnimationCardsDeal } from '../sdk/anim/CTAnimationCardsDeal';
import { CTAnimDataDomino } from './CTAnimDataDomino';

/** Deals tiles from the bazaar: at the beginning of a round, and to a seat that draws. */
export class CTAnimationDominoDeal extends CTAnimationCardsDeal {
  protected override newData(): CTAnimDataDomino {
    return new CTAnimDataDomino();
  }
}
