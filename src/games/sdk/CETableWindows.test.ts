import { afterEach, expect, onTestFinished, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { MovieClip } from '../../overall/elements/controls/MovieClip';
import { CVFrame } from '../../visuals/CVFrame';
import { CVLayer } from '../../visuals/CVLayer';
import { CTConstGames } from './CTConstGames';
import { closeTable, openTable, press, user } from './table.fixture';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  CTBaseConst.TYPE_SINGLE_GAME = false;
  closeTable();
});

/** Title, text and buttons of the open windows, the top one last. */
function windows(): string[] {
  return [...document.querySelectorAll('.vm_cl_layer_modal > *')].map((win) => {
    const parts = ['vm_eo_name_view', 'vm_eo_text_view', 'vm_eo_cancel_view', 'vm_eo_ok_view'];
    const texts = parts.map((name) => win.querySelector(`.${name}`)?.textContent);
    return texts.filter(Boolean).join(' | ');
  });
}

type TStep = readonly [method: string, xml?: string];
const RUN: readonly TStep[] = [['gbegin'], ['rd_begin'], ['tn_offer', user(1, 1)]];

test.each<[string, object, readonly TStep[], string, number, string | undefined]>([
  ['an offer', {}, [['goffer']], '| Shall we play? Stake: 100 coins. | Not now (20) | Play', 20, 'gdecline'],
  [
    'an offer in pairs',
    { places: 4, convention: { team: 1 } },
    [['goffer']],
    '| Shall we play two against two? Stake: 100 coins. | Not now (20) | Play',
    20,
    'gdecline',
  ],
  [
    'a match',
    { turnir: true },
    [['goffer']],
    'New game | Your tournament game is about to start. Are you ready? | Play (40)',
    40,
    'gaccept',
  ],
  [
    'another game',
    {},
    [['gend'], ['goffer'], ['gaccept', user(2)]],
    'New game | Is ready to play. Are you in? Stake: 100 coins. |',
    20,
    'gdecline',
  ],
  [
    'a draw',
    {},
    [...RUN, ['dw_request', user(2)]],
    'Draw | Offers a draw. Do you accept? | Decline (15)',
    15,
    'dw_decline',
  ],
  ['giving up', {}, [...RUN, ['sr_request', user(2)]], 'Resign | Wants to resign. Do you accept?', 15, 'sr_decline'],
  [
    'the end',
    {},
    [['fsh_request', user(2)]],
    'End game | Suggests ending the game as a draw. Do you accept?',
    30,
    'fsh_decline',
  ],
  [
    'a draw that is watched',
    { uid: 9 },
    [...RUN, ['dw_request', user(2)]],
    'Draw | N2 offers a draw. | OK',
    60,
    undefined,
  ],
])('%s is answered for a player who is silent', (_name, options, steps, text, seconds, answer) => {
  vi.useFakeTimers();
  const { cmd, host } = openTable(options);
  for (const step of steps) cmd(...(step as [string, string]));
  expect(windows().at(-1)).toContain(text);
  vi.advanceTimersByTime(seconds * 1000 - 1);
  expect(host.sent).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(host.sent.map((request) => request.split(' ')[0])).toEqual(answer ? [answer] : []);
  expect(host.events.flat()).not.toContain(CTConstGames.EVENT_GAME_ACCEPT);
});

test.each([false, true])('whoever presses "Play" is led to the table; at a tournament: %j', (turnir) => {
  const { cmd, host } = openTable({ turnir });
  cmd('goffer');
  press('.vm_cl_layer_modal .vm_eo_ok_view');
  expect(host.events.flat()).toContain(CTConstGames.EVENT_GAME_ACCEPT);
});

