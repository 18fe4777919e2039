/*
 * Runs one scenario against both kinds of list: rows change places under a standing pointer, and
 * clicks are sent while a mocked clock moves on. A click must reach the row that stood in that
 * place up to 400 milliseconds ago, or nothing. Each entry of the table hides how its list is
 * refilled, so the steps are the same for both.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CEComboList } from './CEComboList';
import { CEListElement } from './CEListElement';
import { CELongList } from './CELongList';

const newRow = (): CEListElement => new CEListElement(document.createElement('button'));
const nextTask = (): Promise<void> => new Promise((done) => setTimeout(done));

/** Each kind of list, with what makes it show the rows of these keys. */
const LISTS: [string, () => [CEComboList | CELongList<string>, (keys: string) => void]][] = [
  [
    'a short list',
    () => {
      const list = new CEComboList(document.body);
      const show = (keys: string): void => {
        while (!list.isEmpty()) list.deleteItemInd(0);
        for (const key of keys) list.addItemElAppend(newRow(), key);
      };
      return [list, show];
    },
  ],
  [
    'a long list',
    () => {
      const list = new CELongList<string>(document.body, { getKey: String, newRow });
      const show = (keys: string): void => {
        list.setRows([...keys]);
        list.render();
      };
      return [list, show];
    },
  ],
];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.replaceChildren();
  // Vitest runs a returned function after the test, which gives the real clock back.
  return () => vi.restoreAllMocks();
});

test.each(LISTS)('in %s a press meets the row that it was meant for, or nothing', async (_, open) => {
  const [list, show] = open();
  const heard: unknown[] = [];
  list.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, ({ context }: CTEvent) => heard.push(context)),
  );
  // Gives the keys of the rows that heard the click and empties the record, so '' means that the
  // click was held back. A detail of 0 stands for a press by key.
  const press = (place: number, detail = 1): unknown => {
    document.querySelectorAll('button')[place]?.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));
    return heard.splice(0).join();
  };
  const clock = vi.spyOn(performance, 'now').mockReturnValue(1000);
  show('abc');
  await nextTask();
  expect(press(1), 'where nothing stood').toBe('b');
  clock.mockReturnValue(2000);
  show('bcd');
  await nextTask();
  // Place 0 held a and now holds b, place 1 held b and now holds c, so both clicks are stopped.
  expect([press(0), press(1), press(1, 0)], 'a has gone; a key knows where it is').toEqual(['', '', 'c']);
  clock.mockReturnValue(2300);
  show('bcde');
  await nextTask();
  // The order abc is 300 milliseconds old and still counts, so b in place 0 is refused. It had no
  // fourth row, so e is free.
  expect([press(0), press(3)], 'another change meanwhile').toEqual(['', 'e']);
  clock.mockReturnValue(2401);
  // After 401 milliseconds abc has expired. The order bcd from 2300 is now the oldest, and in it b
  // and d stood where they stand now.
  expect([press(0), press(2)]).toEqual(['b', 'd']);
  list.destroy();
});
