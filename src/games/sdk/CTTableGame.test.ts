import { afterEach, expect, test, vi } from 'vitest';
import { CTTableConst as S } from './CTTableConst';
import { closeTable, openTable, press, user } from './table.fixture';

afterEach(closeTable);

test('the own seat is drawn in front, the others round the table after it', () => {
  const { table } = openTable({ uid: 4, places: 4, seats: { 1: 1, 2: 2, 3: 3, 4: 4 } });
  expect(table.m_places.map((seat) => seat.getPlaceV().getPos())).toEqual([1, 2, 3, 0]);
  expect(document.querySelector('.eo_place_0 tspan')?.textContent).toBe('N4');
  expect(table.rotationPlaces(3)).toBe(false);
});

test.each([
  ['a player with two seats', 1, { 1: [2, 3] }, false],
  ['a stranger', 9, { 1: 2 }, true],
  ['a guest', 0, { 1: 2 }, true],
])('%s sees the seats as they are', (_name, uid, seats, watches) => {
  const { table } = openTable({ uid, places: 4, seats });
  expect(table.isWatcher()).toBe(watches);
  expect(table.m_places.map((seat) => seat.getPlaceV().getPos())).toEqual([0, 1, 2, 3]);
});

test('a game runs through its states, from the offer to the next offer', () => {
  const { table, cmd, host } = openTable();
  const seats = user(1, 1) + user(2, 2);
  const steps: [step: () => unknown, state: number][] = [
    [() => cmd('goffer'), 0x1004],
    [() => table.sendGameAccept(), 0x2004],
    [() => cmd('gbegin'), 0x5],
    [() => cmd('rd_offer'), 0x1015],
    [() => table.sendRoundAccept(), 0x2015],
    [() => cmd('rd_begin', seats), 0x25],
    [() => cmd('tn_offer', user(1, 1)), 0x125],
    [() => table.getSelfPlace()?.sendTurnMake([['card', 12]]), 0x525],
    [() => cmd('tn_make', user(1, 1, '<turn/>')), 0x425],
    [() => cmd('tn_make', user(2, 2, '<turn/>')), 0xc25],
    [() => cmd('rd_end', seats), 0x35],
    [() => cmd('rd_offer'), 0x1035],
    [() => cmd('gend'), 0x6],
    [() => cmd('goffer'), 0x1006],
  ];
  for (const [step, state] of steps) {
    step();
    expect(table.getState()).toBe(state);
  }
  expect(host.sent).toEqual([
    'gaccept <user id="1"/>',
    'rd_accept <user id="1"/>',
    'tn_make <turn card="12" place="1"/>',
  ]);
});

test.each([
  ['has just refused a game', ['goffer', 'gdecline'], 100, {}, /^You didn’t agree to play, so/],
  ['lacks the coins for the next one', ['gend'], 99, {}, /was given up. You don’t have enough coins/],
  ['has refused, but not just now', ['gdecline', 'goffer', 'rnotify', 'tupdate'], 100, {}, /^Your seat .* given up.$/],
  ['goes back to a tournament', ['gend'], 0, { turnir: true }, /^$/],
  ['has only watched', [], 0, { uid: 9 }, /^This table no longer exists.$/],
])('who loses the table and %s reads no more than is known', (_name, methods, coins, options, text) => {
  const { game, cmd, host } = openTable(options);
  host.coins = coins;
  for (const method of methods) cmd(method, user(1));
  expect(game.getFarewell()).toMatch(text);
});

test.each([
  ['a player', 1, ['goffer'], [1], 2],
  ['a player after a game', 1, ['gend', 'goffer'], ['end', 8], 0],
  ['a watcher', 9, ['goffer'], [], 0],
])('an offered game calls %s as it should', (_name, uid, methods, calls, stars) => {
  const { cmd, host } = openTable({ uid });
  for (const method of methods) cmd(method);
  expect(host.events).toEqual(calls);
  expect(document.querySelectorAll('.vmcl_satr_rate_0')).toHaveLength(stars);
});

test('all seats read their turns before any of them acts; the table hears of it last', () => {
  const { table, cmd } = openTable();
  const calls: string[] = [];
  for (const seat of table.m_places) {
    vi.spyOn(seat, 'onParseTurnMake').mockImplementation(() => void calls.push(`read ${seat.getId()}`));
    vi.spyOn(seat, 'onReceiveTurnMake').mockImplementation(() => void calls.push(`act ${seat.getId()}`));
  }
  vi.spyOn(table, 'onTableTurnMake').mockImplementation((_data, places) => void calls.push(`table ${places}`));
  cmd('tn_make', user(2, 2, '<turn/>') + user(1, 1, '<turn/>'));
  expect(calls).toEqual(['read 1', 'read 0', 'act 1', 'act 0', 'table 1,0']);
});