test.each<[string, readonly TStep[], string]>([
  ['another game', [['gend'], ['goffer'], ['gaccept', user(2)]], 'gaccept'],
  ['a draw', [...RUN, ['dw_request', user(2)]], 'dw_accept'],
])('a press that was under way when %s was offered does not answer', (_name, steps, yes) => {
  vi.useFakeTimers();
  const { cmd, host } = openTable();
  for (const step of steps) cmd(...(step as [string, string]));
  const question = document.querySelector('.vm_cl_layer_modal > [aria-disabled=true]');
  const pressAll = (...parts: string[]) => {
    for (const part of parts) question?.querySelector<HTMLElement>(`.vm_eo_${part}_view`)?.click();
  };
  pressAll('ok', 'cancel', 'close');
  document.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape' }));
  expect(host.sent).toEqual([]);
  vi.advanceTimersByTime(1000);
  pressAll('ok');
  expect(host.sent).toEqual([expect.stringContaining(yes)]);
});

test.each([
  ['the server has refused for the silent player', 1],
  ['another player has refused', 2],
])('an offer is over and needs no answer when %s', (_name, uid) => {
  vi.useFakeTimers();
  const { cmd, host, text } = openTable();
  cmd('goffer');
  cmd('gdecline', user(uid));
  vi.advanceTimersByTime(60_000);
  expect([windows(), host.sent]).toEqual([[], []]);
  expect(text('vm_cl_layer_common')).toContain('Waiting');
});

test('a question for a draw is over when the server has refused for the silent player', () => {
  const { cmd } = openTable();
  const steps: readonly TStep[] = [...RUN, ['dw_request', user(2)], ['dw_decline', user(1)]];
  for (const step of steps) cmd(...(step as [string, string]));
  expect(windows()).toEqual([]);
});

test('without a stake the offer names none', () => {
  const { cmd, table } = openTable();
  table.m_convention.setParam('bet', '0');
  cmd('goffer');
  expect(windows()[0]).toContain('| Shall we play? |');
});

/** The page's uppermost layer. */
function addLayer(): Element {
  const above = document.createElement('div');
  above.id = CVFrame.LAYER_ERROR_ID;
  document.documentElement.append(above);
  onTestFinished(() => above.remove());
  return above;
}

test('a question is in view above what covers the table, and leaves the focus there', async () => {
  const above = addLayer();
  const { cmd, game } = openTable();
  const lobby = new CVLayer(game.getWindow());
  const line = document.body.appendChild(document.createElement('textarea'));
  const where = (): unknown[] => [above.children.length, windows().length, document.activeElement === line];
  line.focus();
  lobby.setLock();
  cmd('goffer');
  await expect.poll(where).toEqual([1, 0, true]);
  lobby.setUnLock();
  await expect.poll(where).toEqual([0, 1, true]);
  lobby.setLock();
  await expect.poll(where).toEqual([1, 0, true]);
  cmd('gbegin');
  await expect.poll(where).toEqual([0, 0, true]);
});

test('a question is in view above another tab, too, and follows the player there and back', async () => {
  const above = addLayer();
  const { cmd, game, host } = openTable();
  const where = (): number[] => [above.children.length, windows().length];
  const table = game.getWindow();
  const page = table.parentElement;
  table.remove();
  cmd('goffer');
  expect(where()).toEqual([1, 0]);
  above.querySelector<HTMLElement>('.vm_eo_ok_view')?.click();
  expect(host.sent, 'a press that was meant for the other tab').toEqual([]);
  page?.append(table);
  await expect.poll(where).toEqual([0, 1]);
  table.remove();
  await expect.poll(where).toEqual([1, 0]);
});

test('a result that comes late opens beneath the question for another game, which keeps the focus', () => {
  const { cmd, view, land } = openTable();
  view.addPause(1000);
  cmd('gend', END);
  cmd('goffer');
  cmd('gaccept', user(2));
  const no = document.querySelector<HTMLElement>('.vm_eo_cancel_view');
  no?.focus();
  land();
  expect(windows()).toEqual([expect.stringContaining('Game over'), expect.stringContaining('Is ready to play')]);
  expect(document.activeElement).toBe(no);
});

