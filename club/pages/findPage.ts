import { readFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Club } from '../Club';
import { drawPicture, pictureCodes } from '../members/pictureCodes';
import { writeFramePage } from '../platforms/framePage';
import { drawPortrait } from '../platforms/people';

/** What the club's web server makes itself, beside the client's files. */
export interface Page {
  readonly type: string;
  readonly text: string;
}

const HTML = 'text/html; charset=utf-8';
const START_PAGE = /^\/(index(?:_en)?\.html)?$/;
const PICTURE = /^\/tools\/codes\/(\w+)\.jpeg$/;
const PORTRAIT = /^\/platform\/photos\/(\d+)/;
const FRAME = /^\/on\/([\w-]+)$/;
/** Scripts that play the platform around the client, by the launch parameter "socgame" or else "platform". */
const PLATFORMS: ReadonlyMap<string, readonly string[]> = new Map([
  ['platform=android', ['store.js', 'androidApp.js']],
  ['platform=yandex', ['store.js', 'yaGames.js']],
  ['socgame=vk', ['vkFrame.js']],
  ['socgame=ml', ['mailFrame.js']],
  ['socgame=ok', ['okFrame.js']],
  ['socgame=fb', []],
]);
/** The web site's page brings the networks' sign-in, but for that of VK, which the client fetches. */
const WEB_SITE = ['siteLogins.js'];
const VK_LOGIN = 'vkSite.js';

const PREVIOUS_CLIENT = `<!doctype html>
<meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>Velmora</title>
<link rel="icon" href="/favicon.svg">
<body style="margin: 20vh auto; max-width: 30em; padding: 1em; font: 18px/1.5 sans-serif; color-scheme: light dark">
<p lang="ru">У учебного клуба нет прежней версии. <a href="/">Вернуться в клуб</a></p>
<p lang="en">The practice club has no previous version. <a href="/">Back to the club</a></p>`;

/** Null: the address is that of a file. `site` is the club's address as the browser knows it. */
export async function findPage(club: Club, files: string, url: URL, site: string): Promise<Page | null> {
  const { pathname, searchParams } = url;
  if (pathname === '/index.php') return { type: HTML, text: PREVIOUS_CLIENT };
  const code = pictureCodes.get(PICTURE.exec(pathname)?.[1] ?? '');
  if (code) return { type: 'image/svg+xml', text: drawPicture(code) }; // browsers go by the type, not by the name
  const portrait = PORTRAIT.exec(pathname);
  if (portrait) return { type: 'image/svg+xml', text: drawPortrait(portrait[1]) };
  if (pathname === `/platform/${VK_LOGIN}`)
    return { type: 'text/javascript; charset=utf-8', text: await readScript(VK_LOGIN) };
  const frame = writeFramePage(club, FRAME.exec(pathname)?.[1] ?? '', site, searchParams);
  return frame ? { type: HTML, text: frame } : findStartPage(files, url);
}

/** The start page with a platform's page object before the client's code. */
async function findStartPage(files: string, { pathname, searchParams }: URL): Promise<Page | null> {
  const start = START_PAGE.exec(pathname);
  if (!start) return null;
  const scriptsOf = (name: string) => PLATFORMS.get(`${name}=${searchParams.get(name)}`);
  const page = await readFile(join(files, start[1] ?? 'index.html'), 'utf8');
  const names = ['practice.js', ...(scriptsOf('socgame') ?? scriptsOf('platform') ?? WEB_SITE)];
  const script = (await Promise.all(names.map(readScript))).join('');
  return { type: HTML, text: page.replace('</head>', () => `<script>${script}</script></head>`) };
}

function readScript(name: string): Promise<string> {
  return readFile(new URL(name, import.meta.url), 'utf8');
}
