/*
 * Turns the calls that a game makes on a row of tiles into the list handling of `CEHandBase`. Each
 * tile has a record with its id, place and parameters, and the record's `m_obj` holds the drawn
 * view. Ids go down to the base, which comes back through the protected hooks to create a record
 * or view, to fill a view from its record and to read it back. Operations and questions can also
 * reach the views by method name, but only those names that a subclass admits.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { Point } from '../../../overall/object/Point';
import type { Rectangle } from '../../../overall/object/Rectangle';
import { CEHandBase, type TPicked } from './CEHandBase';
import { CEObjContent } from './CEObjContent';
import { type IObjParams, ObjElem } from './ObjElem';

export type TObjSlot = ObjElem<CEObjContent>;

const DEF_SIZE = 100;

/**
 * A row of tiles, which keep the order in which they were given. A subclass chooses the tiles and names the operations
 * that may be called on them.
 */
export class CEObjsHand extends CEHandBase<CEObjContent, TObjSlot> {
  protected readonly m_sizeObj: Point;

  constructor(
    display: Element | null,
    objw = DEF_SIZE,
    objh = DEF_SIZE,
    objs: readonly number[] | null = null,
    size: Point | null = null,
    xy: Point | null = null,
    typeR?: number,
  ) {
    // While the base constructor runs, `m_sizeObj` is still undefined, so nothing there may ask
    // for the tile size. It has to be set before `init`, because new views take their size from
    // it.
    super(display, DEF_SIZE, DEF_SIZE);
    this.m_sizeObj = new Point(objw, objh);
    this.init(objs, size, xy, typeR);
  }

  static getObjArray(ids: readonly number[]): TObjSlot[] {
    return ids.map((id) => new ObjElem(id));
  }

  static getObjAllParam(view: CEObjContent | null): IObjParams | null {
    return view?.getAllParams() ?? null;
  }

  init(
    objs: readonly number[] | null = null,
    size: Point | null = null,
    xy: Point | null = null,
    typeR?: number,
    sizeObj: Point | null = null,
  ): void {
    // The numbers are copied into the hand's own point, so a later change to the caller's point
    // has no effect here. Without `sizeObj` the earlier tile size stays.
    if (sizeObj) [this.m_sizeObj.x, this.m_sizeObj.y] = [sizeObj.x, sizeObj.y];
    this.initArea(size, xy, typeR);
    this.showExactly(objs ?? []);
  }

  /**
   * Height comes before width here, the reverse of the constructor's `objw` and `objh`. Both are
   * numbers, so the type check won't notice if an override swaps them.
   */
  getNewObject(id: number, height: number, width: number): CEObjContent {
    return new CEObjContent(this.document(), id, height, width);
  }

  getWidth(): number {
    // A width of 0, below 0 or NaN gives 100, so the base gets a positive size.
    return this.m_sizeObj.x > 0 ? this.m_sizeObj.x : DEF_SIZE;
  }

  getHeight(): number {
    return this.m_sizeObj.y > 0 ? this.m_sizeObj.y : DEF_SIZE;
  }

  /** Whether `getObjs_ex` may ask the tiles that question. */
  isCallFunNameBoolean(_name: string): boolean {
    return false;
  }

  /** Whether `callFunObjs` may call that operation of the tiles. */
  isCallFunName(_name: string): boolean {
    return false;
  }

  setObjects(ids: readonly number[]): void {
    this.showExactly(ids);
  }

  /** The new tiles come before those that the hand holds. */
  addObjects(ids: readonly number[]): void {
    this.add(ids);
  }

  delObjects(ids: readonly number[], pos = false): void {
    this.removeMany(ids, pos);
  }

  delObject(id: number, pos = false): boolean {
    return this.removeOne(id, pos);
  }

  clearObjs(): void {
    this.removeAll();
  }

  updateCards(records: readonly TObjSlot[] | null = null): void {
    this.apply(records);
  }

