import { expect, test } from 'vitest';
import type { TestClub } from '../club/testClient';
import { card } from './card';
import { chooseGame } from './chooseGame';
import { RESULT } from './playDurak';
import { bringAnna, sitDown } from './sitDown';
import { PHONE, type Visitor } from './Visitor';

const turnTo = (width: number, height: number) => ({
  ...PHONE,
  viewport: { width, height },
  screen: { width, height },
});
const ACROSS = turnTo(844, 390);
/** Longer than a table's drawing. */
const LONG = turnTo(412, 915);

test('Anna wins a game of 101: a seven, a reshuffle, a reload, and out with the queen of spades', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await begin(
    anna,
    club,
    'stoodno',
    'hands: 7h Ah Qs / 10c 10d; pile: 9h; deck: 8c 8d; left: 2; turn: 1; scores: 0 / 99',
  );
  await anna.press(card('7♥'));
  await anna.seesNo('.eo_card_table [href$="_47"]');
  await expectSameAfterReload(anna, card('A♥'));
  for (const part of [card('A♥'), card('Q♠'), '.eo_bk1']) await anna.press(part);
  await anna.reads(RESULT, /Победа/);
  expect(await anna.page.locator('.vmcl_pts tspan:last-child').allTextContents()).toEqual(['135', '-40']);
});

test('on her phone Anna takes two tricks of Bura, with a reload between them, and wins with Moscow', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, LONG);
  const position = 'hands: 10s 10h As Ah / 6s 7s 6h 7h; deck: Ac 6c Ad; trump: 6d; left: 4; turn: 1; scores: 0 / 6';
  await begin(anna, club, 'bkozel', position);
  await anna.press(card('10♠'));
  await anna.press('.eo_player_turn');
  await anna.reads('.eo_rscore_0', '10');
  await expectSameAfterReload(anna, card('10♥'));
  const [button, score] = [await boxOf(anna, '.eo_player_turn'), await boxOf(anna, '.vmcl_at_info_0 .vmcl_pts')];
  expect(button.y + button.height).toBeLessThan(score.y);
  await anna.press(card('10♥'));
  await anna.press('.eo_player_turn');
  await anna.reads('.eo_player_comb', 'Москва');
  await anna.press('.eo_player_comb');
  await anna.reads(RESULT, /Победа/);
});

test('on a phone held across, the enlarged hand of Bura leaves the own points in view', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, ACROSS);
  await begin(anna, club, 'bkozel', 'hands: 10s 10h As Ah / 6s 7s 6h 7h; trump: 6d; turn: 1');
  await anna.press(card('10♠'));
  await anna.press('.eo_player_turn');
  await anna.reads('.eo_rscore_0', '10');
  await anna.sees(`.eo_hand_0[transform^="matrix"] ${card('10♥')}`);
  const tricks = await boxOf(anna, '.eo_vsatka_list_0');
  expect(tricks.x + tricks.width).toBeLessThan((await boxOf(anna, '.eo_hand_0')).x);
});

test('on a phone held across, a long enlarged hand of 101 covers neither the own clock nor the button', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, ACROSS);
  await begin(anna, club, 'stoodno', 'hands: 6c 7c 8c 9c 10c Jc Ac 6d / 6h 9d; pile: Kh; deck: Qs; turn: 1');
  await anna.sees('.eo_pass');
  await anna.sees(`.eo_hand_0[transform^="matrix"] ${card('Q♠')}`);
  const firstCard = await boxOf(anna, card('Q♠'));
  const clock = await boxOf(anna, '.vmcl_at_0 .eo_text_time');
  const button = await boxOf(anna, '.eo_pass');
  expect(clock.x + clock.width).toBeLessThan(firstCard.x);
  expect(button.y + button.height).toBeLessThan(firstCard.y);
});

async function boxOf({ page }: Visitor, selector: string) {
  const box = await page.locator(selector).filter({ visible: true }).last().boundingBox();
  if (!box) throw new Error(`${selector} is not on the screen`);
  return box;
}

async function begin(anna: Visitor, club: TestClub, game: string, position: string): Promise<void> {
  await anna.open();
  await anna.signIn('anna', true);
  await chooseGame(anna, game);
  await sitDown(anna, club, position);
}

/** `ready` is there once the own turn has begun. */
async function expectSameAfterReload(visitor: Visitor, ready: string): Promise<void> {
  const read = async () => {
    await visitor.sees(ready);
    const parts = visitor.page.locator('.vmcl_table_svg :is([href^="#vm_lib_card_"], .vmcl_info text)');
    return parts
      .filter({ visible: true })
      .evaluateAll((all) => all.map((one) => one.getAttribute('href') ?? one.textContent));
  };
  const before = await read();
  await visitor.page.reload();
  expect(await read()).toEqual(before);
}
