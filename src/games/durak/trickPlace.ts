import type { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import type { CEBeatsCards } from '../cards/CEBeatsCards';
import type { CTRect } from '../sdk/anim/CTRect';

/** Where on the screen a card of the trick lies that has this corner. */
export function trickPlace(trick: CEBeatsCards, { x, y }: Point): CTRect {
  return trick.toScreen(new Rectangle(x, y, trick.getWidthCard(), trick.getHeightCard()));
}