  calculateAddObjs(ids: readonly number[]): TObjSlot[] {
    return this.layAdded(ids);
  }

  calculatePosObjs(records: TObjSlot[]): void {
    this.layOut(records);
  }

  override takeDealt(ids: readonly number[], add: boolean): void {
    if (add) this.addObjects(ids);
    else this.setObjects(ids);
  }

  getRectFirstObj(): Rectangle {
    return this.firstPlace();
  }

  getPosObjects(ids: readonly number[]): number[] {
    return this.findPositions(ids);
  }

  getObjObject(pos: number): TObjSlot | null {
    // A position outside the list gives null: with tiles 3, 1 and 2, that is the case for 3 and
    // for -1.
    return this.m_list[pos] ?? null;
  }

  countObjs(): number {
    return this.m_list.length;
  }

  getObjs(): number[] {
    return this.shownIds();
  }

  /** The tiles that answer a question with yes; null when the question is not admitted. */
  getObjs_ex(fun: string | null = null, ...args: unknown[]): number[] | null {
    if (fun === null) return this.getObjs();
    // Only a strict true counts, so a tile that answers 1, or has no such method, is left out. An
    // admitted question to which no tile says yes gives an empty list, not null.
    if (this.isCallFunNameBoolean(fun)) return this.shownIds((view) => callByName(view, fun, args) === true);
    CTBaseConst.logDEB(`Error fun name CEObjsHand::getObjs_ex fun = ${fun}`)();
    return null;
  }

  getSetCards(): number[] | null {
    // Gives null, and a log entry, unless the subclass admits `isSet` as a question.
    return this.getObjs_ex('isSet');
  }

  /** Calls an operation of the tiles by its name. A tile that fails doesn't keep the others from it. */
  callFunObjs(name: string, ids: TPicked = null, pos = false, ...args: unknown[]): void {
    // The name is checked before any tile is touched, because `callByName` would reach whatever
    // method bears it, `destroy` included.
    if (!this.isCallFunName(name)) {
      CTBaseConst.logDEB(`Error CEObjsHand::callFunObjs run name = ${name}`)();
      return;
    }
    this.pick(ids, pos).forEach(({ m_obj }, i) => {
      try {
        if (m_obj) callByName(m_obj, name, args);
      } catch (error) {
        // In the log, `ars` means that the caller passed a list, even an empty one, and `objs`
        // that it passed null. The `i` counts within the picked tiles, so it need not be the place
        // in the hand.
        const call = `${ids ? 'ars' : 'objs'} CEObjsHand::callFunObjs`;
        CTBaseConst.logDEB(`Error ${call} name = ${name}; i = ${i}; err = ${error}`)();
      }
    });
  }

  protected override pieceSize(): Point {
    return new Point(this.getWidth(), this.getHeight());
  }

  protected override newRecord(id: number): TObjSlot {
    return new ObjElem(id);
  }

  protected override newView(record: TObjSlot): CEObjContent {
    return this.getNewObject(record.m_id, this.getHeight(), this.getWidth());
  }

  protected override applyRecord(record: TObjSlot, view: CEObjContent): void {
    // A view that already shows the right id only gets new parameters. When a view showing 3 is
    // used for the record of 1, `objChange` has to change the tile along with them.
    if (view.getObjId() === record.m_id) view.setAllParams(record.m_params);
    else view.objChange(record.m_id, record.m_params);
  }

  protected override readView(record: TObjSlot): void {
    record.m_params = CEObjsHand.getObjAllParam(record.m_obj);
  }
}

function callByName(view: CEObjContent, name: string, args: unknown[]): unknown {
  // The lookup also finds inherited methods. A name that is no function gives null without an
  // error, so an admitted but misspelt operation does nothing and isn't logged.
  const operation: unknown = Reflect.get(view, name);
  return operation instanceof Function ? operation.apply(view, args) : null;
}
