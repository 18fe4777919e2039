import { readDate, readDateTime, two, writeTokens } from './dateText';
import { parseIntDef } from './parseIntDef';
import { Rectangle } from './Rectangle';
import { decodeLenient, decodeText, encodeText } from './textCodec';

const DAY = 86_400_000;
const hashes = new WeakMap<object, string>();

type TStyled = HTMLElement | SVGElement;

/** Numbers, dates, lists and texts: the functions that everybody needs. */
export class CTFunStat {
  static readonly SET_MAS_STRING = 0;
  static readonly SET_MAS_NUMBER = 1;

  static parseIntDef(value: unknown, def = 0, radix = 10): number {
    return parseIntDef(value, def, radix);
  }

  static addLenNullStr(text: string | number, count: number): string {
    return String(text).padStart(count, '0');
  }

  /** What stands between the first `begin` and the next `end`; without an end the rest of the text. */
  static getStrValue(text: string, begin: string, end: string, start = 0): string {
    const found = text.indexOf(begin, start);
    if (found < 0 || !end) return '';
    const from = found + begin.length;
    const to = text.indexOf(end, from);
    return to < 0 ? text.slice(from) : text.slice(from, to);
  }

  static getStrElement(map: Readonly<Record<string, string>> | null | undefined, key: string): string {
    return map && Object.hasOwn(map, key) ? map[key] : '';
  }

  static getHashStr(text: string): number {
    let sum = 0;
    for (let i = 0; i < text.length; i++) {
      sum += text.charCodeAt(i);
      if (sum >= 4_000_000_000) sum %= 501;
    }
    return sum;
  }

  /** The same for the same method, different for different ones. */
  static getHashFun(callable: (...args: never[]) => unknown): string {
    let hash = hashes.get(callable);
    if (hash === undefined) {
      const source = callable.toString();
      hash = `${callable.name}${callable.length}${source.length}_${CTFunStat.getHashStr(source)}`;
      hashes.set(callable, hash);
    }
    return hash;
  }

  /** Positions count from 0. */
  static parsingDate(text: string | null | undefined, sep = '.', dayPos = 0, monthPos = 1, yearPos = 2): Date | null {
    return readDate(text, sep, [dayPos, monthPos, yearPos]);
  }

  static parsingDateTime(
    text: string | null | undefined,
    sep = '.',
    dateTimeSep = ' ',
    dayPos = 0,
    monthPos = 1,
    yearPos = 2,
  ): Date | null {
    return readDateTime(text, sep, dateTimeSep, [dayPos, monthPos, yearPos]);
  }

  /** The day has no leading zero here. */
  static getStrDate(date: Date | null | undefined, format = 'dd-mm-yyyy'): string {
    if (!date) return '';
    return writeTokens(format, {
      dd: String(date.getDate()),
      mm: two(date.getMonth() + 1),
      yyyy: String(date.getFullYear()),
    });
  }

  static getStrDateTime(date: Date | null | undefined, format = 'dd-mm-yyyy HH:MN:SS'): string {
    if (!date) return '';
    return writeTokens(format, {
      dd: two(date.getDate()),
      mm: two(date.getMonth() + 1),
      yyyy: String(date.getFullYear()),
      HH: two(date.getHours()),
      MN: two(date.getMinutes()),
      SS: two(date.getSeconds()),
    });
  }

  static getSumDayData(date: Date, days: number): Date {
    const sum = new Date(date);
    sum.setDate(sum.getDate() + days); // a day on which the clocks change has not 24 hours
    return sum;
  }

  /** Days from the second date to the first, a begun day counted whole. */
  static getSubData(date1: Date, date2: Date): number {
    return Math.ceil((date1.getTime() - date2.getTime()) / DAY);
  }

  static setMas(text: string | null | undefined, type?: typeof CTFunStat.SET_MAS_NUMBER, sep?: string): number[];
  static setMas(text: string | null | undefined, type: typeof CTFunStat.SET_MAS_STRING, sep?: string): string[];
  static setMas(text: string | null | undefined, type: 0 | 1 = CTFunStat.SET_MAS_NUMBER, sep = ','): unknown[] {
    const fields = text ? text.split(sep) : [];
    return type === CTFunStat.SET_MAS_STRING ? fields : fields.map((field) => parseIntDef(field));
  }

  static setArray<T>(target: T[], source: readonly T[]): void {
    target.length = source.length;
    for (let i = 0; i < source.length; i++) target[i] = source[i];
  }

  static setArrayToInd<T>(target: (T | null)[], index: number, value: T, empty: T | null = null): void {
    while (target.length <= index) target.push(empty);
    target[index] = value;
  }

  /** With an index the items end up there in reverse order. */
  static addArray<T>(target: T[], items: readonly T[], index = -1): void {
    for (const item of [...items]) target.splice(index < 0 ? target.length : index, 0, item);
  }

  static printArray(list: readonly unknown[] | null | undefined, sep = ','): string {
    return list ? [...list].join(sep) : '';
  }

  static setElementXY(element: TStyled | null, x = 0, y = 0): void {
    if (!element) return;
    const left = `${Math.round(x)}px`;
    const top = `${Math.round(y)}px`;
    if (element.style.left !== left) element.style.left = left;
    if (element.style.top !== top) element.style.top = top;
  }

  static moveElement(element: TStyled | null, dx = 0, dy = 0): void {
    if (!element) return;
    const left = Number.parseFloat(element.style.left) || 0;
    const top = Number.parseFloat(element.style.top) || 0;
    CTFunStat.setElementXY(element, left + dx, top + dy);
  }

  /** On the page; `width` and `height` carry the right and the bottom edge, between which a window may be dragged. */
  static generateRectMove(element: Element): Rectangle {
    const box = element.getBoundingClientRect();
    const right = Math.max(0, box.right + window.scrollX);
    const bottom = Math.max(0, box.bottom + window.scrollY);
    return new Rectangle(box.left + window.scrollX, box.top + window.scrollY, right, bottom);
  }

  /** The bytes of the text in UTF-8. */
  static encodeEdg(text: string): Uint8Array {
    return new TextEncoder().encode(text);
  }

  /** For the server: see `decodeURL_COI_1251`. */
  static codeURL_COI_1251(text: string): string {
    return encodeText(text);
  }

  /** From the server: Russian letters are single bytes of Windows-1251, other characters UTF-8. */
  static decodeURL_COI_1251(text: string): string {
    return decodeText(text);
  }

  static decodeSTR(text: string): string {
    return decodeLenient(text);
  }
}
