import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CNWorker } from '../../workers/net/CNWorker';
import type { NetCommand, NetNotice } from '../../workers/net/netMessages';
import { CTEvent } from '../events/CTEvent';
import { ByteArray } from '../object/ByteArray';
import { CNConnect } from './CNConnect';
import { CNIOSocket } from './CNIOSocket';
import { framePack } from './packFrame';

const SESSION = { sid: 'A1b2C3d4', key: 'k', hash: 'abcdefgh' };
const pack = (name: string) => framePack(`<csc path="/lobby/${name}"/>`, 1, SESSION);

/** A WebSocket whose server is the test. */
class FakeSocket extends EventTarget {
  static all: FakeSocket[] = [];
  readonly sent: string[] = [];
  closed = false;

  constructor(readonly url: string) {
    super();
    if (url.includes('bad host')) throw new SyntaxError('malformed');
    FakeSocket.all.push(this);
  }

  static get last(): FakeSocket {
    return FakeSocket.all[FakeSocket.all.length - 1];
  }

  send(frame: string): void {
    this.sent.push(frame);
  }

  close(): void {
    this.closed = true;
  }

  tell(notice: string): void {
    this.dispatchEvent(new Event(notice));
  }

  receive(data: unknown): void {
    this.dispatchEvent(new MessageEvent('message', { data }));
  }
}

/** Runs the real worker's code in this thread. As from a real one, nothing comes back before `postMessage` ends. */
class FakeWorker extends EventTarget {
  private m_posting = false;
  private readonly m_worker = new CNWorker((data: NetNotice) => {
    const tell = () => this.dispatchEvent(new MessageEvent('message', { data }));
    if (this.m_posting) setTimeout(tell);
    else tell();
  });

  postMessage(command: NetCommand): void {
    this.m_posting = true;
    this.m_worker.receive(command);
    this.m_posting = false;
  }

  terminate(): void {
    FakeSocket.last?.close();
  }
}

const EVENTS = [
  CNIOSocket.EVENT_CONNECT,
  CNIOSocket.EVENT_RECONNECT,
  CNIOSocket.EVENT_DISCONNECT,
  CNIOSocket.EVENT_DATA,
];

function makeChannel(...proxies: CNConnect[]): { channel: CNIOSocket; log: string[] } {
  const channel = new CNIOSocket(proxies);
  const log: string[] = [];
  const note = (event: CTEvent) => log.push(`${event.type} ${event.error}`);
  for (const type of EVENTS) channel.addEventListener(type, CTEvent.CBind(log, note));
  return { channel, log };
}

const server = new CNConnect('one', 81, 'http://one/net');
const reserve = new CNConnect('two', 82);

