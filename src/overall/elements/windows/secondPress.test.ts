import { beforeEach, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { CEDialogs } from './CEDialogs';
import { isSecondPress, ONE_SPOT } from './secondPress';

const STYLE = 'button, p { position: fixed; top: 100px; left: 100px; width: 200px; height: 200px }';
/** The button that lies beneath. */
const PLAY = 'button:first-of-type';
let heard: string[];

/** What is pressed lies on top, and goes with the press when it is a `button`. */
function open(page: string): void {
  document.body.innerHTML = `<style>${STYLE}</style><button>Play</button>${page}`;
  for (const type of ['mousedown', 'click'])
    document.querySelector(PLAY)?.addEventListener(type, () => heard.push(type));
  const top = document.body.lastElementChild;
  if (top?.matches('button')) top.addEventListener('click', () => top.remove());
}

beforeEach(() => {
  heard = [];
  new CEDialogs(document.createElement('section'));
  open('');
  comeWith('touch');
  tap('body', 0, 900); // ends what the test before has begun
});

function comeWith(pointerType: 'mouse' | 'touch'): void {
  document.body.dispatchEvent(new PointerEvent('pointerdown', { pointerType, bubbles: true }));
}

const nextFrame = (): Promise<void> => new Promise((done) => requestAnimationFrame(() => setTimeout(done)));

/** `detail`: 0 for a key. */
function tap(selector: string, timeStamp: number, clientX = 200, detail = 1): void {
  for (const type of ['mousedown', 'click']) {
    const event = new MouseEvent(type, { bubbles: true, cancelable: true, clientX, clientY: 200, detail });
    document.querySelector(selector)?.dispatchEvent(Object.defineProperty(event, 'timeStamp', { value: timeStamp }));
  }
}

test('the second of two quick taps presses nothing of what the first one has uncovered', async () => {
  open('<button>OK</button>');
  const start = performance.now();
  tap('button:last-child', start);
  for (const after of [600, 900]) tap(PLAY, start + after); // a slow phone has shown nothing yet
  await nextFrame();
  const shown = performance.now();
  tap(PLAY, shown + 300, 190);
  expect(heard).toEqual([]);
  tap(PLAY, shown + 410);
  expect(heard).toEqual(['mousedown', 'click']);
});

test('nor does it answer the question that the first one has opened', () => {
  open('<p tabindex="-1">Buy</p>');
  const [question, shop] = document.body.querySelectorAll('button, p');
  shop.addEventListener('click', () => document.body.append(question));
  tap('p', 1000);
  tap(PLAY, 1200);
  expect(heard).toEqual([]);
});

test.each<[string, string, number, number]>([
  ['elsewhere', '<button>OK</button>', 260, 1],
  ['by a key', '<button>OK</button>', 200, 0],
  ['beside what is still there', '<p>an emoji</p>', 210, 1],
])('a quick press %s counts', (_name, top, x, detail) => {
  open(top);
  tap('body > :last-child', 1000);
  tap(PLAY, 1100, x, detail);
  expect(heard).toEqual(['mousedown', 'click']);
});

test('a card that goes with its press leaves the next one to the table', () => {
  open('<p class="vmcl_table"><svg><rect tabindex="0"/></svg></p>');
  const card = document.querySelector('rect');
  card?.addEventListener('mousedown', () => card.remove());
  tap('rect', 1000);
  document.querySelector('svg')?.addEventListener('mousedown', () => heard.push('next'));
  tap('svg', 1100);
  expect(heard).toEqual(['next']);
});

test('but no button that has come to its place, though it lies within the table', () => {
  open('<div class="vmcl_table"><svg><rect/></svg></div>');
  const table = document.querySelector('.vmcl_table');
  document.querySelector('rect')?.addEventListener('click', () => table?.append(document.querySelector(PLAY) ?? ''));
  tap('rect', 1000);
  tap(PLAY, 1100);
  expect(heard).toEqual([]);
});

test.each([
  ['nor a sign that a pressed row has shown beside the finger', 212, []],
  ['but a sign further away is meant', 230, ['mousedown', 'click']],
])('%s', (_name, x, want) => {
  open('<p tabindex="0">a friend</p>');
  const [block, row] = document.body.querySelectorAll<HTMLElement>('button, p');
  block.style.left = '210px';
  row.addEventListener('click', () => row.append(block));
  tap('p', 1000, 200);
  tap(PLAY, 1100, x);
  expect(heard).toEqual(want);
});

test('a press that is handed on to another part is no second one', () => {
  open('<p>a table</p>');
  const seconds: boolean[] = [];
  document.querySelector('p')?.addEventListener('mousedown', () => {
    tap(PLAY, performance.now());
    seconds.push(isSecondPress());
  });
  tap('p', performance.now());
  expect(seconds).toEqual([false]);
});

test('what a key does after a double click is none', () => {
  open('<p>a field</p>');
  for (const timeStamp of [1000, 1100]) tap('p', timeStamp);
  expect(isSecondPress()).toBe(true);
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(isSecondPress()).toBe(false);
});

test('with a mouse that is the second click of a double click, and only the main button presses', async () => {
  open('<button>OK</button>');
  await userEvent.dblClick(document.body.lastElementChild as Element);
  expect(heard).toEqual([]);
  const play = document.querySelector(PLAY) as Element;
  for (const button of ['right', 'middle'] as const) await userEvent.click(play, { button });
  await userEvent.click(play, { modifiers: ['Control'] });
  expect(heard).toEqual(['click']);
  await userEvent.dblClick(play);
  expect(heard).toEqual(['click', 'mousedown', 'click', 'mousedown', 'click']);
});

test('a double click may be as slow as the player’s computer lets it be', async () => {
  comeWith('mouse');
  open('<button>OK</button>');
  tap('button:last-child', performance.now());
  await nextFrame();
  tap(PLAY, performance.now() + 800, 200, 2);
  expect(heard).toEqual([]);
});

test.each([
  ['Chromium', [1, 2, 3, 1, 2]],
  ['Safari', [1, 2, 3, 4, 5]],
])('who presses on at one place gets further, however %s counts', async (_name, counts) => {
  comeWith('mouse');
  open('<p>×</p>');
  const seconds: boolean[] = [];
  for (const count of counts) {
    tap('p', performance.now(), 200, count);
    seconds.push(isSecondPress());
    await nextFrame();
  }
  expect(seconds).toEqual([false, true, false, true, false]);
});

test('Safari counts the presses of a pointer too, and the one after a double tap is not taken for its second', () => {
  open('<button>Cancel</button>');
  tap('button:last-child', performance.now());
  tap(PLAY, performance.now());
  const press = new PointerEvent('pointerdown', { pointerType: 'touch', bubbles: true, cancelable: true, detail: 1 });
  expect(document.querySelector(PLAY)?.dispatchEvent(press)).toBe(true);
});

test('on a laptop with a touch screen the mouse counts as exactly as ever, right after a finger', () => {
  open('<button>OK</button>');
  const start = performance.now();
  tap('button:last-child', start);
  comeWith('mouse');
  tap(PLAY, start + 100, 205);
  expect(heard).toEqual(['mousedown', 'click']);
});

test.each([
  [12, [true, true]],
  [24, [true, false]],
  [60, [false, false]],
])('%i px beside the first a finger’s second tap is one on the same thing, and on the same card: %j', (way, want) => {
  open('<p>a table</p>');
  for (const x of [200, 200 + way]) tap('p', performance.now(), x);
  expect([isSecondPress(), isSecondPress(ONE_SPOT)]).toEqual(want);
});
