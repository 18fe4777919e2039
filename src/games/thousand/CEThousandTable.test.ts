import { afterEach, expect, test } from 'vitest';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { backs, seat } from '../cards/cardGame.fixture';
import { closeTable, press } from '../sdk/table.fixture';
import { data, openThousand, running } from './thousand.fixture';

afterEach(closeTable);

const BIDDING = running(data('state="torg"', { talon: '0,0,0' }), { deal: '8' }, { deal: '0' }, { deal: '0' });
const TORG = 'state="torg" min="105" max="117" step="5"';
const SETBET = 'state="setbet" min="120" max="125" step="5"';

function ask(turn: string) {
  const table = openThousand(BIDDING);
  table.cmd('tn_offer', seat(1, { deal: '8', turn }));
  return table;
}

test.each([
  [TORG, 'Bid above 100; 105; 110; 115; Pass; Bid'],
  ['state="torg" min="101" max="102" reason="other"', 'Bid above 101; 101; 102; Pass; Bid'],
  ['state="torg" min="125" max="120" step="5"', 'Bid above 120; Pass'],
  [`${TORG} reason="setmax"`, 'No bid is higher than 300; Pass'],
  [`${TORG} reason="marriage"`, 'Bids above 120 need a marriage; Pass'],
  [`${TORG} reason="noscore"`, 'Your marriages allow no higher bid; Pass'],
  [SETBET, 'Bid above 115; 120; 125; Bid'],
  [`${SETBET} write="1"`, 'Bid above 115; 120; 125; Write off; Bid'],
  ['state="redeal"', 'You were dealt four nines. Deal again?; No; Deal again'],
  ['state="play" cards="8"', ''],
])('the offer %s asks "%s"', (turn, want) => {
  expect(ask(turn).asked()).toBe(want);
});

test.each([
  [TORG, 2, 'state="torg" bet="105"'],
  [TORG, 3, 'state="torg" pass="1"'],
  [SETBET, 2, 'state="setbet" bet="120"'],
  [`${SETBET} write="1"`, 3, 'state="setbet" write="1"'],
  ['state="redeal"', 2, 'state="redeal" set="1"'],
  ['state="redeal"', 3, 'state="redeal" set="0"'],
])('at %s button %i sends %s, once, and a refusal asks again', (turn, button, want) => {
  const { asked, host, refuse } = ask(turn);
  const question = asked();
  press(`.eo_button${button}`);
  press(`.eo_button${button}`);
  expect([asked(), host.sent]).toEqual(['', [expect.stringContaining(`<turn ${want} place="1"`)]]);
  refuse();
  expect(asked()).toBe(question);
});

test('the notice of a marriage follows the language', () => {
  const { view, table, text } = openThousand(BIDDING);
  view.setTrumps(4);
  CELanguageConst.setCurLanguage('ru');
  table.updateLanguage();
  expect(text('eo_txt_mariage')).toBe('Марьяж в червах: 100');
});

test('the chosen bet outlasts a change of language', () => {
  const { asked, host, table, read } = ask(TORG);
  (document.querySelector('.eo_order') as HTMLSelectElement).selectedIndex = 2;
  CELanguageConst.setCurLanguage('ru');
  table.updateLanguage();
  expect([asked(), read('.vmcl_state')]).toEqual(['Заказ выше 100; 105; 110; 115; Пас; Заказ', ['Торговля']]);
  press('.eo_button2');
  expect(host.sent[0]).toContain('bet="115"');
});

test.each([
  ['tn_make', seat(1, { deal: '8', game: 'order="0"', turn: 'state="torg" bet="0"' })],
  ['rd_end', ''],
  ['gend', ''],
])('"%s" closes the window, also one that waits for its turn to open', (method, xml) => {
  const { asked, cmd, land, view } = ask(TORG);
  cmd(method, xml);
  expect(asked()).toBe('');
  view.addPause(1000);
  cmd('tn_offer', seat(1, { deal: '8', turn: TORG }));
  cmd(method, xml);
  land();
  expect(asked()).toBe('');
});

test('a deal for two: the window waits for the cards, and every bid stands at its seat', () => {
  const table = openThousand({});
  const { cmd, land, asked, each, read } = table;
  const first = { deal: backs(10), game: 'order="120" isboch="1" score="880"' };
  const own = { deal: '9,12,13,21', game: 'diller="1" score="-35"' };
  cmd('gbegin');
  cmd('rd_begin', `<game>${data('state="torg"')}</game><users>${seat(1, own)}${seat(2, first)}</users>`);
  expect([read('.vmcl_state'), each('eo_score')]).toEqual([
    ['Bidding', 'Barrel in play'],
    ['-35', '880'],
  ]);
  cmd('tn_offer', seat(1, { ...own, turn: TORG }));
  expect(asked()).toBe('');
  land();
  expect([table.hands(), table.talons(), asked()]).toEqual([
    `12,9,13,21 | ${backs(10)}`,
    '0,0 | 0,0',
    expect.stringContaining('Bid above'),
  ]);
  cmd('tn_make', seat(1, { game: 'order="0"', turn: 'state="torg" bet="0"' }));
  expect([each('eo_text_order_txt'), read('.vmcl_state')]).toEqual([['Pass', '120'], ['Bidding']]);
  expect([table.marked('eo_text_info'), table.marked('eo_bochka')]).toEqual([[0], [1]]);
});

