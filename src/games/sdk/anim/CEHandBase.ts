import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { CTObject } from '../../../overall/object/CTObject';
import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CTConstGames } from '../CTConstGames';
import type { CEPieceView } from './CEPieceView';
import { CTRect } from './CTRect';
import type { IDealHand } from './IDeal';
import type { IFlightSource, IFlightTarget } from './IFlight';
import { layRow } from './layRow';
import type { ObjElem } from './ObjElem';
import { readDesign } from './readDesign';
import { showChildren } from './showChildren';

/** Picks pieces by id, by position when `pos` is given, or all of them. */
export type TPicked = readonly number[] | null;

/** Sizes closer than this count as equal. */
const SIZE_TOLERANCE = 0.1;

/**
 * A row of cards or tiles in an area of a table's template. It reuses its views: the view at a position shows whatever
 * comes to lie there. Without an element it holds its pieces and draws nothing.
 */
export abstract class CEHandBase<V extends CEPieceView, R extends ObjElem<V>>
  extends CVObject
  implements IFlightSource, IFlightTarget, IDealHand
{
  /** The position of a piece that the hand does not hold. */
  static readonly CARD_ID_NAN = -100;

  /** In the order in which they lie. */
  protected m_list: R[] = [];
  protected readonly m_sizeRect: Rectangle;
  protected m_typeR = false;
  /** Only so many are drawn, the last ones; 0 = all. */
  protected m_max_visible = 0;
  /** Between pieces that fit side by side. */
  protected m_sx = 2;
  protected m_minsx = 15;
  protected m_minsy = 30;
  /** The smallest step within a row and the step between rows, where the template wants its own. */
  private readonly m_steps: Point;

  constructor(display: Element | null, width: number, height: number) {
    super();
    this.create(display);
    this.m_sizeRect = new Rectangle(0, 0, width, height);
    const design = CVObject.getElementObj<Element>(display, 'eo_design_view');
    const read = (name: string, usual: number): number => Number(design?.getAttribute(name) ?? usual);
    this.m_steps = new Point(read('data-step', this.m_minsx), read('data-row', this.m_minsy));
    readDesign(display, this.m_sizeRect);
    this.m_typeR = !!CVObject.getElementObj(display, 'eo_type_right');
    CVObject.removeAllChildren(display);
    this.listenTo(CELanguageConst.m_eventor, CELanguageConst.EVENT_LANGUAGE_UPDATE, this.updateLanguage);
  }

  override onDestroy(): void {
    this.clear();
    super.onDestroy();
  }

  clear(): void {
    this.m_minsx = 0;
    this.m_minsy = 0;
    this.m_sx = 0;
    this.removeAll();
  }

  flyOut(id: number): CTRect {
    const [position] = this.findPositions([id]);
    const { x, y } = this.m_list[position]?.m_pos ?? this.firstPlace();
    const place = this.toScreen(new Point(x, y), this.screenAngle());
    this.removeOne(position, true);
    return place;
  }

  getLanding(id: number): CTRect {
    return this.toScreen(this.layAdded([id])[0].m_pos, 0);
  }

  flyIn(id: number): void {
    this.add([id]);
  }

  /** Where a piece with that corner lies on the screen. */
  toScreen({ x, y }: Pick<Point, 'x' | 'y'>, angle = this.screenAngle()): CTRect {
    const { x: width, y: height } = this.pieceSize();
    const place = new Rectangle(x, y, width, height);
    const display = this.displaySVG();
    return new CTRect(display instanceof SVGGraphicsElement ? EBase.localToGlobalRect(display, place) : place, angle);
  }

  /** The slots of dealt pieces in the order in which they fly, each with the place that its piece will have. */
  layDealt(ids: readonly number[], add: boolean): R[] {
    if (add) return this.layAdded(ids);
    const records = ids.map((id) => this.newRecord(id));
    this.layOut(records);
    return records;
  }

  abstract takeDealt(ids: readonly number[], add: boolean): void;

  protected abstract pieceSize(): Point;
  protected abstract newRecord(id: number): R;
  protected abstract newView(record: R): V;
  /** Shows at the view what the record says. */
  protected abstract applyRecord(record: R, view: V): void;
  /** Keeps in the record what the view shows. */
  protected abstract readView(record: R): void;

  protected initArea(size: Point | null, xy: Point | null, typeR: number | undefined): void {
    this.m_minsx = this.m_steps.x;
    this.m_minsy = this.m_steps.y;
    this.m_sx = 2;
    if (typeR !== undefined) this.m_typeR = typeR > 0;
    if (size) [this.m_sizeRect.width, this.m_sizeRect.height] = [size.x, size.y];
    if (xy) [this.m_sizeRect.x, this.m_sizeRect.y] = [xy.x, xy.y];
    this.removeAll();
  }

  /** Gives each record of the list its place. */
  protected layOut(records: R[]): void {
    layRow(records, {
      area: this.m_sizeRect,
      size: this.pieceSize(),
      fromRight: this.m_typeR,
      gap: this.m_sx,
      minStep: this.m_minsx,
      rowStep: this.m_minsy,
    });
  }

  /** Takes what the list says, position by position, or draws what the hand holds. */
  protected apply(records: readonly R[] | null = null): void {
    if (records) {
      for (const record of this.m_list.splice(records.length)) this.dropView(record);
      records.forEach((from, i) => {
        this.m_list[i] ??= this.newRecord(from.m_id);
        this.m_list[i].takeOver(from);
      });
    }
    for (const record of this.m_list) this.showRecord(record);
    this.attachViews();
  }

  protected showExactly(ids: readonly number[]): void {
    const records = ids.map((id) => this.newRecord(id));
    this.layOut(records);
    this.apply(records);
  }

  /** Where pieces compare equal, the new ones come before those that the hand holds. */
  protected add(ids: readonly number[]): void {
    for (const record of this.m_list) this.readView(record);
    const held = this.m_list.map((record) => {
      const copy = this.newRecord(record.m_id);
      copy.takeOver(record);
      return copy;
    });
    const records = [...ids.map((id) => this.newRecord(id)), ...held];
    this.layOut(records);
    this.apply(records);
  }

  /** The places that these pieces would have after being added. */
  protected layAdded(ids: readonly number[]): R[] {
    const added = ids.map((id) => this.newRecord(id));
    this.layOut([...this.m_list.map((record) => this.newRecord(record.m_id)), ...added]);
    return added;
  }

  protected removeMany(ids: readonly number[], pos: boolean): void {
    const gone = this.pick(ids, pos);
    for (const record of gone) this.dropView(record);
    this.m_list = this.m_list.filter((record) => !gone.includes(record));
    for (const record of this.m_list) this.readView(record);
    this.layOut(this.m_list);
    this.apply();
  }

  protected removeOne(id: number, pos: boolean): boolean {
    const position = pos ? id : this.m_list.findIndex((record) => record.m_id === id);
    if (!this.m_list[position]) return false;
    this.dropView(this.m_list[position]);
    this.m_list.splice(position, 1);
    this.layOut(this.m_list);
    this.apply();
    return true;
  }

  protected removeAll(): void {
    for (const record of this.m_list.splice(0)) this.dropView(record);
  }

  /** Each id finds another piece; `CARD_ID_NAN` when there is none. */
  protected findPositions(ids: readonly number[]): number[] {
    const free = this.m_list.map((record) => record.m_id as number | null);
    return ids.map((id) => {
      const position = free.indexOf(id);
      if (position < 0) return CEHandBase.CARD_ID_NAN;
      free[position] = null;
      return position;
    });
  }

  protected pick(ids: TPicked, pos: boolean): R[] {
    if (!ids) return [...this.m_list];
    const positions = pos ? ids : this.findPositions(ids);
    return positions.map((position) => this.m_list[position]).filter((record) => record !== undefined);
  }

  /** The ids of the pieces that are drawn. */
  protected shownIds(test: (view: V) => boolean = () => true): number[] {
    return this.m_list.filter(({ m_obj }) => m_obj && test(m_obj)).map((record) => record.m_id);
  }

  protected firstPlace(): Rectangle {
    const { x, y, width } = this.m_sizeRect;
    const size = this.pieceSize();
    return new Rectangle(this.m_typeR ? x + width - size.x : x, y, size.x, size.y);
  }

  private screenAngle(): number {
    const display = this.displaySVG();
    return display instanceof SVGGraphicsElement ? EBase.localToGlobalAngle(display) : 0;
  }

  private showRecord(record: R): void {
    const view = record.m_obj ?? this.createView(record);
    this.applyRecord(record, view);
    const { x: width, y: height } = this.pieceSize();
    if (Math.abs(view.width - width) > SIZE_TOLERANCE || Math.abs(view.height - height) > SIZE_TOLERANCE) {
      view.width = width;
      view.height = height;
    }
    view.setCoord(record.m_pos.x, record.m_pos.y);
  }

  private createView(record: R): V {
    const view = this.newView(record);
    const listener = CTEvent.CBind(this, this.onPiece);
    const { EVENT_MOUSE_IN, EVENT_MOUSE_OUT } = CTConstGames;
    for (const type of [CElementsConst.EVENT_OK, EVENT_MOUSE_IN, EVENT_MOUSE_OUT])
      view.addEventListener(type, listener);
    record.m_obj = view;
    return view;
  }

  private updateLanguage(): void {
    for (const { m_obj } of this.m_list) m_obj?.updateLanguage();
  }

  private dropView(record: R): void {
    record.m_obj = CTObject.destroyCVObject(record.m_obj);
  }

  private attachViews(): void {
    if (!this.m_display) return;
    const shown = this.m_max_visible > 0 ? this.m_list.slice(-this.m_max_visible) : this.m_list;
    showChildren(
      this.m_display,
      shown.map((record) => record.m_obj?.display() ?? null),
    );
  }

  /** Passes on what a piece tells, context and all. */
  private onPiece(event: CTEvent): void {
    this.dispatchEvent(new CTEvent(event.type, 0, event.context, null, this));
  }
}
