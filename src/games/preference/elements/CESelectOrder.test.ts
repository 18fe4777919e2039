/*
 * Drives the grid of bids through a whole table: a server offer goes in, and the tests read which
 * buttons are open and what a press sends back. Most cases turn on three values: the state,
 * `min_order` and `lockmin`; `exitnot3` matters only when the contract is declared in state 3.
 */
import { afterEach, expect, test } from 'vitest';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { closeTable, press } from '../../sdk/table.fixture';
import { openPreference, running, seat } from '../preference.fixture';

afterEach(closeTable);

function openGrid(offer: string, exitnot3 = 1) {
  const table = openPreference({ ...running('gamestate=1'), convention: { exitnot3 } });
  table.tell('tn_offer', seat(1, '6', '', offer));
  return table;
}

const NINES = '9 spades,9 clubs,9 diamonds,9 hearts,9 no trump';
const TENS = '10 spades,10 clubs,10 diamonds,10 hearts,10 no trump';
const CLOSED = '9 without the talon,10 without the talon';
const MISERE = 'Misère without the talon';

// The names come in the order of the buttons on the page, not by code. With `min_order` 17, plain
// misère (16) drops out while misère without the talon (22) stays. State 3 also closes the two
// bids without the talon.
test.each([
  ['gamestate=1 min_order=15 lockmin=0', 1, `Pass,8 no trump,${NINES},${TENS},Misère,${MISERE},${CLOSED}`],
  ['gamestate=1 min_order=15 lockmin=1', 1, `Pass,8 no trump,${NINES},${TENS},${CLOSED}`],
  ['gamestate=1 min_order=17 lockmin=0', 1, `Pass,${NINES},${TENS},${MISERE},${CLOSED}`],
  ['gamestate=1 min_order=23 lockmin=0', 1, `Pass,${TENS},${CLOSED}`],
  ['gamestate=1 min_order=1 lockmin=2', 1, `Pass,Misère,${MISERE}`],
  ['gamestate=3 min_order=17 lockmin=1', 1, `${NINES},${TENS},Down three`],
  ['gamestate=3 min_order=24 lockmin=1', 0, TENS],
])('the offer "%s" with exitnot3 %i opens %s', (offer, exitnot3, want) => {
  expect(openGrid(offer, exitnot3).offered().join()).toBe(want);
});

// The second offer reuses the same grid, so a listener added per offer would show up here as a
// second message. The middle value sent is the code of the bid.
test.each([
  [1, '7 clubs', '1 7 1'],
  [1, MISERE, '1 22 1'],
  [1, 'Pass', '1 100 1'],
])('in state %i "%s" sends %s once, also after two offers', (state, name, want) => {
  const table = openGrid(`gamestate=${state} min_order=1`);
  table.tell('tn_offer', seat(1, '6', '', `gamestate=${state} min_order=1`));
  table.press(name);
  expect([table.sent(), table.offered()]).toEqual([[want], []]);
});

// Only open bids count as stops: "Right" goes from 8 no trump to 9 spades, and "Up" from there
// returns to 8 no trump, the one open bid of its row.
test.each([
  [['Up'], 'Pass'],
  [['Left', 'Right'], '8 no trump'],
  [['Right', 'Right', 'Down'], '10 clubs'],
  [['Down', 'Down', 'Down'], '10 without the talon'],
  [['Right', 'Up'], '8 no trump'],
])('from the lowest open bid the arrows %j lead to %s', (arrows, want) => {
  openGrid('gamestate=1 min_order=15 lockmin=0');
  document.querySelector<SVGElement>('.eo_oder_15')?.focus();
  for (const arrow of arrows) {
    // The grid listens on its own element, so the key has to bubble up from the focused button.
    document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key: `Arrow${arrow}`, bubbles: true }));
  }
  expect(document.activeElement?.ariaLabel).toBe(want);
});

test('a closed bid takes no press', () => {
  const table = openGrid('gamestate=3 min_order=6 lockmin=1', 0);
  // One button for each reason: 5 is below the minimum of 6, 23 has no talon, misère is locked,
  // and the exit is not allowed. The 20 left are the sevens to tens in five kinds each.
  for (const closed of ['5', '23', 'p_1', 'p_3']) press(`.eo_oder_${closed}`);
  expect([table.sent(), table.offered().length]).toEqual([[], 20]);
});

test('another language changes the words and not what is open', () => {
  const table = openGrid('gamestate=1 min_order=28 lockmin=1');
  CELanguageConst.setCurLanguage('ru');
  table.game.updateLanguage();
  expect(table.offered()).toEqual(['Пас', '10 без козыря', '10 без прикупа']);
});
