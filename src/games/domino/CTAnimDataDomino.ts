import { CTAnimDataCard } from '../sdk/anim/CTAnimDataCard';
import { CTDomino } from './CTDomino';

/** The flight of a tile, which may turn over on its way. */
export class CTAnimDataDomino extends CTAnimDataCard {
  override getNameHref(): string {
    return CTDomino.CEDOMINO_NAME + this.id;
  }

  override newSprite(page: Document, height: number): SVGElement {
    return CTDomino.getDominoObj(page, this.idbegin, height);
  }
}
