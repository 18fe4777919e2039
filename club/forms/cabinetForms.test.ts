import { afterEach, beforeEach, expect, test } from 'vitest';
import { Club } from '../Club';
import { ClubServer } from '../ClubServer';
import type { Member } from '../members/Member';
import { TestPlayer } from '../TestPlayer';
import { el } from '../wire/XmlNode';

let server: ClubServer;
let anna: TestPlayer;
let member: Member;

beforeEach(async () => {
  server = new ClubServer(new Club({ seed: 1 }));
  await server.start();
  anna = await TestPlayer.enter(server, 'anna');
  member = server.club.members.byLogin('anna') as Member;
});

afterEach(async () => {
  await server.stop();
  server.club.close();
});

const ask = (path: string, body?: FormData | URLSearchParams): Promise<Response> =>
  fetch(`http://localhost:${server.port}${path}`, body && { method: 'POST', body });

async function upload(content: string, key = anna.keys.key): Promise<string> {
  const form = new FormData();
  form.append('Filedata', new Blob([content]), 'me.jpg');
  form.append('key', key);
  return (await ask('/tools/avatar', form)).text();
}

test('a picture is served as what it is and never from a cache; other files and strangers are refused', async () => {
  expect(await upload('GIF89a')).toBe('<ok/>');
  expect(await upload('<script>')).toContain('<error');
  expect(await upload('GIF87a', 'stranger')).toContain('<error');
  const photo = await ask('/avatars/01/00001001.jpg');
  const headers = ['content-type', 'cache-control'].map((name) => photo.headers.get(name));
  expect([await photo.text(), ...headers]).toEqual(['GIF89a', 'image/gif', 'no-cache']);
});

test('a fast account takes only the address of its first step, and then loses its key', async () => {
  const post = async (path: string, fields: Record<string, string>) =>
    (await ask(path, new URLSearchParams({ key: anna.keys.key, email: 'a@b.cc', ...fields }))).text();
  member.device = { id: 'phone', sign: 'key' };
  expect(await post('/tools/convert_set', { password: 'fresh' })).toContain('<error');
  expect(await post('/tools/convert', { login: 'anna', password: 'wrong' })).toContain('<error');
  expect(await post('/tools/convert', { login: 'anna', password: 'anna' })).toBe('<ok/>');
  expect(await post('/tools/convert_set', { password: 'a' })).toContain('2003');
  expect(await post('/tools/convert_set', { password: 'fresh' })).toBe('<ok/>');
  expect([member.login, member.password, member.device]).toEqual(['a@b.cc', 'fresh', null]);
});

test('a robot’s things can be seen, but not thrown away', async () => {
  const listed = await anna.post('/user/item/list', el('user', { id: 1 }));
  const id = listed.child('items')?.child('item')?.get('id') ?? '';
  expect(id).toMatch(/^\d+$/);
  await expect(anna.post('/user/item/destroy', el('item', { id, user: 1 }))).rejects.toThrow('refused');
});
