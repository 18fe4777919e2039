import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { initBaseHelp, onLoadInitHelp } from './help_base';

const address = location.href;
const page = document.createElement('div');
const box = (): HTMLSelectElement => page.querySelector('select') as HTMLSelectElement;
const shown = (): string =>
  [...page.querySelectorAll('p')].map((p) => (p.checkVisibility() ? p.textContent : '')).join('');

beforeEach(() => {
  page.innerHTML = `<select class="vm_eo_box_language"><option value="0"></option><option value="1"></option></select>
    <p class="eo_content_lang_ru">ru</p><p class="eo_content_lang_en">en</p>`;
  document.body.append(page);
});

afterEach(() => {
  page.remove();
  history.replaceState(null, '', address);
  vi.useRealTimers();
});

test.each([
  ['?lang=en', 'en'],
  ['?a=1&&lang=ru&lang=en=x', 'en'],
  ['?lang=en&lang', 'en'],
  ['?lang=EN', 'ru'],
  ['?lang=%65n', 'ru'],
  ['?', 'ru'],
])('%s opens the page in %s, whatever the browser has put into the box', (query, language) => {
  vi.useFakeTimers();
  history.replaceState(null, '', query);
  initBaseHelp();
  window.dispatchEvent(new Event('DOMContentLoaded'));
  box().selectedIndex = language === 'en' ? 0 : 1;
  vi.advanceTimersByTime(1);
  expect([shown(), box().value]).toEqual([language, language === 'en' ? '1' : '0']);
});

test('the box switches the language there and back', () => {
  onLoadInitHelp();
  const seen = ['1', '0'].map((value) => {
    box().value = value;
    box().dispatchEvent(new Event('change'));
    return shown();
  });
  expect(seen).toEqual(['en', 'ru']);
});

test('a page without the box keeps all its blocks', () => {
  box().remove();
  onLoadInitHelp();
  expect(shown()).toBe('ruen');
});
