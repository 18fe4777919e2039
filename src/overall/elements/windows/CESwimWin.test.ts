import { beforeEach, expect, test, vi } from 'vitest';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CEContainerMovie } from '../controls/CEContainerMovie';
import { CESimpleProgress } from '../controls/CESimpleProgress';
import { CESwimWin } from './CESwimWin';

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = `<div id="place" style="position:fixed;inset:0"></div>
    <button style="position:fixed;width:40px;height:20px">open</button>`;
});

function openPopup(owns = true) {
  const list = new CVObject();
  list.create(document.createElement('ul'));
  const element = list.displayHTML() as HTMLElement;
  element.innerHTML = '<li>row</li>';
  element.style.cssText = 'position:absolute;margin:0;padding:0;width:100px;height:50px';
  const place = document.getElementById('place') as HTMLElement;
  return { list, element, place, popup: new CESwimWin(place, list, owns) };
}

test.each([
  [10, 10, 10, 35],
  [innerWidth - 50, innerHeight - 30, innerWidth - 110, innerHeight - 85],
])('beside a button at %i, %i the window opens towards the middle', (x, y, left, top) => {
  const { element, popup } = openPopup();
  const button = document.querySelector('button') as HTMLElement;
  button.style.left = `${x}px`;
  button.style.top = `${y}px`;
  popup.openSwimWin(button);
  const box = element.getBoundingClientRect();
  expect([box.left, box.top]).toEqual([left, top]);
  popup.destroy();
});

test('a list that is too long for the page ends with it', () => {
  const { element, popup } = openPopup();
  element.style.height = '5000px';
  popup.openSwimWin(document.querySelector('button'), 0, 1);
  expect(element.getBoundingClientRect().bottom).toBe(innerHeight - 5);
});

test('the click that opens it passes, one inside does nothing, the next outside closes it', async () => {
  const { element, place, popup } = openPopup();
  const button = document.querySelector('button') as HTMLElement;
  button.addEventListener('click', () => popup.openSwimWin(button), { once: true });
  button.click();
  await new Promise((resolve) => setTimeout(resolve, 5));
  // A row that a click replaces was inside all the same.
  element.addEventListener('click', () => element.replaceChildren(), { once: true });
  (element.firstChild as HTMLElement).click();
  expect(popup.isOpen()).toBe(true);
  place.click();
  expect([popup.isOpen(), place.isConnected, element.isConnected]).toEqual([false, false, false]);
});

test('opened by the keyboard it takes the focus, and gives it back', () => {
  const { element, popup } = openPopup();
  element.innerHTML = '<button>row</button>';
  const button = document.querySelector('button') as HTMLElement;
  button.focus();
  popup.openSwimWin(button);
  expect(document.activeElement).toBe(element);
  popup.closeSwimWin();
  expect(document.activeElement).toBe(button);
});

test('Escape and the window itself close it', () => {
  const { list, popup } = openPopup();
  const heard = vi.fn();
  document.body.addEventListener('keydown', heard, { once: true });
  popup.openSwimWin();
  document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  expect([popup.isOpen(), heard.mock.calls.length]).toEqual([false, 0]);
  popup.openSwimWin();
  list.dispatchEvent(new CTEvent(CTEvent.EVENT_CLOSE));
  expect(popup.isOpen()).toBe(false);
});

test.each([true, false])('a popup destroyed while open leaves nothing; owned window destroyed: %j', (owns) => {
  const { list, place, popup } = openPopup(owns);
  popup.openSwimWin();
  popup.destroy();
  expect([place.isConnected, list.isDestroy()]).toEqual([false, owns]);
});

test('a hover comment tells of its element until it is released', () => {
  const log: unknown[][] = [];
  const holder = new CEContainerMovie();
  const button = document.querySelector('button') as HTMLElement;
  const note = CTEvent.CBind(null, (...args: unknown[]) => log.push(args));
  holder.init(button, 'KEY', note, note);
  holder.upDate('NEW');
  const over = new MouseEvent('mouseover');
  button.dispatchEvent(over);
  button.dispatchEvent(new MouseEvent('mouseout'));
  expect([log, holder.getStr()]).toEqual([[[holder, over], [holder]], 'NEW']);
  holder.distroyObj();
  button.dispatchEvent(over);
  expect([log.length, holder.getObj(), holder.getStr()]).toEqual([2, null, '']);
});

test('the progress bar shows whole percents', () => {
  const element = document.createElement('div');
  element.innerHTML = '<p class="vm_eo_progress_bar_text"></p><i class="vm_eo_progress_bar_label">1%</i>';
  const progress = new CESimpleProgress(element);
  progress.init('<wait>');
  const steps = [
    [0, 1],
    [1, 3],
    [2, 3],
    [11, 10],
    [1, 200],
    [1, 0],
  ].map(([pos, max]) => {
    progress.reDraw(pos, max);
    return element.querySelector('i')?.textContent;
  });
  expect(steps).toEqual(['0%', '33%', '67%', '110%', '1%', '1%']);
  expect(element.querySelector('p')?.textContent).toBe('<wait>');
});
