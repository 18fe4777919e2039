/**
 * A mutable position and size; clone() returns an independent copy.
 */
export class Rectangle {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  clone(): Rectangle {
    return new Rectangle(this.x, this.y, this.width, this.height);
  }
}