beforeEach(() => {
  vi.useFakeTimers();
  FakeSocket.all = [];
  vi.stubGlobal('WebSocket', FakeSocket);
  vi.stubGlobal('Worker', FakeWorker);
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

describe.each([
  ['in a worker', false],
  ['in this thread', true],
])('a WebSocket %s', (_name, direct) => {
  beforeEach(() => {
    vi.spyOn(CTBaseConst, 'isFirefox').mockReturnValue(direct);
  });

  test('connects to the better proxy and tells when it is there', () => {
    const { channel, log } = makeChannel(reserve, server);
    expect(channel.connect()).toBe(true);
    expect(channel.connect()).toBe(false);
    expect([FakeSocket.last.url, channel.url]).toEqual(['ws://one:81', null]);
    FakeSocket.last.tell('open');
    expect(log).toEqual(['chnConnect 0']);
    expect([channel.url, channel.host, channel.port]).toEqual(['http://one/net', 'one', 81]);
    expect(channel.connect()).toBe(false);
  });

  test('goes on to the next proxy after an error, and after 7 seconds without a word', () => {
    const { channel, log } = makeChannel(server, reserve, new CNConnect('three', 83));
    channel.connect();
    FakeSocket.last.tell('error');
    FakeSocket.all[0].tell('close');
    expect(FakeSocket.all).toHaveLength(2);
    vi.advanceTimersByTime(CNIOSocket.TIMEOUT_CONNECT);
    expect(FakeSocket.all).toHaveLength(3);
    expect(FakeSocket.all[1].closed).toBe(true);
    vi.advanceTimersByTime(CNIOSocket.TIMEOUT_CONNECT);
    expect([log, channel.state]).toEqual([['chnConnect 1'], CNIOSocket.STATE_FAIL]);
    expect(channel.connect()).toBe(true);
  });

  test('gives up a first attempt without a word after 15 seconds', () => {
    const { channel, log } = makeChannel(server, reserve);
    channel.connect();
    vi.advanceTimersByTime(14_999);
    expect(FakeSocket.all).toHaveLength(1);
    vi.advanceTimersByTime(1);
    expect([FakeSocket.all[0].closed, FakeSocket.last.url]).toEqual([true, 'ws://two:82']);
    FakeSocket.last.tell('open');
    expect([log, vi.getTimerCount()]).toEqual([['chnConnect 0'], 0]);
  });

  test('that can not be made counts as a failed attempt', () => {
    const { channel, log } = makeChannel(new CNConnect('bad host', 81, 'http://one/net'), reserve);
    channel.connect();
    vi.advanceTimersByTime(0);
    expect(FakeSocket.last.url).toBe('ws://two:82');
    FakeSocket.last.tell('error');
    expect(log).toEqual(['chnConnect 1']);
  });

  test('hands on whole packs however they come', () => {
    const { channel, log } = makeChannel(server);
    channel.connect();
    FakeSocket.last.tell('open');
    log.length = 0;
    FakeSocket.last.receive(`${pack('a')}\0${pack('b')}\0${pack('c').slice(0, 40)}`);
    FakeSocket.last.receive(new ArrayBuffer(8));
    expect(log).toEqual(['chnData 0', 'chnData 0']);
    FakeSocket.last.receive(`${pack('c').slice(40)}\0`);
    expect([1, 2, 3, 4].map(() => channel.read())).toEqual([pack('a'), pack('b'), pack('c'), null]);
  });

  test('sends each pack as one frame with its end mark', () => {
    const { channel } = makeChannel(server);
    const bytes = new ByteArray();
    bytes.writeUTFBytes(pack('a'));
    channel.send(bytes);
    channel.connect();
    channel.send(bytes);
    FakeSocket.last.tell('open');
    channel.send(bytes);
    expect(FakeSocket.last.sent).toEqual([`${pack('a')}\0`]);
  });

  test.each([
    ['garbage', '?'.repeat(100)],
    ['a wrong length', `${pack('a').replace(/len="\d+"/, 'len="00000090"')}\0`],
    ['a frame that is too long', 'x'.repeat(300000)],
  ])('%s ends the connection at once', (_fault, frame) => {
    const { channel, log } = makeChannel(server);
    channel.connect();
    FakeSocket.last.tell('open');
    FakeSocket.last.receive(frame);
    expect([log, FakeSocket.last.closed]).toEqual([['chnConnect 0', 'chnReconnect 0'], true]);
    expect(channel.state).toBe(CNIOSocket.STATE_RECONNECT);
  });

  test('that drops is told; a new one opens without an event', () => {
    const { channel, log } = makeChannel(server, reserve);
    channel.connect();
    FakeSocket.last.tell('open');
    FakeSocket.last.tell('error');
    FakeSocket.last.tell('error');
    FakeSocket.last.tell('open');
    expect(log).toEqual(['chnConnect 0', 'chnReconnect 0']);
    FakeSocket.last.tell('close');
    FakeSocket.last.tell('error');
    expect(log.slice(2)).toEqual(['chnReconnect 0', 'chnDisconnect 1']);
  });

  test('that is cleared says nothing more, and half a pack is forgotten', () => {
    const { channel, log } = makeChannel(server);
    channel.connect();
    const old = FakeSocket.last;
    old.tell('open');
    old.receive(pack('a').slice(0, 90));
    channel.clear();
    old.tell('close');
    old.receive(pack('a').slice(90));
    expect([log, old.closed, channel.url, channel.host]).toEqual([['chnConnect 0'], true, null, null]);
    channel.connect();
    FakeSocket.last.tell('open');
    FakeSocket.last.receive(`${pack('b')}\0`);
    expect(channel.read()).toBe(pack('b'));
    channel.clear(true);
    expect(log.slice(1)).toEqual(['chnConnect 0', 'chnData 0', 'chnDisconnect 0']);
    expect(vi.getTimerCount()).toBe(0);
  });
});

describe('a worker', () => {
  const makers: [string, () => Worker | EventTarget][] = [
    [
      'that may not be made',
      () => {
        throw new DOMException('refused', 'SecurityError');
      },
    ],
    [
      'whose script does not load',
      () => {
        const worker = Object.assign(new EventTarget(), { postMessage: () => undefined, terminate: () => undefined });
        setTimeout(() => worker.dispatchEvent(new Event('error')));
        return worker;
      },
    ],
  ];

  test.each(makers)('%s is left out: the same attempt goes on without it, and so do later ones', (_name, make) => {
    const Worker = vi.fn(() => make());
    vi.stubGlobal('Worker', Worker);
    const { channel, log } = makeChannel(server, reserve);
    channel.connect();
    vi.advanceTimersByTime(0);
    FakeSocket.last.tell('open');
    expect([FakeSocket.last.url, log]).toEqual(['ws://one:81', ['chnConnect 0']]);
    channel.clear();
    channel.connect();
    expect([FakeSocket.all.length, Worker.mock.calls.length]).toEqual([2, 1]);
    channel.clear();
    expect(vi.getTimerCount()).toBe(0);
  });
});

test('a single proxy without a WebSocket is ready at once', () => {
  const { channel, log } = makeChannel(new CNConnect('', 0, 'http://one/net'));
  channel.connect();
  expect([log, channel.hasSocket(), channel.hasHTTP(), FakeSocket.all]).toEqual([['chnConnect 0'], false, true, []]);
});

test('a chosen proxy is the only one tried', () => {
  const { channel, log } = makeChannel(server, reserve);
  channel.connect(1);
  expect(FakeSocket.last.url).toBe('ws://two:82');
  FakeSocket.last.tell('error');
  expect(log).toEqual(['chnConnect 1']);
});

test('commands go to the host of a proxy that names no other address', () => {
  const { channel } = makeChannel(reserve);
  channel.connect();
  FakeSocket.last.tell('open');
  expect(channel.url).toBe('http://two:82');
});

test('a line from another network counts for nothing once the browser is online again', () => {
  const { channel, log } = makeChannel(server);
  const comeBack = () => window.dispatchEvent(new Event('online'));
  channel.connect();
  comeBack();
  FakeSocket.last.tell('open');
  expect(log).toEqual(['chnConnect 0']);
  comeBack();
  comeBack();
  expect(log.slice(1)).toEqual(['chnReconnect 0']);
  channel.destroy();
});

test('without proxies it can not connect', () => {
  expect(() => makeChannel(new CNConnect()).channel.connect()).toThrow(CNIOSocket.THROW_NOPROXIES);
});
