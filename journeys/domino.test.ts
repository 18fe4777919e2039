import { expect, test } from 'vitest';
import { chooseGame } from './chooseGame';
import { pressTiles, tile } from './playDomino';
import { RESULT } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import type { Visitor } from './Visitor';

const POSITION = 'line: 34; hands: 33 66 / 45 00 02; bazaar: 12 36 15 03; scores: 0 / 99; turn: 1';

test('Anna makes a cross, draws, comes back after a reload, locks a double and goes out', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, 'domino_osel');
  await sitDown(anna, club, POSITION);
  await pressTiles(anna, '3:3', '3:3, первый конец');
  await anna.sees(tile('3:6'));
  const table = await readTable(anna);
  expect(table.map((tiles) => tiles.length)).toEqual([3, 3, 2, 20]);

  await anna.page.reload();
  await anna.sees(tile('3:6'));
  expect(await readTable(anna)).toEqual(table);
  await pressTiles(anna, '3:6', '3:6, третий конец', '6:6 🔒', '6:6, третий конец');
  await anna.sees('.eo_die_board [href="#vm_lib_domino_lock"]');
  await pressTiles(anna, '1:2', '1:2');
  await anna.reads(RESULT, /Победа/);
});

/** The faces on the board, in both hands and in the bazaar. */
function readTable({ page }: Visitor): Promise<(string | null)[][]> {
  const read = (part: string) =>
    page
      .locator(`.${part} [href^="#vm_lib_domino_die_"]`)
      .evaluateAll((faces) => faces.map((face) => face.getAttribute('href')).sort());
  return Promise.all(['eo_die_board', 'eo_hand_0', 'eo_hand_1', 'eo_basar'].map(read));
}
