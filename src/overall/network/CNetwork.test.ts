import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { openTestClub, type TestClub } from '../../../club/testClient';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import type { CNCommandPack } from './CNCommandPack';
import { CNConnect } from './CNConnect';
import { CNConst } from './CNConst';
import { CNetwork } from './CNetwork';
import type { CNHandler } from './CNHandler';
import { CNIOSocket } from './CNIOSocket';

const XHR_TIMEOUT = Object.getOwnPropertyDescriptor(XMLHttpRequest.prototype, 'timeout');
const setRealInterval = window.setInterval.bind(window);

let club: TestClub;
let network: CNetwork;
/** True: the browser has put the page to sleep, and no interval fires. */
let asleep = false;
/** True: waits for a silent server take a hundredth of their time. Only where the server will not answer. */
let hasty = false;

/** Polls take a tenth of their time. The server always takes the connection, however busy the machine is. */
function shorten(ms: number): number {
  if (ms < 1000) return ms / 10;
  return hasty && ms !== CNIOSocket.TIMEOUT_FIRST ? ms / 100 : ms;
}

beforeEach(async () => {
  asleep = hasty = false;
  vi.stubGlobal('setInterval', (call: () => void, ms: number) => setRealInterval(() => !asleep && call(), shorten(ms)));
  vi.spyOn(XMLHttpRequest.prototype, 'timeout', 'set').mockImplementation(function (this: XMLHttpRequest, ms) {
    XHR_TIMEOUT?.set?.call(this, shorten(ms));
  });
  await openClub();
});

afterEach(async () => {
  network.clear();
  await club.close();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/** `minute`: length of the club's minute in ms; it pings twice in one. */
async function openClub(minute?: number): Promise<void> {
  await club?.close();
  club = await openTestClub({ minute });
  network = new CNetwork([new CNConnect(club.host, club.port, club.http)]);
}

/** The error of the next fatal error, or 0 when the session opens. */
function nextOutcome(): Promise<number> {
  return new Promise((resolve) => {
    const record = CTEvent.CBind(null, (event: CTEvent) => resolve(event.error));
    network.addEventListener(CNConst.NET_EVENT_FATAL_ERROR, record);
    network.getSession().addEventListener(CNConst.SESSION_EVENT_CREATE, record);
  });
}

function connect(): Promise<number> {
  const outcome = nextOutcome();
  network.sessionConnect();
  return outcome;
}

function ask(handler: CNHandler, method: string): Promise<CTEvent<CNCommandPack>> {
  return new Promise((resolve) => handler.sockSend(method, '', '', resolve));
}

/** Waits until so many requests of this path have reached the club. */
async function waitForArrivals(path: string, count: number): Promise<void> {
  const arrivals = () => club.run<unknown[]>('arrived', path);
  await vi.waitFor(async () => expect((await arrivals()).length).toBeGreaterThanOrEqual(count), 10_000);
}

describe.each([
  ['in a worker', false],
  ['in this thread', true],
])('with the WebSocket %s', (_name, direct) => {
  beforeEach(() => {
    vi.spyOn(CTBaseConst, 'isFirefox').mockReturnValue(direct);
  });

  test('the session opens and lives on its pongs', async () => {
    await openClub(2000);
    expect(await connect()).toBe(0);
    await waitForArrivals('/lobby/pong', 3);
    expect(network.getSession().available).toBe(true);
    expect(await club.run('log')).toEqual([]);
  });

  test('who asks gets his answer, also when packs are split or joined on their way', async () => {
    await connect();
    const lobby = network.handlerCreate('/lobby/');
    let asked = 0;
    for (const fault of ['splitPack', 'holdPack', 'strangeElement']) {
      await club.run('spoil', fault);
      const answer = ask(lobby, 'hlist');
      await waitForArrivals('/lobby/hlist', ++asked);
      await club.run('announce', 'This pack takes the held one along.');
      const { error, context } = await answer;
      expect([fault, error, context.response?.isNode('ok.hands')]).toEqual([fault, 0, true]);
    }
  });

  test.each([
    ['the connection closes before the session is open', ['closeat', 'open'], 4, false],
    ['the connection closes at once', ['closeat', 'connect'], 4, false],
    ['the server refuses to create a session', ['refuse', '/session/create', '17'], 4, false],
    ['the server refuses to open it', ['refuse', '/session/open', '17'], 4, false],
    ['the answer to create is garbage', ['garble', '/session/create'], 4, false],
    ['nobody answers to create', ['ignore', '/session/create'], 4, true],
    ['nobody answers to open', ['ignore', '/session/open'], 4, true],
    ['the answer to open has a wrong signature', ['spoil', 'badSignature', '1'], 4, true],
    ['nobody is there', ['stop'], 3, false],
  ])('%s: the attempt fails, and the next one succeeds', async (_fault, [command, ...words], error, silent) => {
    await club.run(command, ...words);
    hasty = silent;
    expect(await connect()).toBe(error);
    hasty = false;
    await club.run(command === 'stop' ? 'start' : 'heal');
    expect(await connect()).toBe(0);
  });

  test.each([
    ['the connection is cut', 'cut', 5],
    ['the server falls silent', 'silence', 6],
  ])('%s: the loss is told, and the services are gone', async (_fault, command, error) => {
    await openClub(1600);
    expect(await connect()).toBe(0);
    const lobby = network.handlerCreate('/lobby/');
    const outcome = nextOutcome();
    hasty = command === 'silence'; // counts from the next ping on
    await waitForArrivals('/lobby/pong', hasty ? 2 : 1);
    await club.run(command);
    expect(await outcome).toBe(error);
    expect([lobby.isDestroy(), lobby.sockSend('hlist')]).toEqual([true, -1]);
  });
});

test('each part of a long answer shows that the line lives', async () => {
  await connect();
  const lobby = network.handlerCreate('/lobby/');
  const hear = vi.spyOn(network.getSession(), 'hear');
  await club.run('spoil', 'splitPack');
  await ask(lobby, 'hlist');
  expect(hear).toHaveBeenCalledTimes(3);
});

test('a pack with a wrong signature is dropped, the next one is read', async () => {
  await connect();
  const lobby = network.handlerCreate('/lobby/');
  await club.run('spoil', 'badSignature', 1);
  const lost = vi.fn();
  lobby.sockSend('hlist', '', '', lost);
  await waitForArrivals('/lobby/hlist', 1);
  expect((await ask(lobby, 'hlist')).error).toBe(0);
  expect(lost).not.toHaveBeenCalled();
});

test('the rest of a pack is dropped when its first element ends the session', async () => {
  const heard = vi.fn();
  const lobby = network.getSession().hendlerLobyy();
  lobby.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(null, heard));
  network.getSession().addEventListener(
    CNConst.SESSION_EVENT_CREATE,
    CTEvent.CBind(null, () => network.clear()),
  );
  // The answer to open and the first ping come in one pack.
  await connect();
  expect(heard).not.toHaveBeenCalled();
});

test('a pack that takes long to read leaves the page its turn, and nothing of it is lost', async () => {
  const order: string[] = [];
  const now = performance.now.bind(performance);
  const takeLong = (): void => {
    order.push('open');
    vi.spyOn(performance, 'now').mockImplementation(() => now() + CNetwork.TIME_READ);
    queueMicrotask(() => order.push('page'));
  };
  const hearPing = CTEvent.CBind(null, () => order.push('ping'));
  network.getSession().hendlerLobyy().addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, hearPing);
  network.getSession().addEventListener(CNConst.SESSION_EVENT_CREATE, CTEvent.CBind(null, takeLong));
  await connect();
  await expect.poll(() => order.slice(0, 3)).toEqual(['open', 'page', 'ping']);
});

