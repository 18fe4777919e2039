import { afterEach, beforeEach, expect, test } from 'vitest';
import { readLobbyPage } from '../../../base/readLobbyPage';
import { CTEvent } from '../../events/CTEvent';
import { CETextSmail } from './CETextSmail';

const page = await fetch('/sketch/lobby.html');
readLobbyPage(await page.text());

const WHITE = 0xffffff;
let display: HTMLElement;
let chat: CETextSmail;
let clicks: [string, unknown][];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  document.body.innerHTML = '<div style="height:100px;overflow-y:auto;overflow-anchor:none;line-height:20px"></div>';
  display = document.body.firstElementChild as HTMLElement;
  chat = new CETextSmail(display);
  clicks = [];
  for (const type of ['click_nick', 'click_text', 'click']) {
    chat.addEventListener(
      type,
      CTEvent.CBind(null, (event: CTEvent) => clicks.push([event.type, event.context])),
    );
  }
});

afterEach(() => chat.destroy());

const frame = (): Promise<unknown> => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
const press = (selector: string): void => document.querySelector<HTMLElement>(selector)?.click();

function say(text: string, lidm = 1, block = '', link = ''): HTMLElement {
  chat.addMessage(lidm, 'Anna', 0x0000ff, WHITE, text, block, link);
  return display.lastElementChild as HTMLElement;
}

/** The text with [codes] in place of pictures and <links>. */
function read(line: HTMLElement): string {
  const parts = [...(line.querySelector('.vmcl_chat_text')?.childNodes ?? [])];
  const show = (part: ChildNode): string =>
    part instanceof HTMLImageElement ? `[${part.alt}]` : part instanceof HTMLElement ? `<${part.textContent}>` : '';
  return parts.map((part) => show(part) || part.textContent).join('');
}

test.each([
  ['<img src=x onerror=alert(1)> & "\\"', '', ' <img src=x onerror=alert(1)> & "\\"'],
  ['hi :)there', '', ' hi [:)]there'],
  ['x:lol:😀❤️:heart:', '', ' x[:lol:][😀][❤️][:heart:]'],
  ['rating <300 or 1008), key:zebra7, tg:@ivan 👍🏻', '', ' rating <300 or 1008), key:zebra7, tg:@ivan 👍🏻'],
  ['see {cur_url}', '', ' see {cur_url}'],
  ['{cur_url} or {cur_url}', 'url:durak:1', ' <Durak> or <Durak>'],
  [':)', '', ' [:)]'],
])('draws %j (place %j) as %j', (text, block, want) => {
  const line = say(text, 1, block, 'Durak');
  expect(read(line)).toBe(want);
  expect(line.querySelectorAll('script, [onerror]')).toHaveLength(0);
});

test('a line tells who wrote it in the colour given, with the time when there is one', () => {
  chat.addMessage(1, '<b>Anna</b>', 0xff, WHITE, 'hi', '', '', '12:40');
  const nick = display.querySelector<HTMLElement>('.vmcl_chat_nick');
  expect(nick?.textContent).toBe('<b>Anna</b> (12:40):');
  expect(nick?.style.color).toBe('rgb(0, 0, 255)');
});

test('the 26th line pushes out the first, also after the chat was cleared', () => {
  for (let round = 0; round < 2; round++) {
    for (let line = 1; line <= 26; line++) say(`line ${line}`);
    expect([display.children.length, display.firstElementChild?.textContent]).toEqual([25, 'Anna: line 2']);
    chat.clear();
    expect(display.children).toHaveLength(0);
  }
});

test('the text follows new lines at its end, and stays for who reads further up', async () => {
  for (let line = 1; line <= 25; line++) say(`line ${line}`);
  await frame();
  expect(display.scrollTop).toBe(400);
  display.scrollTop = 200;
  const read = display.children[10];
  const top = read.getBoundingClientRect().top;
  for (let line = 26; line <= 30; line++) say(`line ${line}`);
  await frame();
  expect(read.getBoundingClientRect().top).toBe(top);
  chat.setMaxScroll();
  say('the end');
  await frame();
  expect(display.scrollTop).toBe(400);
});

test('clicks tell of the nick, the stored line or the place', () => {
  say('hi :) {cur_url}', 12, 'url:durak:1', 'Durak');
  for (const part of ['.vmcl_chat_nick', '.vmcl_chat_text', '.vmcl_chat_text img', '.vmcl_chat_event_curl'])
    press(part);
  expect(clicks).toEqual([
    ['click_nick', 'Anna'],
    ['click_text', '12'],
    ['click_text', '12'],
    ['click', 'url:durak:1'],
  ]);
});

test('who selects a text to copy it does not press it', () => {
  say('look at this', 12);
  document.getSelection()?.selectAllChildren(display);
  press('.vmcl_chat_text');
  press('.vmcl_chat_nick');
  document.getSelection()?.removeAllRanges();
  expect(clicks).toEqual([]);
});

test('a message of the club is plain text that takes no clicks', () => {
  chat.addMessageSystem(0, '', 'Tea <b>time</b> :)');
  press('.vmcl_chat_system');
  expect(display.textContent).toBe('Tea <b>time</b> :)');
  expect(clicks).toEqual([]);
});

test('the lines of a banned player are covered, those of others and later ones are not', () => {
  say('bad :) word', 1);
  say('fine', 2);
  chat.blockUserMess([1, 7]);
  say('again', 3);
  expect([...display.children].map((line) => line.textContent)).toEqual([
    'Anna:*** ** ****',
    'Anna: fine',
    'Anna: again',
  ]);
  press('.vmcl_chat_text');
  press('.vmcl_chat_nick');
  expect(clicks).toEqual([['click_nick', 'Anna']]);
});

test('who scrolls up in the moment after a new line stays there', async () => {
  for (let line = 1; line <= 25; line++) say(`line ${line}`);
  await frame();
  say('news');
  await Promise.resolve();
  display.scrollTop = 200;
  await frame();
  expect(display.scrollTop).toBe(200);
});

test('a view that shrinks keeps its last line in sight, unless the player reads further up', async () => {
  for (let count = 0; count < 20; count++) say('line');
  await frame();
  display.style.height = '60px';
  await frame();
  expect(display.scrollHeight - display.scrollTop).toBe(60);
  display.scrollTop = 40;
  await frame();
  display.style.height = '40px';
  await frame();
  expect(display.scrollTop).toBe(40);
});
