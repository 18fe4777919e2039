import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CTAnimData } from './CTAnimData';
import { CTAnimElement, type TAnimCall, type TMotion } from './CTAnimElement';
import { standAt } from './moveLine';

export type TFlying = SVGElement | HTMLElement;

/** The flight of any drawn object through a layer, in which the object lies only while it flies. */
export class CTAnimElementObj extends CTAnimElement {
  private m_window: Element | null = null;

  /**
   * `time`: milliseconds, or below 0 the speed in pixels a second. `rotation`: the angle to turn to, or the angles from
   * and to which. Without `out` the flight starts where the object's own box does.
   */
  initObj(
    window: Element,
    obj: TFlying,
    in_: Rectangle,
    time = 500,
    out: Rectangle | null = null,
    rotation: number | Point | null = null,
    funBegin: TAnimCall | null = null,
    funEnd: TAnimCall | null = null,
    funMove: TMotion | null = null,
  ): boolean {
    const data = new CTAnimData();
    data.begin = out ?? new Rectangle(obj.clientLeft, obj.clientTop, obj.clientWidth, obj.clientHeight);
    data.end = in_;
    data.rotation = toAngles(rotation);
    data.obj = obj;
    this.m_window = window;
    const duration = time < 0 ? toDuration(data, -time) : time;
    return this.init(0, data, duration, funMove ?? CTAnimElement.onMoveLine, funBegin, funEnd);
  }

  override drop(): void {
    super.drop();
    const obj = this.m_data?.obj;
    if (obj?.parentNode === this.m_window) CVObject.removeChildLUL(obj);
  }

  protected override onStart(): void {
    const { m_data: data } = this;
    if (!data?.obj) return;
    CVObject.appendChildLUL(this.m_window, data.obj);
    if (data.obj instanceof SVGElement) {
      EBase.setAttribute(data.obj, 'x', 0);
      EBase.setAttribute(data.obj, 'y', 0);
    }
    data.obj.style.transform = standAt(data.begin, data.rotation.x);
  }

  protected override onEnd(): void {
    CVObject.removeChildLUL(this.m_data?.obj);
  }
}

function toAngles(rotation: number | Point | null): Point {
  if (rotation instanceof Point) return rotation.clone();
  return new Point(0, rotation || 0);
}

function toDuration({ begin, end }: CTAnimData, speed: number): number {
  return Math.round((Math.hypot(end.x - begin.x, end.y - begin.y) / speed) * 1000);
}
