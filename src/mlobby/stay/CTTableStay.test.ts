import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CNHandler } from '../../overall/network/CNHandler';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTCacheGames } from '../../overall/struct/games/CTCacheGames';
import { requestNode } from '../../overall/struct/requestNode';
import { CVLayer } from '../../visuals/CVLayer';
import { CTLobbyConst } from '../CTLobbyConst';
import { GAME_FILES, serveGames, TestGameFactory } from '../games/TestGame';
import { CTTableEntries } from './CTTableEntries';
import { CTTableStay } from './CTTableStay';
import type { IStayHost } from './IStayHost';
import type { TTableEntry } from './TTableEntry';

const SEAT: TTableEntry = {
  m_handler: 'durak_prostoyturs',
  m_game: 'durak_prostoy',
  m_room: 40,
  m_turnir: { m_name: 'Cup' },
  m_request: null,
  m_table: 7,
  m_watch: false,
  m_replace: false,
};
const WATCH = { ...SEAT, m_request: { method: 'tjoin', node: requestNode('table') }, m_table: 0, m_watch: true };

let club: TestLobby;
let factory: TestGameFactory;
let host: IStayHost;
let stay: CTTableStay;
let entries: CTTableEntries;

const sent = (method: string) => club.account.sent.filter(({ path }) => path.endsWith(`/${method}`));
const leaves = () => sent('tleave').map(({ path, request }) => `${path} ${request}`);

/** A host that is not the games tab. */
beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  club = new TestLobby();
  factory = new TestGameFactory();
  serveGames(club.lobby.core, GAME_FILES);
  Object.assign(club.lobby, { cacheGames: new CTCacheGames(club.lobby, async () => factory) });
  club.load();
  club.connect();
  host = {
    m_view: club.view,
    m_requests: new CTRequests(club.lobby.session?.handler('/turnirs/') as CNHandler),
    m_exit_text: 'TUR_GAME_TEXT_EXIT',
    setWait: vi.fn(),
    addWindow: vi.fn(),
    openTable: () => new CVLayer(document.createElement('div')),
    closeTable: vi.fn(),
    onReturn: vi.fn(),
    onFail: vi.fn(),
  };
  stay = new CTTableStay(host);
  entries = new CTTableEntries(host, stay);
});

afterEach(() => {
  for (const part of [entries, stay, host.m_requests, club]) part.destroy();
});

test('a tournament’s table runs the game under its own name, on the tournament’s path, and is left there', async () => {
  entries.enter(SEAT);
  await expect.poll(() => stay.table).toBe(7);
  expect([factory.loaded, stay.control?.m_handler]).toEqual([['durak_prostoy'], 'durak_prostoy']);
  expect(sent('gready')[0].path).toBe('/durak_prostoyturs/40/7/gready');
  expect(club.view.isLocationGame()).toBe(false);
  stay.askLeave();
  await expect.poll(leaves).toEqual(['/turnirs/tleave <table id="7" tur="40" handle="durak_prostoyturs"/>']);
  expect([host.closeTable, host.onReturn].map((step) => vi.mocked(step).mock.calls.length)).toEqual([1, 1]);
});

test('a seat that the server gives goes before the table being watched, and before one that is asked for', async () => {
  entries.enter(WATCH);
  await expect.poll(() => sent('tjoin').length).toBe(1);
  entries.force(SEAT);
  club.account.answer('tjoin', '<msc><table id="7"/></msc>');
  await expect.poll(() => stay.table).toBe(7);
  entries.force({ ...SEAT, m_table: 8 });
  await expect.poll(() => stay.table).toBe(8);
  expect(leaves()).toEqual([]); // it would have given up the seat
  expect(host.onReturn).not.toHaveBeenCalled();
});

describe('who goes in the middle of a game', () => {
  const WARNING = 'Матч ещё идёт. Если вы выйдете сейчас, вы проиграете его, и турнир для вас закончится.';
  const read = (): string | null | undefined => club.find('#VM_layer_modal .vm_eo_text_view')?.textContent;
  const press = (button: string): void => club.find(`#VM_layer_modal .vm_eo_${button}_view`)?.click();
  /** Whether the browser closes the page without a question. */
  const closePage = (): boolean => {
    const event = document.createEvent('BeforeUnloadEvent');
    event.initEvent('beforeunload', false, true);
    return window.dispatchEvent(event);
  };

  beforeEach(async () => {
    club.signIn();
    entries.enter(SEAT);
    await expect.poll(() => stay.table).toBe(7);
    const { id } = club.account.user;
    club.account.answer('gready', `<msc><table><users><user uid="${id}"/></users></table></msc>`);
  });

  test('reads what signing out costs, also when the game began after the question', () => {
    club.view.onClickLogOut();
    expect(read()).toBe('Выйти из клуба?');
    factory.games[0].isFree = false;
    const game = club.lobby.cacheGames.getGame('durak_prostoy')?.newGame();
    const watch = new CTTableStay(host);
    if (game) watch.start(WATCH, game, 9, null);
    press('ok');
    expect([read(), club.account.user.isLogin]).toEqual([`Выйти из клуба? ${WARNING}`, true]);
    press('ok');
    expect([club.account.user.isLogin, watch.table]).toEqual([false, 9]);
    watch.destroy();
  });

  test('is asked by the browser, unless the session is lost', () => {
    expect(closePage()).toBe(true);
    factory.games[0].isFree = false;
    expect(closePage()).toBe(false);
    club.view.onVisibleLobbyError(new CTEvent(CTLobbyConst.EVENT_DISCONNECT));
    expect(closePage()).toBe(true);
  });
});

test('a seat that the server gave is kept when its table does not open', async () => {
  entries.enter(SEAT);
  await expect.poll(() => stay.table).toBe(7);
  club.account.answer('gready', '<error code="9"/>', 9);
  await expect.poll(() => host.onFail).toHaveBeenCalledWith(SEAT, 9);
  expect([leaves(), stay.control]).toEqual([[], null]);
});

test('what leaving costs is no longer asked once the game is over', async () => {
  entries.enter(SEAT);
  await expect.poll(() => stay.table).toBe(7);
  factory.games[0].isFree = false;
  stay.askLeave();
  const [question] = vi.mocked(host.addWindow).mock.calls[0];
  expect(question.isDestroy()).toBe(false);
  stay.control?.sendEndGame();
  expect(question.isDestroy()).toBe(true);
});
