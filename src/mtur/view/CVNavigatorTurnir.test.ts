import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { TestLobby } from '../../base/TestLobby';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { turText } from '../turText';
import { isShown, TestTurnir, table, user, xml } from './TestTurnir';

const FOUR = [user(5), user(41), user(42), user(43)];
const SEMI = xml(
  'tables',
  { step: 2, next: 1 },
  table(301, '5,43', 1, 2) + table(302, '41,42', 2, 2) + table(303, '', 1, 1),
);
const TOTE = { stid: 4, wtote: 45, tote: '1:45:10:10:400' };

let page: TestTurnir;
/** The contexts of the wishes to leave. */
let exits: unknown[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'performance'] });
  page = new TestTurnir(TestLobby.opened());
  exits = [];
  const note = (event: CTEvent) => exits.push(event.context);
  page.view.addEventListener(CElementsConst.EVENT_EXIT, CTEvent.CBind(null, note));
});

afterEach(() => {
  page.destroy();
  CELanguageConst.setCurLanguage('ru');
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const pass = (seconds: number) => vi.advanceTimersByTime(seconds * 1000);
const press = (selector: string) => document.querySelector<HTMLElement>(selector)?.click();
const getBlocks = () =>
  ['tables_list', 'tur_step_column', 'tur_wait_header', 'tur_info', 'tur_result']
    .filter((name) => isShown(page.find(`.eo_tur_center > .eo_${name}`)))
    .join(' ');

describe('states', () => {
  test.each([
    ['open, watching', { stid: 2 }, [user(41)], 'tur_wait_header tur_info', 'exit pl'],
    ['full, watching', { stid: 3, max: 1 }, [user(41)], 'tur_wait_header tur_info', 'exit (pl)'],
    ['open, playing', { stid: 2 }, FOUR, 'tur_wait_header tur_info', 'exit vi'],
    ['tote', TOTE, FOUR, 'tur_wait_header tur_info', 'exit'],
    ['running, playing', {}, FOUR, 'tables_list tur_step_column', '(exit) (next)'],
    ['running, finished', {}, [user(5, { finish: 3 })], 'tables_list tur_step_column', 'exit'],
    ['over', { stid: 6 }, FOUR, 'tur_result', 'exit'],
    ['failed', { stid: 8 }, FOUR, '', 'exit'],
  ])('%s', (_, terms, users, blocks, buttons) => {
    page.enter(terms, users);
    expect([getBlocks(), page.buttons()]).toEqual([blocks, buttons]);
    expect(page.location).toMatchObject({ m_handler: 'durak_podkidnoyturs', m_tur_id: 12, m_table_id: 0 });
  });

  test('the countdown follows the clock and the server, and ends at zero', () => {
    page.enter({ stid: 2, wait: 3700 }, FOUR);
    expect(page.text('.eo_time_v')).toBe('01:01:40');
    page.update({ stid: 2, wait: 75 });
    pass(1);
    expect(page.text('.eo_time_v')).toBe('01:14');
    const hidden = vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 60_000);
    pass(1);
    expect([page.text('.eo_time_v'), page.tur.m_wait]).toEqual(['00:14', 14]);
    hidden.mockRestore();
    pass(100);
    expect(page.text('.eo_time_v')).toBe('00:00');
  });

  test('too few players stop the countdown; the rules of chat and tote are told', () => {
    page.enter({ stid: 2, wait: 75 }, FOUR.slice(1));
    expect(page.text('.eo_tur_center > .eo_tur_info')).toBe('');
    page.update({ stid: 3, pls: 3, chblk: 1, tote: TOTE.tote });
    pass(2);
    expect(page.text('.eo_tur_wait_header')).toBe('СейчасЖдём игроков: 3 из 4');
    expect(page.find('.eo_tur_center > .eo_tur_info').innerHTML).toMatch(/другу\.<br>_{29}<br>Перед началом/);
    page.push('turupd', xml('usr_add', { w: 0 }, user(44)));
    expect(page.text('.eo_state_v')).toBe(turText('TUR_STATE_WAIT_BASE2'));
  });

  test('at the end the winners stand in order, and the page is left after 120 to 150 seconds', () => {
    page.enter({ bet: 'any:100' }, FOUR);
    page.push('plfinish', user(42, { finish: 2 }));
    page.push('plfinish', user(41, { finish: 1 }));
    page.update({ stid: 6, pls: 4 }, () => page.view.endTurnir());
    expect(page.text('.eo_list_wins')).toMatch(/p41.*228.*p42.*50/s);
    pass(119);
    expect(exits).toEqual([]);
    pass(31);
    expect(exits).toEqual([null]);
  });

  test('a tournament closed during play shows no tables and is left after a minute', () => {
    page.enter({}, FOUR, SEMI);
    page.update({ stid: 7 }, () => page.view.closeTurnir());
    expect(getBlocks()).toBe('tur_wait_header tur_info');
    pass(60);
    expect(exits).toEqual([null]);
  });

  test('the chat is blocked while the own player is in', () => {
    page.enter({ stid: 2, chblk: 1 }, FOUR);
    const heard = () => ['5', '41', '42', '99'].filter((uid) => CElementsConst.isVisibleMessChat(uid));
    page.update({ chblk: 1, cstep: 100 }, () => page.view.startTurnir());
    page.push('plsfinish', '<users><usr ids="41"/></users>');
    expect(heard()).toEqual(['5', '42']);
    page.push('plfinish', user(5, { finish: 3 }));
    expect(heard()).toEqual(['5', '41', '42', '99']);
  });

  test.each([
    ['still in', FOUR, false],
    ['out by then', [user(5, { finish: 3 }), ...FOUR.slice(1)], true],
  ])('the block outlasts a lost connection, until the player is back and %s', (_, players, isHeard) => {
    page.enter({ chblk: 1 }, FOUR);
    page.destroy();
    expect(CElementsConst.isVisibleMessChat('99')).toBe(false);
    page = new TestTurnir(TestLobby.opened());
    page.enter({ chblk: 1 }, players);
    expect(CElementsConst.isVisibleMessChat('99')).toBe(isHeard);
  });

  test('another language reaches every text', async () => {
    page.enter({}, [user(5, { tur: 1 }), ...FOUR.slice(1)], SEMI);
    await page.players();
    CELanguageConst.setCurLanguage('en');
    page.view.updateLanguage();
    await page.players();
    expect(page.text('.eo_tur_center') + page.text('.eo_tur_left')).not.toMatch(/[а-я]/i);
    expect(page.text('.eo_name_turnir')).toBe('Evening');
  });

  test.each(['setOutTurnir', 'destroy'] as const)('%s leaves no countdown, window or listener', (end) => {
    const ticking = CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER);
    page.enter({ ...TOTE, chblk: 1 }, FOUR);
    page.view.m_tote.onClickAdd('41');
    page.view.m_buttons.startTimerButton('eo_button_exit', 5);
    page.view[end]();
    page.push('waitgame', '<wait plrs="41"/>');
    pass(10);
    expect([page.windows(), exits, page.tur.m_wtote]).toEqual([[], [], 45]);
    expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(ticking);
  });
});

