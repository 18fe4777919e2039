import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import { drawPicture, pictureCodes } from '../members/pictureCodes';

/** What the club's web server makes itself, beside the client's files. */
export interface Page {
  readonly type: string;
  readonly text: string;
}

const HTML = 'text/html; charset=utf-8';
const START_PAGE = /^\/(index(?:_en)?\.html)?$/;
const PICTURE = /^\/tools\/codes\/(\w+)\.jpeg$/;
/** Scripts that play the platform around the client, by the value of the parameter "platform". */
const PLATFORMS: ReadonlyMap<string, string> = new Map([['android', 'androidApp.js']]);

const PREVIOUS_CLIENT = `<!doctype html>
<meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Velmora</title>
<link rel="icon" href="/favicon.svg">
<body style="margin: 20vh auto; max-width: 30em; padding: 1em; font: 18px/1.5 sans-serif; color-scheme: light dark">
<p lang="ru">У учебного клуба нет прежней версии. <a href="/">Вернуться в клуб</a></p>
<p lang="en">The practice club has no previous version. <a href="/">Back to the club</a></p>`;

/** Null: the address is that of a file. */
export async function findPage(files: string, { pathname, searchParams }: URL): Promise<Page | null> {
  if (pathname === '/index.php') return { type: HTML, text: PREVIOUS_CLIENT };
  const code = pictureCodes.get(PICTURE.exec(pathname)?.[1] ?? '');
  if (code) return { type: 'image/svg+xml', text: drawPicture(code) }; // browsers go by the type, not by the name
  const start = START_PAGE.exec(pathname);
  const platform = PLATFORMS.get(searchParams.get('platform') ?? '');
  if (!start || !platform) return null;
  const page = await readFile(join(files, start[1] ?? 'index.html'), 'utf8');
  const script = await readFile(new URL(platform, import.meta.url), 'utf8');
  return { type: HTML, text: page.replace('</head>', () => `<script>${script}</script></head>`) };
}
