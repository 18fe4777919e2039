import { mkdir, mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test } from 'vitest';
import config from '../vite.config';
import { Club } from './Club';
import { ClubServer } from './ClubServer';

const TEXT = 'console.log(1);\n'.repeat(500);
const script = `${config.build?.assetsDir}/main-1a2b.js`;

let folder: string;
let server: ClubServer;

beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'velmora-files-'));
  await mkdir(join(folder, script, '..'));
  await Promise.all([script, 'index.html', 'cup.png'].map((name) => writeFile(join(folder, name), TEXT)));
  server = new ClubServer(new Club(), folder);
  await server.start();
});

afterAll(async () => {
  await server.stop();
  server.club.close();
  await rm(folder, { recursive: true });
});

const get = (path: string, headers = {}): Promise<Response> =>
  fetch(`http://localhost:${server.port}/${path}`, { headers });

test('the built code comes compressed and is kept for good', async () => {
  const answer = await get(script);
  expect(answer.headers.get('cache-control')).toContain('immutable');
  expect(Number(answer.headers.get('content-length'))).toBeLessThan(TEXT.length / 10);
  expect(await answer.text()).toBe(TEXT);
});

test.each([
  [script, { 'accept-encoding': 'identity' }],
  ['cup.png', {}],
])('%s comes as it is with %j', async (path, headers) => {
  const answer = await get(path, headers);
  expect(answer.headers.get('content-encoding')).toBeNull();
  expect(await answer.text()).toBe(TEXT);
});

test('the start page is sent again only when it has changed', async () => {
  const { headers } = await get('');
  const known = { 'if-none-match': headers.get('etag') };
  expect(headers.get('cache-control')).toBe('no-cache');
  expect((await get('', known)).status).toBe(304);
  await writeFile(join(folder, 'index.html'), 'new');
  expect(await (await get('', known)).text()).toBe('new');
});
