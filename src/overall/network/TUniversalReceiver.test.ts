import { describe, expect, test } from 'vitest';
import { framePack } from './packFrame';
import { TUniversalReceiver } from './TUniversalReceiver';

const SESSION = { sid: 'A1b2C3d4', key: 'k', hash: 'abcdefgh' };
const one = `${framePack('<csc path="/lobby/one"/>', 1, SESSION)}\0`;
const two = `${framePack('<csc path="/lobby/two"/>', 2, SESSION)}\0`;

/** The packets that a stream of chunks yields; "broken" where it can't be read. */
function read(...chunks: string[]): string[] {
  const receiver = new TUniversalReceiver();
  const packets: string[] = [];
  const out = { val: false };
  for (const chunk of chunks) {
    if (!receiver.receive(chunk, chunk.length)) return [...packets, 'broken'];
    let whole = receiver.isComplete(out);
    for (; whole && out.val; whole = receiver.isComplete(out)) {
      packets.push(receiver.getPacket());
      receiver.cutPacket();
    }
    if (!whole) return [...packets, 'broken'];
  }
  return packets;
}

test.each([
  ['whole', [one], [one]],
  ['split at any place', [one.slice(0, 5), one.slice(5, 80), one.slice(80)], [one]],
  ['split before its end mark', [one.slice(0, -1), '\0'], [one]],
  ['two in one message', [one + two], [one, two]],
  ['one and a half in one message', [one + two.slice(0, 30), two.slice(30)], [one, two]],
  ['unfinished', [one.slice(0, 73)], []],
])('packs are cut out when they come %s', (_name, chunks, want) => {
  expect(read(...chunks)).toEqual(want);
});

const header = (length: string, width: number) => `<pack len="${length}"`.padEnd(width - 1, 'x').concat('>');

test.each([
  ['19', `<pack len="000024">12345\0`, 24],
  ['32', `${header('000037', 32)}12345\0`, 37],
  ['36', `${header('00000041', 36)}12345\0`, 41],
  ['74', `${header('00000100', 74)}${'b'.repeat(26)}\0`, 100],
])('a pack with a header of %s characters is known by it', (_width, pack, length) => {
  expect(read(pack + one)).toEqual([pack, one]);
  expect(pack).toHaveLength(length + 1);
});

test('a policy request in any letter case is a packet of its own', () => {
  const request = '<Policy-File-Request/>\0';
  expect(read(request + one)).toEqual([request, one]);
});

test('HTTP messages end with the length that they name', () => {
  const get = 'GET / HTTP/1.1\r\nContent-Length:5\r\n\r\nhello';
  const answer = 'HTTP/1.1 200 OK\r\n\r\n';
  const odd = 'HTTP/1.1 200 OK\r\nContent-Length:-20\r\n\r\n';
  expect(read(get + answer + odd)).toEqual([get, answer, odd]);
});

describe('what can never become a packet is refused', () => {
  test.each([
    ['garbage', ['?'.repeat(80)]],
    ['a pack without its length', [`<pack rox="1">${'x'.repeat(80)}</pack>\0`]],
    ['a length that is too small', [one.replace(/len="\d+"/, 'len="00000080"')]],
    ['a length beyond all bounds', [one.replace(/len="\d+"/, 'len="99999999"')]],
    ['the same in an HTTP message', ['HTTP/1.1 200 OK\r\nContent-Length:99999999\r\n\r\n']],
    ['a length that is no number', [one.replace(/len="\d+"/, 'len="abcdefgh"')]],
    ['a message that is too long', ['x'.repeat(287201)]],
  ])('%s', (_name, chunks) => {
    expect(read(...chunks)).toEqual(['broken']);
  });
});

test('a message may be longer than any HTTP message as long as it holds packs', () => {
  const long = `${framePack('y'.repeat(65536), 1, SESSION)}\0`;
  expect(read(long)).toEqual([long]);
});

test('a closed receiver has forgotten the half packet of the old connection', () => {
  const receiver = new TUniversalReceiver();
  const out = { val: false };
  receiver.receive(one.slice(0, 90), 90);
  receiver.isComplete(out);
  receiver.close();
  receiver.receive(two, two.length);
  expect(receiver.isComplete(out)).toBe(true);
  expect(receiver.getPacket()).toBe(two);
});
