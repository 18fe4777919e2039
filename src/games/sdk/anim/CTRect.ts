import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';

/** A rectangle that may be turned: where a flight begins or ends. */
export class CTRect extends Rectangle {
  /** Degrees. */
  rotation: number;

  /**
   * From numbers; from a rectangle and an angle, which is the rectangle's own when left out; or from the point of the
   * corner and the size, as a point or as numbers.
   */
  constructor(x_: number | Point | Rectangle = 0, y_?: number | Point | null, width_ = 0, height_ = 0, rotation_ = 0) {
    super();
    this.rotation = rotation_;
    if (x_ instanceof Rectangle) this.copyRectangle(x_, y_);
    else this.setNumbers(x_, y_, width_, height_);
  }

  setRect(rect: CTRect): void {
    this.setRectangle(rect);
    this.rotation = rect.rotation;
  }

  /** Keeps the angle. */
  setRectangle(rect: Rectangle): void {
    this.setPoint(rect);
    this.width = rect.width;
    this.height = rect.height;
  }

  setPoint(point: { x: number; y: number }): void {
    this.x = point.x;
    this.y = point.y;
  }

  setPointWH(size: Point): void {
    this.width = size.x;
    this.height = size.y;
  }

  getPoint(): Point {
    return new Point(this.x, this.y);
  }

  getRectangle(): Rectangle {
    return new Rectangle(this.x, this.y, this.width, this.height);
  }

  getPointWH(): Point {
    return new Point(this.width, this.height);
  }

  cloneRect(): CTRect {
    return new CTRect(this);
  }

  private copyRectangle(rect: Rectangle, angle: unknown): void {
    this.setRectangle(rect);
    if (typeof angle === 'number') this.rotation = angle;
    else this.rotation = rect instanceof CTRect ? rect.rotation : 0;
  }

  private setNumbers(x: number | Point, y: number | Point | null | undefined, width: number, height: number): void {
    this.width = width;
    this.height = height;
    if (y instanceof Point) this.setPointWH(y);
    if (x instanceof Point) this.setPoint(x);
    else this.setPoint({ x, y: typeof y === 'number' ? y : 0 });
  }
}
