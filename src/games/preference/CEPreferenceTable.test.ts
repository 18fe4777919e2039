/*
 * Drives a complete preference table by server messages and checks what a player or a watcher
 * sees, hears and sends. The first test follows one deal from the bidding into the play; the
 * others take up a single state, such as a table joined midway, an offer that is withdrawn or the
 * score sheet after a deal. Lists of hands, words and tricks start with the own seat and go on
 * round the table, so for user 3 the order is 3, 1, 2. A sent line holds the state, the choice and
 * the sender's id.
 */
import { afterEach, expect, test } from 'vitest';
import { backs } from '../cards/cardGame.fixture';
import { closeTable, press } from '../sdk/table.fixture';
import { board, openPreference, running, seat, type TSeat } from './preference.fixture';

// Runs after a failed test too, so its table does not stay for the next one.
afterEach(closeTable);

/**
 * Ten cards for each of two seats, with none in common; the talon's 50 and 46 and the 26 that the
 * second seat plays are in neither. TEN is a hand seen from behind.
 */
const FIRST = '6,8,9,12,19,21,45,47,48,49';
const THIRD = '7,10,11,13,20,22,23,25,35,51';
const TEN = backs(10);

/** A deal as the third seat sees it, up to its own pass. */
function passAsThird() {
  const table = openPreference({ uid: 3 });
  const { tell, says } = table;
  tell('gbegin');
  const dealt = seat(1, TEN, 'firsthand=1') + seat(2, TEN) + seat(3, THIRD);
  table.cmd('rd_begin', `<game>${board('widow=0,0 gamestate=1')}</game><users>${dealt}</users>`);
  table.cmd('tn_make', seat(1, TEN, '', 'gamestate=1 set=16'));
  table.cmd('tn_make', seat(2, TEN, '', 'gamestate=1 set=17'));
  table.cmd('tn_offer', seat(3, THIRD, '', 'gamestate=1 min_order=18'));
  // The offer has arrived, but its buttons wait until the bids before it have been shown: nothing
  // is offered here, and "Pass" can be pressed after land().
  expect([table.offered(), says(), table.text('eo_text_state')]).toEqual([[], ' | Misère | 9 piki', 'Bidding']);
  expect(table.text('vm_cl_layer_swim')).toContain('9 spades');
  table.land();
  table.press('Pass');
  tell('tn_make', seat(3, THIRD, '', 'gamestate=1 set=100'));
  return table;
}

test('the third seat follows a deal from the bidding to the first trick of its open whist', () => {
  const table = passAsThird();
  const { tell, says, hands } = table;
  // The first seat's pass leaves the second as declarer with 17. Its hand grows to twelve cards,
  // which the third seat sees from behind, and the talon is empty until two come back.
  const won = 'gamestate=1 set=100 vorder=17 widow=50,46 newstate=2';
  table.cmd('tn_make', seat(1, TEN, '', won) + seat(2, backs(12), 'type=order'));
  table.land();
  expect([hands(), table.talon()]).toEqual([`${THIRD} | ${TEN} | ${backs(12)}`, '']);
  tell('tn_make', seat(2, TEN, '', 'gamestate=2 newstate=3'));
  expect([hands(), table.talon()]).toEqual([`${THIRD} | ${TEN} | ${TEN}`, '0,0']);

  // The declarer raises its bid from 17, nine of spades, to 19, nine of diamonds, and that
  // contract then stands beside its seat.
  tell('tn_make', seat(2, TEN, '', 'gamestate=3 set=19'));
  tell('tn_offer', seat(3, THIRD, '', 'gamestate=5 variant=101,100'));
  // The buttons keep their own order: the server named 101, whist, before 100, pass.
  expect([table.offered(), table.text('eo_text_state')]).toEqual([['Pass', 'Whist'], 'Whisting']);
  table.press('Whist');
  tell('tn_make', seat(3, THIRD, 'type=vist', 'gamestate=5 set=101 newstate=5'));
  tell('tn_make', seat(1, TEN, 'type=pass', 'gamestate=5 set=100 newstate=6'));
  tell('tn_offer', seat(3, THIRD, '', 'gamestate=6'));
  table.press('Open');
  // Choosing open play brings the first seat's real cards, so its ten backs give way to FIRST. It
  // is also due to play, at position 1 as seen from the third seat.
  tell('tn_make', seat(1, FIRST, 'turnhand=1'), seat(3, THIRD, '', 'gamestate=6 set=1 newstate=7'));
  expect([says(), hands(), table.due()]).toEqual(['Whist | Pass | 9 bubi', `${THIRD} | ${FIRST} | ${TEN}`, 1]);

  // With other=1 the third seat chooses from the first seat's hand. The choice is still sent under
  // its own id, as "7 19 3" below shows.
  tell('tn_offer', seat(3, THIRD, '', `gamestate=7 set=${FIRST} other=1`));
  table.press('7♣');
  tell('tn_make', seat(1, FIRST.replace('19,', '')), seat(3, THIRD, '', 'gamestate=7 set=19 other=1'));
  tell('tn_make', seat(2, backs(9), '', 'gamestate=7 set=26'));
  tell('tn_offer', seat(3, THIRD, '', 'gamestate=7 set=20,22,23,25'));
  expect(table.offered()).toEqual(['8♣', '10♣', 'J♣', 'K♣']);
  table.press('8♣');
  // The own 20 lies in the trick as soon as it is pressed, before the server has reported it.
  expect(table.trick()).toBe('20 | 19 | 26');
  // The report of the trick's last card carries clear=1, which empties the three places, while
  // bank=1 names the second seat as the taker.
  const last = seat(3, THIRD.replace('20,', ''), '', 'gamestate=7 set=20 clear=1');
  tell('tn_make', seat(2, backs(9), 'bank=1 scoreround=1'), last);
  expect([table.trick(), table.tricks()]).toEqual([' |  | ', ' |  | 1']);
  expect(table.sent()).toEqual(['1 100 3', '5 101 3', '6 1 3', '7 19 3', '7 20 3']);
});