test('while the players are asked whether to finish, the next round does not begin by silence', () => {
  const { cmd, answer, text } = openTable();
  for (const method of ['gbegin', 'rd_offer']) cmd(method);
  expect(text('eo_game_continue')).toBe('Continue (5)');
  press('.eo_game_finish');
  expect(windows()).toEqual(['End game | Offer to end the game as a draw? | Cancel (20) | Offer']);
  press('.vm_cl_layer_modal .vm_eo_ok_view');
  cmd('fsh_request', user(2));
  answer('fsh_request', '<error id="12"/>'); // both have asked at once
  expect(windows()).toEqual([expect.stringContaining('Suggests ending the game')]);
  cmd('fsh_accept', user(1));
  expect(text('eo_game_continue')).toBe('Continue');
  cmd('fsh_decline', user(3));
  expect(text('eo_game_continue')).toBe('Continue (5)');
});

test('an own request is confirmed and then waited for, until another player declines', () => {
  const { cmd, host } = openTable();
  for (const step of RUN) cmd(...(step as [string, string]));
  press('.eo_game_draw');
  expect([windows(), host.sent]).toEqual([['Draw | Offer a draw? | Cancel (20) | Offer'], []]);
  press('.vm_cl_layer_modal .vm_eo_ok_view');
  expect([windows(), host.sent]).toEqual([
    ['Draw | Waiting for the other players to answer…'],
    ['dw_request <user id="1"/>'],
  ]);
  cmd('dw_request', user(1));
  cmd('dw_decline', user(2));
  expect(windows()).toEqual(['Message | Has declined the offer. | OK (3)']);
  cmd('rd_end');
  expect(windows(), 'the game goes on').toEqual([]);
});

test.each([
  ['100', {}, 'Resign this game? You lose your whole stake: 100 coins. |'],
  ['0', {}, 'Resign this game? |'],
])('with a stake of %s at a table %j whoever gives up reads: %s', (bet, options, text) => {
  const { cmd, table } = openTable(options);
  table.m_convention.setParam('bet', bet);
  for (const step of RUN) cmd(...(step as [string, string]));
  press('.eo_game_surrender');
  expect(windows()[0]).toContain(text);
});

test.each([
  [2, ''],
  [3, ' You and your partner both lose your stakes: 100 coins each.'],
])('in pairs the player at the first seat who lets number %i give up is told: "%s"', (asker, cost) => {
  const { cmd } = openTable({ places: 4, seats: { 1: 1, 2: 2, 3: 3, 4: 4 }, convention: { team: 1 } });
  for (const step of [...RUN, ['sr_request', user(asker)]]) cmd(...(step as [string, string]));
  expect(windows()[0]).toContain(`Do you accept?${cost} |`);
});

test.each([
  [{}, 'You lose your whole stake: 100 coins.'],
  [{ places: 4, convention: { team: 1 } }, 'You and your partner both lose your stakes: 100 coins each.'],
])('who leaves a game at a table %j reads: %s', (options, cost) => {
  expect(openTable(options).game.getExitWarning()).toContain(cost);
});

test('a request that was not sent is not waited for; one that is refused shows the error', () => {
  const { cmd, host, view, answer } = openTable();
  host.online = false;
  view.onClickFinish();
  expect(windows()).toEqual([]);
  host.online = true;
  view.onClickFinish();
  answer('fsh_request', '<error id="12"/>');
  expect(windows()[0]).toContain('Erorr: 12');
  cmd('gbegin');
  expect(windows()).toHaveLength(1);
});

test.each(['rd_begin', 'rd_end', 'gbegin'])('when the game goes on with %j, nobody waits any more', (method) => {
  const { cmd, view } = openTable();
  view.onClickSurrender();
  cmd(method);
  expect(windows()).toEqual([]);
  const own = new MovieClip(document.createElement('div'));
  view.m_win_dialog = own;
  view.m_layer_dialog.addChild(own.display() as Element);
  cmd(method);
  expect(own.parent).not.toBeNull();
});

function rows(): string[] {
  const lines = [...document.querySelectorAll<HTMLTableRowElement>('.eo_result_table tr')];
  return lines.map((line) => [...line.cells].map((cell) => cell.textContent).join(' | '));
}

const RATES =
  '<rtgs><rtg user="1" urch="4" urv="2206" grch="12" grv="1500"/><rtg user="2" urch="-1" grch="-5" grv="3"/></rtgs>';
