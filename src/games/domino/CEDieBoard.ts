import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import type { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { CTRect } from '../sdk/anim/CTRect';
import * as Grid from './CEDieBoardConst';
import { CEDieCandidate } from './CEDieCandidate';
import { CEDominoContent, type IDominoEvent } from './CEDominoContent';
import { CTDieLayout, type TPlaces } from './CTDieLayout';
import type { CTDieObject } from './CTDieObject';
import { CTDomino } from './CTDomino';
import { getRectPos, getRotation } from './dieGrid';

/**
 * The laid tiles of a domino table, and the places where the chosen tile can go. Its layout says where each lies.
 * A press on a place raises `EVENT_OK` of `CElementsConst` with the number of the end.
 */
export class CEDieBoard extends CVObject {
  static readonly DC_W = Grid.DC_W;
  static readonly DC_H = Grid.DC_H;
  static readonly DC_CELL_W = Grid.DC_CELL;
  static readonly DC_CELL_H = Grid.DC_CELL;
  // The numbers of the ends, by the way that their branches take at first.
  static readonly TYPE_VECTOR_LEFT = 1;
  static readonly TYPE_VECTOR_RIGHT = 2;
  static readonly TYPE_VECTOR_UP = 3;
  static readonly TYPE_VECTOR_DOWN = 4;

  private m_layout = new CTDieLayout(false);
  private m_domino_new: CEDieCandidate[] = [];
  /** The mark of a cross; none where the line has two ends only. */
  private m_cross_v: SVGElement | null = null;

  constructor(display: Element | null) {
    super();
    this.create(display);
    CVObject.removeChildLUL(this.getElObject('eo_design_view'));
  }

  /** With `fv4` a double in the centre has four branches. */
  init(fv4 = false): void {
    this.m_layout = new CTDieLayout(fv4);
    this.m_cross_v = fv4 ? CTDomino.getDominoCross(this.document()) : null;
    this.m_domino_new = this.m_layout.m_vectors.map(({ m_num }) => new CEDieCandidate(this.document(), m_num));
    for (const view of this.m_domino_new) this.listenTo(view, CElementsConst.EVENT_OK, this.onPlace);
  }

  override onDestroy(): void {
    this.clearAll();
    for (const view of this.m_domino_new) view.destroy();
    super.onDestroy();
  }

  clearAll(): void {
    this.setLayout(new CTDieLayout(this.m_layout.m_fv4));
  }

  isEmpty(): boolean {
    return !this.m_layout.m_cross;
  }

  isNoCross(): boolean {
    return this.m_layout.isNoCross();
  }

  isBlocked(): boolean {
    return this.m_layout.isBlocked();
  }

  isTopClear(): boolean {
    return this.m_layout.isTopClear();
  }

  getPositions(id: number): TPlaces {
    return this.m_layout.getPositions(id);
  }

  /** What `setLayout` needs to bring the board back to this moment. */
  copyLayout(): CTDieLayout {
    return this.m_layout.clone();
  }

  /** Shows these tiles and no others. The layout is the board's from now on. */
  setLayout(layout: CTDieLayout): void {
    this.clearNewPos();
    for (const { m_obj } of this.m_layout.getTiles()) if (m_obj instanceof CEDominoContent) m_obj.destroy();
    CVObject.removeAllChildren(this.m_display);
    this.m_layout = layout;
    this.drawTiles();
  }

  setNewPos(places: TPlaces, lock = false): void {
    this.clearNewPos();
    for (const [i, view] of this.m_domino_new.entries()) {
      const place = places[i];
      if (!place) continue;
      view.showTile(place.m_id, lock);
      this.setPosObj(view.displaySVG(), place);
    }
  }

  clearNewPos(): void {
    for (const view of this.m_domino_new) {
      view.setLockBase();
      view.removeParentChild();
    }
  }

  /** Lays a tile at the place that `getPositions` gave for this end. Only a double can be locked. */
  addNewDomino(end: number, place: CTDieObject, lock = false): void {
    this.clearNewPos();
    this.m_layout.add(end, place.clone(), lock);
    this.drawTiles();
  }

  getRotation(place: CTDieObject): number {
    return getRotation(place);
  }

  getRectPos(place: CTDieObject): Point {
    return getRectPos(place);
  }

  /** Where on the screen a flight to this place ends. It turns the shorter way. */
  toScreen(place: CTDieObject): CTRect {
    const { x, y } = getRectPos(place);
    const rect = new Rectangle(x, y, CEDominoContent.DEF_W_DOMINO, CEDominoContent.DEF_H_DOMINO);
    const angle = getRotation(place);
    const board = this.displaySVG();
    const onScreen = board instanceof SVGGraphicsElement ? EBase.localToGlobalRect(board, rect) : rect;
    return new CTRect(onScreen, angle > 180 ? angle - 360 : angle);
  }

  private drawTiles(): void {
    const { m_cross, m_vectors } = this.m_layout;
    const locked = m_vectors.map((vector) => vector.m_lock && vector.m_vector.at(-1));
    for (const tile of this.m_layout.getTiles()) {
      tile.m_obj ??= this.newTile(tile.m_id, locked.includes(tile));
      this.setPosObj(tile.m_obj instanceof CEDominoContent ? tile.m_obj.displaySVG() : tile.m_obj, tile);
    }
    if (m_cross && !this.isNoCross()) this.setPosObj(this.m_cross_v, m_cross);
  }

  private newTile(id: number, lock: boolean): SVGElement | CEDominoContent {
    if (!lock) return CEDominoContent.getObjectDomino(this.document(), id);
    const view = new CEDominoContent(this.document(), id);
    view.setVisibleLock();
    return view;
  }

  /** What is new on the board comes on top. */
  private setPosObj(element: SVGElement | null, place: CTDieObject): void {
    if (!element) return;
    const { x, y } = getRectPos(place);
    const transform = `translate(${x.toFixed(2)} ${y.toFixed(2)})rotate(${getRotation(place)})`;
    if (element.getAttribute('transform') !== transform) element.setAttribute('transform', transform);
    if (!element.parentNode) CVObject.appendChildLUL(this.m_display, element);
  }

  private onPlace({ context: { obj } }: CTEvent<IDominoEvent>): void {
    if (obj instanceof CEDieCandidate)
      this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, obj.m_end, null, this));
  }
}
