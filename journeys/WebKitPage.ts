import { type ChildProcess, type SpawnOptions, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdir, writeFile } from 'node:fs/promises';
import { type AddressInfo, createServer } from 'node:net';
import { dirname } from 'node:path';
import type { Readable } from 'node:stream';
import { expect, onTestFinished } from 'vitest';
import { findWebKit } from '../build/browsers';
import type { Edges } from './IVisitor';

export interface WebKitOptions {
  readonly width: number;
  readonly height: number;
  readonly userAgent: string;
}

/** What functions in the page may ask of its parts. */
export interface PagePart {
  readonly textContent: string;
  readonly ownerDocument: { elementFromPoint(x: number, y: number): PagePart | null };
  querySelectorAll(selector: string): Iterable<PagePart>;
  getBoundingClientRect(): Edges;
  checkVisibility(options: { visibilityProperty: boolean }): boolean;
  contains(other: PagePart | null): boolean;
  closest(selector: string): PagePart | null;
}

/** As WebDriver writes the key. */
export const ENTER = '\uE007';

const WATCH_ERRORS = `window.seenErrors = [];
  addEventListener('error', (event) => seenErrors.push(event.message));
  addEventListener('unhandledrejection', (event) => seenErrors.push(String(event.reason)));`;

/** A page in WebKit, the engine of Safari and of every browser on an iPhone. It has a screen of its own, and ends with the test. */
export class WebKitPage {
  private constructor(private readonly m_session: string) {}

  static async open({ width, height, userAgent }: WebKitOptions): Promise<WebKitPage> {
    const env = { ...process.env, DISPLAY: await openScreen(`${width}x${height}x24`), LIBGL_ALWAYS_SOFTWARE: '1' };
    const port = await findPort();
    start('WebKitWebDriver', [`--port=${port}`], { stdio: 'ignore', env });
    const driver = `http://127.0.0.1:${port}`;
    await expect.poll(() => ask('GET', `${driver}/status`)).toMatchObject({ ready: true });
    const args = ['--automation', '--full-screen', `--user-agent=${userAgent}`];
    const alwaysMatch = { 'webkitgtk:browserOptions': { binary: findWebKit(), args } };
    const created = await ask<{ sessionId: string }>('POST', `${driver}/session`, { capabilities: { alwaysMatch } });
    const page = new WebKitPage(`${driver}/session/${created.sessionId}`);
    onTestFinished(() => ask('DELETE', page.m_session));
    await page.send('window/rect', { width, height });
    return page;
  }

  async go(url: string): Promise<void> {
    await this.send('url', { url });
    await this.execute(WATCH_ERRORS);
  }

  /** What has gone wrong since the page was there. */
  readErrors(): Promise<string[]> {
    return this.execute('return seenErrors');
  }

  /** Calls a function in the page, which knows only its values and the page's root. */
  run<T, A extends unknown[]>(call: (root: PagePart, ...values: A) => T, ...args: A): Promise<T> {
    return this.execute(`return (${call})(document.documentElement, ...arguments)`, args);
  }

  click(x: number, y: number): Promise<void> {
    const move = { type: 'pointerMove', x: Math.round(x), y: Math.round(y), duration: 0 };
    return this.act({ type: 'pointer', id: 'mouse' }, [move, ...pressOf('pointer', { button: 0 })]);
  }

  async type(text: string): Promise<void> {
    await this.act(
      { type: 'key', id: 'keys' },
      [...text].flatMap((value) => pressOf('key', { value })),
    );
  }

  async keepPicture(path: string): Promise<void> {
    await mkdir(dirname(path), { recursive: true });
    await writeFile(path, Buffer.from(await ask<string>('GET', `${this.m_session}/screenshot`), 'base64'));
  }

  private execute<T>(script: string, args: unknown[] = []): Promise<T> {
    return this.send('execute/sync', { script, args });
  }

  private async act(source: object, actions: object[]): Promise<void> {
    await this.send('actions', { actions: [{ ...source, actions }] });
  }

  private send<T>(command: string, values: object): Promise<T> {
    return ask('POST', `${this.m_session}/${command}`, values);
  }
}

function pressOf(kind: string, what: object): object[] {
  return ['Down', 'Up'].map((way) => ({ type: `${kind}${way}`, ...what }));
}

function start(command: string, args: string[], options: SpawnOptions): ChildProcess {
  const child = spawn(command, args, options);
  onTestFinished(() => {
    child.kill();
  });
  return child;
}

/** Gives the name of the screen, which it chooses itself. */
async function openScreen(size: string): Promise<string> {
  const { stdio } = start('Xvfb', ['-displayfd', '3', '-screen', '0', size], {
    stdio: ['ignore', 'ignore', 'ignore', 'pipe'],
  });
  const [name] = await once(stdio[3] as Readable, 'data');
  return `:${String(name).trim()}`;
}

async function findPort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  server.close();
  return port;
}

async function ask<T>(method: string, address: string, values?: object): Promise<T> {
  const answer = await fetch(address, { method, body: JSON.stringify(values) });
  const { value } = (await answer.json()) as { value: T & { error?: string; message?: string } };
  if (value?.error) throw new Error(`${value.error}: ${value.message}`);
  return value;
}
