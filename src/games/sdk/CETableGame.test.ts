import { afterEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTAnimationFun } from './anim/CTAnimationFun';
import { CETableGame } from './CETableGame';
import { closeTable, openTable, press, user } from './table.fixture';

afterEach(() => {
  vi.useRealTimers();
  closeTable();
});

/** The buttons that are to be seen; those that don't act stand in brackets. */
function buttons(): string {
  const all = [...document.querySelectorAll<HTMLButtonElement>('.vmcl_sys button')];
  const shown = all.filter((button) => button.style.display !== 'none');
  return shown.map(({ textContent, disabled }) => (disabled ? `[${textContent}]` : textContent)).join(', ');
}

type TStep = readonly [method: string, xml?: string];
const RUN: readonly TStep[] = [['gbegin'], ['rd_begin']];

test.each<[string, object, readonly TStep[], string]>([
  ['a watcher', { uid: 9 }, [...RUN, ['tn_offer', user(1, 1)]], 'Score, Leave'],
  ['a player who waits', {}, [], 'Score, Leave'],
  ['another player moves', {}, [...RUN, ['tn_offer', user(2, 2)]], 'Score, [Draw], [Resign], Leave'],
  ['the own player moves', {}, [...RUN, ['tn_offer', user(1, 1)]], 'Score, Draw, Resign, Leave'],
  ['the first round', {}, [['gbegin'], ['rd_offer']], 'Continue (5), End game, Score, [Draw], [Resign], Leave'],
  ['a pause', {}, [...RUN, ['rd_end'], ['rd_offer']], 'Continue (60), End game, Score, [Draw], [Resign], Leave'],
  ['a match', { turnir: true }, [...RUN, ['rd_end'], ['rd_offer']], 'Continue (15), Score, [Draw], [Resign], Leave'],
  ['a new game', {}, [...RUN, ['gend'], ['goffer']], 'New game:\u00a0100, Score, Leave'],
  ['a new game of a match', { turnir: true }, [...RUN, ['gend'], ['goffer']], 'Next (60), Score, Leave'],
  ['the end of a match', { turnir: true }, [...RUN, ['gend'], ['spend']], 'Score, Leave (30)'],
])('buttons: %s', (_name, options, steps, want) => {
  vi.useFakeTimers();
  const { cmd } = openTable(options);
  for (const step of steps) cmd(...(step as [string, string]));
  expect(buttons()).toBe(want);
});

test('the next round begins by itself; every message gives the player the full time again', () => {
  vi.useFakeTimers();
  const { cmd, host } = openTable();
  for (const method of ['gbegin', 'rd_offer']) cmd(method);
  vi.advanceTimersByTime(3000);
  expect(buttons()).toContain('Continue (2)');
  cmd('tupdate');
  expect(buttons()).toContain('Continue (5)');
  vi.advanceTimersByTime(5000);
  expect(host.sent).toEqual(['rd_accept <user id="1"/>']);
  expect(buttons()).not.toContain('Continue');
});

test('a table that nothing happens at changes nothing on the page', async () => {
  const { cmd, view } = openTable();
  for (const method of ['gbegin', 'rd_begin']) cmd(method);
  const changes: MutationRecord[] = [];
  const observer = new MutationObserver((records) => changes.push(...records));
  observer.observe(document.body, { subtree: true, childList: true, attributes: true, characterData: true });
  view.updateSysButtons();
  await new Promise((resolve) => setTimeout(resolve, 50));
  observer.disconnect();
  expect(changes).toEqual([]);
});

test('players are waited for before a game, and by who has agreed to it or to its next round', () => {
  const { cmd, table, text } = openTable();
  const isWaiting = (step: () => void): boolean => {
    step();
    return text('vm_cl_layer_common').includes('Waiting for players');
  };
  expect(isWaiting(() => undefined)).toBe(true);
  for (const [offer, agree, begin] of [
    ['goffer', table.sendGameAccept, 'gbegin'],
    ['rd_offer', table.sendRoundAccept, 'rd_begin'],
  ] as const) {
    const steps = [() => cmd(offer), () => agree.call(table), () => cmd(begin)];
    expect(steps.map(isWaiting), offer).toEqual([false, true, false]);
  }
});

test('notices that are shown together do not cover each other, and go when the table changes its size', () => {
  const { view } = openTable({ places: 3, seats: { 1: 1, 2: 2, 3: 3 } });
  for (const pos of [0, 1, 2]) view.getPlaceV(pos).showSwim('Exactly 101: back to 0', true);
  const boxes = [...document.querySelectorAll('.vm_cl_layer_swim .vmcl_tooltip')]
    .map((notice) => notice.getBoundingClientRect())
    .sort((a, b) => a.top - b.top);
  expect(boxes.slice(1).map((box, i) => box.top >= boxes[i].bottom)).toEqual([true, true]);
  view.onResize();
  expect(view.getLayerGSwim().children).toHaveLength(0);
});