/**
 * Each seat has a role and an earlier answer that differ where it matters: the third has passed by
 * role but once bid 2, six of clubs.
 */
const DECLARER = 'type=order oldanswer=6';
const ROLES: TSeat[] = [
  ['6', DECLARER],
  ['0', 'type=vist oldanswer=100'],
  ['0', 'type=pass oldanswer=2'],
];

// While the bidding runs, the earlier answers are shown, hence "6 tref" for the third seat. Later
// the declarer shows `valueorder` and the others their roles; the whist appears from state 5 on
// but not at a misère. The talon is empty only in state 2, when its cards are in the declarer's
// hand.
test.each([
  ['gamestate=1', '7 piki | Pass | 6 tref', '0,0', 'Bidding'],
  ['gamestate=2 valueorder=6', '7 piki | Pass | Pass', '', 'Discarding two cards'],
  ['gamestate=3 valueorder=23', '9 NW | Pass | Pass', '0,0', 'Naming the contract'],
  ['gamestate=4 valueorder=22', 'Misère NW | Pass | Pass', '0,0', 'Who defends'],
  ['gamestate=5 valueorder=10', '7 NT | Whist | Pass', '0,0', 'Whisting'],
  ['gamestate=6 valueorder=27', '10 chervi | Whist | Pass', '0,0', 'Open or closed'],
  ['gamestate=7 valueorder=16', 'Misère | Pass | Pass', '0,0', 'Play'],
  ['gamestate=8 valueorder=8', '7 bubi | Whist | Pass', '0,0', 'The rest are mine'],
])('who comes to a table at "%s" reads %s', (state, ...want) => {
  const table = openPreference(running(`${state} widow=0,0`, ...ROLES));
  expect([table.says(), table.talon(), table.text('eo_text_state')]).toEqual(want);
});

// The server lists the trick's cards without their owners, so these are counted back from the seat
// that is due. With 7,8 and seat 1 due, the cards belong to seats 2 and 3. With a lone 9 and seat
// 2 due, it is seat 1's, and the places of the former two must be emptied.
test('a whole state lays the trick before the seat that is due, and empties the other places', () => {
  const table = openPreference({ ...running('gamestate=7 cards=7,8', ['6', 'turnhand=1'], ['0'], ['0']), uid: 2 });
  expect([table.trick(), table.due()]).toEqual(['7 | 8 | ', 2]);
  table.reload(running('gamestate=7 cards=9', ['0'], ['6', 'turnhand=1'], ['0']));
  expect([table.trick(), table.due()]).toEqual([' |  | 9', 0]);
});

test.each([
  ['gamestate=4', ['My partner', 'I do'], 'My partner', '4 2 1'],
  ['gamestate=5 variant=101,102,100', ['Pass', 'Half whist', 'Whist'], 'Half whist', '5 102 1'],
  ['gamestate=6', ['Closed', 'Open'], 'Closed', '6 2 1'],
])('the offer "%s" has the answers %j, again after a refusal', (offer, answers, answer, want) => {
  const table = openPreference(running('gamestate=3'));
  table.tell('tn_offer', seat(1, '6', '', offer));
  table.press(answer);
  // A press withdraws the buttons at once, before the server answers; a refusal has to bring them
  // back.
  expect([table.sent(), table.offered()]).toEqual([[want], []]);
  table.refuse();
  expect(table.offered()).toEqual(answers);
});

