import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import type { CTRect } from './CTRect';

/** What a motion works on: one object on its way from one rectangle of a layer to another. */
export class CTAnimData {
  begin = new Rectangle();
  end = new Rectangle();
  /** Degrees: x at the start, y at the end. */
  rotation = new Point();
  obj: SVGElement | HTMLElement | null = null;

  /** Another end for what is on its way. */
  turnTo(end: CTRect): void {
    this.end = end;
    this.rotation = new Point(this.rotation.x, end.rotation);
  }

  /** The way back. */
  loopReverse(): boolean {
    [this.begin, this.end] = [this.end, this.begin];
    this.rotation = new Point(this.rotation.y, this.rotation.x);
    return true;
  }
}
