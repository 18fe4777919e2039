import { expect, test } from 'vitest';
import { card } from './card';
import { chooseGame } from './chooseGame';
import { bringAnna, sitDown } from './sitDown';
import { PHONE, type Visitor } from './Visitor';

const POSITION = 'hands: ♣7 ♣Q ♣A ♣10 ♠A ♠K ♠Q ♠J ♥A / ♣J ♣9 ♦A ♦7 ♦9 ♥7 ♥9 ♠7 ♠9; open: ♣K; turn: 1';
const ACE = card('A♠');

test('on a phone Anna passes, comes back after a reload, exchanges the seven and counts her runs', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, PHONE);
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, 'debertz');
  await sitDown(anna, club, POSITION);
  await anna.press('[role=button][aria-label="Пас"]');
  await anna.sees('.eo_card_fres use');
  const table = await readTable(anna);

  await anna.page.reload();
  await anna.sees('.eo_game_replace7');
  expect(await readTable(anna)).toEqual(table);
  await anna.press('.eo_game_replace7');
  await anna.reads('.eo_combs_0', /полтинник.*терц.*белла/);
  await anna.sees(ACE);
  while (await anna.isSeen(ACE)) await anna.tap(ACE);
  await anna.reads('.eo_rscore_0', '81');
});

/** The faces in both hands, under the deck and beside it. */
function readTable({ page }: Visitor): Promise<(string | null)[]> {
  const faces = page.locator(':is(.eo_hand_0, .eo_hand_1, .eo_deck, .eo_card_fres) use:not([href$=black])');
  return faces.filter({ visible: true }).evaluateAll((all) => all.map((face) => face.getAttribute('href')).sort());
}
