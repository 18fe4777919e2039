import { expect, test } from 'vitest';
import { memberCommands } from '../club/commands/memberCommands';
import { findScrolled } from './findScrolled';
import { meet } from './meet';
import { openOwn } from './openOwn';
import { CARD } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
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

test('nothing that happens to a member locks the own game, and what tells of money comes after it', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna');
  await sitDown(anna, club, 'hands: 6s 7s 8s / Ah Kh Qh; trump: 7s; turn: 1');
  await anna.sees(CARD);
  for (const [index, { usage }] of memberCommands.entries()) {
    await club.run(...giveArguments(usage));
    await club.run('balance', 'anna', 100 + index); // she hears of it after the other
    await anna.reads('.eo_coins', `${100 + index}`);
    expect([usage, await anna.isSeen(CARD), await anna.isSeen(OK)]).toEqual([usage, true, false]);
  }
  await anna.press('.eo_game_exit');
  await anna.press(OK);
  await anna.reads('.vm_eo_text_view', 'Ваша ставка: 2');
});

/** Each command of the club for the player at the table: every number is 2, of several words the first one is taken. */
function giveArguments(usage: string): [string, ...string[]] {
  const [command, ...words] = usage.replace(/ \[.*/, '').split(' ');
  const values: Record<string, string> = { WHO: 'anna', OTHER: 'anna', GAME_NAME: 'shahmati' };
  return [command, ...words.map((word) => values[word] ?? (word.includes('|') ? word.split('|')[0] : '2'))];
}

/** What is not shown counts as 0. */
function lowestEdge(visitor: Visitor, selector: string): Promise<number> {
  const parts = visitor.page.locator(selector);
  return parts.evaluateAll((all) => Math.max(...all.map((part) => part.getBoundingClientRect().bottom)));
}
