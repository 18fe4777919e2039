import { afterEach, expect, test } from 'vitest';
import script from '../../site/js/old_browser.js?raw';

const chrome = (version: string) => `Mozilla/5.0 (X11) Chrome/${version} Safari/537.36`;
const CODE = 'https://club.example/play/code/';
const mac = (rest: string) => `Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15) ${rest}`;

afterEach(() => document.body.replaceChildren());

/** Runs the page's check as if the browser were another one. */
function isNoticeShown(page: object): boolean {
  document.body.innerHTML = `<i id="vmid_old_ver_brauser_div" style="display:none"></i><i id="vm_progress_loader"></i>
    <i id="vmid_no_code_div" style="display:none"></i>`;
  const listen = { addEventListener: () => undefined };
  new Function('window', script)({ WebSocket, ...listen, ...page });
  const [notice, progress] = [...document.body.children] as HTMLElement[];
  expect(progress.style.display === 'none').toBe(notice.style.display !== 'none');
  return notice.style.display !== 'none';
}

test.each([
  [chrome('63.0'), true],
  [chrome('64.0'), false],
  ['Chrome/9', false],
  [mac('Version/10.1 Safari/1'), true],
  [mac('Version/17.1 Safari/1'), false],
  [mac('CriOS/63.0 Mobile'), true],
  [mac('CriOS/120.0 Mobile'), false],
  ['Mozilla/5.0 (X11) Firefox/120.0', false],
  ['', true],
])('the user agent %j gets the notice: %s', (userAgent, want) => {
  expect(isNoticeShown({ navigator: { userAgent } })).toBe(want);
});

test('a browser without sockets or a page that reports a failure gets the notice', () => {
  const navigator = { userAgent: chrome('120.0') };
  expect(isNoticeShown({ navigator, WebSocket: undefined })).toBe(true);
  expect(isNoticeShown({ navigator, vm_global_error_load: 1 })).toBe(true);
  expect(isNoticeShown({})).toBe(true);
});

test.each([
  ['the client’s code cannot be read', { target: {}, filename: `${CODE}main.js` }, ['vmid_old_ver_brauser_div']],
  ['it did not come', { target: { tagName: 'SCRIPT', src: `${CODE}main.js` } }, ['vmid_no_code_div']],
  ['a foreign script fails', { target: {}, filename: 'https://ads.example/code/a.js' }, ['vm_progress_loader']],
  ['one that hides its name', { target: {}, filename: '' }, ['vm_progress_loader']],
  [
    'a counter is blocked',
    { target: { tagName: 'SCRIPT', src: 'https://club.example/count.js' } },
    ['vm_progress_loader'],
  ],
])('%s (%j): the page shows %j', (_name, event, want) => {
  const listeners: ((event: object) => void)[] = [];
  isNoticeShown({
    navigator: { userAgent: chrome('120.0') },
    location: { href: 'https://club.example/play/index.html?from=a/b' },
    addEventListener: (_type: string, listener: (event: object) => void) => listeners.push(listener),
  });
  for (const listener of listeners) listener(event);
  const shown = [...document.body.children].filter((part) => (part as HTMLElement).style.display !== 'none');
  expect(shown.map(({ id }) => id)).toEqual(want);
});
