import { expect, test } from 'vitest';
import { countPlayed, playDurak, RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { OK } from './Visitor';

test('a newcomer finds a table, plays to the end by pressing what is lit, and begins another game', async () => {
  const [anna, club] = await bringAnna({ minute: 20_000, hasRobots: true });
  await anna.open();
  await anna.signIn('anna');
  await anna.press('.eo_b_auto');
  await anna.press(OK);
  await playDurak(club, anna);
  const cards = await countPlayed(club);
  expect(cards).toBeGreaterThan(3);
  await anna.reads(RESULT, /Победа|Поражение|Ничья/);

  await anna.press(OK);
  await anna.press(OK);
  await playDurak(club, anna, cards + 1);
});
