import { test } from 'vitest';
import type { TestClub } from '../club/testClient';
import { beginRound } from './beginRound';
import { chooseGame } from './chooseGame';
import { RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { OK, PHONE, Visitor } from './Visitor';

const point = (name: string): string => `.eo_table_view [aria-label="${name}"]`;
const checker = (number: number): string => point(`Шашка на пункте ${number}`);
/** The name of a point tells, too, whether a checker is hit there. */
const target = (number: number): string =>
  `:is(${point(`Пойти на пункт ${number}`)}, .eo_table_view [aria-label^="Пойти на пункт ${number} ("])`;
const TRAY = point('Снять с доски');

async function choose(visitor: Visitor, name: string, game: string): Promise<void> {
  await visitor.open();
  await visitor.signIn(name, true);
  await chooseGame(visitor, game);
}

/** Anna opens a table with these choices, and its first round will begin from the position. */
async function openTable(anna: Visitor, club: TestClub, choices: string[], position: string): Promise<void> {
  await anna.press('.eo_b_create');
  for (const label of choices) await anna.find(`select:has(option:text-is("${label}"))`).selectOption({ label });
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('position', 'anna', position);
}

async function pressAll(visitor: Visitor, ...parts: string[]): Promise<void> {
  for (const part of parts) await visitor.press(part);
}

/** The page itself presses the button as soon as it comes: on a busy machine the dice would roll first. */
async function double(visitor: Visitor): Promise<void> {
  await visitor.page.waitForFunction(
    `[...document.querySelectorAll('.eo_button_dawe:enabled')].map((b) => b.click()).length`,
  );
  await visitor.press(OK);
}

/** Presses what is lit, a target before a checker, until the part shows. */
async function playUntil(visitor: Visitor, part: string): Promise<void> {
  const lit = [TRAY, '[aria-label^="Пойти"]', '[aria-label^="Шашка"]'];
  while (!(await visitor.isSeen(part))) {
    await visitor.sees(`:is(${[...lit, part]})`);
    for (const one of lit) if (await visitor.tap(one)) break;
  }
}

test('long backgammon on a phone: a reload takes a step back, and the last checker wins', async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 }, PHONE);
  await choose(anna, 'anna', 'nardid');
  await openTable(anna, club, ['1 минута'], 'white: 8:1,2:2; black: 12:15; turn: 1; dice: 63');
  await club.run('robot', 'anna');
  await anna.press(OK);
  await beginRound(anna);
  await pressAll(anna, checker(8), target(5));
  await anna.sees(checker(5));

  await anna.page.reload();
  await anna.sees('.eo_cubik_1[href$="6"]');
  await pressAll(anna, checker(8), target(2));
  await playUntil(anna, RESULT);
  await anna.reads(`${RESULT} tr:has-text("anna")`, 'Победа');
});

test('a match of short backgammon between two browsers: a hit, the bar, a double taken and one declined', async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 });
  const boris = await Visitor.come(club);
  await Promise.all([choose(anna, 'anna', 'nardik'), choose(boris, 'boris', 'nardik')]);
  const position = 'white: 3:2; black: 2:1,24:13; turn: 1; dice: 12 21';
  await openTable(anna, club, ['матч до 3 очков', 'с удвоением', '1 минута'], position);
  await boris.press('.vmcl_row .eo_play');
  for (const visitor of [anna, boris]) await visitor.press(OK);
  for (const visitor of [anna, boris]) await beginRound(visitor);

  await pressAll(anna, checker(3), target(2), '.eo_button_cancel');
  await Promise.all([double(boris), pressAll(anna, checker(3), target(2), checker(2), TRAY)]);
  await anna.press('.eo_button_dawe_yes');
  await Promise.all([double(anna), pressAll(boris, point('Шашка на баре'), target(2), checker(2), target(3))]);
  await anna.sees('.eo_stack_25 use');
  await boris.reads('.eo_dawe_num', '4');
  await boris.press('.eo_button_dawe_no');
  await boris.reads('.eo_score_1', '2');

  await club.run('position', 'anna', 'white: 1:1; black: 24:15; turn: 1');
  for (const visitor of [anna, boris]) await visitor.press('.eo_game_continue');
  await pressAll(anna, checker(1), TRAY);
  await boris.reads(`${RESULT} tr:has-text("boris")`, 'Поражение');
  await anna.reads('.eo_score_0', '4');
});