test.each([
  ['state="torg"', '0,0 | 0,0', ' | ', ['Bidding'], ''],
  ['state="talon" gkon="1"', ' | 0,0', ' | ', ['Talon', 'Golden deal'], ''],
  ['state="setbet"', ' | 0,0', ' | ', ['Bid'], ''],
  ['state="redeal"', ' | 0,0', ' | ', ['Redeal?'], ''],
  ['state="play" trump="3"', ' | 0,0', '37 | ', ['Play'], '♦'],
  ['', ' | ', ' | ', [], ''],
])('a whole state with %s replaces all that lay there', (state, talons, trick, lines, sign) => {
  const before = data('state="play" trump="1"', { board: '8', talon2: '52,22' });
  const table = openThousand(running(before, { deal: '9', game: 'turn="1" isboch="1"' }, { deal: '0' }));
  const now = data(state, { board: '37', talon: '0,0', talon2: '0,0' });
  table.reload(running(now, { deal: '13', game: 'order="110"' }, { deal: '0,0', game: 'turn="1" order="0"' }));
  expect([table.talons(), table.trick(), table.read('.vmcl_state'), table.sign()]).toEqual([
    talons,
    trick,
    lines,
    sign,
  ]);
  expect([table.hands(), table.each('eo_text_order_txt'), table.marked('eo_bochka')]).toEqual([
    '13 | 0,0',
    ['110', 'Pass'],
    [],
  ]);
});

test('the second talon opens with the last trick and goes with it, once', () => {
  const table = openThousand({
    ...running(data('state="play"', { talon2: '0,0' }), { deal: '0' }, { deal: '0' }),
    uid: 9,
  });
  const { cmd, land, talons, trick, heard } = table;
  cmd('tn_make', seat(1, { deal: '', turn: 'state="play" card="8" talon2="52,22"' }));
  land();
  expect([talons(), trick()]).toEqual([' | 52,22', '8 | ']);
  expect(heard()).toEqual(['N1: 9 of spades', 'The talon: ace of hearts, 10 of clubs']);
  cmd('tn_make', seat(2, { game: 'bank="1" vsat="1" sround="23"', turn: 'state="play" card="10" clear="1" end="1"' }));
  expect(table.each('eo_rscore')).toEqual(['', '']);
  land();
  expect([talons(), trick(), table.each('eo_rscore')]).toEqual([' | ', ' | ', ['', '23']]);
  cmd('tn_make', seat(1, { turn: 'state="play"' }));
  expect(table.view.m_anim_queue.isAnim()).toBe(false);
});

test('scores, sticks and barrels stay after the game, until the next one begins', () => {
  const { cmd, view, each, hands } = openThousand(BIDDING);
  cmd('rd_end', seat(1, { game: 'score="1000" palka="2" cboch="1"' }));
  cmd('gend');
  expect([view.viewPlace(0).getObjDataScore(), hands()]).toEqual([
    { name: 'N1', score: '1000', palki: '2', bochki: '1' },
    ' |  | ',
  ]);
  expect(view.createColumsScoreGame().map(({ code }) => code)).toEqual(['name', 'score', 'palki', 'bochki']);
  cmd('gbegin');
  expect(view.viewPlace(0).getObjDataScore()).toEqual({ name: 'N1', score: '0', palki: '0', bochki: '0' });
  expect(each('eo_score')).toEqual(['0', '0', '0']);
});

test('a table that is left in the middle of a deal leaves nothing that moves or answers', () => {
  const { cmd, view, host } = ask(TORG);
  const button = document.querySelector('.eo_button2') as HTMLElement;
  cmd('tn_offer', seat(2, { deal: backs(4), turn: 'state="talon" cards="38,10,25"' }));
  closeTable();
  button.click();
  expect([view.m_anim_queue.isAnim(), view.getLayerAnim().children.length, host.sent]).toEqual([false, 0, []]);
});

test('who listens hears with the focus on the button what is asked and which bet is chosen', () => {
  ask(TORG);
  const window = document.querySelector('.eo_select_win');
  const list = window?.querySelector('select') as HTMLSelectElement;
  const read = () => [window, window?.querySelector('.btn-primary')].map((part) => part?.getAttribute('aria-label'));
  expect(read()).toEqual(['Bid above 100', 'Bid 105']);
  list.selectedIndex = 2;
  list.dispatchEvent(new Event('change'));
  expect(read()).toEqual(['Bid above 100', 'Bid 115']);
});
