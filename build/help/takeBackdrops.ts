/*
 * Builds the client into a temporary folder, opens one browser, and for each set, layout and
 * language starts a club server and leads a page through it. The club lives in this process, so
 * walk can arrange cards and robots with runCommand between two clicks. The walks share client,
 * browser and spots, which must be set before the first takeSet. Spots are read from their file at
 * the start and written back after each set, so a run for one set keeps the entries of the others.
 */
import { existsSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium, devices } from 'playwright';
import { build } from 'vite';
import { Club } from '../../club/Club';
import { ClubServer } from '../../club/ClubServer';
import { runCommand } from '../../club/commands/runCommand';
import { findChromium } from '../browsers.ts';
import {
  BASE,
  GAME_SETS,
  LANGUAGES,
  LAYOUTS,
  type Language,
  type Layout,
  layoutsOf,
  pictureOf,
  type Scene,
  type Spots,
} from '../site/slides/slidePlan.ts';
import { drawCards } from './drawCards.ts';
import { Photographer } from './Photographer.ts';

// Takes the pictures of the help from the running club: the cards, and the backdrops of the sets named, or of all.

const SPOTS_FILE = 'site/help/slides/spots.json';
const OK = '.vm_eo_ok_view';
const CANCEL = '.vm_eo_cancel_view';
/** What belongs to this club or this moment: its address, and notices. */
const PASSING = '.eo_rooms_site, #VM_layer_swim_mess { opacity: 0; }';
/**
 * The nick doubles as the password that walk types in.
 */
const NICKS = { ru: 'Анна', en: 'Anna' };

/** By set: the table's robots, how the round begins, and what shows that it is the player's turn. */
const TABLES: Record<string, { robots: number; position: string; turn: string }> = {
  base: {
    robots: 1,
    position: 'hands: 7c 9h Jh Qs Ks Ad / 6c 8c 10s 7h 8d 9d; trump: 6d; turn: 2',
    turn: '.eo_take',
  },
  bkozel: { robots: 1, position: 'turn: 1', turn: '.eo_hand_0 [role=button]' },
  debertz: { robots: 1, position: 'turn: 1', turn: '.eo_select_win [role=button]' },
  stoodno: {
    robots: 1,
    position: 'hands: 7h Ah Qs 10c / 10s 10d Kc 8s; pile: 9h; turn: 1',
    turn: '.eo_hand_0 [role=button]',
  },
  thousand: { robots: 2, position: 'dealer: 2', turn: '.eo_select_win' },
  ugolki: { robots: 1, position: '', turn: '.eo_turn_0' },
};

/** A newcomer's way from the start page to the first turn, with a picture at each stop. */
async function walk(
  camera: Photographer,
  club: Club,
  set: string,
  nick: string,
  take: (scene: Scene) => Promise<void>,
) {
  // A set needs an entry in TABLES; without one this throws, and takeSet reports the walk as
  // failed.
  const { robots, position, turn } = TABLES[set];
  await camera.press(`.vmcl_greeting ${CANCEL}`);
  await camera.find('.vmcl_tr').waitFor();
  if (set === BASE) await take('guest');
  await camera.press('.eo_login');
  await camera.find('input.vm_eo_login').fill('anna');
  await camera.find('input.vm_eo_password').fill(nick);
  await camera.press(OK);
  // Any window with an input field is passed over, so the login form cannot be the one closed
  // here.
  await camera.press(`.vmcl_win:not(:has(input)) ${CANCEL}`);
  await take('room');
  if (set === BASE) {
    await camera.press('.eo_login_set .eo_avatar');
    await take('menu');
    await camera.find('.vmcl_dop').click({ position: { x: 4, y: 4 } });
  }
  await camera.press('.eo_b_create');
  await take('create');
  Object.assign(club.options, { hasRobots: false }); // none may sit down before the round is arranged
  await camera.press(OK);
  await camera.find('.eo_game_exit').waitFor();
  // The cards are arranged while the player is still alone at the table, and the robots come
  // after. An empty position, as for ugolki, skips this step.
  if (position) runCommand(club, ['position', 'anna', position]);
  runCommand(club, ['robot', 'anna', String(robots)]);
  await camera.press(OK);
  await camera.press('.eo_game_continue');
  await camera.find(turn).waitFor();
  await take('table');
}

/** Each walk has a club of its own. */
async function takeSet(set: string, language: Language, layout: Layout): Promise<void> {
  const game = set === BASE ? 'durak_podkidnoy' : set;
  const club = new Club({ seed: 1, hasRobots: true });
  const server = new ClubServer(club, client);
  club.members.add('anna', NICKS[language], NICKS[language]);
  // Port 0 asks for any free port, which server.port gives afterwards. The walks of the languages
  // run side by side, so a fixed number would clash.
  await server.start(0);
  const { width, height } = LAYOUTS[layout];
  const viewport = { width, height };
  // Layouts other than desk borrow the traits of a phone, but the viewport and screen given after
  // the spread replace the phone's own.
  const device = layout === 'desk' ? {} : { ...devices['Pixel 5'], deviceScaleFactor: 1.5 };
  const context = await browser.newContext({ ...device, viewport, screen: viewport, locale: language });
  const camera = new Photographer(await context.newPage(), layout, 'site/help/backdrops');
  try {
    await camera.page.goto(`http://localhost:${server.port}/?game=${game}`);
    await camera.page.addStyleTag({ content: PASSING });
    await walk(camera, club, set, NICKS[language], async (scene) => {
      const picture = pictureOf(set, language, scene, layout);
      spots[picture] = await camera.take(picture);
    });
  } catch (error) {
    // A failed walk does not end the run: this picture shows where it stopped, and spots already
    // gathered stay.
    await camera.page.screenshot({ path: `test-results/backdrop_${set}_${layout}_${language}.png` });
    console.error(`${set}, ${layout}, ${language}: see test-results/`, error);
    process.exitCode = 1;
  }
  await context.close();
  await server.stop();
}

function writeSpots(): void {
  // Sorting hides the order in which the walks took their pictures, which can differ from run to
  // run.
  const lines = Object.keys(spots).map((picture) => `  "${picture}": ${JSON.stringify(spots[picture])}`);
  writeFileSync(SPOTS_FILE, `{\n${lines.sort().join(',\n')}\n}\n`);
}

const named = process.argv.slice(2);
const spots: Spots = existsSync(SPOTS_FILE) ? JSON.parse(readFileSync(SPOTS_FILE, 'utf8')) : {};
const client = mkdtempSync(join(tmpdir(), 'velmora-'));
await build({ logLevel: 'warn', build: { outDir: client, emptyOutDir: true } });
const browser = await chromium.launch({ executablePath: findChromium() });
if (named.length === 0) await drawCards(await browser.newPage(), '.');
for (const set of named.length > 0 ? named : [BASE, ...GAME_SETS]) {
  for (const layout of layoutsOf(set)) await Promise.all(LANGUAGES.map((language) => takeSet(set, language, layout)));
  writeSpots();
  console.log(`${set}: done`);
}
await browser.close();
rmSync(client, { recursive: true });
// Ends the process even if something still holds it open. Without an argument, exit keeps the code
// that a failed walk has set.
process.exit();
