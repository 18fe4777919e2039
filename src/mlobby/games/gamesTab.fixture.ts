import { afterEach, beforeEach, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTCacheGames } from '../../overall/struct/games/CTCacheGames';
import type { CVNavigatorGames } from './CVNavigatorGames';
import { GAME_FILES, serveGames, TestGameFactory } from './TestGame';

export const GAME = 'durak_podkidnoy';
export const HANDS = `<ok><hands>
  <hand name="${GAME}" id="1"><room id="1" rate="0" kind="1" game="7" users="14" play="9" see="2"/>
    <room id="2" rate="100" kind="1" game="7" users="3" play="2" see="0"/><room id="5" rate="300" kind="1" game="7"/></hand>
  <hand name="durak_prostoy" id="2"><room id="1" rate="0" kind="1" game="8" users="5"/></hand></hands></ok>`;
const USERS =
  '<users><user uid="77" nick="%c0%ed%ed%e0" icon="3" status="club" rating="120" rg="2"/><user uid="78" nick="Oleg"/></users>';
export const TABLES = `<tables><table id="345" vars="4;77:2,78;;;;;10;0;0;1;30;600"/><table id="346" vars="2;;;;;;500;1;0;1;30;600"/></tables>${USERS}`;
export const CONTEXT = `<game state="wait"><convention><param id="places" value="2"/></convention></game>
  <table id="345" places="4" bet="10" private="1" key="abc1" info="team=0"><users>
  <user uid="5" nick="Anna"/><user uid="77" nick="%c0%ed%ed%e0"/></users><watchers><user uid="78" nick="Oleg"/></watchers></table>`;

export let club: TestLobby;
export let factory: TestGameFactory;
export let tab: CVNavigatorGames;
export let events: string[];

/** Gives each test of the file a connected lobby that shows the games tab. */
export function useGamesTab(): void {
  beforeEach(() => {
    CTEvent.initMOUSE_CLICK(false);
    club = new TestLobby();
    factory = new TestGameFactory();
    serveGames(club.lobby.core, GAME_FILES);
    Object.assign(club.lobby, { cacheGames: new CTCacheGames(club.lobby, async () => factory) });
    club.load();
    open();
  });

  afterEach(() => {
    club.destroy();
    vi.useRealTimers();
    vi.restoreAllMocks();
  });
}

/** A new session has made a new tab. */
export function findTab(): void {
  tab = club.view.m_navigator_game as CVNavigatorGames;
}

export function open(): void {
  club.connect();
  findTab();
  events = [];
  for (const type of ['event_ingame', 'event_outgame', 'event_end_game', 'event_init_handlers']) {
    tab.addEventListener(
      type,
      CTEvent.CBind(null, () => events.push(type)),
    );
  }
}

/** Lets timers, deferred calls and the loader run. */
export const settle = async (): Promise<void> => {
  for (let i = 0; i < 6; i++) await new Promise((done) => setTimeout(done, 10));
};
export const frames = (): Promise<unknown> =>
  new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
export const answer = (method: string, xml = '', error = 0): void =>
  club.account.answer(method, `<msc>${xml}</msc>`, error);
export const sent = (method: string): string | undefined =>
  club.account.sent.find(({ path }) => path.endsWith(`/${method}`))?.request.toString();
export const count = (method: string): number => club.account.waiting().filter((one) => one === method).length;
export const click = (selector: string): void => {
  const element = club.find(selector);
  if (!element) throw new Error(`No ${selector}`);
  element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail: 1 }));
};
export const rows = (): (string | null | undefined)[] =>
  [...document.querySelectorAll('.eo_tab_rows .vmcl_tr .eo_num')].map((cell) => cell.textContent);
export const row = (id: number): string => `.vmcl_tr:nth-child(${id})`;
export const box = (): string | null | undefined => club.find('.vm_eo_text_view')?.textContent;
export const isWaiting = (): boolean => club.find('.vm_cl_tab_content .vmcl_wait') !== null;

export async function signIn(rating = 120, coins = 100): Promise<void> {
  club.account.user.doLogin('anna', 'secret', '1');
  club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  club.account.user.m_rating_game = new Map([[`f_${GAME}`, rating]]);
  club.account.user.m_balanceVirt = coins;
  await settle();
}

export async function enterRoom(): Promise<void> {
  if (sent('hlist')) answer('hlist', HANDS);
  await settle();
  tab.loadFirstRoom();
  answer('renter', TABLES);
  await frames();
}

/** As a player who has taken a seat at table 345. */
export async function sitDown(): Promise<void> {
  await enterRoom();
  click(`${row(1)} .eo_play`);
  await settle();
  answer('tjoin', `<table id="345" room="1" handle="${GAME}"/>`);
  answer('gready', CONTEXT);
}
