import { test } from 'vitest';
import type { TestClub } from '../../club/testClient';
import { chooseGame } from '../chooseGame';
import { Leftovers } from '../Leftovers';
import { bringAnna } from '../sitDown';
import { OK, type Visitor } from '../Visitor';
import { aside, figure } from './figure';
import { GAMES } from './games';
import { watchTournament } from './watchTournament';

const PIXEL = Buffer.from('R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==', 'base64');

/** Begins a game with robots, sees its first moves and leaves it. */
async function visitGame(anna: Visitor, club: TestClub, game: string): Promise<void> {
  await chooseGame(anna, game);
  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  while (!(await anna.isSeen(OK))) {
    await club.run('robot', 'anna').catch(() => 'the table is full');
    await anna.page.waitForTimeout(500);
  }
  await anna.press(OK);
  await anna.page.waitForTimeout(2000);
  await anna.press('.eo_game_exit');
  await anna.press(OK);
  await anna.sees('.eo_b_auto');
}

/** Watches a tournament and one of its tables to the end, and leaves. */
async function visitTournament(anna: Visitor, club: TestClub): Promise<void> {
  const id = await watchTournament(anna, club, 4);
  await anna.press('.eo_tab_rows .eo_view');
  await anna.sees('.eo_game_exit');
  while (!(await anna.isSeen('.eo_list_wins'))) {
    await club.run('hurry', id).catch(() => 'no match is on');
    if (!(await anna.tap(OK))) await anna.tap('.eo_game_exit');
    await anna.page.waitForTimeout(1000);
  }
  while (await anna.tap(OK)) await anna.page.waitForTimeout(500);
  await anna.press('.eo_tur_exit');
  await anna.press('.eo_game button');
}

async function loseConnection(anna: Visitor, cut: () => Promise<unknown>): Promise<void> {
  await anna.reads('.eo_coins', /\d/);
  await cut();
  await anna.press(OK);
  await anna.reads('.eo_coins', /\d/);
}

// The first of five rounds loads what stays for good: code, drawings, texts. The club begins each round anew:
// one more finished tournament in the list, or more players whom the page has met, would be no leftovers.
test('fifty games of ten kinds, tournaments and lost connections in one page', { timeout: 900_000 }, async () => {
  const [anna, club] = await bringAnna({ minute: 30_000 });
  const leftovers = await Leftovers.watch(anna);
  // a drawn avatar is a document with nodes of its own, and which robots come differs from round to round
  await anna.page.route('**/img/**', (route) => route.fulfill({ contentType: 'image/gif', body: PIXEL }));
  await anna.open('');
  await anna.signIn('anna');
  for (let round = 0; round < 5; round++) {
    await loseConnection(anna, () => club.run('renew'));
    await club.run('balance', 'anna', 100_000);
    for (let cut = 0; cut < 6; cut++) await loseConnection(anna, () => club.run('cut', 'anna'));
    for (const game of GAMES) await visitGame(anna, club, game);
    await visitTournament(anna, club);
    await anna.page.waitForTimeout(8000);
    await leftovers.endRound();
  }
  const { timers, objects } = leftovers.growth;
  const after = 'left by ten games, a tournament, seven cuts';
  // Spare rows show whichever robot came last, with its gifts, so these counts waver; what is left behind adds to every round.
  for (const name of ['listeners', 'elements'] as const) {
    const steps = leftovers.stepsOf(name);
    const mean = steps.reduce((sum, step) => sum + step) / steps.length;
    figure(`${name} ${after}, at least`, Math.min(...steps), 0);
    aside(`on average (round by round: ${steps.join(', ')})`, mean);
  }
  figure(`timers ${after}`, timers, 0);
  figure(`objects ${after}`, objects, 100);
});
