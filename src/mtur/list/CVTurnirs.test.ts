import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { TestLobby } from '../../base/TestLobby';
import { DEMANDED_TABS } from '../../mlobby/demandedTabs';
import { CVNavigatorGames } from '../../mlobby/games/CVNavigatorGames';
import { CEToolsUser } from '../../overall/elements/bars/CEToolsUser';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTDemand } from '../../overall/object/CTDemand';
import { CTLocation } from '../../overall/struct/CTLocation';
import { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { HAND, openLobby, openTab, texts, turXml } from '../turnirs.fixture';
import { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';

let club: TestLobby;
const view = CVNavigatorTurnir.prototype;

beforeEach(() => {
  club = openLobby();
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const list = (...turs: string[]): string => `<ok><turs>${turs.join('')}</turs></ok>`;
const snapshot = (id: number): string => `<ok><tables step="0" next="0"/>${turXml(id)}<plrs bets="0"/><tote/></ok>`;
const box = (): string | undefined => texts('#VM_layer_modal .vm_eo_text_view')[0];
const isInside = (): boolean => club.find('.eo_tur_center') !== null && club.find('.eo_list_turs') === null;
const asked = (method: string): string[] =>
  club.account.sent.filter(({ path }) => path === `/turnirs/${method}`).map(({ request }) => String(request));

function press(button: string): void {
  club.find('.vmcl_tur .eo_elm')?.click();
  club.find(`.eo_tool_buttons .${button}`)?.click();
}

async function open(): Promise<void> {
  await openTab(club, 'turnirs');
  club.account.answer('in_turs', list(turXml(12)));
  club.account.answer('history', list());
}

/** Gives the view of the entered tournament. */
async function enter(): Promise<CVNavigatorTurnir> {
  const setIn = vi.spyOn(view, 'setInTurnir');
  await open();
  press('eo_play');
  club.account.answer('in_turnir', snapshot(12));
  return setIn.mock.contexts[0] as CVNavigatorTurnir;
}

function signInAt(tur: number, table: number, roomTable = -1): void {
  const m_loc1 = Object.assign(new CTLocation(), { m_table: roomTable });
  const m_loc2 = Object.assign(new CTLocationTurnir(), { m_handler: HAND, m_tur_id: tur, m_table_id: table });
  vi.spyOn(CVNavigatorGames.prototype, 'isReplaceLocation').mockReturnValue(false);
  club.view.onUserLocation({ m_loc1, m_loc2, m_repl: true });
}

const loaded = (): Promise<unknown> => new Promise((resolve) => club.view.needTab('turnirs', resolve));

test('a player enters once, stays when the leaving is refused, and returns to a list that is up to date', async () => {
  const inside = await enter();
  expect([isInside(), asked('in_turnir')]).toEqual([true, []]);
  inside.eventCast(CElementsConst.EVENT_EXIT, 0, 1);
  inside.eventCast(CElementsConst.EVENT_EXIT);
  expect(asked('out_turnir')).toEqual([`<tur handle="${HAND}" id="12" sd="1"/>`]);
  club.account.answer('out_turnir', '<error/>', 202110);
  club.account.push('/turnirs/turupd', turXml(13));
  expect([isInside(), box()]).toEqual([true, undefined]);
  inside.eventCast(CElementsConst.EVENT_EXIT);
  expect(asked('out_turnir')).toEqual([`<tur handle="${HAND}" id="12"/>`]);
  club.account.answer('out_turnir', '<ok/>');
  expect([inside.getCurTurnir(), texts('.eo_tur_name')]).toEqual([null, ['T13', 'T12']]);
});

test('a new status changes what the entered tournament costs', async () => {
  await open();
  const change = (m_status: string): void => {
    Object.assign(club.account.user, { m_status });
    club.view.onUpdateProfile();
  };
  press('eo_view');
  club.account.answer('in_turnir', snapshot(12).replace('any:100', 'any:100;club:60'));
  change('club');
  expect(texts('.eo_tur_pl')).toEqual([expect.stringContaining('60 монет')]);
  change('ordinary');
  expect(texts('.eo_tur_pl')).toEqual([expect.stringContaining('100 монет')]);
});

test.each([
  [202106, 'не хватает монет или билета'],
  [202107, 'с другим статусом'],
  [202108, 'места уже заняты'],
  [202113, 'уже есть билет'],
  [202110, 'Error: 202110'],
])('the refusal %i says %j, and the list can be used again', async (error, text) => {
  await open();
  press('eo_play');
  press('eo_play');
  club.account.answer('in_turnir', '<error/>', error);
  expect([box(), asked('in_turnir')]).toEqual([expect.stringContaining(text), []]);
  press('eo_view');
  expect(asked('in_turnir')).toHaveLength(1);
});

test('a guest is asked to sign in', async () => {
  club.destroy();
  club = openLobby(false);
  const signIn = vi.spyOn(club.view, 'beginAuthorization').mockReturnValue();
  await open();
  press('eo_play');
  expect([signIn.mock.calls.length, asked('in_turnir')]).toEqual([1, []]);
});

test('an entry that is answered after the client has given up still leads in: the fee is paid', async () => {
  await open();
  vi.useFakeTimers();
  press('eo_play');
  vi.advanceTimersByTime(15_000);
  expect([isInside(), box()]).toEqual([false, expect.any(String)]);
  club.account.answer('in_turnir', snapshot(12));
  expect(isInside()).toBe(true);
});

test('broadcasts and drops reach the view only for its own tournament, with the new state', async () => {
  const inside = await enter();
  const states: unknown[] = [];
  vi.spyOn(inside, 'startTurnir').mockImplementation(() => states.push(inside.getCurTurnir()?.m_state));
  for (const id of [11, 12]) club.account.push('/broadcast/tur_runtur', turXml(id, { stid: 5 }));
  club.account.push('/turnirs/turdrop', '<tur id="11"/>');
  expect([states, isInside()]).toEqual([[5], true]);
  club.account.push('/turnirs/turdrop', '<tur id="12"/>');
  expect([isInside(), inside.getCurTurnir()]).toEqual([false, null]);
});

test('a list that did not come is asked for at the next showing', async () => {
  await openTab(club, 'turnirs');
  club.account.answer('in_turs', list(turXml(1)), 1);
  expect([texts('.eo_tur_name'), texts('.eo_list_note')[0]]).toEqual([[], expect.stringContaining('не загрузился')]);
  club.view.setActiveGame();
  club.view.setActiveTab('turnirs');
  club.account.answer('in_turs', list(turXml(1)));
  expect([texts('.eo_tur_name'), texts('.eo_list_note')[0]]).toEqual([['T1'], '']);
});

test('the conditions are asked for once at a time and shown without a stake', async () => {
  await open();
  press('eo_info');
  club.account.answer('getconv', '<error/>', 1);
  press('eo_info');
  press('eo_info');
  club.account.answer('getconv', '<ok><conv><convention/><params places="2" bet="777" chpr="777"/></conv></ok>');
  const win = texts('.vm_cl_tab_content .vm_cl_layer_modal')[0];
  expect([asked('getconv'), win.includes('2'), win.includes('777')]).toEqual([[], true, false]);
});

test('after a sign-in the player returns to the table of the tournament, and counts as seated all the way', async () => {
  const [preload, restore] = [vi.spyOn(view, 'loadGameRepl'), vi.spyOn(view, 'setReplTurnir')];
  preload.mockReturnValue();
  restore.mockReturnValue(true);
  const release = vi.spyOn(CElementsConst, 'setDisableBlockChat');
  signInAt(12, 301);
  const seated = [club.lobby.isLocationGame()];
  await loaded();
  seated.push(club.lobby.isLocationGame());
  expect([club.account.waiting(), preload.mock.calls[0][0].m_hand_game]).toEqual([
    ['lturs', 'inf_tur', 'history'],
    'durak_podkidnoy',
  ]);
  club.account.answer('inf_tur', snapshot(12));
  club.account.answer('lturs', list(turXml(12)));
  expect(restore.mock.calls[0][2]).toMatchObject({ m_handler: HAND, m_tur_id: 12, m_table_id: 301 });
  expect([...seated, club.lobby.isLocationGame(), club.view.isLocationGame()]).toEqual([true, true, true, false]);
  expect([club.find('.eo_list_turs'), release.mock.calls.length]).toEqual([null, 0]);
});

test.each([
  [12, 0, -1, 'turnirs'],
  [12, 0, 7, 'games'],
  [12, 301, 7, 'turnirs'],
  [0, 0, -1, 'games'],
])(
  'in the tournament %i at its table %i and at the table %i of a room, the tab is %j',
  async (tur, table, room, pid) => {
    vi.spyOn(view, 'loadGameRepl').mockReturnValue();
    signInAt(tur, table, room);
    await loaded();
    expect([club.view.m_cur_navigator?.getPid(), asked('lturs').length]).toEqual([pid, 1]);
  },
);

test('a return that is refused leaves a list without a blank row, on which tournaments can be entered', async () => {
  vi.spyOn(view, 'loadGameRepl').mockReturnValue();
  await open();
  signInAt(9, 301);
  club.account.answer('lturs', list(turXml(12)));
  club.account.answer('inf_tur', '<error/>', 101118);
  press('eo_play');
  expect([texts('.eo_tur_name'), asked('in_turnir').length, club.lobby.isLocationGame()]).toEqual([['T12'], 1, false]);
});

test('the place to return to outlasts code that did not load', async () => {
  const demand = DEMANDED_TABS.get('turnirs');
  const get = vi.spyOn(DEMANDED_TABS, 'get').mockReturnValue(new CTDemand(() => Promise.reject(new Error('offline'))));
  signInAt(12, 0);
  await expect.poll(box).toBeTruthy();
  club.find('.vm_eo_cancel_view')?.click();
  get.mockReturnValue(demand);
  await openTab(club, 'turnirs');
  club.account.answer('inf_tur', snapshot(12));
  expect(isInside()).toBe(true);
});

test('a call to a game marks the button of a tab that is not shown, and calls from the bar until the player comes', async () => {
  const init = vi.spyOn(view, 'init');
  await open();
  club.view.setActiveGame();
  const mark = vi.spyOn(CEToolsUser.prototype, 'addMarker');
  init.mock.calls[0][1].sendGameEvents(new CTEvent(CElementsConst.EVENT_SELECTS_TAB));
  expect([mark.mock.calls, club.view.m_cur_navigator?.getPid()]).toEqual([[['turnirs', false]], 'games']);
  init.mock.calls[0][1].sendGameEvents(new CTEvent(CElementsConst.EVENT_SELECTS_TAB, 0, () => 'Come'));
  expect(texts('.vmcl_call')).toEqual(['Come']);
  club.view.setActiveTab('turnirs');
  expect(texts('.vmcl_call')).toEqual([]);
});

test('a restart of the session ends the list and the entered tournament', async () => {
  const inside = await enter();
  const { account } = club;
  const start = vi.spyOn(inside, 'startTurnir');
  club.restart();
  account.push('/broadcast/tur_runtur', turXml(12, { stid: 5 }));
  expect([inside.isDestroy(), start.mock.calls.length, isInside()]).toEqual([true, 0, false]);
});
