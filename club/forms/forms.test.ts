import { afterEach, beforeEach, expect, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import { runCommand } from '../commands/runCommand';
import { pictureCodes } from '../members/pictureCodes';
import { TestPlayer } from '../TestPlayer';

let server: ClubServer;
let guest: TestPlayer;

beforeEach(async () => {
  server = new ClubServer(new Club({ seed: 1 }));
  await server.start();
  guest = await TestPlayer.enter(server);
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

async function ask(path: string, fields?: Record<string, string>): Promise<string> {
  const request = fields && { method: 'POST', body: new URLSearchParams(fields) };
  return (await fetch(`http://localhost:${server.port}${path}`, request)).text();
}

function register(fields: Record<string, string> = {}): Promise<string> {
  const form = { code: 'K7RM4', hash: 'lamp', key: guest.keys.key, login: 'marta@club.example', nick: 'Marta' };
  return ask('/tools/register', { ...form, ...fields });
}

const mailedPassword = (): string => server.club.mails.at(-1)?.password ?? '';

test('a session gets one picture after another, each with its code; a stranger gets none', async () => {
  const names = [await ask(`/tools/code?x=${guest.keys.sid}&1`), await ask(`/tools/code?x=${guest.keys.sid}&2`)];
  expect(new Set(names).size).toBe(2);
  const picture = await ask(`/tools/codes/${names[1]}.jpeg`);
  expect(picture.replace(/<[^>]*>|\s/g, '')).toBe(pictureCodes.get(names[1] ?? ''));
  expect(await ask('/tools/code?x=nobody')).toContain('ERROR');
});

test('an address signs in only once it is registered; a mailed password replaces the old one when it is first used', async () => {
  await expect(guest.signIn('marta@club.example', 'any')).rejects.toThrow('1002');
  expect(await register()).toBe('<ok/>');
  const first = mailedPassword();
  expect(await ask('/tools/forgot', { type: '1', value: 'nobody@club.example' })).toBe('<error id="101140"/>');
  expect(await ask('/tools/forgot', { type: '1', value: 'Marta@club.example' })).toBe('ok');
  await guest.signIn('marta@club.example', first);
  await guest.signIn('marta@club.example', mailedPassword());
  expect(server.club.members.byNick('Marta')?.isOnline).toBe(true);
  await expect(guest.signIn('marta@club.example', first)).rejects.toThrow('1002');
});

test('a guest reports a line of the chat, and nobody does without a session', async () => {
  expect(await ask('/tools/complaint', { key: guest.keys.key, mes_uid: '1' })).toBe('<ok/>');
  expect(await ask('/tools/complaint', { key: 'stale', mes_uid: '1' })).toBe('');
});

test.each<[Record<string, string>, number]>([
  [{ key: 'stale' }, 2001],
  [{ nick: '' }, 7],
  [{ code: 'T3WX9' }, 2002],
  [{ login: 'first@club.example' }, 2003],
  [{ nick: 'first' }, 2004],
  [{ login: 'marta@blocked.example' }, 2007],
  [{ login: 'marta@nowhere.example' }, 2009],
])('a registration with %j is refused with %i', async (fields, code) => {
  await register({ login: 'first@club.example', nick: 'First' });
  expect(await register(fields)).toBe(`<error id="${code}"/>`);
  expect(server.club.mails).toHaveLength(1);
});

test('a script refuses on demand', async () => {
  runCommand(server.club, ['refuse', '/tools/register', '2001']);
  expect(await register()).toBe('<error id="2001"/>');
});
