import { beforeEach, expect, test, vi } from 'vitest';
import { Point } from '../overall/object/Point';
import { Rectangle } from '../overall/object/Rectangle';
import { CESVGObject } from './CESVGObject';
import { EBase } from './EBase';
import { ELobbyListTables } from './ELobbyListTables';

let shape: SVGGElement;

beforeEach(() => {
  document.body.innerHTML = '<svg width="400" height="400" style="position: fixed; left: 10px; top: 20px"><g/></svg>';
  shape = document.querySelector('g') as SVGGElement;
});

test.each<[unknown, string | null]>([
  [Number.NaN, null],
  [0, '0px'],
  [12.5, '12.5px'],
  ['5%', '5%'],
])('the value %j is written as %j', (value, want) => {
  EBase.setAttribute(shape, 'width', value);
  expect(shape.getAttribute('width')).toBe(want);
});

test.each([
  [null, 7],
  ['', 7],
  ['auto', 7],
  [' 12.5px', 12.5],
  ['0', 0],
])('the attribute %j reads as %j', (text, want) => {
  if (text !== null) shape.setAttribute('width', text);
  expect(EBase.getAttribute(shape, 'width', 7)).toBe(want);
});

test.each([
  ['matrix(1.00,0,0,1.00,10.00,20.00) rotate(30.00)', 30],
  ['rotate(-90, 5, 5)', -90],
  ['translate(3)', 0],
])('the transform %j turns by %d', (transform, want) => {
  shape.setAttribute('transform', transform);
  expect(EBase.getAttributeRotate(shape)).toBe(want);
});

test('a sprite reference is written both ways and removed both ways', () => {
  const use = EBase.createUseSvg(document, '#card', 1, 2, 3);
  expect(use.outerHTML).toBe('<use href="#card" xlink:href="#card" x="1px" y="2px" width="3px"></use>');
  EBase.removeAttributeHref(use);
  expect([use.getAttribute('href'), use.getAttributeNS(EBase.XLINK, 'href')]).toEqual([null, null]);
});

test('cells are added to a table row', () => {
  const row = document.createElement('tr');
  EBase.addTdTable(row, '<1>', 'sum', true);
  EBase.addTdTable(row, '2');
  expect(row.innerHTML).toBe('<th class="sum">&lt;1&gt;</th><td>2</td>');
});

test.each([
  ['', 0],
  ['rotate(-90)', -90],
  ['rotate(180)', 180],
  ['scale(-1 1)', 180],
  ['rotate(30) scale(2)', 30],
  ['rotate(-150)', -150],
])('an element with the transform %j points to %d degrees', (transform, want) => {
  shape.setAttribute('transform', transform);
  expect(EBase.localToGlobalAngle(shape)).toBe(want);
});

test('points and sides are mapped to the screen', () => {
  shape.setAttribute('transform', 'translate(100 50) rotate(90) scale(2)');
  const point = EBase.localToGlobal(shape, new Point(10, 5));
  expect([point.x, point.y].map(Math.round)).toEqual([100, 90]);
  const { x, y, width, height } = EBase.localToGlobalRect(shape, new Rectangle(10, 5, 30, 40));
  expect([x, y, width, height].map(Math.round)).toEqual([100, 90, 60, 80]);
});

test('an SVG object writes its transform from its own values, and only when it has changed', () => {
  const object = new CESVGObject(shape, 10, 20);
  const write = vi.spyOn(shape, 'setAttribute');
  expect([object.width, object.height, shape.hasAttribute('transform')]).toEqual([1, 1, false]);
  object.x = 10;
  object.x = 10;
  expect(write).toHaveBeenCalledOnce();
  expect(shape.getAttribute('transform')).toBe('matrix(1.00,0,0,1.00,10.00,20.00)');
  object.setCoord(1, 2);
  object.setScale(3, 4);
  expect(write).toHaveBeenCalledOnce();
  object.setTransform(undefined, 5, 90);
  expect(shape.getAttribute('transform')).toBe('matrix(3.00,0,0,4.00,1.00,5.00) rotate(90.00)');
  object.setSize(1, 30);
  expect([shape.getAttribute('width'), shape.getAttribute('height')]).toEqual([null, '30px']);
});

test('the opacity of an SVG object has four decimals', () => {
  const object = new CESVGObject(shape);
  expect(object.alpha).toBe(1);
  object.alpha = 1 / 3;
  expect(object.alpha).toBe(0.3333);
});

test.each([
  [999, '999'],
  [1000, '1 K'],
  [1500, '1.5 K'],
  [999_999, '999.999 K'],
  [1_000_000, '1 M'],
  [1_234_567, '1.234567 M'],
])('a bet of %d reads %j', (bet, want) => {
  expect(ELobbyListTables.getBetStr(bet)).toBe(want);
});

test('a seat icon is a sprite with its class', () => {
  const seat = ELobbyListTables.getPlaySVG(document, '#seat', 'busy');
  expect(seat.outerHTML).toBe('<svg class="busy vmcl_size_pl_nm"><use xlink:href="#seat"></use></svg>');
});
