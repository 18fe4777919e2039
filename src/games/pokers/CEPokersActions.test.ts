import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CVPokerDrawGame } from '../pokers_draw/CVPokerDrawGame';
import { CVPokerStudGame } from '../pokers_stud/CVPokerStudGame';
import { CVPokerTexasGame } from '../pokers_texas/CVPokerTexasGame';
import { press } from '../sdk/table.fixture';
import { pokerTables, seat } from './poker.fixture';
import { toCoinsStr } from './toCoinsStr';

const [texas, draw, stud] = await Promise.all([CVPokerTexasGame, CVPokerDrawGame, CVPokerStudGame].map(pokerTables));

function offered(turn: string, game?: string) {
  const table = texas();
  table.deal();
  table.offer(turn, game);
  return table;
}

test.each([
  [999, '999'],
  [1000, '1K'],
  [1050, '1.05K'],
  [1500, '1.5K'],
  [9_999_999, '9999.999K'],
  [10_000_000, '10M'],
  [25_500_000, '25.5M'],
  [-2000, '-2K'],
])('%i coins read %s', (amount, text) => {
  expect(toCoinsStr(amount)).toBe(text);
});

test.each([
  ['actions="fold,call,all_in" call="15000"', 'stat="game" balance="20000"', ['Call(15000)', 'Fold', 'All in(20K)']],
  ['actions="check,bet" bet="15000"', undefined, ['Check', 'Bet(15K)']],
  ['actions="bet" min_bet="100" max_bet="100"', undefined, ['Bet(100)']],
  ['actions="raise" call="25" max_raise="30"', undefined, ['Raise(30)']],
  ['actions="raise" raise="40,60"', undefined, ['Raise...']],
  ['actions="in_wait,add_coins,reset_coins"', 'stat="allin" balance="500"', []],
  ['actions="in_wait,reset_coins"', 'stat="fold" balance="100"', ['Sit out']],
  ['actions="in_wait,add_coins"', 'stat="fold" balance="130"', ['Add chips', 'Sit out']],
  ['actions="out_wait,reset_coins"', 'stat="outgame" balance="101"', ['Take winnings', 'Sit in']],
])('the offer %s to a seat with %s shows %j', (turn, game, labels) => {
  expect(offered(turn, game).buttons()).toEqual(labels);
});

test.each([
  ['check', 'check', 'action=check'],
  ['all_in', 'allin', 'action=all_in'],
  ['bet', 'bet', 'action=bet coins=200'],
  ['reset_coins', 'resetcoins', 'action=reset_coins percent=100'],
])('%s is sent once, and is offered again only after a refusal', (action, button, sent) => {
  const { buttons, turns, refuse, state } = offered(`actions="${action}" bet="200"`, 'stat="fold"');
  press(`.eo_${button}_button`);
  press(`.eo_${button}_button`);
  state('state="shop" round="1"');
  expect([turns(), buttons()]).toEqual([[sent], []]);
  refuse();
  expect(buttons()).toHaveLength(1);
});

test('a refusal that comes after the end of the hand brings no button back', () => {
  const { buttons, refuse, state } = offered('actions="fold"');
  press('.eo_fold_button');
  state('state="finish"');
  refuse();
  expect(buttons()).toEqual([]);
});

test('a refused agreement is not sent again by itself', () => {
  const { turns, refuse } = offered('actions="game_new"');
  refuse();
  expect(turns()).toEqual(['action=game_new']);
});

test('sitting out is asked for once, and the other buttons stay', () => {
  const { buttons, turns } = offered('actions="in_wait,add_coins"', 'stat="fold" balance="40"');
  press('.eo_outgame_button');
  press('.eo_outgame_button');
  expect([turns(), buttons()]).toEqual([['action=in_wait'], ['Add chips']]);
});

test.each([
  ['call="25" max_raise="500"', ['30', '50', '70', '120', '220', '420']],
  ['call="25" max_raise="100"', ['30', '50', '70']],
  ['raise="100,200,300,400,1500"', ['100', '300', '1.5K']],
])('a raise with %s takes two presses, the second on one of %j', (limits, amounts) => {
  const { buttons, turns } = offered(`actions="raise" ${limits}`);
  press('.eo_raise_button');
  expect(buttons('.eo_win_list_rooms')).toEqual([...amounts, 'Other amount…']);
  expect(document.querySelector('.eo_bets_b_3')?.ariaLabel).toBe(`Raise ${amounts[1]}`);
  press('.eo_bets_b_3');
  expect([turns(), buttons('.eo_win_list_rooms')]).toEqual([[`action=raise coins=${amounts[1]}`], []]);
});

test.each([
  ['min_bet="30" max_bet="95"', ['+10', '+20', '+50'], ['plus_5', 'plus_2', 'plus_1'], 90],
  ['bet="100,250,400"', ['+150', '+300'], ['plus_2', 'minus_1'], 250],
])('the window for a bet with %s offers the steps %j', (limits, steps, presses, coins) => {
  const { buttons, turns, text } = offered(`actions="bet" ${limits}`);
  for (const part of ['bet_button', 'bets_b_0', 'button_cancel', 'bet_button', 'bets_b_0']) press(`.eo_${part}`);
  expect([buttons('.vmcl_bet_steps'), turns()]).toEqual([steps, []]);
  for (const step of presses) press(`.eo_${step}`);
  expect(text('eo_button_ok')).toBe(`Bet(${coins})`);
  press('.eo_button_ok');
  expect([turns(), buttons('.eo_select_win')]).toEqual([[`action=bet coins=${coins}`], []]);
});

