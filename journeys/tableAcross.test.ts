import { expect, test } from 'vitest';
import { beginRound } from './beginRound';
import { openKeyboard } from './openKeyboard';
import { CARD, RESULT } from './playDurak';
import { joinTournament } from './playTournament';
import { bringAnna, sitDown } from './sitDown';
import { OK, PHONE, type Visitor } from './Visitor';

const SIZE = { width: 667, height: 375 };
const SAID = '.eo_tools_layer_top .eo_chat_text';
/** Anna has to answer the last seat's lead, with a hand that fills its row. */
const POSITION = 'hands: 6s 7s 8s 9s 10h Jh Qh Kh Ah / 7c 8c / 9c 10c / 6d Kd; deck: Ad 6h; turn: 4';

test('on a phone lying across nothing at a table for four covers what the player needs', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: SIZE, screen: SIZE });
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_b_create');
  await anna.find('select.eo_conv_val').selectOption({ label: '4' });
  await anna.press(OK);
  await anna.sees('.eo_game_exit');

  await anna.press('.vmcl_game_tools_right .eo_open');
  await club.run('position', 'anna', POSITION);
  await club.run('robot', 'anna', '3');
  await anna.press(OK);
  await anna.press('.eo_tools_layer_top .eo_close');
  await beginRound(anna);

  await anna.sees(CARD);
  await anna.tap(CARD);
  await anna.sees('.eo_hand_0[transform^=matrix]');
  const [hand, take] = [await edgesOf(anna, '.eo_hand_0'), await edgesOf(anna, '.eo_take')];
  expect(hand.right).toBeLessThan(take.left);
  expect((await edgesOf(anna, '.eo_place_0 .eo_ttm_turn')).bottom).toBeLessThan(
    (await edgesOf(anna, '.eo_hand_0 > g')).top,
  );

  await club.run('tournament', 'durak_podkidnoy', 4, 600);
  const news = anna.page.locator('.vmcl_bar_notice .vmcl_tooltip').first();
  await news.waitFor({ state: 'attached' });
  expect(await news.isVisible(), 'news of a tournament over the table').toBe(false);

  await anna.press('.eo_game_surrender');
  await anna.press(OK);
  const [rows, room] = [await edgesOf(anna, RESULT), await edgesOf(anna, `.vmcl_win_body:has(${RESULT})`)];
  expect(rows.bottom).toBeLessThanOrEqual(room.bottom);
  expect(rows.right).toBeLessThanOrEqual(room.right + 1);
});

test('on a tablet the cards that a tap enlarges leave the own seat and its clock in view', async () => {
  const tablet = { width: 1180, height: 820 };
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: tablet, screen: tablet });
  await anna.open();
  await anna.signIn('anna');
  await sitDown(anna, club, 'hands: 6s 7s 8s 9s 10h Jh / 7c 8c; trump: 6h; turn: 1');
  await anna.sees(CARD);
  await anna.tap(CARD);
  await anna.sees('.eo_hand_0[transform^=matrix]');
  const [hand, seat] = [await edgesOf(anna, '.eo_hand_0'), await edgesOf(anna, '.eo_place_0 .eo_ttm_turn')];
  expect(hand.left).toBeGreaterThan(seat.right);
});

test('on a phone lying across the line that is written at a table, and what was said, stand above the keyboard', async () => {
  const [anna] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: SIZE, screen: SIZE });
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.press('.vmcl_game_tools_right .eo_open');
  await anna.press('.eo_tools_layer_top .eo_input_text');
  await openKeyboard(anna, 190);
  await anna.say('hello');
  await anna.reads(SAID, 'hello');
  const [line, said] = [await edgesOf(anna, '.eo_tools_layer_top .eo_input_text'), await edgesOf(anna, SAID)];
  expect(said.bottom).toBeLessThanOrEqual(line.top);
  expect(line.bottom).toBeLessThan(190);
});

test('at the table of a room she is still called to her game in a tournament', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: SIZE, screen: SIZE });
  const id = await club.run<number>('tournament', 'durak_podkidnoy', 4, 600);
  await anna.open();
  await anna.signIn('anna');
  await joinTournament(anna);
  await anna.sees('.eo_tur_exit');
  await anna.press('.eo_game button');
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('hurry', id);
  await anna.sees('.vmcl_call');
});

function edgesOf(visitor: Visitor, selector: string): Promise<Record<'left' | 'right' | 'top' | 'bottom', number>> {
  return visitor.find(selector).evaluate((part) => part.getBoundingClientRect().toJSON());
}
