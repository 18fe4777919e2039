/*
 * Plays hands of a Texas table as the server's messages tell them, and checks what the page, the
 * bank and the sent answers then show. Each test opens its own table and feeds it with deal,
 * state, cmd, offer or reload. Much of what a message changes is animated, so the place of land()
 * matters: what is read before it is the picture in mid-flight, what is read after it is the
 * settled one. Messages sent without land() between them overlap on purpose. Server ids count from
 * 1, while hand, chips and the eo_place_ classes count positions from 0.
 */
import { expect, test, vi } from 'vitest';
import { CVPokerTexasGame } from '../pokers_texas/CVPokerTexasGame';
import { CTAnimationDelay } from '../sdk/anim/CTAnimationDelay';
import { press, user } from '../sdk/table.fixture';
import { pokerTables, seat } from './poker.fixture';

const open = await pokerTables(CVPokerTexasGame);

/**
 * Both players of inPlay have put in 20, so the pot is 40, and the bank equals it because the
 * round's bets are in.
 */
const FLOP = 'state="shop" round="2" bank="40" pot="40" table_cards="51,19,27"';
const FINISH = 'state="finish" round="2" bank="500" pot="500" table_cards="51,19,27,7,16"';
/**
 * The wins of 300 and 200 add up to the bank of 500 in FINISH, so paying both must leave exactly
 * nothing.
 */
const WINNERS = [
  seat(1, 'stat="allin" win="300" bet="0"', 'deal="13,12" combs="9" b5="13,12,51,19,7" bc="12,51"'),
  seat(2, 'stat="allin" win="200" bet="0"', 'deal="21,34" combs="9,0,8" b5="21,34,51,19,7" bc="21,34"'),
];
const inPlay = (id: number): string => seat(id, 'stat="game" allbet="20" bet="0"');
/**
 * An absent marker gives undefined and is filtered out like a hidden one. Positions above 1 are
 * not looked at.
 */
const markers = (): number[] => [0, 1].filter((pos) => document.querySelector(`.eo_diller_${pos}`)?.checkVisibility());

test.each([
  [2, 2],
  [5, 6],
  [9, 10],
  [12, 10],
])('a table for %i has the layout for %i', (seats, layout) => {
  // An odd number of seats takes the next even layout, so 5 gives 6 and 9 gives 10, while 12 is
  // held at 10.
  expect(open().view.getNameView(seats)).toBe(`vm_cl_lib_game_table_${layout}`);
});

test('a hand is dealt once, however often its first round is told', () => {
  const { deal, land, hand, chips, view, text } = open();
  deal();
  land();
  expect([hand(0), hand(1), chips(0), chips(1), markers()]).toEqual([[13, 12], [0, 0], 10, 20, [0]]);
  expect([text('eo_pot_text'), text('eo_text_combos_0')]).toEqual(['30', 'Pair']);
  // The table already has 'deal' as the step it has shown, so isDue is false and the same message
  // must queue no animation.
  deal();
  expect(view.m_anim_queue.isAnim()).toBe(false);
  // A longer hand in the same round is no new deal. Only the added card 5 has to arrive, through
  // animAddDealPlaceCards.
  deal('13,12,5');
  land();
  expect([hand(0), hand(1)]).toEqual([
    [13, 12, 5],
    [0, 0],
  ]);
});

test('a new round deals the board and sweeps the bets, but not one that was made meanwhile', () => {
  const { deal, land, state, cmd, board, bank, chips } = open();
  deal();
  // The round goes from 1 to 2, so showRound deals three board cards and has the bets swept into
  // the bank.
  state(FLOP, inPlay(1), inPlay(2));
  // This bet comes while the sweep is still to run. The sweep may take only the old bets, so seat
  // 2 must end with 60 and seat 1 with 0.
  cmd('tn_make', seat(2, 'bet="60" allbet="80"', undefined, 'action="bet"'));
  land();
  expect([board(), bank(), chips(0), chips(1)]).toEqual([[51, 19, 27], 40, 0, 60]);
});

