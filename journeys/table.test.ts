import { expect, test } from 'vitest';
import { CARD, playDurak } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import { PHONE, Visitor } from './Visitor';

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

test('a watcher is back at the table after a reload, and a low desktop window shows all of it', async () => {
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
  await ben.page.setViewportSize({ width: 844, height: 390 });
  const seat = await ben.find('.vmcl_at_0').evaluate((part) => part.getBoundingClientRect().toJSON());
  expect([seat.left >= 0, seat.bottom <= 390]).toEqual([true, true]);
  await ben.page.setViewportSize({ width: 1280, height: 800 }); // the page itself keeps its least height, and scrolls
});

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
