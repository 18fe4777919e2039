import { execFile } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { promisify } from 'node:util';

let client: Promise<string> | undefined;
let folder = '';

/** The folder with the built client: built at the first call, for all journeys of a run. */
export function buildClient(): Promise<string> {
  client ??= build();
  return client;
}

export async function removeClient(): Promise<void> {
  client = undefined;
  if (folder) await rm(folder, { recursive: true, force: true });
}

/** A process of its own: the test runner's environment would make it a development build. */
async function build(): Promise<string> {
  folder = await mkdtemp(join(tmpdir(), 'velmora-'));
  const env = { ...process.env, NODE_ENV: 'production' };
  const vite = join('node_modules', 'vite', 'bin', 'vite.js');
  await promisify(execFile)(
    process.execPath,
    [vite, 'build', '--outDir', folder, '--logLevel', 'warn', '--bypass-lock'],
    { env },
  );
  return folder;
}
