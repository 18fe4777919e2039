import { Point } from '../overall/object/Point';
import { Rectangle } from '../overall/object/Rectangle';
import { CVObject } from './CVObject';

const SVG = 'http://www.w3.org/2000/svg';
const XLINK = 'http://www.w3.org/1999/xlink';

/** What SVG drawing needs again and again. */
export class EBase {
  static readonly SVG = SVG;
  static readonly XLINK = XLINK;

  /** A number gets the unit; one that is NaN is not written. */
  static setAttribute(element: Element, name: string, value: unknown = Number.NaN, unit = 'px'): void {
    if (Number.isNaN(value)) return;
    const text = typeof value === 'number' ? `${value}${unit}` : String(value);
    if (element.getAttribute(name) !== text) element.setAttribute(name, text);
  }

  static getAttribute(element: Element, name: string, def = Number.NaN, _unit = 'px'): number {
    return parseFloatDef(element.getAttribute(name), def);
  }

  /** Degrees. */
  static getAttributeRotate(element: Element, def = 0): number {
    const [, angle] = element.getAttribute('transform')?.split('rotate(') ?? [];
    return parseFloatDef(angle, def);
  }

  static setAttributeHref(element: Element, reference: string): void {
    element.setAttribute('href', reference);
    element.setAttributeNS(XLINK, 'xlink:href', reference);
  }

  static removeAttributeHref(element: Element): void {
    element.removeAttribute('href');
    element.removeAttributeNS(XLINK, 'href');
  }

  static createUseSvg(
    page: Document,
    reference: string,
    x = Number.NaN,
    y = Number.NaN,
    width = Number.NaN,
    height = Number.NaN,
  ): SVGUseElement {
    const use = page.createElementNS(SVG, 'use');
    EBase.setAttributeHref(use, reference);
    for (const [name, value] of Object.entries({ x, y, width, height })) EBase.setAttribute(use, name, value);
    return use;
  }

  static createGroupSvg(page: Document, transform: string | null = null): SVGGElement {
    const group = page.createElementNS(SVG, 'g');
    if (transform) group.setAttribute('transform', transform);
    return group;
  }

  static createSvg(page: Document, x = 0, y = 0): SVGSVGElement {
    const svg = page.createElementNS(SVG, 'svg');
    EBase.setAttribute(svg, 'x', x);
    EBase.setAttribute(svg, 'y', y);
    return svg;
  }

  static addTdTable(row: Element, text: string, className = '', header = false): void {
    const cell = row.ownerDocument.createElement(header ? 'th' : 'td');
    if (className) cell.className = className;
    cell.textContent = text;
    CVObject.appendChildLUL(row, cell);
  }

  static localToGlobal(element: SVGGraphicsElement, point: Point): Point {
    const { x, y } = new DOMPoint(point.x, point.y).matrixTransform(getMatrix(element));
    return new Point(x, y);
  }

  /** Width and height are the lengths of the sides on the screen, also of a turned element. */
  static localToGlobalRect(element: SVGGraphicsElement, rect: Rectangle): Rectangle {
    const matrix = getMatrix(element);
    const corner = new DOMPoint(rect.x, rect.y).matrixTransform(matrix);
    const width = Math.hypot(matrix.a, matrix.b) * rect.width;
    const height = Math.hypot(matrix.c, matrix.d) * rect.height;
    return new Rectangle(corner.x, corner.y, width, height);
  }

  /** Where the element's x axis points on the screen: above -180 and up to 180 degrees, clockwise. */
  static localToGlobalAngle(element: SVGGraphicsElement): number {
    const { a, b } = getMatrix(element);
    const angle = Math.round(Math.atan2(b, a) * (180 / Math.PI) * 100) / 100;
    return angle === -180 ? 180 : angle + 0;
  }
}

function parseFloatDef(text: string | null | undefined, def: number): number {
  const number = Number.parseFloat(text ?? '');
  return Number.isNaN(number) ? def : number;
}

function getMatrix(element: SVGGraphicsElement): DOMMatrix {
  return element.getScreenCTM() ?? new DOMMatrix();
}
