import type { BrowserContextOptions } from 'playwright';
import { expect, test } from 'vitest';
import { chooseGame } from './chooseGame';
import { enlargeLetters } from './enlargeLetters';
import type { Edges } from './IVisitor';
import { bringAnna } from './sitDown';
import { OK, PHONE, type Visitor } from './Visitor';

/** Anna opens a table of this game, and robots take its other seats. */
async function sitDown(
  game: string,
  places: number,
  position: string,
  browser?: BrowserContextOptions,
): Promise<Visitor> {
  const [anna, club] = await bringAnna({ minute: 60_000 }, browser);
  await anna.open();
  await anna.signIn('anna');
  await chooseGame(anna, game);
  await anna.press('.eo_b_create');
  await anna.find('select.eo_conv_val').selectOption({ label: String(places) });
  await anna.find('select[aria-label="Время на ход"]').selectOption({ label: '1 минута' });
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('position', 'anna', position);
  await club.run('robot', 'anna', places - 1);
  return anna;
}

/** Pixels from the middle of the own combination's name down to the highest card. */
async function roomUnderCombination(anna: Visitor): Promise<number> {
  const name = await anna.find('.eo_text_combos_0').boundingBox();
  const hand = await anna.find('.eo_hand_0').boundingBox();
  return name && hand ? hand.y - (name.y + name.height / 2) : Number.NaN;
}

test('on a phone two cards are exchanged, and the rivals fold to a bet', async () => {
  const position = 'hands: 2s Ah 3d Ad 9c Ac As / /; dealer: 1; robots: / fold / fold';
  const anna = await sitDown('pokers_draw', 3, position, PHONE);
  await anna.press('.eo_call_button');
  await anna.sees('.eo_hand_0 [role=button]');
  for (const card of [0, 2])
    await anna.page
      .locator('.eo_hand_0 [role=button]')
      .nth(card)
      .tap({ position: { x: 10, y: 20 } });
  expect(await roomUnderCombination(anna)).toBeGreaterThan(0);
  await anna.press('.eo_replace_button');
  await anna.reads('.eo_text_combos_0', 'Каре');
  await anna.press('.eo_bet_button');
  await anna.press('.eo_bets_b_1');
  await anna.reads('.eo_place_0 .eo_coins_text', '515');
});

/** Pixels from the own coins down to the highest button. */
async function roomUnderCoins(anna: Visitor): Promise<number> {
  const [[coins], [button]] = [
    await anna.findEdges('.eo_place_0 .eo_coins_text'),
    await anna.findEdges('.eo_allin_button'),
  ];
  return (button?.top ?? Number.NaN) - (coins?.bottom ?? Number.NaN);
}

/** Pixels of the lowest line on the plates of these seats. */
function lowestLine(anna: Visitor, seats: string): Promise<number> {
  const lines = anna.page.locator(`.vmcl_poker_seat${seats} :is(.eo_name_view, .eo_coins_text)`);
  return lines.evaluateAll((all) => Math.min(...all.map((line) => line.getBoundingClientRect().height)));
}

test('on a phone ten players can be read, and turned on its side no button covers one of them', async () => {
  const position =
    'hands: As Ah / / / / / / / / /; dealer: 8; robots: / fold / fold / fold / fold / fold / fold / fold / fold / fold';
  const anna = await sitDown('pokers_texas', 10, position, PHONE);
  await anna.sees('.eo_allin_button');
  expect(await lowestLine(anna, ':not(.vmcl_at_0)')).toBeGreaterThan(11);
  await anna.page.setViewportSize({ width: 360, height: 640 });
  expect(await lowestLine(anna, '')).toBeGreaterThanOrEqual(10);
  await anna.page.setViewportSize({ width: 360, height: 560 });
  expect(await roomUnderCoins(anna)).toBeGreaterThan(0);
  const upper = await anna.findEdges('.eo_game_exit, .vmcl_game_tools_right');
  expect(upper.map(({ top, bottom }) => [top, bottom])).toEqual(Array(2).fill([upper[0].top, upper[0].bottom]));
  await anna.page.setViewportSize({ width: 667, height: 375 });
  expect(await lowestLine(anna, '')).toBeGreaterThanOrEqual(11);
  const lowest = await anna.find('.eo_place_9 .vmcl_seat_plate').boundingBox();
  const button = await anna.find('.eo_allin_button').boundingBox();
  expect((lowest?.y ?? 0) + (lowest?.height ?? 0)).toBeLessThan(button?.y ?? 0);
  await anna.press('.eo_fold_button');
});

test('on a phone on its side, with the address in view, neither buttons nor amounts cover the lower right player', async () => {
  const position = 'hands: As Ah / / / / /; dealer: 3; robots: / call / call / call / call / call';
  const anna = await sitDown('pokers_texas', 6, position, PHONE);
  await anna.sees('.eo_allin_button');
  await anna.page.setViewportSize({ width: 750, height: 342 });
  const findEdges = async (selector: string): Promise<Edges | undefined> => (await anna.findEdges(selector))[0];
  const word = await findEdges('.eo_place_5 .eo_action_view');
  expect(word?.bottom).toBeLessThan((await findEdges('.eo_allin_button'))?.top ?? 0);
  await anna.press('.eo_raise_button');
  await expectBelowCoins(anna, '.vmcl_bets');
  await anna.press('.eo_bets_b_0');
  await expectBelowCoins(anna, '.eo_select_win .eo_window_base');
});

/** On none of these pages it covers what the lower right player has. */
async function expectBelowCoins(anna: Visitor, part: string): Promise<void> {
  await anna.sees(part);
  for (const [width, height] of [
    [750, 342],
    [667, 375],
    [640, 360],
    [640, 304],
    [568, 320],
  ]) {
    await anna.page.setViewportSize({ width, height });
    const coins = await anna.page.locator('.eo_place_5 .eo_coins_text').boundingBox(); // locked beneath the part
    const [{ top }] = await anna.findEdges(part);
    expect((coins?.y ?? 0) + (coins?.height ?? 0), `${part} at ${width}x${height}`).toBeLessThan(top);
  }
}

test('a raise meets a short stack and wins the game; the history shows the hand', async () => {
  const hands = 'hands: As Ah / Ks Kh; board: 2c 7d 9h 3c 4d; stacks: 850 / 150';
  const anna = await sitDown('pokers_texas_tur', 2, `${hands}; dealer: 1; robots: / call; number: 9`);
  await anna.press(OK);
  await anna.reads('.eo_v_blaind', '10/20');
  await anna.press('.eo_raise_button');
  await anna.press('.eo_bets_b_20');
  await anna.reads('.eo_result_table', /Anna100\.00 %1000/);
  await anna.press(OK);
  await anna.press('.eo_history_button');
  expect(await anna.page.locator('.eo_cont_table .vmcl_chips .eo_text').allTextContents()).toEqual(['', '300']);
});

test('on a small phone whose letters are larger by a third the buttons stay below the own coins', async () => {
  const size = { width: 320, height: 568 };
  const position = 'hands: As Ah / / / / /; dealer: 3; robots: / call / call / call / call / call';
  const anna = await sitDown('pokers_texas', 6, position, { ...PHONE, viewport: size, screen: size });
  await anna.sees('.eo_allin_button');
  await enlargeLetters(anna.page.locator('.vmcl_acts .btn'));
  expect(await roomUnderCoins(anna)).toBeGreaterThan(-4); // digits end so much above their line's end
});
