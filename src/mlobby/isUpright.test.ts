import { expect, test } from 'vitest';
import { isUpright } from './isUpright';

const screen = { width: 390, height: 844 };

test.each([
  ['an iPhone lying across', { screen: { ...screen, orientation: { type: 'landscape-primary' } } }, false],
  ['one that stands', { screen: { ...screen, orientation: { type: 'portrait-primary' } } }, true],
  ['an older one lying across', { screen, orientation: -90 }, false],
  ['a tall screen that tells nothing else', { screen }, true],
])('%s', (_name, page, want) => {
  expect(isUpright(page as unknown as Window)).toBe(want);
});
