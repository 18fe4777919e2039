import { expect, test } from 'vitest';
import { beginRound } from './beginRound';
import type { Edges } from './IVisitor';
import { CARD, playDurak } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import { OK, PHONE, Visitor } from './Visitor';

test('a reload in the middle of a game brings back the same hand and clocks', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await sitDown(anna, club);
  await playDurak(club, anna, 1);
  await anna.sees(CARD);
  const hand = await readHand(anna);
  const time = await readClock(anna);

  await anna.page.reload();
  await anna.sees(CARD);
  expect(await readHand(anna)).toEqual(hand);
  const passed = time - (await readClock(anna));
  expect(passed).toBeGreaterThanOrEqual(0);
  expect(passed).toBeLessThan(20);
});

test('a watcher is back at the table after a reload', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna');
  await sitDown(anna, club);
  const ben = await Visitor.come(club);
  await ben.open();
  await ben.signIn('ben', true);
  await ben.press('.eo_view');
  await ben.sees('.eo_game_exit');

  await ben.page.reload();
  await ben.reads('.vmcl_at_0', 'Anna');
});

test('in windows of every form the players, the cards and the buttons of a table for four are whole', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_b_create');
  await anna.find('select.eo_conv_val').selectOption({ label: '4' });
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('robot', 'anna', '3');
  await anna.press(OK);
  await beginRound(anna);
  await anna.sees(CARD);
  for (const size of ['640x480', '800x600', '820x1180', '1080x1920', '844x390']) {
    const [width = 0, height = 0] = size.split('x').map(Number);
    await anna.page.setViewportSize({ width, height });
    await expect.poll(() => findCut(anna), { message: size }).toEqual([]);
  }
});

/** The boxes of what reaches beyond the table's room. */
async function findCut(visitor: Visitor): Promise<Edges[]> {
  const findBoxes = (selector: string): Promise<Edges[]> =>
    visitor.page.locator(selector).evaluateAll((parts) => parts.map((part) => part.getBoundingClientRect().toJSON()));
  const [room] = await findBoxes('.vm_cl_layer_game_window');
  const seats = await findBoxes('.vmcl_table .eo_container_game_avatar_svg');
  const others = await findBoxes('.eo_hand_0, .vmcl_sys button');
  if (!room || seats.length !== 4) throw new Error('There is no table for four');
  return [...seats, ...others]
    .filter(({ left, right }) => left < right)
    .filter(
      ({ left, right, top, bottom }) =>
        left < room.left - 1 || right > room.right + 1 || top < room.top - 1 || bottom > room.bottom + 1,
    );
}

test('on an upright phone a newcomer signs in and plays a card', async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 }, PHONE);
  await anna.open();
  await anna.signIn('anna');
  await sitDown(anna, club);
  await playDurak(club, anna, 1);
});

async function readHand({ page }: Visitor): Promise<(string | null)[]> {
  const cards = page.locator('.eo_hand_0 [href^="#vm_lib_card_"]:not([href$=black])');
  return cards.evaluateAll((all) => all.map((card) => card.getAttribute('href')));
}

/** The seconds that the player has left for the whole game. */
async function readClock(visitor: Visitor): Promise<number> {
  const text = await visitor.find('.vmcl_at_0 .eo_gtm_game .eo_text_time').textContent();
  const [minutes = 0, seconds = 0] = (text ?? '').split(':').map(Number);
  return minutes * 60 + seconds;
}