describe('players and tables', () => {
  test('players stand by place, then the own, then by status and nick', async () => {
    const out = [user(1, { finish: 100 }), user(2, { finish: 3 }), user(3, { plout: 1 })];
    page.enter({}, [...out, user(7), user(6), user(8, { status: 'vip', tur: 4 }), user(5, { tur: 100 })]);
    expect(await page.players('eo_step')).toEqual(['p5 Отб.', 'p8 1/4', 'p6', 'p7', 'p3 x', 'p2 x', 'p1 x']);
    expect(page.text('.eo_count')).toBe('4 из 7');
  });

  test('of those who have finished, only the first is marked as the winner', async () => {
    page.enter({ stid: 6 }, [user(2, { finish: 2 }), user(1, { finish: 1 }), user(3, { plout: 1 })]);
    expect((await page.rows('.cl_pl_winner .eo_nick')).map((nick) => nick.textContent)).toEqual(['p1']);
  });

  test('who leaves goes from the list before the tote, and stays on it later', async () => {
    page.enter({ stid: 2 }, FOUR);
    page.push('turupd', xml('usr_del', { w: 0 }, user(41)));
    page.push('turupd', xml('usr_del', { w: 1 }, user(42)));
    page.push('turupd', xml('usr_add', { w: 0 }, user(43)));
    page.push('pl_to_wt', user(43));
    page.push('wt_to_pl', user(44));
    expect([await page.players(), await page.watchers(), page.tur.m_pl_count]).toEqual([
      ['p5', 'p42', 'p44'],
      ['p43'],
      3,
    ]);
    page.update({});
    page.push('turupd', xml('usr_del', { w: 0 }, user(5)));
    expect([await page.players(), page.buttons()]).toEqual([['p42', 'p44', 'p5 x'], 'exit']);
  });

  test('a table with free seats gives its number, and the end of an old table of that number does not take it', async () => {
    page.enter({}, FOUR, SEMI);
    page.push('rupdate', xml('table_set', {}, table(303, '5', 1, 1)));
    page.push('rupdate', ['301', '999'].map((id) => `<table_del><table id="${id}"/></table_del>`).join(''));
    page.push('rupdate', xml('table_set', {}, table(304, '', 9, 16)));
    expect(await page.players('eo_num')).toEqual(['p5 1', 'p41 2', 'p42 2', 'p43']);
    expect(await page.tables()).toEqual(['now №2 2/2', 'next №1 1/2']);
    page.push('nstep', '<tur step="1" next="0"/>');
    expect([await page.tables(), page.text('.eo_tur_step_column')]).toEqual([['now №1 1/2'], 'Финал']);
  });

  test('the chosen table is asked about once at a time, and again after an error', async () => {
    page.enter({}, FOUR, SEMI);
    const [first, second] = await page.rows('.vmcl_tr .eo_elm');
    const people = (id: number, uid: number) => xml('table', { id, turntime: 20 }, `<users>${user(uid)}</users>`);
    first.click();
    first.click();
    expect(page.sent('tinfo')).toEqual(['<table id="301" tur="12" handle="durak_podkidnoyturs"/>']);
    page.answer('tinfo', '', 201115);
    first.click();
    second.click();
    page.answer('tinfo', people(301, 77));
    expect([page.text('.eo_list_play'), page.tur.m_tables?.get('301')?.m_players]).toEqual(['', ['77']]);
    page.answer('tinfo', people(302, 41));
    expect(page.text('.eo_list_play .eo_nick')).toBe('p41');
    page.location.m_table_id = 301;
    page.push('rupdate', '<table_del><table id="302"/></table_del>');
    expect(page.text('.eo_list_play .eo_nick'), 'beside a game the panel is the game’s').toBe('p41');
  });

  test('the buttons of a row open the profile and change the contacts', async () => {
    page.enter({}, FOUR);
    const add = vi.spyOn(page.club.account.user, 'doAddContact');
    const [, row] = await page.rows('.vmcl_tur_user');
    for (const name of ['eo_profile', 'eo_black']) row.querySelector<HTMLElement>(`.${name}`)?.click();
    expect([page.list.onClickInfo.mock.calls, add.mock.calls]).toEqual([[['41']], [['41', false]]]);
  });
});

