import { createHash } from 'node:crypto';
import type { Stats } from 'node:fs';
import { readFile, stat } from 'node:fs/promises';
import type { ServerResponse } from 'node:http';
import { join, normalize } from 'node:path';
import { promisify } from 'node:util';
import { gzip } from 'node:zlib';
import { contentType } from '../build/site/contentType';

/** The built code lies here, in files whose names change with their content. */
const CODE = '/code/';

/** Pictures, fonts and most sounds are packed already. */
const WORTH_PACKING = /^text|svg|wav/;

/** By file: its compressed content, and the tag of the state from which that was made. */
const packed = new Map<string, { tag: string; content: Buffer }>();

/** Sends a file of the built client. The code, and a file that is asked for with its version, never change. */
export async function sendFile(folder: string, url: URL, response: ServerResponse): Promise<void> {
  const path = normalize(decodeURIComponent(url.pathname)); // begins with "/", so ".." ends at the folder
  const file = join(folder, path.endsWith('/') ? `${path}index.html` : path);
  const found = await stat(file).catch(() => null);
  if (!found?.isFile()) {
    response.writeHead(404, { 'content-type': 'text/plain' }).end('not here');
    return;
  }
  const asked = response.req.headers;
  const isFixed = url.searchParams.has('ver') || url.pathname.startsWith(CODE);
  const etag = tagOf(found);
  const caching = {
    etag,
    vary: 'accept-encoding',
    'cache-control': isFixed ? 'max-age=31536000, immutable' : 'no-cache',
  };
  if (asked['if-none-match'] === etag) {
    response.writeHead(304, caching).end();
    return;
  }
  const type = contentType(file);
  const isPacked = WORTH_PACKING.test(type) && /\bgzip\b/.test(String(asked['accept-encoding']));
  const content = await (isPacked ? pack(file, etag) : readFile(file));
  const coding = isPacked && { 'content-encoding': 'gzip' };
  response
    .writeHead(200, { ...caching, ...coding, 'content-type': type, 'content-length': content.length })
    .end(content);
}

/** Sends what the club has made for this request, unless the browser holds the same. */
export function sendText(type: string, text: string, response: ServerResponse): void {
  const caching = { etag: `"${createHash('sha256').update(text).digest('base64url')}"`, 'cache-control': 'no-cache' };
  if (response.req.headers['if-none-match'] === caching.etag) response.writeHead(304, caching).end();
  else response.writeHead(200, { ...caching, 'content-type': type }).end(text);
}

function tagOf({ size, mtimeMs }: Stats): string {
  return `W/"${size}-${mtimeMs}"`;
}

async function pack(file: string, tag: string): Promise<Buffer> {
  const known = packed.get(file);
  if (known?.tag === tag) return known.content;
  const content = await promisify(gzip)(await readFile(file));
  packed.set(file, { tag, content });
  return content;
}
