/*
 * Keeps the placement of one SVG element in numbers and writes it out as a single transform
 * attribute. The setters for position and rotation run through setTransform, which merges the new
 * values with the old ones and ends in updateTransform. The scale setters change their field and
 * call updateTransform directly. Width and height are separate: they go to attributes of their
 * own, guarded by a cached size. After setCoord or setScale alone the element looks unchanged
 * until updateTransform runs.
 */
import { Point } from '../overall/object/Point';
import { CVObject } from './CVObject';
import { EBase } from './EBase';

/**
 * An SVG element with a position, a scale and a rotation. These fields are the truth: the transform attribute is
 * written from them and never read back.
 */
export class CESVGObject {
  private readonly m_obj: SVGElement;
  private readonly m_coord: Point;
  /** Degrees. */
  private m_rotate: number;
  private readonly m_scale: Point;
  private readonly m_size: Point;

  constructor(element: SVGElement, x = 0, y = 0, rotate = 0, scaleX = 1, scaleY = 1) {
    this.m_obj = element;
    this.m_coord = new Point(x, y);
    this.m_rotate = rotate;
    this.m_scale = new Point(scaleX, scaleY);
    this.m_size = new Point(EBase.getAttribute(element, 'width', 1), EBase.getAttribute(element, 'height', 1));
  }

  display(): SVGElement {
    return this.m_obj;
  }

  get visible(): boolean {
    return CVObject.getVisible(this.m_obj);
  }

  set visible(visible: boolean) {
    CVObject.setVisible(this.m_obj, visible);
  }

  get alpha(): number {
    // An opacity that was never set parses to NaN and reads as 1, while a written 0 stays 0. The
    // getter sees the rounded text: 0.33333 comes back as 0.3333.
    const opacity = Number.parseFloat(this.m_obj.style.fillOpacity);
    return Number.isNaN(opacity) ? 1 : opacity;
  }

  set alpha(alpha: number) {
    this.m_obj.style.fillOpacity = alpha.toFixed(4);
  }

  get width(): number {
    return this.m_size.x;
  }

  set width(width: number) {
    // The comparison is with the cached size, not with the attribute, so a width changed on the
    // element from elsewhere goes unnoticed here.
    if (width === this.m_size.x) return;
    this.m_size.x = width;
    EBase.setAttribute(this.m_obj, 'width', width);
  }

  get height(): number {
    return this.m_size.y;
  }

  set height(height: number) {
    if (height === this.m_size.y) return;
    this.m_size.y = height;
    EBase.setAttribute(this.m_obj, 'height', height);
  }

  setSize(width: number, height: number): void {
    this.width = width;
    this.height = height;
  }

  get x(): number {
    return this.m_coord.x;
  }

  set x(x: number) {
    this.setTransform(x);
  }

  get y(): number {
    return this.m_coord.y;
  }

  set y(y: number) {
    this.setTransform(undefined, y);
  }

  get rotate(): number {
    return this.m_rotate;
  }

  set rotate(degrees: number) {
    this.setTransform(undefined, undefined, degrees);
  }

  get scaleX(): number {
    return this.m_scale.x;
  }

  set scaleX(scale: number) {
    this.m_scale.x = scale;
    this.updateTransform();
  }

  get scaleY(): number {
    return this.m_scale.y;
  }

  set scaleY(scale: number) {
    this.m_scale.y = scale;
    this.updateTransform();
  }

  /** Written with the next `updateTransform`. */
  setCoord(x: number, y: number): void {
    this.m_coord.x = x;
    this.m_coord.y = y;
  }

  /** Written with the next `updateTransform`. */
  setScale(x: number, y: number): void {
    this.m_scale.x = x;
    this.m_scale.y = y;
  }

  /** What is left out keeps its value. */
  setTransform(x = Number.NaN, y = Number.NaN, rotate = Number.NaN, scaleX = Number.NaN, scaleY = Number.NaN): void {
    // NaN marks an argument as left out, and undefined turns into NaN through the defaults. With
    // the position at (3, 4), setTransform(undefined, 9) gives (3, 9). A caller's own NaN is
    // ignored in the same way.
    this.setCoord(orElse(x, this.m_coord.x), orElse(y, this.m_coord.y));
    this.setScale(orElse(scaleX, this.m_scale.x), orElse(scaleY, this.m_scale.y));
    this.m_rotate = orElse(rotate, this.m_rotate);
    this.updateTransform();
  }

  updateTransform(): void {
    const [scaleX, scaleY, x, y] = [this.m_scale.x, this.m_scale.y, this.x, this.y].map((value) => value.toFixed(2));
    // The rotation stands after the matrix, so it turns the element about its own origin before
    // scaling and moving. Position (10, 20), scale 1 and 90 degrees give
    // matrix(1.00,0,0,1.00,10.00,20.00) rotate(90.00).
    const rotate = this.m_rotate === 0 ? '' : ` rotate(${this.m_rotate.toFixed(2)})`;
    const transform = `matrix(${scaleX},0,0,${scaleY},${x},${y})${rotate}`;
    // Two decimals are compared as text, so a move from 10.001 to 10.002 changes the field but
    // does not touch the DOM.
    if (this.m_obj.getAttribute('transform') !== transform) this.m_obj.setAttribute('transform', transform);
  }
}

function orElse(value: number, old: number): number {
  return Number.isNaN(value) ? old : value;
}
