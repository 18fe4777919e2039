/*
 * Plays the own seat's discards and tricks through a table fed with server messages, and compares
 * the cards on the screen with the choices sent. Two helpers bring the table to the point where
 * the talon is open or a card is due. The tests then press cards and let the server confirm,
 * refuse or overrule them. The texts for hands and tricks begin with the own seat, and code 6 is
 * the seven of spades, 10 the jack.
 */
import { afterEach, expect, test } from 'vitest';
import { closeTable } from '../sdk/table.fixture';
import { openPreference, running, seat } from './preference.fixture';

afterEach(closeTable);

/** The own player wins the bidding; the talon brings the ten and the jack of spades. */
function openTalon(phone = false) {
  const table = openPreference(running('gamestate=1 widow=0,0', ['6,7,8'], ['0'], ['0']), phone);
  // The third seat passes with 100, which ends the bidding: the two talon cards are shown, and
  // newstate=2 starts the discard.
  const last = seat(3, '0', '', 'gamestate=1 set=100 vorder=1 widow=10,9 newstate=2');
  table.tell('tn_make', seat(1, '6,7,8,9,10', 'type=order'), last);
  table.tell('tn_offer', seat(1, '6,7,8,9,10', '', 'gamestate=2'));
  return table;
}

/**
 * With `other` the offer names the partner's 8 and 9 instead of the own 6 and 7; the clubs 20 and
 * 21 are held but not offered.
 */
function openPlay(other = false) {
  const table = openPreference(running('gamestate=7', ['6,7,20', 'type=vist'], ['8,9,21', 'type=pass'], ['0,0,0']));
  table.tell('tn_offer', seat(1, '6,7,20', '', `gamestate=7 ${other ? 'set=8,9 other=1' : 'set=6,7'}`));
  return table;
}

test('a discard can be taken back; the second one sends both in their order, and they turn face down', () => {
  const table = openTalon();
  // The second press on 7♠ hits it in the talon and brings it back, so J♠ becomes the first
  // discard and 8♠ the second: 10,7.
  table.press('7♠', '7♠', 'J♠', '8♠');
  expect([table.sent(), table.talon(), table.offered()]).toEqual([['2 10,7 1'], '10,7', []]);
  table.tell('tn_make', seat(1, '6,8,9', '', 'gamestate=2 newstate=3'));
  expect([table.hands(), table.talon()]).toEqual(['6,8,9 | 0 | 0', '0,0']);
});

test('on a phone each discard takes two taps', () => {
  const table = openTalon(true);
  // A first tap only picks a card. 8♠ takes over from 7♠ and is discarded by its second tap; 9♠ is
  // merely picked, so nothing is sent yet.
  table.press('7♠', '8♠', '8♠', '9♠');
  expect([table.sent(), table.talon()]).toEqual([[], '7']);
  table.press('9♠');
  expect(table.sent()).toEqual(['2 7,8 1']);
});

// A mouse reports a double click in `detail`; for touch it stays 1, and the distance decides: 9
// pixels are a double tap, 30 are two taps. A double one gives away a single card, which leaves
// five to press: four in the hand and one in the talon.
test.each([
  ['tap on the next card', 'touch', 1, 30, ['2 6,7 1']],
  ['double tap', 'touch', 1, 9, []],
  ['click on the next card', 'mouse', 1, 5, ['2 6,7 1']],
  ['double click', 'mouse', 2, 5, []],
])('while the first discard flies, a %s is heard as it is meant', (_name, pointerType, detail, way, want) => {
  const table = openTalon();
  const press = (name: string, place: MouseEventInit): void => {
    const card = document.querySelector(`[aria-label="${name}"]`);
    card?.dispatchEvent(new PointerEvent('pointerdown', { pointerType, bubbles: true }));
    card?.dispatchEvent(new MouseEvent('mousedown', place));
  };
  press('7 of spades', { detail: 1, clientX: 300 });
  press('8 of spades', { detail, clientX: 300 + way });
  table.land();
  expect([table.sent(), table.offered().length]).toEqual([want, want.length > 0 ? 0 : 5]);
});

test('a refused discard is back in the hand and can be made anew', () => {
  const table = openTalon();
  table.press('7♠', '8♠');
  table.refuse();
  table.land();
  expect([table.hands(), table.talon()]).toEqual(['6,7,8,9,10 | 0 | 0', '']);
  table.press('9♠', '10♠');
  // Index 0 still holds the refused discard, 6,7.
  expect(table.sent()[1]).toBe('2 8,9 1');
});

// The server gives away 9 and 10, so a 7♠ already lying in the talon has to return to the hand.
test.each([[[]], [['7♠']]])('after the presses %j a discard made by the server sets the hand', (presses) => {
  const table = openTalon();
  table.press(...presses);
  table.tell('tn_make', seat(1, '6,7,8', '', 'gamestate=2 newstate=3'));
  expect([table.hands(), table.talon(), table.offered()]).toEqual(['6,7,8 | 0 | 0', '0,0', []]);
});

test.each([
  [false, '7♠', ['7♠', '8♠']],
  [true, '9♠', ['9♠', '10♠']],
])("a refused card goes back to its hand (the partner's: %s)", (other, card, offered) => {
  const table = openPlay(other);
  table.press(card);
  table.refuse();
  table.land();
  expect([table.hands(), table.trick(), table.offered()]).toEqual(['6,7,20 | 8,9,21 | 0,0,0', ' |  | ', offered]);
});

test('a card that could not be sent goes back', async () => {
  const table = openPlay();
  table.host.online = false;
  table.press('7♠');
  // No refusal comes from the server here, and the card returns some time later, hence the
  // polling.
  await expect.poll(() => table.offered()).toEqual(['7♠', '8♠']);
});

test.each([[[]], [['7♠']], [['8♠']]])('after the presses %j the reported card lies there, and only it', (presses) => {
  const table = openPlay();
  table.press(...presses);
  table.tell('tn_make', seat(1, '6,20', '', 'gamestate=7 set=7'));
  // The report has settled the move, so a refusal that comes after it must not take the 8♠ back,
  // whichever card was pressed before.
  table.refuse();
  table.land();
  expect([table.hands(), table.trick(), table.offered()]).toEqual(['6,20 | 8,9,21 | 0,0,0', '7 |  | ', []]);
});

test("a misere's first card opens the defenders' hands", () => {
  const table = openPreference(running('gamestate=7 valueorder=16', ['6,7'], ['0,0'], ['0,0', 'type=order']));
  table.tell(
    'tn_make',
    seat(1, '6,7', 'turnhand=1'),
    seat(2, '8,9'),
    seat(3, '0', '', 'gamestate=7 set=19 newstate=4'),
  );
  expect([table.hands(), table.trick(), table.due()]).toEqual(['6,7 | 8,9 | 0', ' |  | 19', 0]);
});

test('a seat that is left shows neither cards nor a word', () => {
  const table = openPreference(running('gamestate=1', ['6'], ['0', 'oldanswer=3'], ['0']));
  table.table.getPlace(1)?.userLeave();
  expect([table.hands(), table.says()]).toEqual(['6 |  | 0', ' |  | ']);
});