test('offers of turns are counted until the turn comes', () => {
  const { table, cmd } = openTable({ places: 3, seats: { 1: 1, 2: 2, 3: 3 } });
  cmd('tn_offer', `<users>${user(1, 1)}${user(2, 2)}</users>`);
  expect([table.m_turnOffer, table.getState() & S.STATE_MASK_TURN]).toEqual([[1, 2], 0x300]);
  cmd('tn_make', user(1, 1, '<turn/>'));
  expect([table.m_turnOffer, table.isState(S.STATE_TURN_OFFER)]).toEqual([[2], false]);
  cmd('tn_offer');
  cmd('tn_offer', user(9, 3));
  expect(table.m_turnOffer).toEqual([2]);
  cmd('rd_end');
  expect(table.m_turnOffer).toEqual([]);
});

test('a watcher takes a seat and gets the state of the table', () => {
  const { table, host, view, answer } = openTable({ uid: 7, seats: { 1: 1 } });
  press('.eo_place_1 .eo_sit_button_view');
  table.onPlaceJoin({ context: 2 } as never);
  expect(host.sent).toEqual(['wr_to_pr <place id="2"/>']);
  answer('wr_to_pr', `<dublip/>${user(7)}<place id="2"/>`, 2);
  expect([table.isPlayer(), host.sent[1], view.getPlaceV(0).getPlace()?.m_uid]).toEqual([
    true,
    'gready <user id="7"/>',
    7,
  ]);
  const layer = document.querySelector('.vm_cl_layer_modal');
  expect(layer?.textContent).toContain('share a network');
  press('.vm_cl_layer_modal .vm_eo_ok_view');
  expect(layer?.childElementCount).toBe(0);
});

test.each([
  ['a refusal', 9001028, 'Someone on your network'],
  ['a stake that is too high', 101106, 'enough coins for this table'],
  ['a quicker player', 101108, 'no free seats'],
  ['any other error', 55, 'Erorr: 55'],
  ['a lost connection', 0, ''],
])('%s leaves the watcher free to sit down again', (_name, error, text) => {
  const { table, host, cmd, answer } = openTable({ uid: 7, seats: { 1: 1 } });
  host.online = error > 0;
  table.sendWatcherToPlayer(2);
  if (error) {
    cmd('tn_offer', user(1, 1));
    answer('wr_to_pr', `<error id="${error}"/>`, 2);
  }
  expect(table.getState()).toBe(error ? 0x202 : 0x2);
  expect(document.querySelector('.vm_cl_layer_modal')?.textContent).toContain(text);
});

test('an error answer changes neither the player nor the game', () => {
  const { table, cmd, answer } = openTable();
  cmd('gbegin');
  table.sendPlayerToWatcher();
  for (const method of ['pr_to_wr', 'gdecline']) answer(method, '<error id="5"/>');
  expect([table.isPlayer(), table.isGameRun()]).toEqual([true, true]);
  answer('pr_to_wr');
  expect(table.isWatcher()).toBe(true);
});

test('players come and go', () => {
  const { table, cmd } = openTable({ places: 3, seats: { 1: 1 } });
  cmd('tupdate', `<pl_add>${user(2)}<place id="2"/><place id="9"/></pl_add><pl_add>${user(1)}<place id="3"/></pl_add>`);
  expect(table.m_places.map((seat) => seat.m_uid)).toEqual([1, 2, 0]);
  cmd('gbegin');
  cmd('tupdate', `<pl_del>${user(2)}</pl_del>`);
  expect([table.getPlace(1)?.isFree(), table.isGameRun()]).toEqual([true, true]);
});

test('a player may ask three times a game, and once a pause to finish it', () => {
  const { table, cmd, host } = openTable();
  for (let i = 0; i < 3; i++) table.sendSurrenderRequest();
  table.sendFinishRequest();
  expect([table.isSendSurrenderRequest(), table.isSendDrawRequest(), table.isSendFinishRequest()]).toEqual([
    false,
    true,
    false,
  ]);
  cmd('gbegin');
  expect([table.isSendSurrenderRequest(), table.isSendFinishRequest()]).toEqual([true, false]);
  cmd('rd_end');
  host.online = false;
  table.sendFinishRequest();
  expect(table.isSendFinishRequest()).toBe(true);
});

test.each([
  ['wait', false, true],
  ['run', false, false],
  ['wait', true, false],
  ['run', true, false],
])('state %j, tournament %j: the player may leave without a question: %j', (state, turnir, want) => {
  const { game, cmd } = openTable({ state, turnir });
  expect(game.isExit()).toBe(want);
  if (!turnir) return;
  cmd('spend');
  expect(game.isExit()).toBe(true);
});
