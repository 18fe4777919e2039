import { test } from 'vitest';
import type { TestClub } from '../../club/testClient';
import { maskSecrets } from '../../src/overall/object/maskSecrets';
import { card } from '../card';
import { chooseGame } from '../chooseGame';
import { RESULT } from '../playDurak';
import { joinTournament } from '../playTournament';
import { bringAnna, sitDown } from '../sitDown';
import { OK, Visitor } from '../Visitor';
import { countChanges } from './countChanges';
import { aside, figure } from './figure';
import { GAMES } from './games';
import { Trace } from './Trace';
import { watchTournament } from './watchTournament';

/** Notes the first frame in which the room's buttons can be seen. */
const WATCH_START = `window.lobbyStands = new Promise((resolve) => {
  const look = () => document.querySelector('.eo_b_auto')?.checkVisibility() ? resolve(performance.now()) : requestAnimationFrame(look);
  look();
})`;

/** Six tricks of two or four cards, the first led by the robot. The deck lasts for three of them. */
const POSITION = 'hands: 10s 10c Jc Qc Qd 7h / Qs Ks 6c 8d Kd Jh; deck: 7s Kc 7d 8h Jd Kh Ac Ah 10d 6s 7c Ad; turn: 2';
const CARDS = 18;
/** Anna's part in them. An empty entry says that she adds nothing more. */
const MOVES = '10c,10s,Kc,,7d,Jc,Ah,,Qc,10d,6s,'.split(',').map((one) => (one ? card(one) : '.eo_endadd'));
/** She could go on with it. */
const NEXT = card('Qd');

/** What changes with time, not with a card: the steps of a flight, a clock, a notice that fades. */
const TIMED = '.vm_cl_layer_game_anim > *, .eo_ttm_turn *, .eo_gtm_game *, .vmcl_tooltip_color_game > *';

test('a first visit', async () => {
  const [, club] = await bringAnna({ hasRobots: true });
  const times: number[] = [];
  for (let visit = 0; visit < 5; visit++) {
    const visitor = await Visitor.come(club);
    await visitor.page.addInitScript(WATCH_START);
    await visitor.open('');
    times.push(await visitor.page.evaluate<number>('window.lobbyStands'));
    await visitor.page.goto('about:blank');
  }
  figure('until the lobby stands, middle of five first visits', times.sort((a, b) => a - b)[2] ?? 0, 1000, 'ms');
});

test('the log of a long pack', () => {
  const pack = '<ccs id="1" path="/user/author"><user login="ann" password="qwe1"/></ccs>'.repeat(400);
  const start = performance.now();
  maskSecrets(pack);
  figure('masking the secrets of a pack of 400 commands', performance.now() - start, 50, 'ms');
});

test('an idle page', async () => {
  const [anna] = await bringAnna({});
  await anna.open('');
  await anna.signIn('anna');
  await anna.page.waitForTimeout(3000);
  const changes = await countChanges(anna, () => anna.page.waitForTimeout(10_000));
  figure('changes of an idle page in ten seconds', changes.all, 0);
});

/** The longest task from the press that creates a table until it stands, in a browser that has seen no game yet. */
async function openFirstTable(club: TestClub, game: string): Promise<number> {
  const visitor = await Visitor.come(club);
  await visitor.open('');
  await visitor.signIn(`anna${GAMES.indexOf(game)}`);
  await chooseGame(visitor, game);
  await visitor.press('.eo_b_create');
  await visitor.find(OK).hover(); // looking for a button runs scripts in the page, so it comes before the trace
  const trace = await Trace.record(visitor, async () => {
    await visitor.page.mouse.down();
    await visitor.page.mouse.up();
    await visitor.page.waitForTimeout(3000);
  });
  await visitor.sees('.eo_game_exit');
  await visitor.page.goto('about:blank');
  return trace.longestTask;
}

test('opening a table', async () => {
  const [, club] = await bringAnna({});
  const times = new Map<string, number>();
  for (const game of GAMES) times.set(game, await openFirstTable(club, game));
  const [game, time] = [...times].reduce((one, other) => (other[1] > one[1] ? other : one));
  figure(`longest task while the first table opens, worst game (${game})`, time, 50, 'ms');
});

test('playing cards', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open('');
  await anna.signIn('anna');
  await sitDown(anna, club, POSITION);
  await anna.sees(MOVES[0]);
  let changes = { all: 0, timed: 0 };
  const playOn = async (): Promise<void> => {
    for (const move of MOVES) await anna.press(move);
    await anna.sees(NEXT);
  };
  const trace = await Trace.record(anna, async () => {
    changes = await countChanges(anna, playOn, TIMED);
  });
  figure('page changes for a played card, flights and clocks apart', (changes.all - changes.timed) / CARDS, 50);
  aside('with every step of flights, clocks and fading notices', changes.all / CARDS);
  figure('script for a played card, flights and clocks apart', trace.scriptOfEvents / CARDS, 12, 'ms');
  aside('with all frames, timers and sounds until the next card', trace.script / CARDS, 'ms');
  figure('script in a frame while cards fly', trace.scriptPerFrame, 1, 'ms');
});

/** The longest task after the club was told to hurry a tournament on. */
async function hurry(visitor: Visitor, club: TestClub, ...words: (string | number)[]): Promise<number> {
  const trace = await Trace.record(visitor, async () => {
    await club.run('hurry', ...words);
    await visitor.page.waitForTimeout(5000);
  });
  return trace.longestTask;
}

test('a stage of 250 matches ends before a watcher', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  await anna.open('');
  await anna.signIn('anna');
  const id = await watchTournament(anna, club, 500);
  await anna.page.waitForTimeout(3000);
  figure('longest task while 250 matches end, for a watcher', await hurry(anna, club, id), 50, 'ms');
});

test('a stage of 250 matches begins and ends for a player', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  const id = await club.run<number>('tournament', 'durak_podkidnoy', 500, 600);
  await anna.open('');
  await anna.signIn('anna');
  await joinTournament(anna);
  await anna.sees('.eo_tur_exit');
  figure('longest task while 250 matches begin and the own table opens', await hurry(anna, club, id), 50, 'ms');
  await anna.press(OK);
  await anna.sees('.eo_hand_0 use');
  const time = await hurry(anna, club, id, 'anna');
  await anna.sees(RESULT);
  figure('longest task while 250 matches end, for a player at a table', time, 50, 'ms');
});
