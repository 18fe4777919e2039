import { afterEach, expect, test } from 'vitest';
import { backs, seat } from '../cards/cardGame.fixture';
import { closeTable } from '../sdk/table.fixture';
import { data, openThousand, running } from './thousand.fixture';

afterEach(closeTable);

const TALON = 'state="talon" cards="38,10,25"';
const bidding = (talon = '0,0,0') =>
  running(data('state="torg"', { talon }), { deal: '8,52' }, { deal: '0,0' }, { deal: '0,0' });
const OFFER = seat(1, { deal: '8,52,38,10,25', turn: TALON });
const ALL = ['9♠', 'J♠', 'K♣', 'K♦', 'A♥'];

const passed = (deal: string, c1: number, c2: number): string =>
  seat(1, { deal, turn: `state="talon" c1="${c1}" c2="${c2}"` }) +
  [2, 3].map((id) => seat(id, { deal: backs(3) })).join('');

function takeTalon() {
  const table = openThousand(bidding());
  table.cmd('tn_offer', OFFER);
  table.land();
  return table;
}

test('the declarer puts a card aside, takes it back, and passes two others', () => {
  const { press, land, talons, hands, host, cmd, offered, text } = takeTalon();
  expect([offered(), text('eo_text_hint')]).toEqual([ALL, 'Choose the card that goes to N2']);
  press('A♥');
  land();
  expect([talons(), text('eo_text_hint')]).toEqual(['52 | ', 'Choose the card that goes to N3']);
  press('A♥');
  land();
  expect([talons(), offered()]).toEqual([' | ', ALL]);
  press('J♠', '9♠');
  expect(host.sent).toEqual([expect.stringContaining('<turn state="talon" c1="10" c2="8" place="1"')]);
  land();
  expect([talons(), offered(), text('eo_text_hint')]).toEqual(['10,8 | ', [], '']);
  cmd('tn_make', passed('52,38,25', 10, 8));
  land();
  expect([talons(), hands()]).toEqual([' | ', '25,38,52 | 0,0,0 | 0,0,0']);
});

test.each([
  ['the own player', 1, '8,52,38,10,25', '8,10,25,38,52 | 0,0 | 0,0'],
  ['another player', 3, backs(5), `8,52 | 0,0 | ${backs(5)}`],
])('%s takes the talon also from a table whose state has named its cards', (_who, declarer, deal, want) => {
  const { cmd, land, talons, hands } = openThousand(bidding('38,10,25'));
  cmd('tn_offer', seat(declarer, { deal, turn: TALON }));
  land();
  expect([talons(), hands()]).toEqual([' | ', want]);
});

test('a double click puts one card aside', () => {
  const { land, talons, host } = takeTalon();
  for (const detail of [1, 2]) {
    document.querySelector('.eo_hand_0 [role=button]')?.dispatchEvent(new MouseEvent('mousedown', { detail }));
  }
  land();
  expect([talons(), host.sent]).toEqual(['8 | ', []]);
});

test('refused cards return, and the talon is not taken twice', () => {
  const { press, land, talons, refuse, offered } = takeTalon();
  press('J♠', '9♠');
  refuse();
  land();
  expect([talons(), offered()]).toEqual([' | ', ALL]);
});

test.each([[[]], [['A♥']], [['A♥', '9♠']]])('the server passes other cards than %j', (pressed) => {
  const { press, land, talons, hands, cmd, offered } = takeTalon();
  press(...pressed);
  cmd('tn_make', passed('52,38,25', 8, 10));
  land();
  expect([talons(), hands(), offered()]).toEqual([' | ', '25,38,52 | 0,0,0 | 0,0,0', []]);
});

test('with two seats one card is passed, also after a reload', () => {
  const deal = '8,52,38,10';
  const { cmd, press, host, view } = openThousand(running(data('state="talon"'), { deal }, { deal: '0,0' }));
  cmd('tn_offer', seat(1, { deal, turn: 'state="talon" cards="38,10"' }));
  expect(view.m_anim_queue.isAnim()).toBe(false);
  press('9♠');
  expect(host.sent).toEqual([expect.stringContaining('<turn state="talon" c1="8" place="1"')]);
});

test('a defender sees and reads the talon once, then the whole new hand of the declarer, and the received card raised', () => {
  const { cmd, land, hands, talons, view, offered, read } = openThousand(bidding());
  const seen: string[] = [];
  const words: (string | undefined)[] = [];
  const addPause = view.addPause.bind(view);
  view.addPause = (time) => {
    view.addStep(() => seen.push(`${talons()}${time}`));
    view.addStep(() => words.push(read('.vmcl_table_words [role=group] p')[0]));
    addPause(time);
  };
  const raised = () => [...document.querySelectorAll('.eo_hand_0 use[y^="-"]')].length;
  for (const _offer of ['the first', 'again, after a refused draw']) {
    cmd('tn_offer', seat(3, { deal: backs(5), turn: TALON }));
    land();
  }
  expect([seen, talons(), hands()]).toEqual([['38,10,25 | 5000'], ' | ', `8,52 | 0,0 | ${backs(5)}`]);
  expect(words).toEqual(['The talon: king of diamonds, jack of spades, king of clubs']);
  const giver = seat(3, { deal: backs(3), turn: 'state="talon" c1="10" c2="0"' });
  cmd('tn_make', seat(1, { deal: '8,52,10' }) + seat(2, { deal: backs(3) }) + giver);
  land();
  expect([hands(), raised(), offered()]).toEqual(['8,10,52 | 0,0,0 | 0,0,0', 1, []]);
  cmd('tn_offer', seat(1, { deal: '8,52,10', turn: 'state="play" cards="52"' }));
  expect([raised(), offered()]).toEqual([0, ['A♥']]);
});
