import { afterEach, expect, test, vi } from 'vitest';
import { CTTableConst as S } from './CTTableConst';
import { closeTable, openTable, user } from './table.fixture';

afterEach(() => {
  vi.useRealTimers();
  closeTable();
});

const OFFER = user(1, 1, '<timer turntime="30"/><turn cards="5"/>');

/** A table at which the own player has just answered an offer; `id` is the request's. */
function sendTurn(online = true) {
  const opened = openTable();
  const seat = opened.table.m_places[0];
  opened.cmd('rd_begin', user(1, 1) + user(2, 2));
  opened.cmd('tn_offer', OFFER);
  const offered = vi.spyOn(seat, 'onReceiveTurnOffer').mockImplementation(() => seat.isOfferAgain());
  const answered = vi.spyOn(opened.table, 'receiveMsgTurnMake');
  opened.host.online = online;
  const id = seat.sendTurnMake([['card', 5]]);
  expect([seat.getPlaceV().isTimer(), opened.table.isState(S.STATE_TURN_MAKE)]).toEqual([false, true]);
  const isBack = (): boolean => seat.getPlaceV().isTimer() && !opened.table.isState(S.STATE_TURN_MAKE);
  return { ...opened, seat, id, offered, answered, isBack };
}

test('a refused turn goes back to the player, who is told and sees the offer again', () => {
  const { id, answer, isBack, offered, text } = sendTurn();
  answer('tn_make', '<error id="7"/>', id);
  expect(isBack()).toBe(true);
  expect(offered.mock.results).toEqual([{ type: 'return', value: true }]);
  expect(text('vm_cl_layer_swim')).toBe('Not accepted, please try again');
});

test('a turn that could not be sent is refused once the game is done with the press', () => {
  vi.useFakeTimers();
  const { id, answered, isBack } = sendTurn(false);
  expect([id, answered.mock.calls.length]).toEqual([-1, 0]);
  vi.advanceTimersByTime(20);
  expect([answered.mock.calls[0].slice(1), isBack()]).toEqual([[1001, -1], true]);
});

test('a table that was left in the meantime hears nothing of the turn', () => {
  vi.useFakeTimers();
  const { game, answered } = sendTurn(false);
  game.CloseGame();
  vi.advanceTimersByTime(20);
  expect(answered).not.toHaveBeenCalled();
});

test.each([
  ['a newer offer', 'tn_offer', OFFER],
  ['the report of a turn', 'tn_make', user(1, 1, '<turn/>')],
  ['the end of the round', 'rd_end', ''],
])('after %s a refusal changes nothing', (_name, method, xml) => {
  const { id, cmd, answer, table, seat, offered, answered, text } = sendTurn();
  // a game may read these in its own way
  vi.spyOn(seat, 'receiveTurnOffer').mockReturnValue(true);
  vi.spyOn(seat, 'receiveTurnMake').mockReturnValue();
  cmd(method, xml);
  offered.mockClear();
  const state = table.getState();
  answer('tn_make', '<error id="7"/>', id);
  expect([table.getState(), offered.mock.calls.length, text('vm_cl_layer_swim')]).toEqual([state, 0, '']);
  expect(answered).toHaveBeenCalledOnce();
});

/** The own offer has come while something still moves; `log` tells what the game is asked to do. */
function offerBehindFlight() {
  const opened = openTable();
  const seat = opened.table.m_places[0];
  const log: string[] = [];
  vi.spyOn(seat, 'onEndOffer').mockImplementation(() => log.push('end'));
  vi.spyOn(seat.getPlaceV(), 'onCloseOffer').mockImplementation(() => log.push('close'));
  vi.spyOn(seat, 'onReceiveTurnOffer').mockImplementation((_user, place) => {
    if (!place.isNode('turn')) return false;
    seat.getPlaceV().addOfferStep(() => log.push('open'));
    return true;
  });
  opened.cmd('rd_begin', user(1, 1) + user(2, 2));
  opened.view.addPause(60_000);
  opened.cmd('tn_offer', OFFER);
  return { ...opened, seat, log };
}

type TOffered = ReturnType<typeof offerBehindFlight>;
const send = ({ seat }: TOffered, more = false): unknown => seat.sendTurnMake([['card', 5]], more);
const report = ({ cmd }: TOffered, id = 1): unknown => cmd('tn_make', user(id, id, '<turn/>'));

test.each<[string, (table: TOffered) => unknown, string]>([
  ['nothing', () => 0, 'open'],
  ['the answer', send, 'close'],
  ['a part of the answer', (t) => send(t, true), 'open'],
  ['the answer and its report', (t) => [send(t), report(t)], 'close end'],
  ['a refused answer', (t) => [send(t), t.refuse()], 'close open'],
  ['a turn made by the clock', report, 'close end'],
  ['a reported part of the turn', (t) => [vi.spyOn(t.seat, 'keepsOffer').mockReturnValue(true), report(t)], 'open'],
  ['the turn of another seat', (t) => report(t, 2), 'open'],
  ['a newer offer', (t) => t.cmd('tn_offer', OFFER), 'close end open'],
  [
    'an offer to another seat that lists this one',
    (t) => t.cmd('tn_offer', user(1, 1) + user(2, 2, '<turn/>')),
    'open',
  ],
  ['the end of the round', (t) => t.cmd('rd_end'), 'close end'],
  ['the end of the game', (t) => t.cmd('gend'), 'close end'],
  ['a whole state', (t) => t.reload({ state: 'run' }), 'close end'],
])('an offer that waits for a flight, followed by %s', (_name, act, want) => {
  const table = offerBehindFlight();
  act(table);
  table.land();
  expect([table.log.join(' '), table.seat.isOfferOpen()]).toEqual([want, want.endsWith('open')]);
});

test('of a player with two seats the one that has sent the refused turn is asked again', () => {
  const { table, cmd, refuse } = openTable({ seats: { 1: [1, 2] } });
  cmd('tn_offer', user(1, [1, 2], '<turn/>'));
  const asked = table.m_places.map((seat) => vi.spyOn(seat, 'onReceiveTurnOffer'));
  table.m_places[1].sendTurnMake([['card', 5]]);
  refuse();
  expect(asked.map(({ mock }) => mock.calls.length)).toEqual([0, 1]);
});

test('an accepted turn stays made', () => {
  const { id, answer, isBack, offered } = sendTurn();
  answer('tn_make', '', id);
  expect([isBack(), offered.mock.calls.length]).toEqual([false, 0]);
});
