import { afterEach, expect, test, vi } from 'vitest';
import colors from '../../site/css/varcolors.css?inline';
import { followKeyboard } from './followKeyboard';

const page = document.documentElement;
const view = window.visualViewport as VisualViewport;

function openPage(): HTMLElement {
  const sizes = '#root { position: relative; top: var(--vm_top); height: var(--vm_vh) } body { margin: 0 }';
  document.body.innerHTML = `<style>${colors}${sizes}</style><div id="root"></div>`;
  const root = document.getElementById('root') as HTMLElement;
  followKeyboard(root);
  return root;
}

function show(height: number, offsetTop = 0, scale = 1): void {
  vi.spyOn(view, 'height', 'get').mockReturnValue(height);
  vi.spyOn(view, 'offsetTop', 'get').mockReturnValue(offsetTop);
  vi.spyOn(view, 'scale', 'get').mockReturnValue(scale);
  view.dispatchEvent(new Event('resize'));
}

afterEach(() => {
  vi.restoreAllMocks();
  page.removeAttribute('style');
  document.body.innerHTML = '';
});

test('the page stands in what an open keyboard leaves, and is whole again afterwards', () => {
  const root = openPage();
  const place = () => [root.getBoundingClientRect().top, root.offsetHeight];
  expect(place()).toEqual([0, window.innerHeight]);
  show(200);
  expect(place()).toEqual([0, 200]);
  expect(root.className).toBe('vmcl_typing');
  show(180, 40);
  expect(place()).toEqual([40, 180]);
  show(window.innerHeight);
  expect(place()).toEqual([0, window.innerHeight]);
  expect(root.className).toBe('');
});

test('a page made larger by two fingers keeps its height', () => {
  const root = openPage();
  show(window.innerHeight / 2, 50, 2);
  expect([root.offsetTop, root.offsetHeight]).toEqual([0, window.innerHeight]);
});

test('a page that becomes much lower while one writes has a keyboard, and any other has none', async () => {
  const root = openPage();
  const isTypingAt = (height: number): boolean => {
    vi.spyOn(page, 'clientHeight', 'get').mockReturnValue(height);
    show(height);
    return root.classList.contains('vmcl_typing');
  };
  root.innerHTML = '<input>';
  expect([700, 350, 700].map(isTypingAt)).toEqual([false, false, false]);
  root.querySelector('input')?.focus();
  expect([400, 360, 700].map(isTypingAt)).toEqual([true, true, false]);
  expect([600, 300].map(isTypingAt)).toEqual([false, true]); // first the browser's own bars have come back
  root.querySelector('input')?.blur();
  await expect.poll(() => root.className).toBe('');
});
