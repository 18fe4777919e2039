import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import type { CTAnimData } from './CTAnimData';
import { standAt } from './moveLine';

/** Puts the picture of a card or tile into the layer, where its flight begins. */
export function putSprite(window: Element | null, sprite: SVGElement, data: CTAnimData): void {
  const { width, height } = data.begin;
  for (const [name, value] of Object.entries({ x: 0, y: 0, width, height })) EBase.setAttribute(sprite, name, value);
  sprite.style.transform = standAt(data.begin, data.rotation.x);
  CVObject.appendChildLUL(window, sprite);
}
