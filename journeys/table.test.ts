import { expect, test } from 'vitest';
import { CARD, playDurak } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import { PHONE, type Visitor } from './Visitor';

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
