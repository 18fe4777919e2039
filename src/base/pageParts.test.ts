/*
 * Exercises the stores for templates, lobby parts and game icons with small pages parsed from
 * strings. Those stores live at module level, so each test imports its own instance of the module
 * and begins with empty ones. The platform is kept in a separate module that the instances share,
 * which is why it is reset by hand.
 */
import { beforeEach, expect, test } from 'vitest';
import { setPlatform } from './hostPlatform';

let parts: typeof import('./pageParts');
let count = 0;

beforeEach(async () => {
  // The changing query makes a new module address, so the loader evaluates the module again
  // instead of returning the earlier instance.
  parts = await import(/* @vite-ignore */ `./pageParts.ts?fresh=${count++}`);
  setPlatform('');
});

const parse = (markup: string) => new DOMParser().parseFromString(markup, 'text/html').body;

test('templates are handed out as copies without an id, the first of an id wins', () => {
  const page = parse('<div>text<p id="t">one</p><p id="t">two</p><p>none</p></div>');
  parts.addTemplateHTMLs(page.firstElementChild as Element);
  expect(page.firstElementChild?.childNodes.length).toBe(0);
  const copy = parts.getTemplateHTMLs('t') as HTMLElement;
  expect([copy.id, copy.textContent]).toEqual(['', 'one']);
  // Alters the copy that was handed out; the next request must still give "one", which proves that
  // the stored template is untouched.
  copy.textContent = 'changed';
  expect(parts.getTemplateHTMLs('t')?.textContent).toBe('one');
  expect(parts.getTemplateHTMLs('none')).toBeNull();
});

test('lobby parts are found by id in the whole page', () => {
  const page = parse('<i></i><div id="VM_lobby_tops_div">tops</div>');
  // The element passed in is a sibling of the wanted part, so the part is found only because the
  // search covers the owning document.
  parts.readHtmlsIdLobby(page.firstElementChild as Element);
  expect(parts.getHtmlsIdLobby('VM_lobby_tops_div')?.textContent).toBe('tops');
  expect(parts.getHtmlsIdLobby('VM_lobby_news_div')).toBeNull();
  // Searches a different document, which lacks the part, so the copy kept earlier is dropped.
  parts.addHtmlsIdLobby(parse('<i></i>'), 'VM_lobby_tops_div');
  expect(parts.getHtmlsIdLobby('VM_lobby_tops_div')).toBeNull();
});

test('game icons are kept by game id', () => {
  const item = (sid: string, icon: string) => `<a class="eo_cvpanel_el" data-sid="${sid}">${icon}</a>`;
  const icon = (src: string) => `<b><img class="eo_icon" id="i" src="${src}"></b>`;
  setPlatform('yandex');
  parts.initGamesImgHtmls(
    parse(
      item('chess', icon('/a.svg')) + item('none', '') + item('durak', icon('/b.svg')) + item('durak', icon('c.svg')),
    ),
  );
  // On this platform "/a.svg" loses its leading slash. Of the two "durak" items the later one
  // wins, and "none" has no icon and is skipped.
  const image = parts.getGameImg('chess');
  expect([image?.id, image?.getAttribute('src')]).toEqual(['', 'a.svg']);
  expect(parts.getGameImg('durak')?.getAttribute('src')).toBe('c.svg');
  expect(parts.getGameImg('none')).toBeNull();
});
