import { expect, test } from 'vitest';
import { agree, enterRoom, keyOf, move, openTable } from './playBoard';
import { RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { PHONE, Visitor } from './Visitor';

test('Anna has her castling refused, reloads, and mates a robot with a new rook: the keys end what the mouse began', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open();
  await anna.signIn('anna', true);
  await openTable(anna, club, 'shahmati', 'fen: 7k/P5pp/8/8/8/8/8/4K2R w K - 0 1; turn: 1');
  await club.run('robot', 'anna');
  await agree(anna);

  const [{ path }] = await club.run<{ path: string }[]>('tables');
  await club.run('refuse', `${path}tn_make`, 101120);
  await move(anna, 'e1 g1');
  await anna.sees(keyOf('h1'));
  await club.run('heal');

  await anna.page.reload();
  await move(anna, 'a7');
  await anna.page.keyboard.press('ArrowUp');
  await anna.sees(`${keyOf('a8')}:focus-visible`);
  await anna.page.keyboard.press('Enter');
  await anna.press('[aria-label=Ладья]');
  await anna.reads(RESULT, /Победа/);
  expect(await anna.page.locator('.eo_table_view [href$=shahmati_check]').count()).toBe(1);
});

test('on a phone a king takes three in one move, and the loser sees it in a browser of his own', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, PHONE);
  const boris = await Visitor.come(club);
  await Promise.all([anna.open(), boris.open()]);
  await Promise.all([anna.signIn('anna'), boris.signIn('boris')]);
  await openTable(anna, club, 'shashki', 'white: Ka1; black: c3 g5 g3; turn: 1');
  await enterRoom(boris, 'shashki');
  await boris.press('.eo_play');
  await Promise.all([agree(anna), agree(boris)]);

  await move(anna, 'a1 f6 h4 e1');
  await boris.sees('.eo_table_view [href$=turn_metka]');
  await anna.reads(RESULT, /Победа/);
  await boris.reads(RESULT, /Поражение/);
});

test('at corners on a small phone the last move for leaving the house is counted below the board, and who stays loses', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 }, PHONE);
  await anna.open();
  await anna.signIn('anna');
  await openTable(anna, club, 'ugolki', 'white: c2 d2 e3; black: g8 h8 h7; made: 39; turn: 1');
  await club.run('robot', 'anna');
  await agree(anna);
  await anna.reads('.eo_house_v', /^1$/);
  await anna.page.setViewportSize({ width: 360, height: 560 });
  const [[rim], [count]] = await Promise.all(['.vmcl_board_rim', '.vmcl_count'].map((part) => anna.findEdges(part)));
  expect(count?.top).toBeGreaterThanOrEqual(rim?.bottom ?? Number.NaN);
  await move(anna, 'c2 e4');
  await anna.reads(RESULT, /Победа.*Дом не покинут/s);
  expect(await anna.page.locator('.eo_table_view [href*=fishka]').count()).toBe(0);
});
