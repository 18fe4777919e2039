import { gzipSync } from 'node:zlib';
import { build } from 'vite';
import { test } from 'vitest';
import { bringAnna } from '../sitDown';
import { figure } from './figure';

const SHARED = ['sdk', 'cards', 'coins'];

const packed = (code: string | Buffer): number => gzipSync(code).length / 1000;

test('script up to the lobby', async () => {
  const [anna] = await bringAnna({});
  const scripts: Promise<Buffer>[] = [];
  anna.page.on('response', (response) => {
    if (new URL(response.url()).pathname.endsWith('.js')) scripts.push(response.body());
  });
  await anna.open('');
  await anna.sees('.eo_b_auto');
  const size = (await Promise.all(scripts)).reduce((total, code) => total + packed(code), 0);
  figure('script up to the lobby, gzip', size, 200, 'KB');
});

test('script of each game', async () => {
  const result = await build({ logLevel: 'error', build: { write: false } });
  const sizes = new Map<string, number>();
  for (const chunk of 'output' in result ? result.output : []) {
    if (chunk.type !== 'chunk') continue;
    const folders = new Set(chunk.moduleIds.flatMap((id) => /\/src\/games\/(\w+)\//.exec(id)?.[1] ?? []));
    for (const game of folders)
      if (!SHARED.includes(game)) sizes.set(game, (sizes.get(game) ?? 0) + packed(chunk.code));
  }
  const [game, size] = [...sizes].reduce((one, other) => (other[1] > one[1] ? other : one));
  figure(`own script of the largest game (${game}), gzip`, size, 25, 'KB');
});
