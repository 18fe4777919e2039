import { afterEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { closeTable } from '../sdk/table.fixture';
import { openDebertz, running, seat } from './debertz.fixture';

afterEach(() => {
  closeTable();
  vi.useRealTimers();
});

const SUIT = 'actions="suit" suit="0,3"';
const SEVEN = 'actions="replace" replace="1"';
const NO_SEVEN = 'actions="replace" replace="0"';
const CARD = 'actions="set_card" set_card="32"';

/** The own seat has this offer, in the phase that belongs to it. */
function offer(turn: string) {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'setTimeout', 'clearTimeout', 'performance'] });
  vi.advanceTimersByTime(1000); // nothing moves in the first milliseconds of a page
  const state = { [SUIT]: 'trump', [CARD]: 'drawing' }[turn] ?? 'replace';
  const table = openDebertz(running(`state="${state}" card_open="33"`, { deal: '32,45' }, { deal: '0,0' }));
  table.cmd('tn_offer', `<users>${seat(1, { turn })}</users>`);
  return table;
}

test.each([
  [SUIT, ['diamonds', 'Pass'], 'diamonds', 'action="suit" suit="3"'],
  [SUIT, ['diamonds', 'Pass'], 'Pass', 'action="suit" suit="0"'],
  [SEVEN, ['No', 'Exchange the seven'], 'Exchange the seven', 'action="replace" replace="32"'],
  [SEVEN, ['No', 'Exchange the seven'], 'No', 'action="replace" replace="0"'],
  [CARD, ['7♦'], '7♦', 'action="set_card" set_card="32"'],
])('the offer %s shows %j; "%s" answers it, and a refusal brings it back', (turn, controls, name, sent) => {
  const { offered, press, host, refuse, hands } = offer(turn);
  expect(offered()).toEqual(controls);
  press(name);
  expect([host.sent, offered()]).toEqual([[`tn_make <turn ${sent} place="1"/>`], []]);
  refuse();
  expect([offered(), hands()]).toEqual([controls, '32,45 | 0,0']);
});

test('without the seven the player declines after five seconds, but not again after a refusal', () => {
  const { offered, host, refuse } = offer(NO_SEVEN);
  vi.advanceTimersByTime(4000);
  expect([offered(), host.sent]).toEqual([['No (1)'], []]);
  vi.advanceTimersByTime(1000);
  refuse();
  vi.advanceTimersByTime(9000);
  expect([offered(), host.sent]).toEqual([['No'], ['tn_make <turn action="replace" replace="0" place="1"/>']]);
});

const ENDS = [
  ['tn_make', seat(1, { turn: 'action="none"' })],
  ['rd_end', ''],
  ['gend', ''],
];

test.each([SUIT, SEVEN, NO_SEVEN, CARD].flatMap((turn) => ENDS.map((end) => [turn, ...end])))(
  'the offer %s ends with %s',
  (turn, method, xml) => {
    const { cmd, offered, host } = offer(turn);
    cmd(method, xml);
    vi.advanceTimersByTime(9000);
    expect([offered(), host.sent]).toEqual([[], []]);
  },
);

test("another seat's answer ends the question of the seven only when it ends the phase", () => {
  const { cmd, offered, host, view } = offer(NO_SEVEN);
  cmd('tn_make', seat(2, { turn: 'action="replace" replace="0"' }));
  expect(offered()).toEqual(['No (5)']);
  cmd('tn_make', seat(2, { turn: 'action="replace" replace="0" newstate="drawing"' }));
  vi.advanceTimersByTime(9000);
  expect([offered(), host.sent, view.viewPlace(0).isTimer()]).toEqual([[], [], false]);
});

test('a refusal that comes after the end of the phase brings nothing back', () => {
  const { cmd, press, refuse, offered } = offer(SEVEN);
  press('No');
  cmd('tn_make', seat(2, { turn: 'action="replace" replace="0" newstate="drawing"' }));
  refuse();
  expect(offered()).toEqual([]);
});

test('of several actions only the naming of trumps opens', () => {
  expect(offer('actions="set_card,suit" suit="1" set_card="32"').offered()).toEqual(['spades']);
});

test.each([
  [0, ['name', 'score']],
  [100, ['name', 'baid', 'score']],
])('with fines of %i the score has the columns %j', (fineb, want) => {
  const { view } = openDebertz({ ...running('', { game: 'score="40" bd="2"' }, {}), convention: { fineb } });
  expect(view.createColumsScoreGame().map(({ code }) => code)).toEqual(want);
  expect(view.viewPlace(0).getObjDataScore()).toEqual({ name: 'N1', score: '40', baid: '2' });
});

test('a table that is left during a countdown sends nothing more', () => {
  const { host, view } = offer(NO_SEVEN);
  const decline = view.getResInTable('eo_game_norepl7');
  closeTable();
  host.sent = [];
  vi.advanceTimersByTime(9000);
  decline?.dispatchEvent(new MouseEvent(CTEvent.MOUSE_CLICK));
  expect(host.sent).toEqual([]);
});
