export type TCompare<T> = (a: T, b: T) => number;

/** An array with sorted insertion and with searching by value. */
export class CTArray<T> extends Array<T> {
  /** Puts the item behind its equals in a list that is already sorted. */
  static addSortArray<T>(list: T[], item: T, compare: TCompare<T>, asc = true): void {
    const direction = asc ? 1 : -1;
    let i = list.length;
    while (i > 0 && compare(item, list[i - 1]) * direction < 0) i--;
    list.splice(i, 0, item);
  }

  /** Sorts in place; equals keep their order. */
  static sortConstOrder<T>(list: T[], compare: TCompare<T>, asc = true): void {
    const direction = asc ? 1 : -1;
    list.sort((a, b) => compare(a, b) * direction);
  }

  isCTArray(): boolean {
    return true;
  }

  /** Both ends are included; a negative end means the last element. */
  addCTArray(source: readonly T[] | null | undefined, start = 0, end = -1): void {
    if (!source) return;
    const last = end < 0 ? source.length - 1 : Math.min(end, source.length - 1);
    for (let i = start; i <= last; i++) this.push(source[i]);
  }

  /** Removes quickly: the last element takes the free place. */
  delNoSort(i: number): T | null {
    if (i <= 0 || i >= this.length - 1) return this.del(i);
    const item = this[i];
    this[i] = this.pop() as T;
    return item;
  }

  del(i: number): T | null {
    return i >= 0 && i < this.length ? this.splice(i, 1)[0] : null;
  }

  setOldArray(source: readonly T[] | null | undefined): number {
    if (!source) return 0;
    const items = [...source];
    this.length = 0;
    this.addCTArray(items);
    return this.length;
  }

  findProperty(name: string, value: unknown, retObj?: true): T | null;
  findProperty(name: string, value: unknown, retObj: false): number;
  findProperty(name: string, value: unknown, retObj = true): T | number | null {
    const i = this.findIndex(
      (item) => item instanceof Object && name in item && isEqual(Reflect.get(item, name), value),
    );
    return retObj ? (this[i] ?? null) : i;
  }

  /** By value, or as the built-in method when a function is given. */
  override find<S extends T>(test: (item: T, i: number, list: T[]) => item is S, thisArg?: unknown): S | undefined;
  override find(test: (item: T, i: number, list: T[]) => unknown, thisArg?: unknown): T | undefined;
  override find(value: T | string | number | null, retObj?: true): T | null;
  override find(value: T | string | number | null, retObj: false): number;
  override find(value: unknown, retObj: unknown = true): T | number | null | undefined {
    if (typeof value === 'function') return super.find(value as (item: T) => unknown, retObj);
    const i = this.findIndex((item) => isEqual(item, value));
    return retObj ? (this[i] ?? null) : i;
  }
}

/** A number and a text compare as numbers, objects by identity. */
function isEqual(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a === typeof b || a instanceof Object || b instanceof Object) return false;
  return Number(a ?? Number.NaN) === Number(b ?? Number.NaN);
}