test('the showdown deals the rest of the board, pays winner after winner and clears the table, once', () => {
  const { deal, land, state, view, table, hand, board, bank, text, offer, turns } = open();
  deal();
  land();
  // The spies are set after the deal has landed, so that they record the showdown alone.
  const pauses = vi.spyOn(CTAnimationDelay.prototype, 'initDelay');
  const banks = vi.spyOn(view, 'setBank');
  const seen: unknown[] = [];
  // Notes hand and board at the moment this winner's combination ends, which proves that the table
  // is not cleared before. Each call pushes two values, so the two entries expected below also
  // mean a single call.
  vi.spyOn(view.m_places_v[1], 'endViewCombo').mockImplementation(() => seen.push(hand(1), board()));
  state(FINISH, ...WINNERS);
  // The repeated message finds the showdown already shown. It must add no delay, no payment and no
  // second entry in the history.
  state(FINISH, ...WINNERS);
  offer('actions="continue"', '');
  // All the delays are set up while the message is handled, before land(), so the whole plan of
  // the showdown can be read here.
  expect(pauses.mock.calls.map(([time]) => time)).toEqual([2000, 2000, 1000, 3300, 1000, 3300, 700]);
  // The offer to continue came during the showdown and must wait for its end. The answer appears
  // only in the last check, after land().
  expect(turns()).toEqual([]);
  land();
  expect(table.m_history_finish).toHaveLength(1);
  pauses.mockRestore();
  expect(seen).toEqual([
    [21, 34],
    [51, 19, 27, 7, 16],
  ]);
  // The bank falls from 500 to 200 when the first winner takes 300, and to 0 when the second takes
  // 200.
  expect(banks.mock.calls.flat()).toEqual([500, 500, 200, 0]);
  expect([hand(0), hand(1), board(), bank(), text('eo_pot_text'), turns()]).toEqual([
    [],
    [],
    [],
    0,
    '',
    ['action=continue'],
  ]);
});

test('what a hand has brought is told with the cards that prove it: names, then the coins, then what is offered', () => {
  const { deal, land, state, cmd, view, table, text, offer, buttons, reload } = open();
  const [first] = view.m_places_v;
  const seen: unknown[] = [];
  // Takes one row of everything that must change in step: both players' coins, the pot, the second
  // player's combination, the buttons and the length of the history.
  const look = (): void => {
    const coins = [text('eo_place_0 .eo_coins_text'), text('eo_place_1 .eo_coins_text'), text('eo_pot_text')];
    seen.push([...coins, text('eo_text_combos_1'), buttons(), table.m_history_finish.length]);
  };
  const finish = (): void => {
    // Of the 1000 each had put in, 980 counts, so the pot is 2 × 980 = 1960 and 20 comes back to
    // each. The balance of 1980 already holds the win, so the seat must read 1980 - 1960 = 20
    // until it is paid.
    const won = seat(1, 'stat="allin" allbet="0" win="1960" balance="1980"', 'deal="13,12" combs="9"');
    const lost = seat(2, 'stat="allin" allbet="980" balance="20"', 'deal="21,34" combs="8"');
    state('state="finish" bank="1960" pot="1960" table_cards="51,19,27,7,16"', won, lost);
    // A turn message normally rewrites the pot, and with the hand no longer running it would write
    // 0. While the winners are being paid, onTableTurnMake has to leave the 1960 alone.
    cmd('tn_make', seat(2, 'stat="allin" allbet="980" balance="20"'));
    offer('actions="continue,in_wait"', '');
  };
  const shove = (): void => {
    deal();
    land();
    state('state="shop" round="1"', seat(1, 'stat="allin" balance="0" allbet="1000"'));
    state('state="shop" round="1"', seat(2, 'stat="allin" balance="0" allbet="1000"'));
  };
  vi.spyOn(first, 'beginViewCombo').mockImplementation(look);
  vi.spyOn(first, 'endViewCombo').mockImplementation(look);
  shove();
  finish();
  look();
  land();
  // The coins move only in the last row, together with the button. The history is still empty
  // there, because its entry is a step queued behind the showdown.
  expect(seen).toEqual([
    ['20', '20', '1960', '', [], 0],
    ['20', '20', '1960', 'Two pair', [], 0],
    ['1980', '20', '', 'Two pair', ['Sit out'], 0],
  ]);
  // The same hand again, but a whole state arrives before the showdown has run. It drops the
  // queue, so the final balance and an empty pot must show at once.
  shove();
  finish();
  const seatNodes = { 1: '<game stat="allin" balance="1980"/>', 2: '<game stat="allin" balance="20"/>' };
  reload({ state: 'run', gameNodes: '<pokers state="finish"/>', seatNodes });
  expect([text('eo_place_0 .eo_coins_text'), text('eo_pot_text')]).toEqual(['1980', '']);
});