const result = (uid: number, data: string): string => user(uid, uid, `<result ${data}/>`);
const END = `${RATES}<users>${result(1, 'cash="150" reason="win"')}${result(2, 'cash="50"')}${user(3, 1)}</users>`;

test('the result shows each share of the bank and what became of the ratings', () => {
  const { cmd, game, heard } = openTable();
  const texts: Record<string, string> = { win_prefix_reason_name: 'All cards' };
  vi.spyOn(game, 'getLanguageStr').mockImplementation((key) => texts[key] ?? '');
  cmd('gend', END);
  expect(rows().slice(1)).toEqual([
    'N1 | 75.00 % | 150 | +12 (1512) | +4 (2210) | All cards',
    'N2 | 25.00 % | 50 | -5 (0) | -1 (0) | ',
    'N3 | 0.00 % |  |   |   | ',
  ]);
  expect(heard()).toEqual(['N1: All cards, 150 coins. N2: 50 coins']);
});

test('who loses the seat while the result still stands reads it once more', () => {
  const { cmd, game } = openTable();
  cmd('gend', END);
  const gone = 'Your seat at the table was given up.';
  expect(game.getFarewell()).toBe(`N1: Win, 150 coins. N2: 50 coins. ${gone}`);
  press('.vm_eo_ok_view');
  expect(game.getFarewell()).toBe(gone);
});

test('a press that was meant for the last result agrees to no other game', () => {
  const { cmd, host } = openTable();
  cmd('gend', END);
  for (const method of ['goffer', 'gdecline', 'goffer']) cmd(method, user(2));
  press('.vm_cl_layer_modal > :last-child .vm_eo_ok_view');
  expect(host.sent).toEqual([]);
});

test('a client for one game leaves out the overall rating, a table without a bet the share', () => {
  CTBaseConst.TYPE_SINGLE_GAME = true;
  const { cmd, table } = openTable();
  table.m_convention.setParam('bet', '0');
  cmd('gend', END.replace('reason="win"', ''));
  expect(rows().slice(0, 2)).toEqual(['Player | % | Result | Game rating', 'N1 |   | 150 | +12 (1512)']);
});

test('a match shows its result with the ratings of its last game', () => {
  const { cmd } = openTable({ turnir: true });
  cmd('gend', END);
  expect(rows()).toEqual([]);
  cmd(
    'spend',
    `<plrs rate="1"><user uid="1" nick="N1" cntw="3" rtgam="7" win="1"/><user uid="2" nick="N2" reason="2"/></plrs>`,
  );
  expect(windows()[0]).toContain('Match over');
  expect(rows()).toEqual([
    'Player | Score | Match rating | Game rating | Overall rating | Result',
    'N1 | 3 | 7 | +12 (1512) | +4 (2210) | Win',
    'N2 |  |  | -5 (0) | -1 (0) | Left the game',
  ]);
});

test('between two games of a match the result tells that another one follows', () => {
  const { cmd } = openTable({ turnir: true });
  cmd('gend', END.replace('<users>', '<users next="1">'));
  expect(windows()[0]).toContain('The next game of the match starts soon.');
});

test('the score of the game lists who plays', () => {
  const { table } = openTable({ places: 3 });
  table.m_places[1].setGScore(7);
  press('.eo_game_score');
  press('.eo_game_score');
  expect([windows().length, rows()]).toEqual([1, ['Player | Score', 'N1 | 0', 'N2 | 7']]);
});

test('the styles know when only a question beside the table is open', async () => {
  const { cmd, view } = openTable();
  const isAside = async (): Promise<boolean> => {
    await new Promise((resolve) => setTimeout(resolve));
    return !!document.querySelector('.vmcl_asked_aside');
  };
  for (const step of RUN) cmd(...(step as [string, string]));
  expect(await isAside()).toBe(false);
  cmd('dw_request', user(2));
  expect(await isAside()).toBe(true);
  const cover = view.m_layer_dialog.addChild(document.createElement('div'));
  expect(await isAside()).toBe(false);
  cover.remove();
  expect(await isAside()).toBe(true);
  view.closeWinDialog();
  expect(await isAside()).toBe(false);
});
