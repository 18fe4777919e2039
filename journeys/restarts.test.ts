import { expect, test } from 'vitest';
import { Leftovers } from './Leftovers';
import { bringAnna } from './sitDown';
import { OK } from './Visitor';

test('twenty lost connections leave listeners, timers and elements as they were', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  const leftovers = await Leftovers.watch(anna);
  await anna.open('');
  await anna.signIn('anna');
  for (let round = 0; round < 20; round++) {
    await anna.reads('.eo_coins', /1\s000/);
    await leftovers.endRound();
    await club.run('cut', 'anna');
    await anna.press(OK);
  }
  // something may come once and stay; what a restart leaves behind would have come seven times
  const { objects, ...counts } = leftovers.growth;
  for (const [name, more] of Object.entries(counts)) expect(more, name).toBeLessThan(7);
  expect(objects).toBeLessThan(20);
});
