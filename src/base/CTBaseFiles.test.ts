/*
 * Checks how file addresses are composed from base, name and versions, and how server parameters,
 * templates, lobby parts and game icons are stored and handed out. Each test imports the class
 * anew, since its maps are static and would otherwise carry entries from one test to the next.
 */
import { beforeEach, expect, test } from 'vitest';
import { CTNode } from '../overall/object/CTNode';
import type { CTBaseFiles as TFiles } from './CTBaseFiles';

let files: typeof TFiles;
let count = 0;

beforeEach(async () => {
  // The changing query makes the loader treat each import as a new module, so the maps start
  // empty. The base class is imported by its plain path and stays shared, which is why the
  // platform is reset below.
  files = (await import(/* @vite-ignore */ `./CTBaseFiles.ts?fresh=${count++}`)).CTBaseFiles;
  files.setRelease();
  files.setPlatform('');
  files.setBaseUrl('http://h/');
});

const parse = (markup: string) => new DOMParser().parseFromString(markup, 'text/html').body;

test('an address carries the versions of its file and of its kind', () => {
  expect(files.pathGet('sketch/lobby.html')).toBe('http://h/sketch/lobby.html');
  files.pathSet('sketch/lobby.html', '12');
  files.pathSet('a.html', '');
  files.pathSet('g_l.xml', '3');
  files.pathSet('HTMLVerALL', 'b3');
  files.pathSet('LangXMLVerALL', 'c');
  // The file's own version 12 comes first, then b3 for its kind. With an empty own version, only
  // b3 remains.
  expect(files.pathGet('sketch/lobby.html')).toBe('http://h/sketch/lobby.html?ver=12b3');
  expect(files.pathGet('a.html', false)).toBe('a.html?ver=b3');
  expect(files.pathGet('g_l.xml', false)).toBe('g_l.xml?ver=3c');
  expect(files.pathGet('config/net.xml')).toBe('http://h/config/net.xml');
});

test('one slash joins base and name; a missing base changes nothing', () => {
  files.setBaseDir('client/');
  files.setBaseUrl(null);
  expect(files.pathGet('/a.txt')).toBe('http://h/client/a.txt');
});

test('the Yandex application reads its files without a leading slash and the news from the web', () => {
  files.setBaseUrl('');
  files.setConnectUrl('http://net/');
  expect(files.pathGetNet('/a.txt')).toBe('/a.txt');
  files.setPlatform('yandex');
  expect(files.pathGet('/a.txt')).toBe('a.txt');
  expect(files.pathGetNet('/a.txt')).toBe('http://net/a.txt');
});

test('server parameters are read by id', () => {
  files.parseParamUrl(
    new CTNode(`<urls><url id="A" value="1"/><url value="2"/><url id="" value="3"/><url id="B"/><url id="A" value="4"/>
      <url id="SYSTEMS_REG_SOCIALS" value="vkontakte,facebook"/></urls>`),
  );
  // The later 'A' replaces the first, and an entry with a missing or empty id is skipped. 'B' has
  // no value and reads as '', just like the unknown 'C'.
  expect(['A', 'B', 'C', ''].map((id) => files.getParametrStr(id))).toEqual(['4', '', '', '']);
  expect([files.isRegVK(), files.isRegFB(), files.isRegML(), files.isHelpFrame()]).toEqual([true, true, false, false]);
});

test('templates are handed out as copies without an id, the first of an id wins', () => {
  const page = parse('<div>text<p id="t">one</p><p id="t">two</p><p>none</p></div>');
  files.addTemplateHTMLs(page.firstElementChild as Element);
  expect(page.firstElementChild?.childNodes.length).toBe(0);
  const copy = files.getTemplateHTMLs('t') as HTMLElement;
  expect([copy.id, copy.textContent]).toEqual(['', 'one']);
  copy.textContent = 'changed';
  expect(files.getTemplateHTMLs('t')?.textContent).toBe('one');
  expect(files.getTemplateHTMLs('none')).toBeNull();
});

// The element passed in is the empty sibling, which shows that the search covers its whole
// document and not its children.
test('lobby parts are found by id in the whole page', () => {
  const page = parse('<i></i><div id="VM_lobby_tops_div">tops</div>');
  files.readHtmlsIdLobby(page.firstElementChild as Element);
  expect(files.getHtmlsIdLobby('VM_lobby_tops_div')?.textContent).toBe('tops');
  expect(files.getHtmlsIdLobby('VM_lobby_news_div')).toBeNull();
  // This second document lacks the part, so the copy kept earlier is dropped.
  files.addHtmlsIdLobby(parse('<i></i>'), 'VM_lobby_tops_div');
  expect(files.getHtmlsIdLobby('VM_lobby_tops_div')).toBeNull();
});

test('game icons are kept by game id', () => {
  const item = (sid: string, icon: string) => `<a class="eo_cvpanel_el" data-sid="${sid}">${icon}</a>`;
  const icon = (src: string) => `<b><img class="eo_icon" id="i" src="${src}"></b>`;
  files.setPlatform('yandex');
  files.initGamesImgHtmls(
    parse(
      item('chess', icon('/a.svg')) + item('none', '') + item('durak', icon('/b.svg')) + item('durak', icon('c.svg')),
    ),
  );
  const image = files.getGameImg('chess');
  expect([image?.id, image?.getAttribute('src')]).toEqual(['', 'a.svg']);
  // The second 'durak' item replaces the first. Its source has no leading slash to remove, unlike
  // '/a.svg' above.
  expect(files.getGameImg('durak')?.getAttribute('src')).toBe('c.svg');
  expect(files.getGameImg('none')).toBeNull();
});
