import { test } from 'vitest';
import { card } from './card';
import { chooseGame } from './chooseGame';
import { bringAnna, sitDown } from './sitDown';
import type { Visitor } from './Visitor';

/** The robots get nothing to bid on. */
const CARDS = 'hands: ♥A ♠A ♦A ♥K ♥Q ♠K ♣K / / ; talon: ♦K ♦9 ♣9; dealer: 3';

test('Anna finds her talon again after a reload and writes off, then declares a marriage in a golden deal', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, 'thousand');
  await sitDown(anna, club, `${CARDS}; scores: 300 / 820 / 0`, 2);
  await anna.sees('.eo_text_hint');

  await anna.page.reload();
  await pressCards(anna, '9♦', '9♣');
  await anna.press('.eo_button3:has-text("Расписать")');
  await anna.reads('.eo_score_0', '200');
  await anna.sees('.eo_bochka_1');

  await club.run('position', 'anna', `${CARDS}; golden: 1`);
  await anna.press('.eo_game_continue');
  await pressCards(anna, '9♦', '9♣', 'A♥', 'K♥');
  await anna.reads('.eo_txt_golden', 'Золотой кон');
  await anna.sees('.eo_trump_4');
});

/** Each at its corner, which no other card covers. */
async function pressCards(visitor: Visitor, ...names: string[]): Promise<void> {
  for (const name of names) await visitor.find(card(name)).click({ position: { x: 8, y: 30 } });
}
