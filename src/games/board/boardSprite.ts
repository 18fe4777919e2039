import type { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import { EBase } from '../../visuals/EBase';

/** A drawing of a library with its size; x and y of `metrics` are the point of it that lies on a cell's centre. */
export interface TBoardSprite {
  readonly href: string;
  readonly metrics: Rectangle;
}

export function squareSprite(href: string, size: number): TBoardSprite {
  return { href, metrics: new Rectangle(size / 2, size / 2, size, size) };
}

/** What a sprite covers when it stands on a point. */
export function spriteRect({ metrics }: TBoardSprite, at: Point): Rectangle {
  return new Rectangle(at.x - metrics.x, at.y - metrics.y, metrics.width, metrics.height);
}

export function drawSprite(page: Document, sprite: TBoardSprite, at: Point): SVGUseElement {
  const { x, y, width, height } = spriteRect(sprite, at);
  return EBase.createUseSvg(page, sprite.href, x, y, width, height);
}
