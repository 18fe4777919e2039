import { CTCard } from '../../cards/CTCard';
import { CTAnimData } from './CTAnimData';

/** The flight of a card, which may turn over on its way. */
export class CTAnimDataCard extends CTAnimData {
  /** The face at the end. */
  id = 0;
  /** The face at the start. */
  idbegin = 0;

  /** The picture of the end face. */
  getNameHref(): string {
    return CTCard.CECARD_NAME + this.id;
  }

  newSprite(page: Document, height: number): SVGElement {
    return CTCard.getCardObj(page, this.idbegin, height);
  }

  override loopReverse(): boolean {
    [this.id, this.idbegin] = [this.idbegin, this.id];
    return super.loopReverse();
  }
}