test.each([
  ['with the end of the hand', '1300', ['1000', '1300']],
  ['later, after what nobody had matched', '1010', ['1010', '1010']],
])('a balance is right at every moment when the server pays the win %s', (_when, balance, shown) => {
  const { deal, land, state, text } = open();
  const coins = (): string => text('eo_place_0 .eo_coins_text');
  deal();
  land();
  state('state="shop" round="1"', seat(1, 'stat="game" balance="1000"'));
  // A balance of 1300 is the former 1000 plus the win of 300, so 1000 has to stand until the win
  // is paid. A balance of 1010 cannot contain the 300 yet, so it is right both before and after.
  state('state="finish" bank="300" pot="300"', seat(1, `stat="game" win="300" balance="${balance}"`));
  const before = coins();
  land();
  expect([before, coins()]).toEqual(shown);
});

test('a hand that begins during the last showdown keeps its pot and its combination', () => {
  const { deal, state, text } = open();
  deal();
  state(FINISH, ...WINNERS);
  // Without land() the old showdown is still queued, and it ends by clearing the table.
  // onChangeState must finish with it before the new hand draws its pot of 30.
  deal();
  expect([text('eo_pot_text'), text('eo_text_combos_0')]).toEqual(['30', 'Pair']);
});

test('the dealer button goes to its new seat, and is hidden when there is none', () => {
  const { deal, state, view } = open();
  const next = (current: number): void => {
    // The finish has to come between the hands. Without it the table counts the deal as shown, and
    // openHand would not look for the dealer again.
    state(FINISH, ...WINNERS);
    state('state="shop" round="1"', seat(1, 'stat="game"'), seat(2, `stat="game" current="${current}"`));
    view.stopAnimAtOnce();
  };
  deal();
  next(1);
  expect(markers()).toEqual([1]);
  // No seat is current now, so findLastIndex gives -1 and neither marker may be visible.
  next(0);
  expect(markers()).toEqual([]);
});

test('the pot keeps the coins of those who sit out or have left', () => {
  const { state, cmd, text } = open({ places: 4 });
  state(FLOP, ...[1, 2, 3, 4].map(inPlay));
  cmd('tn_make', seat(3, 'stat="outgame" time="300"', undefined, 'action="in_wait"'));
  cmd('tupdate', `<pl_del>${user(4)}</pl_del>`);
  cmd('tn_make', seat(2, 'allbet="50" bet="30"', undefined, 'action="bet"'));
  // Seats 1, 3 and 4 have 20 each in the pot and seat 2 has raised to 50: 20 + 50 + 20 + 20 = 110.
  // The coins of seat 4, which is gone, come from m_left_bets.
  expect(text('eo_pot_text')).toBe('110');
});

test('the bet of a player who leaves flies to the bank', () => {
  const { deal, land, cmd, view, bank, chips } = open({ places: 4 });
  deal();
  land();
  cmd('tupdate', `<pl_del>${user(2)}</pl_del>`);
  view.stopAnimAtOnce();
  // The 20 of the player who left are in the bank, while the 10 of the one who stays still lie at
  // the seat.
  expect([bank(), chips(1), chips(0)]).toEqual([20, 0, 10]);
});

test('cards that are on their way to a player who folds or leaves do not stay', () => {
  const { state, cmd, land, hand } = open({ places: 4 });
  state('state="shop" round="1"', ...[1, 2, 3, 4].map((id) => seat(id, 'stat="game"', 'deal="0,0"')));
  // Both messages come before land(), while the dealt cards are still under way.
  cmd('tn_make', seat(2, 'stat="fold"', 'deal=""', 'action="fold"'));
  cmd('tupdate', `<pl_del>${user(3)}</pl_del>`);
  land();
  // These are positions, so they stand for seats 2, 3 and 4: the one who folded, the one who left
  // and one who keeps the cards.
  expect([1, 2, 3].map(hand)).toEqual([[], [], [0, 0]]);
});

