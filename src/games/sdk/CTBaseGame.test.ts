import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CTNode } from '../../overall/object/CTNode';
import type { CTControlGame } from '../../overall/struct/games/CTControlGame';
import { CTBaseGame } from './CTBaseGame';
import { CTNewGame } from './CTNewGame';
import { closeTable, context, openTable, TestGame, TestHost } from './table.fixture';

afterEach(closeTable);

const pack = (method: string, xml: string | null, error = 0): CTEvent<CNCommandPack> =>
  new CTEvent('', error, new CNCommandPack(method, null, xml === null ? null : new CTNode(xml)));

/** A module that has asked for its table. */
function ask(replace = false) {
  const { game } = openTable();
  const host = new TestHost(1);
  game.CloseGame();
  game.run(host as unknown as CTControlGame, true, replace);
  return { game, host };
}

test('a player who comes back asks for the seat first; the first good answer builds the table', () => {
  const { game, host } = ask(true);
  expect(host.sent).toEqual(['greplace', 'gwatch']);
  game.onReceiveServer(pack('gbegin', '<csc/>'));
  game.onAnswerServer(pack('greplace', '<msc/>', 5));
  expect(game.m_stat).toBe(CTBaseGame.STATE_GAME_INFO);
  game.onAnswerServer(pack('gwatch', context()));
  expect(game.m_stat).toBe(CTBaseGame.STATE_GAME_IN);
});

test('errors of an answer reach the table by transport or by node; those of opening requests never do', () => {
  const { game, table } = openTable();
  const onMsg = vi.spyOn(table, 'onMsg');
  game.onAnswerServer(pack('gready', '<msc/>', 5));
  game.onAnswerServer(pack('tn_make', null, 3));
  game.onAnswerServer(pack('tn_make', '<msc><error id="x"/></msc>'));
  game.onAnswerServer(pack('tn_make', '<msc><error id="9"/></msc>'));
  game.onAnswerServer(pack('gready', context()));
  expect(onMsg.mock.calls.map(([method, , error]) => [method, error])).toEqual([
    ['tn_make', 3],
    ['tn_make', 0],
    ['tn_make', 9],
    ['gready', 0],
  ]);
});

test.each([
  ['lacks a part', context({ table: 'key="Hush1234"' }).replace(/<params[^>]*>/, '')],
  ['has more seats than any layout', context({ places: 7 })],
  ['has more seats than a page can hold', context({ places: 1e9 })],
])('an answer that %s leaves no half table; the host is told', (_name, answer) => {
  const { game, host } = ask();
  const log = vi.spyOn(console, 'log').mockImplementation(() => undefined);
  game.onAnswerServer(pack('gwatch', answer));
  expect([game.m_stat, game.m_table, game.getWindow().children.length]).toEqual([CTBaseGame.STATE_NONE, null, 0]);
  expect(host.events).toEqual([['event_game_error', 7, 0]]);
  game.onReceiveServer(pack('goffer', '<csc/>'));
  expect(`${log.mock.calls}${CTBaseConst.readLog()}`).not.toContain('Hush1234');
  log.mockRestore();
});

test.each([
  ['ru', [1, 2, 5, 11, 21, 22, 111, 112], ['x', 'x_2', 'x_5', 'x_5', 'x', 'x_2', 'x_5', 'x_5']],
  ['en', [0, 1, 2, 21, 111], ['x_5', 'x', 'x_5', 'x_5', 'x_5']],
])('counted nouns follow the rule of %j', (language, counts, keys) => {
  const { game } = openTable();
  CELanguageConst.setCurLanguage(language);
  vi.spyOn(game, 'getLanguageStr').mockImplementation((key) => key);
  expect(counts.map((count) => game.getLanguageCaseName('x', count))).toEqual(keys);
});

test("a game's own texts come before those of the client", () => {
  const game = new TestGame();
  game.init(document.createElement('div'), new Map([['LOBBY_WINDOW_BUTTON_OK', new Map([['en', 'Fine']])]]));
  openTable();
  expect([game.getLanguageStr('LOBBY_WINDOW_BUTTON_OK'), game.getLanguageStr('GAMES_BUTTON_DRAW')]).toEqual([
    'Fine',
    'Draw',
  ]);
});

test.each(['Durak_podkidnoy', 'durak', ''])('there is no game %j', async (id) => {
  expect([await CTNewGame.loadCode(id), CTNewGame.creatNewGame(id)]).toEqual([false, null]);
});

test('every game of the menu has its code', async () => {
  const handlers = await (await fetch('/config/handlers.xml')).text();
  const ids = [...handlers.matchAll(/<handler id="(\w+)"/g)].map(([, id]) => id);
  const found = await Promise.all(ids.map((id) => CTNewGame.loadCode(id)));
  expect(ids.length).toBeGreaterThan(0);
  expect(ids.filter((_id, i) => !found[i])).toEqual([]);
});

test('a game is made anew for every table, by its id', async () => {
  expect(await CTNewGame.loadCode(CTNewGame.GID_DURAK_PROSTOY)).toBe(true);
  const [one, other] = [1, 2].map(() => CTNewGame.creatNewGame(CTNewGame.GID_DURAK_PROSTOY));
  expect([one?.getName(), other === one]).toEqual(['durak_prostoy', false]);
});