describe('between two games', () => {
  test.each([
    [25, 15],
    [10, 1],
    [5, 1],
  ])('a wait of %i seconds asks for the next game after %i', (time, after) => {
    page.enter({}, FOUR, SEMI);
    page.push('plwait', xml('wait', { time }));
    expect([page.buttons(), page.text('.eo_tur_next')]).toEqual(['(exit) next', `Следующий матч (${after})`]);
    pass(after - 1);
    expect(page.sent('nextsp')).toEqual([]);
    pass(1);
    expect(page.sent('nextsp')).toEqual(['<next/>']);
  });

  test.each([
    [0, 0],
    [1, 1],
  ])('once the table is full, a word of waiting goes and that of going on stays (dtur %i)', (dtur, windows) => {
    page.enter({}, FOUR, SEMI);
    page.push('waitgame', xml('wait', { plrs: 41, tur: 1, dtur }));
    page.push('plwait', '<wait time="30"/>');
    expect(page.windows()).toHaveLength(windows);
  });

  test('the countdown goes on after a reload, and the call to the table ends it', () => {
    page.enter({}, [user(5, { wait: 22 }), ...FOUR.slice(1)], SEMI);
    expect(page.text('.eo_tur_next')).toBe('Следующий матч (12)');
    page.push('pljoin', '<table id="301"/>');
    pass(13);
    expect([page.sent('nextsp'), page.buttons()]).toEqual([[], '(exit) (next)']);
  });

  test('a lost focus rests on the title and goes on to the next game, unless the player has taken it elsewhere', () => {
    page.enter({}, FOUR, SEMI);
    expect(document.activeElement).toBe(page.find('.eo_name_turnir'));
    page.enter({}, [user(5, { wait: 20 }), user(41)], SEMI);
    expect(document.activeElement).toBe(page.find('.eo_tur_next'));
    const field = document.body.appendChild(document.createElement('input'));
    field.focus();
    page.update({});
    expect(document.activeElement).toBe(field);
  });

  test('awaited opponents are marked and named until the game begins', async () => {
    page.enter({}, FOUR, SEMI);
    page.push('plfinish', user(43, { finish: 4, leave: 1 }));
    page.push('rupdate', xml('table_set', {}, table(303, '5', 1, 1)));
    page.push('waitgame', '<wait plrs="41,42" tur="2"/>');
    expect(await page.players()).toEqual(['p5', 'p41 !', 'p42 !', 'p43 x']);
    expect(await page.tables()).toEqual(['now №1 2/2', 'now №2 2/2 !', 'next №1 1/2']);
    expect(page.text('.eo_tur_own')).toBe('Ваш матч: Финал, стол №1Возможные соперники: p41, p42');
    expect(page.windows()).toEqual([turText('TUR_TEXT_WAIT_NEXT_TUR', { tur: 'Полуфинал' })]);
    page.push('rupdate', xml('table_set', {}, table(303, '5,42', 1, 1)));
    page.push('pljoin', '<table id="303"/>');
    expect([await page.players(), page.windows()]).toEqual([['p5', 'p41', 'p42', 'p43 x'], []]);
    expect(page.text('.eo_own_opponents')).toBe('Против вас: p42');
  });

  test.each([
    ['waitgame', '<wait plrs="41" tur="2" dtur="1"/>', 'TUR_TEXT_WAIT_OPPONENT_DOP_TUR', false],
    ['waitgame', '<wait plrs="41"/>', 'TUR_TEXT_WAIT_OPPONENT', false],
    ['waitdop', '', 'TUR_TEXT_WAIT_DOP_TUR', false],
    ['plfinish', user(5, { finish: 3 }), 'TUR_TEXT_WINDOW_LOOSER', false],
    ['plfinish', user(5, { finish: 2 }), 'TUR_TEXT_WINDOW_MY_WIN', false],
    ['plsfinish', '<users><usr ids="41:1,5"/></users>', 'TUR_TEXT_WINDOW_LOOSER', true],
    ['plfinish', user(41, { finish: 2 }), 'TUR_TEXT_WINDOW_WIN_OPPON', true],
  ])('at a table, %s %s tells %s; at once: %s', (method, content, key, atOnce) => {
    page.enter({}, FOUR, SEMI);
    page.location.m_table_id = 301;
    page.push(method, content);
    expect(page.windows().length > 0).toBe(atOnce);
    page.location.m_table_id = 0;
    page.view.m_messages.showKept();
    expect(page.windows()).toEqual([expect.stringContaining(turText(key, { place: 2 }))]);
  });

  test('who is out watches, unless they have left', async () => {
    page.enter({}, FOUR, SEMI);
    page.push('plsfinish', '<users><usr ids="41:1,42,99"/></users>');
    page.push('plfinish', user(43, { finish: 4, leave: 1 }));
    page.push('plfinish', user(5, { finish: 3 }));
    expect([await page.watchers(), page.buttons()]).toEqual([['p5', 'p42'], 'exit']);
    expect(await page.players('eo_num')).toEqual(['p5 x', 'p43 x', 'p41 x', 'p42 x']);
  });
});

