/*
 * Sits down and leaves ten times in one page, and measures what each round leaves behind.
 */
import { expect, test } from 'vitest';
import { Leftovers } from './Leftovers';
import { bringAnna, sitDown } from './sitDown';
import { OK } from './Visitor';

test('ten games leave listeners, timers and elements as they were', async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 });
  // Watching begins before the page opens, so that nothing set up at the start is missed.
  const leftovers = await Leftovers.watch(anna);
  await anna.open('');
  await anna.signIn('anna');
  for (let round = 0; round < 10; round++) {
    await sitDown(anna, club);
    await anna.sees('.eo_hand_0 use');
    await anna.press('.eo_game_exit');
    await anna.press(OK);
    await anna.sees('.eo_b_auto');
    await leftovers.endRound();
  }
  // Listeners and timers may not grow at all; objects and elements have some slack.
  const { elements, listeners, timers, objects } = leftovers.growth;
  expect({ listeners, timers }).toEqual({ listeners: 0, timers: 0 });
  expect(objects).toBeLessThan(20);
  expect(elements).toBeLessThan(100);
});