test.each([
  ['min_bet="30" max_bet="95"', false],
  ['bet="100,250,102500"', true],
])('the steps of a bet with %s ask for two rows: %s', (limits, isLong) => {
  offered(`actions="bet" ${limits}`);
  for (const part of ['bet_button', 'bets_b_0', 'plus_1']) press(`.eo_${part}`);
  expect(!!document.querySelector('.eo_select_win.vmcl_bet_long')).toBe(isLong);
});

test('the buttons give way to the window of a bet until it is closed', () => {
  const { buttons } = offered('actions="bet" min_bet="30" max_bet="95"');
  const seen = ['bet_button', 'bets_b_0', 'button_cancel'].map((part) => {
    press(`.eo_${part}`);
    return !!document.querySelector('.vmcl_asked');
  });
  expect([seen, buttons()]).toEqual([[false, true, false], ['Bet...']]);
});

test('a key pressed on at a list of amounts bets nothing: Tab leads to its lowest', async () => {
  const { turns } = offered('actions="bet" min_bet="30" max_bet="90"');
  await userEvent.keyboard('{Tab}{Enter}{Enter} ');
  expect(turns()).toEqual([]);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.textContent).toBe('30');
});

test.each([
  ['fold,all_in,call,raise', 'Call(10)'],
  ['check,bet', 'Check'],
])('of the offer "%s" Tab leads first to "%s"', async (actions, want) => {
  offered(`actions="${actions}" call="10" min_bet="20" max_bet="90" min_raise="20" max_raise="90"`);
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement?.textContent).toBe(want);
});

test('by keyboard a used-up step hands the focus to another step, never to OK, and Escape makes no bet', async () => {
  const { buttons, turns } = offered('actions="bet" min_bet="30" max_bet="90"');
  for (const part of ['bet_button', 'bets_b_0']) press(`.eo_${part}`);
  await Promise.resolve(); // the list's layer unlocks the table after the task's own work
  document.querySelector<HTMLElement>('.eo_plus_5')?.focus();
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement?.textContent).toBe('+10');
  await userEvent.keyboard('{Enter}');
  expect(document.activeElement?.textContent).toBe('-10');
  await userEvent.keyboard('{Escape}');
  expect([buttons('.eo_select_win'), buttons(), turns()]).toEqual([[], ['Bet...'], []]);
});

test('another language keeps the amounts and reaches the seats', () => {
  const { game, buttons, cmd, text } = offered('actions="call" call="10"');
  cmd('tn_make', seat(2, 'bet="20"', undefined, 'action="raise"'));
  CELanguageConst.setCurLanguage('ru');
  game.updateLanguage();
  expect([...buttons(), text('eo_place_1 .eo_action_view'), text('eo_text_combos_0')]).toEqual([
    'Колл(10)',
    'Рейз',
    'Пара',
  ]);
});

test('too few coins for more chips are told in a window', () => {
  const { cmd, text } = texas();
  cmd('tn_make', seat(1, '', undefined, 'action="add_coins" errm="1"'));
  expect(text('vm_eo_text_view')).toMatch(/enough coins/);
});

function exchanging() {
  const table = draw({ places: 3 });
  table.deal('1,2,3,4,5', '0,0,0,0,0');
  table.state('state="replace" round="1"');
  table.offer('actions="replace_card,noreplace_card"');
  table.land();
  return table;
}

test('marked cards are exchanged by their positions, and come back when that is refused', () => {
  const { view, hand, turns, refuse } = exchanging();
  const exchange = (cards: number[]): void => {
    view.m_places_v[0].m_hand.setShiftCards(cards);
    press('.eo_replace_button');
  };
  exchange([]);
  exchange([1, 3]);
  expect(hand(0)).toEqual([2, 4, 5]);
  refuse();
  expect(hand(0)).toEqual([1, 2, 3, 4, 5]);
  exchange([5]);
  expect(turns()).toEqual(['action=replace_card cards=1,3', 'action=replace_card cards=5']);
});

test('an exchange leaves five cards, also one that the server makes for the player, or that comes during the deal', () => {
  const { deal, state, cmd, land, hand } = draw({ places: 3 });
  deal('1,2,3,4,5', '0,0,0,0,0');
  state('state="replace" round="1"');
  cmd('tn_make', seat(1, '', 'deal="2,4,5,13,26"', 'action="replace_card" cards="13,26" combs="9"'));
  cmd('tn_make', seat(2, '', undefined, 'action="replace_card" cards="0,0"'));
  land();
  expect([hand(0), hand(1)]).toEqual([
    [2, 4, 5, 13, 26],
    [0, 0, 0, 0, 0],
  ]);
});

test('in stud the antes go to the bank, and only the first call is the bring-in', () => {
  const { state, offer, cmd, land, buttons, bank, chips, text } = stud();
  state('state="shop" round="1" bank="20"', ...[1, 2].map((id) => seat(id, 'stat="game" allbet="10"', 'deal="0,0,5"')));
  land();
  offer('actions="call" call="20"');
  expect([bank(), chips(0), buttons()]).toEqual([20, 0, ['Bring-in(20)']]);
  for (const id of [1, 2]) cmd('tn_make', seat(id, 'bet="20"', undefined, 'action="call"'));
  offer('actions="call" call="20"', 'stat="fold"');
  expect([0, 1].map((pos) => text(`eo_place_${pos} .eo_action_view`))).toEqual(['Bring-in', 'Call']);
  expect(buttons()).toEqual(['Call(20)']);
});

test('a closed table leaves no clock running and no window open', () => {
  const { game, view, cmd } = offered('actions="raise" raise="40,60"');
  cmd('tn_make', seat(2, 'stat="outgame" time="60"', undefined, 'action="in_wait"'));
  view.onHistoryGame();
  const history = view.m_win_dialog;
  game.CloseGame();
  expect([CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER), history?.isDestroy()]).toEqual([false, true]);
});