test('a closed table leaves no element, listener or timer', () => {
  const { game, view, cmd, host } = openTable();
  const [window, ended] = [game.getWindow(), vi.fn()];
  for (const step of [...RUN, ['tn_offer', user(1, 1)], ['dw_request', user(2)]] as TStep[]) {
    cmd(...(step as [string, string]));
  }
  view.getPlaceV(0).showSwim('Hello', true);
  view.onScoreGame();
  view.showDialogWin('A', 'B', false, 'ok', 'no', 10, 10);
  view.addAnimAtOnce(new CTAnimationFun(CTEvent.CBind(null, ended)));
  game.CloseGame();
  game.CloseGame();
  expect(ended).toHaveBeenCalledOnce();
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
  expect(window.querySelector('.vm_cl_layer_modal, .vmcl_tooltip')).toBeNull();
  press('.eo_game_exit');
  expect(host.events).toEqual([2, 4]);
});

test('a failure while a table is closed keeps nothing of it alive', () => {
  const { game, view, cmd } = openTable();
  for (const step of [...RUN, ['tn_offer', user(1, 1)]] as TStep[]) cmd(...(step as [string, string]));
  vi.spyOn(CTEvent, 'logFailure').mockReturnValue();
  vi.spyOn(view, 'stopAnimQueue').mockImplementation(() => JSON.parse('{'));
  game.CloseGame();
  expect([view.isDestroy(), CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)]).toEqual([true, false]);
  vi.restoreAllMocks();
});

test('an open window locks the table beneath', async () => {
  const { view } = openTable();
  const isLocked = (): boolean =>
    getComputedStyle(document.querySelector('.eo_game_exit') as Element).pointerEvents === 'none';
  const win = view.showDialogWin('A', 'B', true);
  expect(isLocked()).toBe(true);
  win.onMouseClick(new CTEvent('', 0, null, null, win));
  await new Promise((resolve) => setTimeout(resolve));
  expect(isLocked()).toBe(false);
});

test('seats beyond those of the table are hidden, and teams have colours', () => {
  class Big extends CETableGame {
    override getNameView(): string {
      return 'vm_cl_lib_game_table_4';
    }
  }
  const { game } = openTable({ places: 2 });
  const view = new Big(game);
  const { m_sketch, m_table } = game;
  if (!m_table) throw new Error('no table');
  view.init(m_table, m_sketch, m_table.m_places, m_table.m_convention);
  expect([view.m_places_v.length, view.getResInTable('eo_place_3')?.style.visibility]).toEqual([2, 'hidden']);
  expect([0, 1, 2, 3].map((id) => view.getFiltrTeam(id)[5])).toEqual(['f', '0', 'f', '0']);
  view.closeGame();
});

test('an offer sets each clock of its seat to the time that it brings', () => {
  const { cmd, text } = openTable();
  cmd('tn_offer', user(1, 1, '<timer turntime="12" gametime="345"/>'));
  expect([text('eo_place_0 .eo_ttm_turn'), text('eo_place_0 .eo_gtm_game')]).toEqual(['00:12', '05:45']);
});

test('the table is lit only while the own clock runs', async () => {
  const { cmd, table, refuse } = openTable();
  const isLit = (): boolean => !!document.querySelector('.vmcl_own_turn');
  const steps = [
    () => cmd('tn_offer', user(2, 2)),
    () => cmd('tn_offer', user(1, 1)),
    () => table.m_places[0].sendTurnMake([['card', 5]]),
    refuse,
    () => cmd('rd_end'),
  ];
  const lit: boolean[] = [];
  for (const step of steps) {
    step();
    await Promise.resolve();
    lit.push(isLit());
  }
  expect(lit).toEqual([false, true, false, true, false]);
});

test.each([
  [1, ['Pair 2', 'Pair 1', 'Pair 2', '']],
  [0, ['', '', '', '']],
])('with team %i the player at the second seat sees the marks %j', (team, want) => {
  const { view } = openTable({ uid: 2, places: 4, seats: { 2: 2, 3: 3, 4: 4 }, convention: { team } });
  const marks = [0, 1, 2, 3].map((pos) => view.getResInTable(`eo_obj_team_${pos}`));
  const isSeen = (mark: Element | null) => mark?.checkVisibility({ visibilityProperty: true });
  expect(marks.map((mark) => (isSeen(mark) ? mark?.getAttribute('aria-label') : ''))).toEqual(want);
});

test.each([
  ['waits for the last move', 60_000],
  ['is open', 0],
])('a result that %s does not lock the next game', async (_name, pause) => {
  const { view, cmd, land } = openTable();
  if (pause) view.addPause(pause);
  cmd('gend');
  cmd('gbegin');
  land();
  await expect.poll(() => document.querySelectorAll('.eo_result_table, [inert]').length).toBe(0);
});

test('a table that is left before its result makes no more sound', () => {
  const { view, cmd, game } = openTable();
  const sounds = [vi.spyOn(CTSoundConst, 'playSoundType'), vi.spyOn(game, 'getAudioObj')];
  view.addPause(60_000);
  view.addStep(() => view.startSoundStr('lib_card_table'));
  cmd('gend');
  for (const sound of sounds) sound.mockClear();
  game.CloseGame();
  expect(sounds.map((sound) => sound.mock.calls.length)).toEqual([0, 0]);
});