describe('what a player does', () => {
  test.each([
    [{ bet: 'any:600' }, 'showNoMany'],
    [{ stat_in: 'club,vip' }, 'showNoStatus'],
  ] as const)('%j is refused without asking', (terms, box) => {
    page.enter({ stid: 2, ...terms }, [user(41)]);
    press('.eo_tur_pl');
    expect([page.list[box].mock.calls.length, page.sent('wt_to_pl')]).toEqual([1, []]);
  });

  test('a ticket stands for the fee; one request goes out, and a refusal frees the button', async () => {
    vi.spyOn(CElementsConst, 'isBilet').mockImplementation((id) => id === '7');
    page.enter({ stid: 2, bet: 'any:600;bilet:7' }, [user(41)]);
    press('.eo_tur_pl');
    page.push('turupd', xml('usr_add', { w: 0 }, user(42)));
    press('.eo_tur_pl');
    expect(page.sent('wt_to_pl')).toEqual(['<tur id="12" handle="durak_podkidnoyturs"/>']);
    page.answer('wt_to_pl', '', 202113);
    expect(page.list.showErrorMes).toHaveBeenCalledWith(turText('TUR_USER_VINNER_BILET_SERIES'));
    press('.eo_tur_pl');
    page.answer('wt_to_pl', user(5));
    expect([await page.players(), page.buttons()]).toEqual([['p5', 'p41', 'p42'], 'exit vi']);
    press('.eo_tur_vi');
    page.answer('pl_to_wt', '', 202110);
    expect(page.list.showErrorMes).toHaveBeenLastCalledWith(expect.stringContaining('Error: 202110'));
    press('.eo_tur_vi');
    page.answer('pl_to_wt', user(5));
    expect([await page.watchers(), page.buttons()]).toEqual([['p5'], 'exit pl']);
  });

  test('a player who leaves during the tote is asked first', () => {
    page.enter(TOTE, FOUR);
    press('.eo_tur_exit');
    expect(exits).toEqual([]);
    expect(document.querySelector('#VM_layer_modal .vm_eo_text_view')?.textContent).toMatch(
      /взнос \(\d+ монет\) пропадёт/,
    );
    press('#VM_layer_modal .vm_eo_ok_view');
    expect(exits).toEqual([1]);
  });

  test('a bet is placed up to the cap, shown and taken back; the window goes when play begins', async () => {
    page.enter(TOTE, [user(41, { nick: '%3Cb%3E', st_bet: 70 })], '<tote><pl uid="41" bet="20"/></tote>');
    expect(page.find('.eo_left_div').className).toBe('eo_left_div cl_turtab_tote cl_tur_st_tote');
    expect(await page.players('eo_bet', 'eo_bet_all')).toEqual(['<b> 20 70']);
    press('.eo_act');
    expect(document.querySelector('.vmcl_tote .eo_name_view')?.textContent).toBe('<b>');
    expect(page.find('.vmcl_tur_user').matches('.cl_active')).toBe(false);
    Object.assign(document.querySelector('.eo_new_bet') ?? {}, { value: '9000' });
    press(':has(> .vmcl_tote) .vm_eo_ok_view');
    expect(page.sent('tote_st')).toEqual(['<tur id="12" handle="durak_podkidnoyturs" bet="400" obj="41"/>']);
    page.answer('tote_st', '<ok obj="41" bet="400"/>');
    page.push('upd_st', '<upd_st all="450" uid="41" val="440"/>');
    expect([await page.players('eo_bet', 'eo_bet_all'), page.text('.eo_sum_bets b')]).toEqual([['<b> 400 440'], '450']);
    press('.eo_act');
    press('.eo_clear_bet');
    page.answer('tote_clst', '<ok obj="41"/>');
    page.push('upds_st', '<upds_st all="50"><upd uid="41" val="40"/></upds_st>');
    expect(await page.players('eo_bet', 'eo_bet_all')).toEqual(['<b> 0 40']);
    press('.eo_act');
    page.update({ tote: TOTE.tote }, () => page.view.startTurnir());
    press('.eo_act');
    expect(page.windows()).toEqual([]);
  });
});