test.each([
  ['the move that the server made', 'tn_make', seat(1, '6', '', 'gamestate=1 set=100')],
  ['the end of the round', 'rd_end', ''],
  ['the end of the game', 'gend', ''],
])('%s closes an offer, open or still waiting', (_name, method, nodes) => {
  const table = openPreference(running('gamestate=1'));
  // The states stand for different controls: the bids, the discard, open or closed, and a card to
  // play. The pause keeps the offer in the queue, where closing must remove it too, or it would
  // open after the turn has passed.
  for (const offer of ['gamestate=1', 'gamestate=2', 'gamestate=6', 'gamestate=7 set=6']) {
    for (const pause of [0, 5000]) {
      if (pause) table.view.addPause(pause);
      table.cmd('tn_offer', seat(1, '6', '', offer));
      table.tell(method, nodes);
      expect(table.offered()).toEqual([]);
    }
  }
});

test('a watcher gets no control, and sees the talon of a pass round until its second trick is taken', () => {
  const table = openPreference({ ...running('gamestate=7', [backs(9)], [backs(9)], [backs(9)]), uid: 9 });
  // Both offers carry the same talon card, yet it is announced once. User 9 sits at none of the
  // seats, so nothing is offered.
  for (const id of [1, 2]) table.tell('tn_offer', seat(id, backs(9), '', 'gamestate=7 widow=46 set=0'));
  expect(table.heard().filter((line) => line.startsWith('The talon'))).toEqual(['The talon: 8 of hearts']);
  expect([table.talon(), table.offered()]).toEqual(['46', []]);
  // Nine cards in a hand mean that one trick is gone; with eight left the second is complete, and
  // the talon card is put away.
  table.tell('tn_make', seat(1, backs(8), 'bank=1', 'gamestate=7 set=45 clear=1'));
  expect(table.talon()).toBe('');
});

test('a report without a card gathers nothing, and a seat without a new state undoes none', () => {
  const table = openPreference(running('gamestate=7', ['6'], ['0,0'], ['0']));
  table.tell('tn_make', seat(2, '0', 'bank=1', 'gamestate=7 set=7 clear=1'));
  // The card is laid by hand after the first trick was gathered, so that a second gathering would
  // show. Seat 1's report has no `set` and must leave it there, and seat 3's older state 5,
  // without a newstate, must not undo the 8.
  table.view.viewPlace(1).m_card_t.setCards([8]);
  table.tell('tn_make', seat(1, '6', '', 'gamestate=7 newstate=8'), seat(3, '0', '', 'gamestate=5 set=100'));
  expect([table.trick(), table.text('eo_text_state')]).toEqual([' | 8 | ', 'The rest are mine']);
});

test('the exit without three, which lies where "Pass" was, is asked once more', () => {
  const table = openPreference(running('gamestate=3'));
  table.tell('tn_offer', seat(1, '6', '', 'gamestate=3 min_order=6'));
  for (const answer of ['cancel', 'ok']) {
    table.press('Down three');
    // Checked at the start of both rounds, so the second round also proves that the cancelled
    // question sent nothing.
    expect(table.sent()).toEqual([]);
    press(`.vm_eo_${answer}_view`);
  }
  expect(table.sent()).toEqual(['3 200 1']);
});

test('an early end is no draw: who offers it and who is asked read what it costs', () => {
  const table = openPreference({ convention: { bet: 5000 } });
  const readCost = () => table.text('vm_cl_layer_modal').match(/settl.*? coins/)?.[0];
  for (const method of ['gbegin', 'rd_offer']) table.cmd(method);
  press('.eo_game_finish');
  // Read before the request comes, because the question to the other side appears in the same
  // layer.
  const offered = readCost();
  table.cmd('fsh_request', seat(2, ''));
  expect([offered, readCost()]).toEqual([
    'settle by the score so far? Whoever is behind loses 5000 coins',
    'settling by the score so far. Do you accept? Whoever is behind loses 5000 coins',
  ]);
});

test('an exit without three is said and stays beside the seat', () => {
  const table = openPreference(running('gamestate=3'));
  table.tell('tn_make', seat(2, '0', '', 'gamestate=3 set=200'));
  expect([table.says(), table.text('vm_cl_layer_swim')]).toEqual(['Pass | Down three | Pass', 'Down three']);
});

