import { expect, test } from 'vitest';
import { agree, keyOf, openTable } from './playBoard';
import { bringAnna } from './sitDown';
import { PHONE, type Visitor } from './Visitor';

// Only Chromium can be given a finger with a size, which is what makes browsers move a tap.

/** A finger comes down in a part, so many of its widths beside the middle. Only a touch with a size is a real one. */
async function touch({ page }: Visitor, selector: string, right = 0, down = 0): Promise<void> {
  const box = await page.locator(selector).evaluate((key) => key.getBoundingClientRect());
  const [x, y] = [box.x + box.width * (0.5 + right), box.y + box.height * (0.5 + down)];
  const browser = await page.context().newCDPSession(page);
  const touchPoints = [{ x, y, radiusX: 12, radiusY: 12 }];
  await browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await browser.detach();
}

test('a finger at the edge of a cell presses that cell, not its neighbour', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, PHONE);
  await anna.open();
  await anna.signIn('anna');
  await openTable(anna, club, 'shahmati', 'fen: 7k/8/8/8/8/3Q4/8/K7 w - - 0 1; turn: 1');
  await club.run('robot', 'anna');
  await agree(anna);

  await touch(anna, keyOf('d3'), 0.4, -0.4);
  await anna.sees(keyOf('e3'));
  const MOVED = '.eo_table_view [href$=turn_metka]';
  // seen from the next cell: the right, left, upper and lower edge of the chosen one
  for (const [right, down] of [[-0.6], [-1.4], [-1, -0.4], [-1, 0.4]]) await touch(anna, keyOf('e3'), right, down);
  expect(await anna.page.locator(MOVED).count()).toBe(0);
  await touch(anna, keyOf('e3'), -0.4, 0.4);
  await anna.sees(MOVED);
});

test('a finger beside a point of backgammon, which is narrower than itself, presses that point', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: { width: 360, height: 640 } });
  await anna.open();
  await anna.signIn('anna');
  await openTable(anna, club, 'nardik', 'white: 8:2; black: 12:2; whiteseat: 1; turn: 1; dice: 31');
  await club.run('robot', 'anna');
  await agree(anna);

  const POINT = '.eo_stack_8 [role=button]';
  await anna.press('.eo_button_brick');
  await anna.sees(POINT);
  await touch(anna, POINT, -0.75);
  await anna.sees('.eo_stack_5 [role=button]');
});

test('on a tablet that calls itself a desktop a finger opens a player, and only the next press blocks them', async () => {
  const [anna, club] = await bringAnna({}, { hasTouch: true, isMobile: true });
  await anna.open();
  await anna.signIn('anna');
  await club.run('crowd', 'durak_podkidnoy', 1, 5, 1, 1);
  // an iPad presses nothing when the pointer that it moves there first uncovers a button
  const eye = anna.find('.vmcl_row .eo_play:not([style*="display: none"]) ~ .eo_view');
  const opacity = () => eye.evaluate((part) => part.ownerDocument.defaultView?.getComputedStyle(part).opacity);
  await expect.poll(opacity).toBe('1');
  await anna.press('.eo_chat .cl_actions');
  await anna.sees('.eo_chat_exit');
  await club.run('say', 'Oskar', 'hello');

  const ROW = '.vmcl_user:has-text("Oskar")';
  await anna.sees(ROW);
  await touch(anna, ROW, 0.42);
  await anna.press(`${ROW} .eo_black`);
  await touch(anna, ROW, 0.42);
  await anna.sees(`${ROW} .eo_black_del`);
});
