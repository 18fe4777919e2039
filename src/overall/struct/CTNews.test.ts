/*
 * Checks how a news item is parsed from XML and how its platform filters decide whether it is
 * shown. A helper wraps attributes and texts in a `vest` node and returns both the item and the
 * parser's verdict. The platform is static state of `CTBaseConst`, set by the filter cases and
 * reset after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTNode } from '../object/CTNode';
import { CTNews } from './CTNews';

/**
 * The text has no Russian version, so asking for one must give an empty string.
 */
const TEXTS = '<title><ru>Привет</ru><en>Hello</en></title><text><en>A <b>new</b> game</en></text>';

function read(attributes: string, content = TEXTS): { news: CTNews; ok: boolean } {
  const news = new CTNews();
  return { news, ok: news.parsingVest(new CTNode(`<vest ${attributes}>${content}</vest>`)) };
}

afterEach(() => {
  CTBaseConst.SOCIALS = false;
  CTBaseConst.SOCIAL_CLIENT = '';
});

test('an item is read with its texts in each language', () => {
  const { news, ok } = read('id="7" date="5.3.24"');
  expect(ok).toBe(true);
  // Day comes first and months of `Date` count from 0, so 5.3.24 is month 2.
  expect([news.getID(), news.getDate(), news.isActive()]).toEqual([7, new Date(2024, 2, 5), true]);
  expect([news.getTitle('ru'), news.getText('en'), news.getText('ru')]).toEqual(['Привет', 'A new game', '']);
});

test.each([
  ['a month that is none', 'date="31.13.2024"', TEXTS],
  ['no date', '', TEXTS],
  ['no text', 'date="1.1.24"', '<title><ru>a</ru></title>'],
  ['a title without languages', 'date="1.1.24"', '<title>a</title><text><ru>b</ru></text>'],
])('an item with %s is dropped', (_, attributes, content) => {
  expect(read(attributes, content).ok).toBe(false);
});

// A filter of one character, like `x`, counts as empty and admits every platform.
test.each([
  ['', '', '', true],
  ['x', '', '', true],
  ['velmora,', '', '', true],
  ['velmora,', '', 'vk', true],
  ['vk,', '', '', false],
  ['vk,', '', 'vk', true],
  ['socials,', '', 'ok', true],
  ['', 'socials_no,', 'ok', false],
  ['', 'socials_no,', '', true],
])('filters %j and %j inside %j: shown %s', (filtrs, filtrs_no, network, shown) => {
  CTBaseConst.SOCIAL_CLIENT = network;
  CTBaseConst.SOCIALS = network !== '';
  expect(read(`date="1.1.24" filtrs="${filtrs}" filtrs_no="${filtrs_no}"`).news.isActiveMaska()).toBe(shown);
});
