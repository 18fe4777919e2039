import { expect, test } from 'vitest';
import { Point } from '../../../overall/object/Point';
import { Rectangle } from '../../../overall/object/Rectangle';
import { CTRect } from './CTRect';

const turned = new CTRect(1, 2, 3, 4, 30);

test.each([
  ['numbers', turned, [1, 2, 3, 4, 30]],
  ['nothing', new CTRect(), [0, 0, 0, 0, 0]],
  ['a rectangle', new CTRect(new Rectangle(1, 2, 3, 4)), [1, 2, 3, 4, 0]],
  ['a rectangle and an angle', new CTRect(new Rectangle(1, 2, 3, 4), 50), [1, 2, 3, 4, 50]],
  ['a turned one', new CTRect(turned), [1, 2, 3, 4, 30]],
  ['a turned one and an angle', new CTRect(turned, 0), [1, 2, 3, 4, 0]],
  ['two points', new CTRect(new Point(1, 2), new Point(3, 4), 0, 0, 9), [1, 2, 3, 4, 9]],
  ['a point and numbers', new CTRect(new Point(1, 2), null, 3, 4), [1, 2, 3, 4, 0]],
])('a place made from %s', (_name, { x, y, width, height, rotation }, want) => {
  expect([x, y, width, height, rotation]).toEqual(want);
});
