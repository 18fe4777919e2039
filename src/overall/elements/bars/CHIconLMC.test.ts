import { beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CHIconLMC } from './CHIconLMC';

const TAB =
  '<div><button class="eo_elm"><svg class="eo_icon"></svg></button><b class="eo_metka_text"></b><button class="eo_close">×</button></div>';
const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = TAB;
});

const openTab = () => new CHIconLMC(document.querySelector('div') as Element);
const find = (name: string) => document.querySelector(`.${name}`) as HTMLElement;

test('a picture that does not load gives way to the other one, once', async () => {
  document.body.innerHTML = '<div><img class="eo_icon"></div>';
  const label = new CHIconLabel(document.body.firstElementChild as Element);
  const icon = label.getIcon() as HTMLImageElement;
  const changes = vi.spyOn(icon, 'src', 'set');
  label.setIcon('data:,broken', PICTURE);
  await vi.waitFor(() => expect(icon.getAttribute('src')).toBe(PICTURE));
  const onError = vi.fn();
  icon.addEventListener('error', onError);
  label.setIcon('data:,broken', 'data:,broken too');
  await vi.waitFor(() => expect(onError).toHaveBeenCalledTimes(2));
  expect(changes).toHaveBeenCalledTimes(2);
});

test('a new icon takes over place and looks', () => {
  const label = new CHIconLabel(document.querySelector('div') as Element);
  find('eo_icon').setAttribute('style', 'color: red;');
  const icon = document.createElement('img');
  label.changeIcon(icon);
  expect(find('eo_elm').innerHTML).toBe('<img class="eo_icon" style="color: red;">');
  expect(label.getIcon()).toBe(icon);
});

test('the badge counts to 20 and then shows dots', () => {
  const tab = openTab();
  const shown = Array.from({ length: 22 }, () => {
    tab.addMetka();
    return find('eo_metka_text').textContent;
  });
  expect([shown[0], shown[19], shown[20], shown[21]]).toEqual(['1', '20', '...', '...']);
  tab.clearMetka();
  expect(find('eo_metka_text').style.display).toBe('none');
  tab.setMetka('new');
  tab.addMetka();
  expect([find('eo_metka_text').textContent, find('eo_metka_text').style.display]).toEqual(['1', '']);
});

test('the close button shows under the pointer and to the keyboard', () => {
  openTab();
  const [tab, close] = [find('eo_elm'), find('eo_close')];
  const seen = [close.style.visibility];
  tab.dispatchEvent(new MouseEvent('mouseover', { bubbles: true }));
  seen.push(close.style.visibility);
  tab.dispatchEvent(new MouseEvent('mouseout', { bubbles: true, relatedTarget: close }));
  seen.push(close.style.visibility);
  close.dispatchEvent(new MouseEvent('mouseout', { bubbles: true, relatedTarget: document.body }));
  seen.push(close.style.visibility);
  expect(seen).toEqual(['hidden', 'visible', 'visible', 'hidden']);
  tab.focus();
  expect(close.style.visibility).toBe('visible');
  close.focus();
  expect(document.activeElement).toBe(close);
});

test('on a touch screen the close button always shows', () => {
  CTBaseConst.MOBILE = true;
  openTab();
  CTBaseConst.MOBILE = false;
  expect(find('eo_close').style.visibility).toBe('visible');
});

test('a press on the close button is told apart from a press on the tab', () => {
  const tab = openTab();
  tab.setEid('chat');
  const events: unknown[] = [];
  const listener = CTEvent.CBind(null, (event: CTEvent) => events.push(event.type, event.context));
  tab.addEventListeners(CTEvent.EVENT_CLOSE, listener, CTEvent.EVENT_CLICK, listener);
  find('eo_close').click();
  find('eo_elm').click();
  tab.destroy();
  find('eo_close').click();
  expect(events).toEqual(['close', 'chat', 'click', 'chat']);
});

test('the icon of a tab is a symbol of the page', () => {
  openTab().createIcon('#chat', '0 0 10 10');
  const use = find('eo_icon').firstElementChild;
  expect([use?.getAttribute('href'), use?.getAttribute('viewBox'), use?.getAttribute('width')]).toEqual([
    '#chat',
    '0 0 10 10',
    null,
  ]);
});
