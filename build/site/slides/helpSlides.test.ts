/*
 * Checks the finished slides in the assembled site: their number, their links and their order, and
 * then the choice of a side for the text by itself.
 */
import { posix } from 'node:path';
import { expect, test } from 'vitest';
import { assembleSite } from '../assembleSite.ts';
import { chooseSide } from './placeText.ts';

const files = assembleSite('.');
const pages = [...files].filter(([path]) => path.startsWith('help/active/'));
/**
 * Links that begin with `#` or `/` are passed over, as they do not name a file relative to the
 * page.
 */
const linksOf = (page: unknown): string[] =>
  [...String(page).matchAll(/ (?:href|src|srcset)="([^"#/][^"]*)"/g)].map(([, link]) => link);

test('six sets have 29 pages in two languages, and all that the pages refer to is there', () => {
  const links = pages.flatMap(([path, page]) => linksOf(page).map((link) => posix.join(posix.dirname(path), link)));
  // 6 sets × 2 languages × 29 pages = 348.
  expect([pages.length, links.filter((link) => !files.has(link))]).toEqual([348, []]);
});

test.each([
  ['help', ['skin0.html', '0.html']],
  ['17', ['skin16.html', '16.html', '18.html']],
  ['20', ['skin0.html', '19.html', 'finish_help.html']],
  ['finish', ['skin0.html', '20.html']],
])('the slide "%s" stands on its backdrop and leads to its neighbours: %j', (name, want) => {
  const links = linksOf(files.get(`help/active/base/en/${name}.html`));
  expect(links.filter((link) => link.endsWith('.html'))).toEqual(want);
});

// In the first row the left has 900 / 330 ≈ 2.7 times the width it needs, above only 200 / 215 ≈
// 0.9 of the height.
test.each([
  [[900, 200, 100, 300], 'left'],
  [[400, 10, 400, 40], 'below'],
  [[300, 560, 600, 100], 'above'],
  [[0, 50, 230, 600], 'right'],
  [[100, 50, 1000, 600], 'over'],
] as const)('the text for a control at %j stands %s', (spot, side) => {
  expect(chooseSide('desk', spot)).toBe(side);
});