test('a whole state is shown at once, and counts as dealt', () => {
  const gameNodes = '<pokers state="shop" round="1" bank="40" pot="40" table_cards="51"/>';
  const seatNodes = { 1: '<game stat="game" turn="1" bet="10"/><cards deal="13,12"/>' };
  const { view, table, state, hand, board, bank } = open({ state: 'run', gameNodes, seatNodes, convention: {} });
  // With no chip price in the convention, m_chip_pr falls back to 1. The player is in the hand, so
  // isExit is false until the fold below.
  expect([hand(0), board(), bank(), table.m_chip_pr, table.isExit()]).toEqual([[13, 12], [51], 40, 1, false]);
  // onCommitGame has noted the deal as shown, so this message of the same round must not deal the
  // cards anew.
  state('state="shop" round="1"', seat(1, 'stat="fold"'));
  expect([view.m_anim_queue.isAnim(), table.isExit()]).toEqual([false, true]);
});

test('a new hand is agreed to at once; one who sits out, or has left, does not continue', () => {
  const { game, state, offer, land, turns, deal } = open();
  offer('actions="game_new"', '');
  deal();
  state(FINISH, ...WINNERS);
  offer('actions="continue"', 'stat="outgame" time="60"');
  land();
  // The seat is dimmed because its player sits out, and for the same reason the offer to continue
  // stays unanswered.
  expect(document.querySelector<SVGElement>('.eo_place_0')?.style.opacity).toBe('0.4');
  deal();
  offer('actions="continue"');
  // Closing the game must leave the last offer without an answer, so game_new remains the only
  // turn sent.
  game.CloseGame();
  expect(turns()).toEqual(['action=game_new']);
});

test('who is put out of the game reads why, also after a lost connection, but not who has asked for it', () => {
  const { cmd, offer, text, reload } = open();
  const out = (balance: number): void =>
    cmd('tn_make', seat(1, `stat="outgame" balance="${balance}" time="300"`, undefined, 'action="in_wait"'));
  // Closes the window it has read, so that the next call cannot find the same words again.
  const read = (): string => {
    const words = text('vm_eo_text_view');
    if (words) press('.vm_eo_ok_view');
    return words;
  };
  offer('actions="in_wait"', '');
  press('.eo_outgame_button');
  // The player has just pressed the button, so this message only confirms the wish. The equal one
  // after it was not asked for and must be explained.
  out(500);
  expect(read()).toBe('');
  out(500);
  expect(read()).toMatch('made in time');
  out(0);
  expect(read()).toMatch('out of chips');
  // After a reload nothing tells whether the player had asked for it, so the text names both
  // reasons. Two reloads must still leave only one window to read.
  for (let i = 0; i < 2; i++) reload({ seatNodes: { 1: '<game stat="outgame" balance="500" time="200"/>' } });
  expect([read(), read()]).toEqual([expect.stringMatching('you chose to, or .* made in time'), '']);
});

test('who is put out of the game while in another tab hears why', () => {
  const { cmd, game } = open();
  // With the game's window out of the document the reason cannot be read there, so it has to
  // appear as a .vmcl_heard line.
  game.getWindow().remove();
  cmd('tn_make', seat(1, 'stat="outgame" balance="0" time="60"', undefined, 'action="in_wait"'));
  expect(document.querySelector('.vmcl_heard')?.textContent).toMatch('out of chips');
});

test.each([
  ['stat="outgame" balance="500" time="300"', /sat out .* back in your account/],
  ['stat="outgame" balance="0" time="60"', /ran out of chips/],
  ['stat="fold" balance="500"', /^Your seat at the table was given up.$/],
])('who loses the seat with %s reads %s', (game, text) => {
  const { cmd, table } = open();
  cmd('tn_make', seat(1, game));
  // The first two rows differ only in what the balance allows: above 0 speaks of time, 0 of chips.
  // A seat that was not sitting out gets the general farewell.
  expect(table.m_base.getFarewell()).toMatch(text);
});

