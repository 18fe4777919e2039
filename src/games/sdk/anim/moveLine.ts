import type { Rectangle } from '../../../overall/object/Rectangle';
import type { CTAnimData } from './CTAnimData';

interface IMoved {
  getData(): CTAnimData | null;
  getProgress(elapsed: number): number;
}

export function moveLine(elapsed: number, element: IMoved): void {
  const data = element.getData();
  if (!data?.obj) return;
  const t = element.getProgress(elapsed);
  data.obj.style.transform = translateAt(data, t) + rotateAt(data, t);
}

/** The object keeps the size it began with and is scaled. */
export function moveLineSize(elapsed: number, element: IMoved): void {
  const data = element.getData();
  if (!data?.obj) return;
  const t = element.getProgress(elapsed);
  data.obj.style.transform = translateAt(data, t) + scaleAt(data, t) + rotateAt(data, t);
}

/** The transform of an object that waits at its start. */
export function standAt(place: { x: number; y: number }, angle: number): string {
  return ` translate(${plain(place.x)}px,${plain(place.y)}px)${angle === 0 ? '' : ` rotate(${plain(angle)}deg)`}`;
}

function translateAt(data: CTAnimData, t: number): string {
  const { begin, end } = data;
  return ` translate(${plain(between(begin.x, end.x, t))}px,${plain(between(begin.y, end.y, t))}px)`;
}

function scaleAt(data: CTAnimData, t: number): string {
  const { begin, end } = data;
  if (!isResized(begin, end)) return '';
  const x = between(begin.width, end.width, t) / begin.width;
  const y = between(begin.height, end.height, t) / begin.height;
  return ` scale(${x.toFixed(5)},${y.toFixed(5)})`;
}

function rotateAt(data: CTAnimData, t: number): string {
  const { x, y } = data.rotation;
  if (x === 0 && y === 0) return '';
  return ` rotate(${plain(x === y ? x : between(x, y, t))}deg)`;
}

export function between(begin: number, end: number, t: number): number {
  return begin * (1 - t) + end * t;
}

export function isResized(begin: Rectangle, end: Rectangle): boolean {
  const known = begin.width > 0 && begin.height > 0 && end.width > 0 && end.height > 0;
  return known && (begin.width !== end.width || begin.height !== end.height);
}

/** CSS reads no exponents in old web views, and a millionth of a pixel is nothing. */
function plain(value: number): string {
  return Math.abs(value) < 1e-6 ? '0' : String(value);
}
