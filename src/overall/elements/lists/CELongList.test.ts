import { afterEach, beforeEach, expect, test } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CEFrameTurns } from './CEFrameTurns';
import { CEListElement, type TEid } from './CEListElement';
import { CELongList } from './CELongList';

class TestRow extends CEListElement {
  override initData(eid: TEid, data: unknown): boolean {
    this.getElement().textContent = String(eid);
    return super.initData(eid, data);
  }
}

let scroll: HTMLElement;
let list: CELongList<number>;

const numbers = (length: number): number[] => Array.from({ length }, (_, index) => index);
const rows = (): HTMLElement[] => [...scroll.querySelectorAll('button')];
const keyAt = (y: number): string | undefined => document.elementFromPoint(5, y)?.textContent;

function scrollTo(top: number): void {
  scroll.scrollTop = top;
  list.render();
}

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = `<style>button { display: block; width: 100%; height: 20px } .cl_active { height: 50px }</style>
    <div style="position: fixed; left: 0; top: 0; width: 200px; height: 100px; overflow: auto"><div style="height: 400px"></div></div>`;
  scroll = document.querySelector('div') as HTMLElement;
  list = new CELongList(scroll, { getKey: String, newRow: () => new TestRow(document.createElement('button')) });
  list.setRows(numbers(10_000));
  list.render();
});

afterEach(() => list.destroy());

test('of ten thousand rows only those near the view stand on the page, each in its place below the heading', () => {
  scrollTo(400 + 5000 * 20);
  expect([keyAt(10), keyAt(90), scroll.scrollHeight]).toEqual(['5000', '5004', 400 + 10_000 * 20]);
  expect(rows().length).toBeLessThan(40);
});

test('a row that has served for other data reports its own key, once', () => {
  const clicks: unknown[] = [];
  list.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, (event: CTEvent) => clicks.push(event.context)),
  );
  scrollTo(400 + 7000 * 20 - 40);
  (document.elementFromPoint(5, 50) as HTMLElement).click();
  expect(clicks).toEqual(['7000']);
});

test('a selected row that is higher keeps its room and its mark while it is out of view', () => {
  list.select('2');
  list.render();
  scrollTo(400 + 100 * 20 + 30);
  expect([keyAt(1), keyAt(19), scroll.querySelector('.cl_active')]).toEqual(['100', '100', null]);
  scrollTo(400);
  expect(scroll.querySelector('.cl_active')?.textContent).toBe('2');
});

test('a new order keeps the focus in a row that stays, and a list that shrinks shows its end', () => {
  rows()[3].focus();
  list.setRows([99, 1, 2, 3, 0, 4]);
  list.render();
  expect([
    rows()
      .map((row) => row.textContent)
      .join(),
    document.activeElement?.textContent,
  ]).toEqual(['99,1,2,3,0,4', '3']);
  list.setRows(numbers(10_000));
  list.render();
  scrollTo(400 + 9000 * 20);
  list.setRows(numbers(50));
  list.render();
  expect(keyAt(90)).toBe('49');
});

test('a list that shares its frames waits for its turn, draws what is in view first, and nothing off the page', async () => {
  const turns = new CEFrameTurns();
  scrollTo(400);
  list.shareFrames(turns);
  list.render();
  turns.ask(() => undefined);
  list.setRows(numbers(100).map((number) => number + 500));
  const seen: unknown[] = [];
  for (const _ of numbers(3)) {
    await new Promise(requestAnimationFrame);
    seen.push([keyAt(10), rows().length]);
  }
  expect(seen).toEqual([
    ['0', 11],
    ['500', 5],
    ['500', 11],
  ]);
  scroll.remove();
  list.render();
  expect(rows()).toEqual([]);
});
