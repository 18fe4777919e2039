import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { ByteArray } from '../object/ByteArray';
import { CNHTTPQuery } from '../social/CNHTTPQuery';
import type { CNCommandPack } from './CNCommandPack';
import { CNIOControlUrlAsync } from './CNIOControlUrlAsync';
import { CNIOHttp } from './CNIOHttp';

/** A request whose server is the test. */
class FakeRequest extends EventTarget {
  static all: FakeRequest[] = [];
  status = 0;
  responseText = '';
  timeout = 0;
  method = '';
  url = '';
  body: unknown = null;
  aborted = 0;
  headers: Record<string, string> = {};

  constructor() {
    super();
    FakeRequest.all.push(this);
  }

  open(method: string, url: string): void {
    if (url.includes('[')) throw new SyntaxError('malformed');
    Object.assign(this, { method, url, headers: {}, responseText: '' });
  }

  setRequestHeader(name: string, value: string): void {
    this.headers[name] = value;
  }

  send(body: unknown): void {
    this.body = body;
  }

  abort(): void {
    this.aborted++;
    this.dispatchEvent(new Event('abort'));
  }

  answer(status: number, text = ''): void {
    Object.assign(this, { status, responseText: text });
    this.dispatchEvent(new ProgressEvent('progress'));
    this.dispatchEvent(new ProgressEvent('load'));
  }
}

const FORM = 'application/x-www-form-urlencoded;charset=UTF-8';

