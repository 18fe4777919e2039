/*
 * Checks the window that asks for a suit, opened on a test table: which buttons it offers, what a
 * press reports, and when it tells its owner that it opened or closed. Choices and open states are
 * collected in arrays through the window's event and callback, so their order can be compared too.
 */
import { afterEach, expect, test } from 'vitest';
import { CTEvent } from '../../overall/events/CTEvent';
import { gamePage } from '../sdk/gamePage.fixture';
import { closeTable, openTable, press } from '../sdk/table.fixture';
import { CEWinSuit } from './CEWinSuit';

afterEach(closeTable);

function openWindow() {
  const { view, text } = openTable({ page: gamePage({ middle: '<!-- include suit_choice -->' }) });
  // Must exist before the window does: the constructor closes the window and thereby already
  // reports the first `false`.
  const heard: boolean[] = [];
  const win = new CEWinSuit(view.getResInTable('eo_select_win'), 'none', (isOpen) => heard.push(isOpen));
  // Stands in for the game's texts by returning the key itself, shortened for suits to the bare
  // letter.
  win.updateLanguage({ getLanguageStr: (key) => key.replace('_prefix_suit', '') });
  const chosen: number[] = [];
  win.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, ({ context }: CTEvent<number>) => chosen.push(context)),
  );
  const offered = () =>
    [...document.querySelectorAll('.eo_select_win [role=button]')]
      .filter((button) => button.getBoundingClientRect().width > 0)
      .map((button) => button.getAttribute('aria-label'));
  return { win, chosen, offered, text, heard };
}

test.each([
  [undefined, ['P', 'T', 'B', 'C', 'none']],
  [
    [0, 3],
    ['B', 'none'],
  ],
  [
    [1, 2, 3, 4],
    ['P', 'T', 'B', 'C'],
  ],
])('opened with %j, it offers %j', (suits, want) => {
  const { win, offered, text } = openWindow();
  expect(offered()).toEqual([]);
  // A first opening with another list shows that the next one replaces the offer instead of adding
  // to it.
  win.open([2]);
  win.open(suits);
  expect([offered(), text('eo_text_suit'), win.display()?.ariaLabel]).toEqual([
    want,
    ...Array(2).fill('TEXT_INFO_TORG'),
  ]);
});

test('only a suit that is offered is chosen, and only once', () => {
  const { win, chosen, offered, heard } = openWindow();
  win.open([0, 3]);
  // `eo_bk0` is suit 1 and is not offered; the first `eo_bk2` chooses 3 and closes the window, so
  // the last two presses find it closed.
  for (const name of ['eo_bk0', 'eo_bk2', 'eo_bk2', 'eo_button']) press(`.${name}`);
  expect([chosen, offered(), heard]).toEqual([[3], [], [false, true, false]]);
  win.open();
  press('.eo_button');
  win.open();
  win.destroy();
  expect([chosen, win.isListType(CTEvent.EVENT_CLICK)]).toEqual([[3, 0], false]);
});
