import { CTBaseConst } from '../base/CTBaseConst';
import { CVObject } from '../visuals/CVObject';
import { PRIZE_PLACES } from './CTTurnirConst';
import { CETurResultElement } from './windows/CETurResultElement';

/** Puts the badges of the three prize places into a block: hidden, and without their prizes. */
export function newPlaces(block: HTMLElement): CETurResultElement[] {
  return PRIZE_PLACES.map((place) => {
    const badge = new CETurResultElement(CTBaseConst.getTemplateHTMLs(CETurResultElement.ID_TEMPLATE));
    badge.setPlace(place);
    badge.visibleWins(false);
    badge.visible_d = false;
    CVObject.appendChildLUL(block, badge.display());
    return badge;
  });
}
