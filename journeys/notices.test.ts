import { expect, test } from 'vitest';
import { findScrolled } from './findScrolled';
import { meet } from './meet';
import { openOwn } from './openOwn';
import { bringAnna } from './sitDown';
import { OK, PHONE, type Visitor } from './Visitor';

const UPRIGHT = { width: 390, height: 844 };
const ACROSS = { width: 667, height: 331 };
const GIFT = '.vmcl_toast .eo_obj_window';
/** What is pressed in a room. */
const ROOM = ':is(.eo_b_create, .eo_b_auto, .eo_room_1, .eo_room_4, .eo_rooms_auto)';
const NEWS = '.vmcl_bar_notice .vmcl_tooltip';

test.each([
  ['a desktop', undefined],
  ['an upright phone', { ...PHONE, viewport: UPRIGHT, screen: UPRIGHT }],
  ['a phone on its side', { ...PHONE, viewport: ACROSS, screen: ACROSS }],
])('on %s no notice lies over a table, and that of a gift waits', async (_, device) => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, device);
  await anna.open();
  await anna.signIn('anna');
  await club.run('gift', 'anna', 2, 'Oskar');
  await anna.sees(GIFT);
  const [gift] = await anna.findEdges(GIFT);
  for (const part of await anna.findEdges(ROOM)) expect(meet(gift, part)).toBe(false);
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  for (const game of ['shahmati', 'shashki']) await club.run('tournament', game, 4, 600);
  await anna.page.locator(NEWS).nth(1).waitFor({ state: 'attached' });
  expect(await lowestEdge(anna, `${GIFT}, ${NEWS}`)).toBeLessThanOrEqual(await lowestEdge(anna, '#VM_panel_controls'));
  await anna.press('.eo_game_exit');
  await anna.sees(GIFT);
  if (!device) return;
  await club.run('tournament', 'ugolki', 4, 600);
  await anna.sees(NEWS);
  expect(await anna.isSeen(GIFT)).toBe(false);
  await anna.tap(NEWS);
  await anna.sees(GIFT);
});

test.each([
  { width: 360, height: 640 },
  { width: 568, height: 320 },
])('on a phone of $width x $height news leave every button free, and the page stands still', async (viewport) => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport, screen: viewport });
  await anna.open();
  await anna.signIn('anna');
  await openOwn(anna);
  await club.run('tournament', 'durak_podkidnoy', 4, 600);
  await anna.sees(NEWS);
  const [news] = await anna.findEdges(NEWS);
  const buttons = await anna.findEdges('button');
  expect(buttons.filter((button) => meet(news, button))).toEqual([]);
  expect(await findScrolled(anna.page)).toEqual([]);
});

/** What is not shown counts as 0. */
function lowestEdge(visitor: Visitor, selector: string): Promise<number> {
  const parts = visitor.page.locator(selector);
  return parts.evaluateAll((all) => Math.max(...all.map((part) => part.getBoundingClientRect().bottom)));
}
