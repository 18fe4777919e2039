import { expect, test } from 'vitest';
import { chooseGame } from './chooseGame';
import { CARD, RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { OK, type Visitor } from './Visitor';

const POSITION = 'hands: ♥A ♥10 ♥K ♥Q ♥J ♠A ♠10 / / ; talon: ♥9 ♦9 ♣9; dealer: 3; scores: 880 / 120 / 300';

test('Anna takes the talon on the barrel, comes back after a reload, and wins with a marriage', async () => {
  const [anna, club] = await bringAnna({ minute: 15_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, 'thousand');
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('position', 'anna', POSITION);
  await club.run('robot', 'anna', 2);
  await anna.press(OK);
  await anna.sees('.eo_text_hint');

  await anna.page.reload();
  for (const card of ['9♦', '9♣']) await pressCard(anna, card);
  await anna.press('.eo_button2');
  await pressCard(anna, 'A♥');
  while (!(await anna.isSeen(RESULT))) {
    await anna.sees(`:is(${CARD}, ${RESULT})`);
    await anna.tap(CARD);
  }
  await anna.reads(RESULT, /Победа/);
  expect(await anna.page.locator('.eo_score_0').textContent()).toBe('1000');
});

/** At its corner, which no other card covers. */
function pressCard(visitor: Visitor, name: string): Promise<void> {
  return visitor.find(`${CARD}[aria-label="${name}"]`).click({ position: { x: 8, y: 30 } });
}
