/*
 * Short checks of play and chat that run in whichever browser the test project names, using only
 * what both kinds of visitor can do. comeIn opens a club and returns it with Anna signed in. The
 * tests then act on the page, most of them from a dealt position, and compare what the page shows
 * or how many cards the club has counted as played.
 */
import { expect, inject, onTestFinished, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { chooseGame } from './chooseGame';
import type { IVisitor } from './IVisitor';
import { keyOf } from './playBoard';
import { CARD, countPlayed } from './playDurak';
import { sitDown } from './sitDown';
import { OK, PHONE, Visitor } from './Visitor';
import { WebKitVisitor } from './WebKitVisitor';

const LINE = '.vmcl_lobby_tab_game .eo_input_text';
/**
 * Without a viewport the width is 0, and the check of the hand fails instead of passing unnoticed.
 */
const WIDTH = PHONE.viewport?.width ?? 0;

/** Anna in the browser of this test project, signed in. */
async function comeIn(device = {}): Promise<[IVisitor, TestClub]> {
  const club = await openTestClub({ hasClient: true, minute: 60_000 });
  // Registered before the browser starts, so the club is closed even if the visitor fails to come.
  onTestFinished(() => club.close());
  const anna = await (inject('engine') === 'webkit' ? WebKitVisitor : Visitor).come(club, device);
  await anna.open();
  await anna.signIn('anna');
  return [anna, club];
}

test('on an upright phone the whole hand stays in the window when a card is raised, and the card is played', async () => {
  const [anna, club] = await comeIn(PHONE);
  await sitDown(anna, club, 'hands: 6s 7s 8s 9s 10h Jh / 7c 8c 9c 10c Jc Qc; trump: 6d; turn: 1');
  await anna.sees(CARD);
  await anna.press(CARD);
  const cards = await anna.findEdges(CARD);
  // An empty list would pass the next check, so the number of cards is settled first.
  expect(cards).toHaveLength(6);
  expect(cards.filter(({ left, right }) => left < 0 || right > WIDTH)).toEqual([]);
  // The first press only raised the card; this second one plays it.
  await anna.press(CARD);
  await expect.poll(() => countPlayed(club)).toBe(1);
});

test('thousand shows the three scores', async () => {
  const [anna, club] = await comeIn();
  await chooseGame(anna, 'thousand');
  // Three different scores, so that seats mixed up on the page cannot pass.
  await sitDown(anna, club, 'hands: ♥A ♠A ♦A ♥K ♥Q ♠K ♣K / / ; talon: ♦K ♦9 ♣9; dealer: 3; scores: 300 / 820 / 40', 2);
  await anna.reads('.eo_score_0', '300');
  await anna.reads('.eo_score_1', '820');
  await anna.reads('.eo_score_2', '40');
});

test('a pawn of chess goes two squares', async () => {
  const [anna, club] = await comeIn();
  await chooseGame(anna, 'shahmati');
  await sitDown(anna, club, 'fen: 7k/6pp/8/8/8/8/4P3/4K3 w - - 0 1; turn: 1');
  await anna.press(keyOf('e2'));
  await anna.press(keyOf('e4'));
  await anna.sees('.eo_table_view [href$=turn_metka]');
});

test('a line is said in the chat', async () => {
  const [anna] = await comeIn();
  await anna.press('.eo_chat .cl_actions');
  await anna.say('Good evening!');
  await anna.reads('.eo_chat_text', 'Good evening!');
});

test('who writes at a table when the connection is lost goes on in the line, and plays no card', async () => {
  const [anna, club] = await comeIn();
  await sitDown(anna, club, 'hands: 6s 7s 8s 9s 10h Jh / 7c 8c 9c 10c Jc Qc; trump: 6d; turn: 1');
  await anna.sees(CARD);
  await anna.press(LINE);
  await anna.type('so far ');
  await club.run('cut', 'anna');
  await anna.sees(`#VM_layer_modal ${OK}`);
  // Typed while the window stands over the table. The spaces matter: a space presses a focused
  // button, so a focus gone astray could play a card or answer the window.
  await anna.type('so good ');
  await expect.poll(() => anna.isSeen('#VM_layer_modal > *')).toBe(false);
  await anna.reads(LINE, 'so far so good');
  await anna.type('is it not? ');
  await anna.reads(LINE, 'is it not?');
  expect(await countPlayed(club)).toBe(0);
});

test('who plays a card over a line that has died unheard is soon at the table again, and plays on', async () => {
  const [anna, club] = await comeIn();
  await sitDown(anna, club, 'hands: 6s 7s 8s 9s 10h Jh / 7c 8c 9c 10c Jc Qc; trump: 6d; turn: 1');
  await anna.sees(CARD);
  await club.run('silence');
  await anna.press(CARD);
  await anna.sees(`#VM_layer_modal ${OK}`);
  await club.run('heal');
  await anna.sees(CARD);
  await anna.press(CARD);
  // Both presses count: the one made over the silent line and the one after the return.
  await expect.poll(() => countPlayed(club)).toBe(2);
});
