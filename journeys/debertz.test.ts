import { expect, test } from 'vitest';
import { CARD, RESULT } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import type { Visitor } from './Visitor';

const POSITION = 'hands: ♣J ♣9 ♣A ♣10 ♣Q ♣7 ♠A ♠K ♠Q / ; open: ♣K; fresh: ♥A; scores: 400 / 120; turn: 1';

test('Anna names trumps, comes back after a reload, exchanges the seven and wins with runs and bella', async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await anna.press('.eo_cvpanel_el_open');
  await anna.press('.eo_cvpanel_el:has-text("Деберц")');
  await sitDown(anna, club, POSITION);
  await anna.press('[role=button][aria-label="трефы♣"]');
  await anna.sees('.eo_card_fres use');
  const table = await readTable(anna);

  await anna.page.reload();
  await anna.sees('.eo_game_replace7');
  expect(await readTable(anna)).toEqual(table);
  await anna.press('.eo_game_replace7');
  await anna.reads('.eo_combs_0', /полтинник.*терц.*белла/);
  while (!(await anna.isSeen(RESULT))) {
    await anna.sees(`:is(${CARD}, ${RESULT})`);
    await anna.tap(CARD);
  }
  await anna.reads(RESULT, /Победа/);
  expect(Number(await anna.find('.eo_score_0').textContent())).toBeGreaterThan(501);
});

/** The faces in both hands, under the deck and beside it. */
function readTable({ page }: Visitor): Promise<(string | null)[]> {
  const faces = page.locator(':is(.eo_hand_0, .eo_hand_1, .eo_deck, .eo_card_fres) use:not([href$=black])');
  return faces.filter({ visible: true }).evaluateAll((all) => all.map((face) => face.getAttribute('href')).sort());
}
