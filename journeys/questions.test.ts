import { expect, test } from 'vitest';
import { beginRound } from './beginRound';
import { chooseGame } from './chooseGame';
import type { Edges } from './IVisitor';
import { meet } from './meet';
import { RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { CANCEL, OK, PHONE, Visitor } from './Visitor';

const UPRIGHT = { width: 360, height: 640 };
const ACROSS = { width: 667, height: 375 };
const ASIDE = '.vmcl_aside > .eo_obj_window';
const CELLS = '.vmcl_board_keys';

test('on a phone a rival’s questions leave the board free, and "Play" is not where the result has its OK', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, { ...PHONE, viewport: UPRIGHT, screen: UPRIGHT });
  const boris = await Visitor.come(club);
  for (const [visitor, name] of [[anna, 'anna'] as const, [boris, 'boris'] as const]) {
    await visitor.open();
    await visitor.signIn(name);
    await chooseGame(visitor, 'shashki');
  }
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('position', 'anna', 'turn: 2');
  await boris.press('.vmcl_row .eo_play');
  for (const visitor of [anna, boris]) await visitor.press(OK);
  for (const visitor of [anna, boris]) await beginRound(visitor);

  await boris.press('.eo_game_draw');
  await boris.press(OK);
  await anna.sees(ASIDE);
  for (const size of [UPRIGHT, ACROSS]) {
    await anna.page.setViewportSize(size);
    const question = await edgesOf(anna, ASIDE);
    for (const part of [CELLS, '.vmcl_at_0']) expect(meet(question, await edgesOf(anna, part)), part).toBe(false);
  }
  await anna.press(CANCEL);

  // a low window is no phone: there a question keeps its heading
  await boris.page.setViewportSize({ width: 640, height: 480 });
  await boris.press('.eo_game_surrender');
  await boris.sees(`${ASIDE} .vmcl_win_head`);
  await boris.press(OK);
  await anna.press(OK);
  await boris.sees(RESULT);
  await boris.press(OK);
  await boris.press('.eo_game_restart');
  await anna.sees(ASIDE);
  for (const size of [UPRIGHT, ACROSS]) {
    await anna.page.setViewportSize(size);
    const yes = await edgesOf(anna, `${ASIDE} ${OK}`);
    expect(meet(yes, await edgesOf(anna, `.eo_obj_window:has(${RESULT}) ${OK}`))).toBe(false);
  }
});

/** Also of parts that are locked. */
function edgesOf({ page }: Visitor, selector: string): Promise<Edges> {
  return page
    .locator(selector)
    .first()
    .evaluate((part) => part.getBoundingClientRect().toJSON());
}
