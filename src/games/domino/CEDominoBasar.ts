import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTRect } from '../sdk/anim/CTRect';
import type { IDealDeck } from '../sdk/anim/IDeal';
import { CEDominoContent } from './CEDominoContent';

/** The tiles that nobody holds. Their places come with the page; the first ones are shown, and the last of these goes next. */
export class CEDominoBasar extends CVObject implements IDealDeck {
  static readonly MAX_COUNT_BASAR = 28;

  private m_scena: SVGGraphicsElement[] = [];
  /** The places that are taken off the page; the last one comes back first. */
  private m_objs: SVGGraphicsElement[] = [];

  constructor(display: Element | null) {
    super();
    this.create(display);
  }

  init(count = CEDominoBasar.MAX_COUNT_BASAR): void {
    const names = Array.from({ length: CEDominoBasar.MAX_COUNT_BASAR }, (_, i) => `eo_pos_${i}`);
    this.m_scena = names.flatMap((name) => this.getElObject<SVGGraphicsElement>(name) ?? []);
    this.m_objs = [];
    this.setCount(count);
  }

  setCount(count: number): void {
    const shown = Math.max(count, 0);
    const back = this.m_objs.splice(Math.max(this.getMaxCount() - shown, 0)).reverse();
    for (const place of back) CVObject.appendChildLUL(this.m_display, place);
    this.m_scena.push(...back);
    const gone = this.m_scena.splice(shown).reverse();
    for (const place of gone) CVObject.removeChildLUL(place);
    this.m_objs.push(...gone);
  }

  getMaxCount(): number {
    return this.m_scena.length + this.m_objs.length;
  }

  getCount(): number {
    return this.m_scena.length;
  }

  reset(): void {
    this.setCount(this.getMaxCount());
  }

  clearBasar(): void {
    this.setCount(0);
  }

  setNextDomino(): void {
    this.setCount(this.getCount() - 1);
  }

  /** Where the next tile lies: on the screen, or in the bazaar's own units. */
  getNextRect(global = true): Rectangle {
    const next = this.getNext();
    const [x, y] = ['x', 'y'].map((name) => (next ? EBase.getAttribute(next, name, 0) : 0));
    const rect = new Rectangle(x, y, CEDominoContent.DEF_W_DOMINO, CEDominoContent.DEF_H_DOMINO);
    const display = this.displaySVG();
    return global && display instanceof SVGGraphicsElement ? EBase.localToGlobalRect(display, rect) : rect;
  }

  getNextRotation(global = true): number {
    const next = this.getNext();
    if (!next) return 0;
    return global ? EBase.localToGlobalAngle(next) : EBase.getAttributeRotate(next);
  }

  takeNext(): CTRect {
    const place = new CTRect(this.getNextRect(), this.getNextRotation());
    this.setNextDomino();
    return place;
  }

  private getNext(): SVGGraphicsElement | undefined {
    return this.m_scena.at(-1) ?? this.m_objs.at(-1);
  }
}
