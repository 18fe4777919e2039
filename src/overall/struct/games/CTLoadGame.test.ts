import { beforeEach, expect, test, vi } from 'vitest';
import { CBase } from '../../../base/CBase';
import {
  GAME_FILES,
  GAME_PAGE,
  GAME_TEXTS,
  serveGames,
  type TestGame,
  TestGameFactory,
} from '../../../mlobby/games/TestGame';
import { CTEvent } from '../../events/CTEvent';
import { CTCacheGames } from './CTCacheGames';
import { CTLoadGame } from './CTLoadGame';

let core: CBase;
let factory: TestGameFactory;
let cache: CTCacheGames;
const ended: number[] = [];
const waiter = () => CTEvent.CBind({}, (event: CTEvent) => ended.push(event.error));

beforeEach(() => {
  document.body.innerHTML = '<div id="vm_svg_dynamic_load_containers"></div>';
  core = new CBase();
  core.windowSet(document.body);
  factory = new TestGameFactory();
  cache = new CTCacheGames({ core }, async () => factory);
  ended.length = 0;
});

test('a game is fetched once, for everybody who waits for it', async () => {
  const asked = serveGames(core, GAME_FILES);
  expect([cache.loadGame('', waiter()), cache.getGame('dev')]).toEqual([false, null]);
  cache.loadGame('dev', waiter());
  cache.loadGame('dev', waiter());
  await vi.waitFor(() => expect(ended).toEqual([0, 0]));
  cache.loadGame('dev', waiter());
  expect(ended).toHaveLength(2);
  await vi.waitFor(() => expect(ended).toEqual([0, 0, 0]));
  expect([asked, factory.loaded]).toEqual([['dev.html', 'dev_l.xml', 'dev.svg'], ['dev']]);
});

test('every stay gets a module of its own with copies of the page', async () => {
  serveGames(core, GAME_FILES);
  cache.loadGame('dev', waiter());
  await vi.waitFor(() => expect(ended).toEqual([0]));
  const [one, two] = [cache.getGame('dev')?.newGame(), cache.getGame('dev')?.newGame()] as TestGame[];
  expect(one).not.toBe(two);
  expect([one.m_sketch.outerHTML, one.m_sketch === two.m_sketch]).toEqual(['<div><b>The table</b></div>', false]);
  expect([one.getLanguageStr('hello'), one.getHtmlTemlate('part')?.textContent]).toEqual(['Привет', 'a part']);
  expect(one.getAudioObj('move')?.src).toContain('lib_fishka_step');
});

test.each([
  ['without its page', 'dev', { '_l.xml': GAME_TEXTS }, 1],
  ['whose page holds no game', 'dev', { '.html': '<p></p>', '_l.xml': GAME_TEXTS }, 1],
  ['without its texts', 'dev', { '.html': GAME_PAGE }, 2],
  ['whose texts can not be read', 'dev', { '.html': GAME_PAGE, '_l.xml': 'no texts' }, 2],
  ['without a drawing', 'dev', { '.html': GAME_PAGE, '_l.xml': GAME_TEXTS }, 3],
  ['without code', 'unknown', GAME_FILES, 4],
])('a game %s is not there; the next attempt starts anew, and is known as one', async (_name, id, files, error) => {
  const asked = serveGames(core, files);
  cache.loadGame(id, waiter());
  await vi.waitFor(() => expect(ended).toEqual([error]));
  expect(cache.getGame(id)).toBeNull();
  const count = asked.length;
  cache.loadGame(id, waiter());
  await vi.waitFor(() => expect(ended).toEqual([error, CTLoadGame.ERROR_AGAIN]));
  expect(asked[count]).toBe(`${id}.html`);
});

test('the drawings lie on the page as long as a table shows them', async () => {
  serveGames(core, GAME_FILES);
  cache.loadGame('dev', waiter());
  await vi.waitFor(() => expect(ended).toEqual([0]));
  const game = cache.getGame('dev');
  const count = (): number => document.getElementById('vm_svg_dynamic_load_containers')?.childElementCount ?? -1;
  game?.addUse();
  game?.addUse();
  game?.delUse();
  expect(count()).toBe(1);
  game?.delUse();
  game?.delUse();
  expect(count()).toBe(0);
});