beforeEach(() => {
  FakeRequest.all = [];
  vi.stubGlobal('XMLHttpRequest', FakeRequest);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function makeChannel(): { channel: CNIOHttp; request: FakeRequest; log: string[] } {
  const channel = new CNIOHttp();
  const log: string[] = [];
  const note = (event: CTEvent) => log.push(`${event.error} ${event.context}`);
  channel.addEventListener(CNIOHttp.EVENT_DATA, CTEvent.CBind(log, note));
  return { channel, request: FakeRequest.all[0], log };
}

describe('the channel', () => {
  test.each([200, 201, 202])('gives the text of an answer with status %i', (status) => {
    const { channel, request, log } = makeChannel();
    expect(channel.load('/a', null, null, null, 7)).toBe(true);
    expect([channel.available, channel.load('/b'), request.method, request.headers]).toEqual([false, false, 'GET', {}]);
    request.answer(status, 'text');
    expect([log, channel.read(), channel.getUrl(), channel.available]).toEqual([['0 7'], 'text', '/a', true]);
  });

  test.each([
    ['another status', (request: FakeRequest) => request.answer(404, 'text'), 3],
    ['a page', (request: FakeRequest) => request.answer(200, '<!-- hotspot --><HTML><body/></HTML>'), 3],
    ['a page that leads elsewhere', (request: FakeRequest) => request.answer(200, '<script>go()</script>'), 3],
    ['no network', (request: FakeRequest) => request.dispatchEvent(new Event('error')), 3],
    ['too long a wait', (request: FakeRequest) => request.dispatchEvent(new Event('timeout')), 2],
    ['an abort', (request: FakeRequest) => request.dispatchEvent(new Event('abort')), 4],
  ])('after %s there is an error and no text', (_name, end, error) => {
    const { channel, request, log } = makeChannel();
    channel.load('/a', null, null, null, 7);
    end(request);
    expect([log, channel.read(), channel.state]).toEqual([[`${error} 7`], null, CNIOHttp.STATE_ERROR]);
  });

  test.each([
    ['', 1],
    ['http://[', 3],
  ])('the address %j fails at once with error %i', (url, error) => {
    const { channel, log } = makeChannel();
    expect([channel.load(url, null, null, null, 7), log, channel.available]).toEqual([false, [`${error} 7`], true]);
  });

  test.each([
    [null, 20000],
    [9999, 20000],
    [10000, 10000],
    [200000, 200000],
    [200001, 20000],
  ])('a limit of %j ms becomes %i', (delay, want) => {
    const { channel, request } = makeChannel();
    channel.load('/a', null, null, delay);
    expect(request.timeout).toBe(want);
  });

  test('a body goes out as a form unless the caller names its type', () => {
    const { channel, request } = makeChannel();
    const bytes = new ByteArray();
    bytes.writeUTFBytes('a=1');
    channel.load('/a', bytes, [{ key: 'x', value: 'y' }]);
    expect([request.method, request.body, request.headers]).toEqual(['POST', 'a=1', { x: 'y', 'Content-Type': FORM }]);
    request.answer(200);
    channel.load('/a', 'b', [{ key: 'content-TYPE', value: 'text/plain' }]);
    expect(request.headers).toEqual({ 'content-TYPE': 'text/plain' });
  });

  test('a cancelled request is silent, and the next one runs', () => {
    const { channel, request, log } = makeChannel();
    channel.load('/a');
    channel.clear();
    expect([log, request.aborted, channel.load('/b', null, null, null, 8)]).toEqual([[], 1, true]);
    request.answer(200);
    expect(log).toEqual(['0 8']);
  });

  test.each([
    ['a short tree', '<a key="SECRET"/>', /<a key="\*\*\*"\/>/],
    ['a long tree', `<a key="SECRET">${'x'.repeat(1024)}</a>`, /no show data - len > 1024/],
    ['a form', new URLSearchParams({ password: 'SECRET', nick: 'anna' }), /password=\*\*\*&nick=anna/],
    ['a long form', new URLSearchParams({ body: 'SECRET'.repeat(200) }), /no show data - len > 1024/],
    ['plain text', 'sign=SECRET&a=1', /sign=\*\*\*&a=1/],
  ])('the log shows %s without secrets', (_name, body, want) => {
    const { channel } = makeChannel();
    channel.load('/a', body);
    const log = CTBaseConst.readLog().split('>>> HTTP_SEND').at(-1);
    expect(log).toMatch(want);
    expect(log).not.toContain('SECRET');
  });
});

describe('requests side by side', () => {
  test('each answer finds its callback, and free places are used again', () => {
    const pool = new CNIOControlUrlAsync();
    const log: string[] = [];
    const note = ({ type, error, context }: CTEvent<CNCommandPack<string>>) =>
      log.push(`${type} ${error} ${context.method} ${context.response}`);
    for (const url of ['/0', '/1', '/2']) pool.urlSend(url, null, null, note);
    const [, one, two] = FakeRequest.all;
    one.answer(200, 'yes');
    pool.urlSend('/3', null, null, note);
    expect([FakeRequest.all.length, one.url]).toEqual([3, '/3']);
    two.dispatchEvent(new Event('timeout'));
    one.answer(500);
    expect(log).toEqual(['hndReceiveAnswer 0 /1 yes', 'hndReceiveAnswer 2 /2 null', 'hndReceiveAnswer 3 /3 null']);
  });

  test('a request without an address is answered with error 1', () => {
    const callback = vi.fn();
    new CNIOControlUrlAsync().urlSend('', null, null, callback);
    expect(callback.mock.lastCall?.[0]).toMatchObject({ error: 1, context: { response: null } });
  });

  test('ten idle channels are kept', () => {
    const pool = new CNIOControlUrlAsync();
    for (let i = 0; i < 11; i++) pool.urlSend('/a');
    for (const request of [...FakeRequest.all]) request.answer(200);
    for (let i = 0; i < 11; i++) pool.urlSend('/b');
    expect(FakeRequest.all).toHaveLength(12);
    expect(FakeRequest.all[9].url).toBe('/b');
    expect(FakeRequest.all[10].url).toBe('/a');
  });

  test('after a clear nobody hears of the requests', () => {
    const pool = new CNIOControlUrlAsync();
    const callback = vi.fn();
    pool.urlSend('/a', null, null, callback);
    pool.clear();
    FakeRequest.all[0].answer(200);
    expect(callback).not.toHaveBeenCalled();
  });
});

describe('the queue of critical posts', () => {
  test('sends one after another, also after a failure', () => {
    const query = new CNHTTPQuery();
    const log: string[] = [];
    const note = ({ type, error, context }: CTEvent<CNCommandPack<string>>) =>
      log.push(`${type} ${error} ${context.response}`);
    query.addQueryRequest('/a', new URLSearchParams({ text: 'help' }), note, 'first');
    query.addQueryRequest('', null, note, 'second');
    query.addQueryRequest('/c', null, note, 'third');
    const [request] = FakeRequest.all;
    expect([request.url, request.method, request.headers['Content-Type']]).toEqual(['/a', 'POST', FORM]);
    request.answer(500);
    expect([log, request.url]).toEqual([['first 3 null', 'second 1 null'], '/c']);
    request.answer(200, 'ok');
    expect(log[2]).toBe('third 0 ok');
    expect(() => query.addQueryRequest('/a', null, null, '')).toThrow();
  });
});
