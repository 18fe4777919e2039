import { afterEach, beforeEach, expect, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import { runCommand } from '../commands/runCommand';
import { TestPlayer } from '../TestPlayer';
import { decodeText, encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';

let server: ClubServer;
let anna: TestPlayer;
let boris: TestPlayer;

const common = el('room', { id: 'common', password: '' });
const say = (player: TestPlayer, text: string): Promise<XmlNode> =>
  player.ask('/chat/message', el('message', { roomid: 'common', text: encodeText(text) }));

/** What a player hears next: who, and what. */
async function hear(player: TestPlayer): Promise<[string, string]> {
  const content = (await player.pushed('/chat/message')).children[0];
  return [decodeText(content?.get('nick') ?? ''), decodeText(content?.get('text') ?? '')];
}

beforeEach(async () => {
  server = new ClubServer(new Club({ minute: 4000, seed: 1 }));
  await server.start();
  anna = await TestPlayer.enter(server, 'anna');
  boris = await TestPlayer.enter(server, 'boris');
  await anna.ask('/chat/subscribe', common);
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

test('everybody in the room hears a line, the speaker too, and sees who comes and goes', async () => {
  const room = await boris.ask('/chat/subscribe', common);
  expect(room.child('users')?.children.map((user) => user.int('uid'))).toEqual([1, anna.uid, boris.uid]);
  expect((await anna.pushed('/chat/message')).child('enter')?.int('uid')).toBe(boris.uid);
  await say(anna, 'Привет №1 😀');
  expect(await hear(anna)).toEqual(['Anna', 'Привет №1 😀']);
  expect(await hear(boris)).toEqual(['Anna', 'Привет №1 😀']);
  boris.leave();
  expect((await anna.pushed('/chat/message')).child('leave')?.int('uid')).toBe(boris.uid);
});

test('a newcomer reads what was said before, but not what a banned member said', async () => {
  await say(anna, 'first');
  expect((await boris.ask('/chat/subscribe', common)).child('history')?.children).toHaveLength(1);
  runCommand(server.club, ['ban', 'anna']);
  expect((await boris.pushed('/chat/usrban')).child('user')?.int('uid')).toBe(anna.uid);
  await expect(say(anna, 'second')).rejects.toThrow('refused');
  expect((await boris.ask('/chat/subscribe', common)).child('history')?.children).toHaveLength(0);
});

test('a room stands as long as somebody is in it', async () => {
  const line = el('message', { roomid: 'den', text: encodeText('anybody?') });
  await expect(anna.ask('/chat/message', line)).rejects.toThrow('101400');
  await anna.ask('/chat/subscribe', el('room', { id: 'den' }));
  await anna.ask('/chat/message', line);
  await anna.ask('/chat/unsubscribe', el('room', { id: 'den' }));
  expect((await boris.ask('/chat/subscribe', el('room', { id: 'den' }))).child('history')?.children).toEqual([]);
});

test('a guest reads along unseen; after the sign-in the others see the member', async () => {
  const guest = await TestPlayer.enter(server);
  await guest.ask('/chat/subscribe', common);
  await say(anna, 'hello');
  expect(await hear(guest)).toEqual(['Anna', 'hello']);
  await expect(say(guest, 'me too')).rejects.toThrow('101102');
  expect(await hear(anna)).toEqual(['Anna', 'hello']);
  await guest.signIn('vera');
  await guest.ask('/chat/subscribe', common);
  expect((await anna.pushed('/chat/message')).child('enter')?.int('uid')).toBe(guest.uid);
});

test.each([
  ['Варвара, hello!', /^Anna, [a-z]/i],
  ['Привет, Варвара', /^Anna, [а-я]/],
  ['To Варвара: привет', /^Anna, [а-я]/],
  ['Для Варвара: hello', /^Anna, [a-z]/i],
])('the robot answers who calls it by name, in the language of the greeting: %s', async (greeting, answer) => {
  await say(anna, greeting);
  expect((await hear(anna))[0]).toBe('Anna');
  const [nick, text] = await hear(anna);
  expect(nick).toBe('Варвара');
  expect(text).toMatch(answer);
});

test('a private line reaches one member, and the sender learns when it does not', async () => {
  const whisper = (uid: number): Promise<XmlNode> =>
    anna.ask('/chat/message', el('message', { uid, mult: 0, text: '%61' }));
  expect((await whisper(boris.uid)).child('result')?.get('resbad')).toBe('');
  const heard = (await boris.pushed('/chat/message')).child('message');
  expect(heard?.attributes).toMatchObject({ uid: String(anna.uid), mult: '0' });
  expect(heard?.has('roomid')).toBe(false);
  expect((await whisper(4711)).child('result')?.get('resbad')).toBe('4711');
});

test('a line from the black list is delivered like any other', async () => {
  server.club.members.byUid(boris.uid)?.contacts.set(anna.uid, 'enemy');
  const answer = await anna.ask('/chat/message', el('message', { uid: boris.uid, mult: 0, text: '%61' }));
  expect([answer.child('result')?.get('resbad'), await hear(boris)]).toEqual(['', ['Anna', 'a']]);
});

test('a robot answers a private line, but no refusal', async () => {
  await anna.ask('/chat/message', el('message', { param: 'sys_disable_chat', uid: 1, mult: 0, text: '%61' }));
  await anna.ask('/chat/message', el('message', { uid: 2, mult: 0, text: '%61' }));
  expect((await anna.pushed('/chat/message')).child('message')?.int('uid')).toBe(2);
});

test('messages of the club are numbered one after another', async () => {
  runCommand(server.club, ['announce', 'Tea', 'time']);
  runCommand(server.club, ['announce', 'Bye']);
  const [first, second] = [await anna.pushed('/chat/sysmessage'), await anna.pushed('/chat/sysmessage')];
  expect([first.int('id'), second.int('id')]).toEqual([1, 2]);
  expect(decodeText(first.child('message')?.get('text') ?? '')).toBe('Tea time');
});

test('a hundred lines a second arrive, each once and in order', async () => {
  runCommand(server.club, ['chatter', '100', '0.3']);
  for (let line = 1; line <= 30; line++) expect((await hear(anna))[1]).toBe(`Line ${line} :)`);
});

test.each([
  ['the club room while one is new', '/chat/subscribe', el('room', { id: 'cclub', password: '' })],
  ['a line from outside the room', '/chat/message', el('message', { roomid: 'durak345', text: '%61' })],
  ['an endless line', '/chat/message', el('message', { roomid: 'common', text: '%61'.repeat(251) })],
  ['an endless link', '/chat/message', el('message', { roomid: 'common', text: '%61', param: 'a'.repeat(251) })],
  ['text that is not coded', '/chat/message', el('message', { roomid: 'common', text: '<b>' })],
])('refuses %s', async (_name, path, request) => {
  await expect(anna.ask(path, request)).rejects.toThrow('refused with 101400');
});