test('who comes during a hand is shown to wait for the next one, and then plays', () => {
  const { deal, cmd, text, state } = open({ places: 3, seats: { 1: 1, 2: 2 } });
  deal();
  cmd('tupdate', `<pl_add>${user(3)}<place id="3"/></pl_add>`);
  expect(text('eo_place_2 .eo_action_view')).toBe('Next hand');
  // Ends the hand that the newcomer missed. Otherwise the next deal() would count as the same hand
  // told again.
  state('state="finish"');
  deal();
  expect(text('eo_place_2 .eo_action_view')).toBe('');
});

test('who sits down during a hand hears once that their game begins with the next one', async () => {
  const heard = (): string[] => [...document.querySelectorAll('.vmcl_heard')].map((line) => line.textContent);
  const gameNodes = '<pokers state="shop" round="1" pot="30"/>';
  const { answer, reload, state } = open({ uid: 3, state: 'run', gameNodes, places: 3, seats: { 1: 1, 2: 2 } });
  expect(heard()).toEqual([]);
  answer('wr_to_pr', `${user(3)}<place id="3"/>`);
  // The reload and the state after it both show the player waiting in a running hand, yet one line
  // is all that may be heard.
  reload({ seats: { 1: 1, 2: 2, 3: 3 } });
  state('state="shop" round="2"', seat(3, 'stat=""'));
  await expect.poll(heard).toEqual([expect.stringMatching('join in with the next one')]);
});

test('who sits out may come back at any time, also while the others show their cards', () => {
  const { deal, state, offer, buttons } = open({ places: 3 });
  deal();
  const out = seat(3, 'stat="outgame" balance="500" time="300"');
  state('state="shop" round="1"', out);
  const [won, lost] = [seat(1, 'stat="game" win="30" balance="1020"'), seat(2, 'stat="fold" balance="980"')];
  state('state="finish" bank="30" pot="30"', won, lost, out);
  offer('actions="out_wait"', 'stat="outgame" balance="500"');
  // There is no land() here: the way back is offered while the showdown still runs, unlike the
  // "Sit out" button, which waits for the payment.
  expect(buttons()).toEqual(['Sit in']);
});

test('the history shows the last 50 hands as they lay, and stays with the one on the screen', () => {
  const { state, table, text, buttons, view, land } = open({ places: 5, uid: 3 });
  const finish = (pot: number): void => {
    // This state makes the table forget that it has shown a showdown. Without it the next finish
    // would not be due and would add nothing to the history.
    state('state="begin"');
    state(`state="finish" pot="${pot}" table_cards="51"`, ...WINNERS);
    // The entry is added by a step queued behind the showdown, so the hand is not in the history
    // before this.
    land();
  };
  const shown = (): string => text('eo_cont_table .eo_pot_text');
  press('.eo_history_button');
  expect([text('eo_name_data'), buttons('.vmcl_win_foot')]).toEqual(['No finished hands yet', ['Close']]);
  finish(1);
  finish(2);
  // The window opened empty and took up hand 1. Hand 2 does not push it aside but only brings the
  // button that leads to it.
  expect([shown(), buttons('.vmcl_win_foot')]).toEqual(['1', ['Later', 'Close']]);
  expect([text('eo_cont_table .eo_place_3 .eo_name_view_svg_gr'), text('eo_cont_table .eo_coins_3')]).toEqual([
    'N1',
    '300',
  ]);
  press('.eo_button_next');
  // After hand 51 the limit of 50 has dropped hand 1, and the window still shows hand 2. Hand 52
  // then drops hand 2 as well, so the window has to move, and it goes to the newest.
  for (let pot = 3; pot <= 51; pot++) finish(pot);
  expect([shown(), table.m_history_finish.length]).toEqual(['2', 50]);
  finish(52);
  expect(shown()).toBe('52');
  const former = view.m_win_dialog;
  // Opening the history again must destroy the former window, so that there are never two of them.
  view.onHistoryGame();
  expect([former?.isDestroy(), document.querySelectorAll('.eo_cont_table').length]).toEqual([true, 1]);
});