test('a player who looks at another tab stays in the game', async () => {
  await openClub(2000);
  await connect();
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  asleep = true;
  await waitForArrivals('/lobby/pong', 3);
  expect(network.getSession().available).toBe(true);
});

test('what a hidden page asks for leaves at once, though no timer runs and the club says nothing', async () => {
  await connect();
  vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  asleep = true;
  network.handlerCreate('/chat/').sockSend('rooms');
  await waitForArrivals('/chat/rooms', 1);
});

test('the session closes on demand and can be opened again', async () => {
  await connect();
  const closed = new Promise((resolve) =>
    network.getSession().addEventListener(CNConst.SESSION_EVENT_CLOSE, CTEvent.CBind(null, resolve)),
  );
  network.getSession().onSessionClose();
  await closed;
  expect(network.getSession().available).toBe(false);
  expect(await connect()).toBe(0);
});

test('a full reset brings a new session', async () => {
  await connect();
  const old = network.getSession();
  network.clearAll();
  expect([old.isDestroy(), old.hendlerLobyy().isDestroy()]).toEqual([true, true]);
  expect(await connect()).toBe(0);
  expect(network.getSession().id).toBeGreaterThan(old.id);
});

test('commands over HTTP and plain requests are answered in order; what is no XML is an error', async () => {
  await connect();
  const user = network.handlerCreate('/user/');
  const log: string[] = [];
  const note = (event: CTEvent<{ method: string; response: unknown }>) => {
    log.push(`${event.error} ${event.context.method} ${event.context.response !== null}`);
  };
  await club.run('garble', '/user/stat');
  user.httpSend('stat', '', '', note);
  // A command waits for the next poll, a plain request does not.
  await vi.waitFor(() => expect(CTBaseConst.readLog()).toContain('x-codecmdpath:/user/stat'));
  user.urlSend(`http://localhost:${club.port}/config/net.xml`, null, note);
  user.urlSend(`http://localhost:${club.port}/nothing`, null, note);
  await vi.waitFor(() => expect(log).toHaveLength(3));
  user.urlSend('http://[', null, note);
  await vi.waitFor(() => expect(log).toHaveLength(4));
  expect(log).toEqual([
    '1001 stat false',
    `0 http://localhost:${club.port}/config/net.xml true`,
    `1001 http://localhost:${club.port}/nothing false`,
    '1001 http://[ false',
  ]);
});

test('the log shows create, open, ping and pong, but no key', async () => {
  await connect();
  const { key } = network.getSession();
  await waitForArrivals('/lobby/pong', 1);
  const log = CTBaseConst.readLog();
  for (const step of ['/session/create', '/session/open', '/lobby/ping', '/lobby/pong']) expect(log).toContain(step);
  expect(log).not.toContain(key);
});

test('without a proxy the attempt fails at once', async () => {
  network = new CNetwork([]);
  expect(await connect()).toBe(2);
});

test('a proxy without a WebSocket is of no use', async () => {
  network = new CNetwork([new CNConnect('', 0, club.http)]);
  expect(await connect()).toBe(2);
});
