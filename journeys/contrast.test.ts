import { expect, test } from 'vitest';
import { bringAnna, sitDown } from './sitDown';
import type { Visitor } from './Visitor';

/** How the outline of a part looks, and the colour of the picture before its text. */
function readLook(visitor: Visitor, selector: string): Promise<{ outline: string; picture: string }> {
  return visitor.find(selector).evaluate((part) => {
    const { defaultView: view } = part.ownerDocument;
    const picture = view.getComputedStyle(part, '::before').backgroundColor;
    return { outline: view.getComputedStyle(part).outlineStyle, picture };
  });
}

test("in Windows' high contrast the tabs in use, the focus and the pictures of a table's buttons are seen", async () => {
  const [anna, club] = await bringAnna({}, { forcedColors: 'active', colorScheme: 'dark' });
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_chat .cl_actions');
  expect(await readLook(anna, '.eo_chat .cl_actions')).toMatchObject({ outline: 'solid' });
  await anna.press('.eo_game .cl_actions');
  expect(await readLook(anna, '.eo_chat .cl_actions')).toMatchObject({ outline: 'none' });
  expect(await readLook(anna, '.vmcl_room_tabs > .cl_active')).toMatchObject({ outline: 'solid' });
  await anna.page.keyboard.press('Tab');
  expect(await readLook(anna, ':focus')).toMatchObject({ outline: 'dashed' });

  await sitDown(anna, club);
  expect(await readLook(anna, '.eo_game_exit')).toMatchObject({ picture: 'rgb(255, 255, 255)' });
});
