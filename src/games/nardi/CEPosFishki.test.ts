import { afterEach, expect, test } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { EBase } from '../../visuals/EBase';
import { CEPosFishki } from './CEPosFishki';
import { BLACK } from './nardiPoints';

afterEach(() => document.body.replaceChildren());

function openStack(count: number) {
  const svg = document.body.appendChild(EBase.createSvg(document));
  const group = svg.appendChild(EBase.createGroupSvg(document));
  const stack = new CEPosFishki(group);
  stack.setCount(count);
  /** Each sprite with the height of its centre. */
  const drawn = (): string[] =>
    [...group.children].map((part) => {
      const centre = EBase.getAttribute(part, 'y') + EBase.getAttribute(part, 'height') / 2;
      return `${part.getAttribute('href')?.split('_').at(-1)} ${Math.round(centre * 10) / 10}`;
    });
  return { stack, group, drawn };
}

test.each([
  [1, 0, -35],
  [6, -175, -210],
  [7, -182.4, -217.4],
  [10, -225.9, -260.9],
  [15, -247.8, -282.8],
])('of %i checkers the top one lies at %f and the mark at %f', (count, top, mark) => {
  const { stack, drawn } = openStack(3);
  stack.setCount(count);
  stack.setMetka();
  expect(drawn().slice(count - 1)).toEqual([`white ${top}`, `metka ${mark}`]);
  expect(stack.getCoordMet_new().y - stack.getCoordF_new().y).toBeCloseTo(-35);
});

test('checkers are used again when their colour returns', () => {
  const { stack, group, drawn } = openStack(7);
  const first = group.firstChild;
  stack.setCount(2, BLACK);
  expect(drawn()).toEqual(['red 0', 'red -35']);
  stack.setCount(1, 1);
  expect(group.firstChild).toBe(first);
});

test('ring and dot need a checker and put the mark out; a new count takes all signs, an impossible one none', () => {
  const { stack, drawn } = openStack(0);
  for (const show of [stack.setMetka, stack.setSelect, stack.setToch]) show.call(stack);
  expect(drawn()).toEqual(['metka 0']);
  stack.setCount(1);
  for (const show of [stack.setMetka, stack.setSelect, stack.setToch]) show.call(stack);
  for (const count of [16, -1]) stack.setCount(count);
  expect(drawn()).toEqual(['white 0', 'circle 0', 'toch 0']);
});

test('keys press a stack that has a name, and a destroyed one leaves nothing', () => {
  const { stack, group } = openStack(0);
  const pressed: unknown[] = [];
  const listener = CTEvent.CBind(pressed, (event: CTEvent) => pressed.push(event.context));
  stack.addEventListener('click_my', listener);
  stack.setNumber(7);
  stack.setButton('Point 7');
  group.firstChild?.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  stack.destroy();
  group.dispatchEvent(new MouseEvent('mousedown'));
  expect([pressed, group.childElementCount]).toEqual([[7], 0]);
});
