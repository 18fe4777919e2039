import { test } from 'vitest';
import { agree, openTable } from './playBoard';
import { bringAnna } from './sitDown';
import { PHONE, type Visitor } from './Visitor';

// Hands that tremble, or are slow.

/** Longer than Chrome waits before it takes a resting finger for the wish for a menu. */
const REST = 1200;

/** A press that moves by some pixels before it ends. */
async function slip(visitor: Visitor, selector: string): Promise<void> {
  const { page } = visitor;
  const { x, y, width, height } = await visitor.find(selector).evaluate((part) => part.getBoundingClientRect());
  const [left, top] = [x + width / 2, y + height / 2];
  await page.mouse.move(left, top);
  await page.mouse.down();
  await page.mouse.move(left + 2, top + 9, { steps: 3 });
  await page.mouse.up();
}

/** A touch that is made of a mouse's press: only such a one can rest. */
async function rest(visitor: Visitor, selector: string): Promise<void> {
  const { page } = visitor;
  const { x, y, width, height } = await visitor.find(selector).evaluate((part) => part.getBoundingClientRect());
  const browser = await page.context().newCDPSession(page);
  await browser.send('Emulation.setEmitTouchEventsForMouse', { enabled: true, configuration: 'mobile' });
  const at = { x: x + width / 2, y: y + height / 2, button: 'left', clickCount: 1 } as const;
  // the browser answers neither of them
  browser.send('Input.dispatchMouseEvent', { type: 'mousePressed', ...at }).catch(() => 'closed');
  await page.waitForTimeout(REST);
  browser.send('Input.dispatchMouseEvent', { type: 'mouseReleased', ...at }).catch(() => 'closed');
}

test('a press that slips on its picture still opens a game', async () => {
  const [anna] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna');
  await slip(anna, '.eo_cvpanel_el[data-sid=preference] img');
  await anna.sees('.eo_rooms_header [src*=preference]');
});

test.each([
  ['phone', PHONE],
  ['tablet that calls itself a desktop', { hasTouch: true, isMobile: true }],
])('a finger that rests on a checker takes it up on a %s', async (_device, device) => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, device);
  await anna.open();
  await anna.signIn('anna');
  await openTable(anna, club, 'nardik', 'white: 8:2; black: 12:2; whiteseat: 1; turn: 1; dice: 31');
  await club.run('robot', 'anna');
  await agree(anna);
  await anna.press('.eo_button_brick');
  await anna.sees('.eo_stack_8 [role=button]');
  await rest(anna, '.eo_stack_8 [role=button]');
  await anna.sees('.eo_stack_5 [role=button]');
});