test('the sheet takes the end of a deal, outlasts the game and is cleared by the next', () => {
  // Mountain 31 is known only from this opening state. The end of the deal does not repeat it for
  // seat 1, and the sheet must still show it.
  const table = openPreference({ ...running('gamestate=7', ['0', 'mount=31'], ['6'], ['0']), uid: 2 });
  for (const opener of ['.eo_button_score', '.eo_game_score']) press(opener);
  table.tell(
    'rd_end',
    seat(1, '', 'bullet=10 vistright=60 score=68'),
    seat(2, '', 'bullet=10 mount=27 vistleft=30 vistright=4 score=70'),
    seat(3, '', 'bullet=10 mount=40 vistleft=38 vistright=4 score=-138'),
  );
  table.tell('gend');
  // The fields are pool, mountain, left whists, right whists and score, in the order of seats 2,
  // 3, 1. Seat 1 has no left whists, so that field is blank rather than 0.
  expect(table.sheet()).toBe('10,27,30,4,70 | 10,40,38,4,-138 | 10,31,,60,68');
  // The slip's three scores run together as text: 70, -138 and 68.
  expect(['eo_button_score', 'eo_base', 'eo_nick_1'].map(table.text)).toEqual(['70-13868', '10', 'N3']);
  expect(document.querySelector('.vmcl_sheet')?.getAttribute('aria-label')).toBe(
    'N2: score 70, pool 10, mountain 27, whists on N3 30, whists on N1 4. ' +
      'N3: score -138, pool 10, mountain 40, whists on N1 38, whists on N2 4. ' +
      'N1: score 68, pool 10, mountain 31, whists on N3 60',
  );
  table.tell('gbegin');
  // A new game blanks the points but writes the scores as 0.
  expect(table.sheet()).toBe(',,,,0 | ,,,,0 | ,,,,0');
  press('.vmcl_win_score .vm_eo_ok_view');
  expect(document.querySelector('.vmcl_sheet')).toBeNull();
});

test('a table that is left with the sheet open and cards in the air leaves nothing behind', () => {
  const table = openPreference(running('gamestate=7', ['6'], ['0'], ['0']));
  // The card's flight is still running when the game closes, which must stop the queue as well.
  table.cmd('tn_make', seat(2, '', '', 'gamestate=7 set=7'));
  press('.eo_button_score');
  table.game.CloseGame();
  expect([document.querySelector('.vmcl_sheet'), table.view.m_anim_queue.isAnim()]).toEqual([null, false]);
});

test('who listens hears bids without abbreviations, and the tricks and scores of a deal', () => {
  const table = openPreference(running('gamestate=1', ['6'], ['0'], ['0']));
  for (const [id, bid] of [
    [2, 5],
    [3, 23],
    [2, 22],
  ]) {
    table.tell('tn_make', seat(id, '0', '', `gamestate=1 set=${bid}`));
  }
  // The tricks come with this move and not with the end of the round, which has to remember them.
  // Seat 3 never gets a count, so its part of the sentence names the score alone.
  table.tell('tn_make', seat(1, '6', 'scoreround=3'), seat(2, '0', 'scoreround=7'));
  table.tell('rd_end', seat(1, '', 'score=4'), seat(2, '', 'score=-4'), seat(3, ''));
  expect(table.heard()).toEqual([
    'N2: 6 no trump',
    'N3: 9 without the talon',
    'N2: Misère without the talon',
    'The round is over. You: 3 tricks, score 4. N2: 7 tricks, score -4. N3: score 0',
  ]);
});

test('who listens hears for which hand the player chooses, and what the partner plays from the own one', () => {
  const table = openPreference(running('gamestate=7', ['6,7', 'type=vist'], ['8,9', 'type=pass'], ['0,0']));
  table.tell('tn_offer', seat(1, '6,7', 'type=vist', 'gamestate=7 set=8,9 other=1'));
  expect(table.view.viewPlace(1).m_hand.display()?.ariaLabel).toBe('N2');
  table.press('9♠');
  // The player pressed the card, but it left N2's hand, so the report is read out under N2's name.
  table.tell('tn_make', seat(2, '9', 'type=pass'), seat(1, '6,7', 'type=vist', 'gamestate=7 set=8 other=1'));
  expect(table.heard()).toEqual(['Play for N2', 'N2: 9 of spades']);
  // The label belongs to one round: left on, it would go on naming the hand after the play is
  // over.
  table.tell('rd_end', seat(2, ''));
  expect(table.view.viewPlace(1).m_hand.display()?.getAttributeNames()).not.toContain('aria-label');

  // The second table opens within the same test, so the first must be closed here and not by
  // afterEach.
  closeTable();
  const passed = openPreference(running('gamestate=7', ['6,7', 'type=pass'], ['8,9', 'type=vist'], ['0,0']));
  // The reverse case: seat 2 plays a card from the own hand, and it is announced as "You", after
  // the hand and not the sender.
  passed.tell('tn_make', seat(1, '7', 'type=pass'), seat(2, '8,9', 'type=vist', 'gamestate=7 set=6 other=1'));
  expect(passed.heard()).toEqual(['You: 7 of spades']);
});
