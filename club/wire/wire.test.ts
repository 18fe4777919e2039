import { expect, test } from 'vitest';
import { readPack, writePack } from './pack';
import { decodeText, encodeText } from './playerText';
import { scramble } from './scramble';
import { signature } from './signature';
import { el, XmlNode } from './XmlNode';

const key = '0123456789'.repeat(13).slice(0, 128);
const keys = { sid: 'A1b2C3d4', key, hash: 'h4sh0000' };

test('the signature of a known pack', () => {
  expect(signature('00000181', '00000001', keys.sid, key)).toBe('780859097E0F530B');
});

test('a scrambled balance', () => {
  expect(scramble('1250.5', key)).toBe('%37%34%07%03%1a%00');
});

test('a pack comes back as it was written, its length counted to the closing tag', () => {
  const command = el('ccs', { id: 3, path: '/lobby/hlist' }, el('room', { type: 'all' })).toString();
  const text = writePack(keys, 2, command.padEnd(100));
  expect(text.slice(0, 74)).toMatch(/^<pack len="00000181" rox="00000002" hsh="h4sh0000" val="[0-9A-F]{16}">$/);
  expect(readPack(keys, text)).toMatchObject({ number: 2, commands: [{ name: 'ccs' }] });
});

const good = writePack(keys, 1, '<ccs id="1" path="/lobby/pong"/>');
test.each([
  ['a wrong length', good.replace('/lobby/', '/lobbies/'), /len/],
  ['another hash', good.replace('h4sh0000', 'h4sh0001'), /hsh/],
  ['another number than was signed', good.replace('00000001', '00000002'), /val/],
  ['a short header', good.replace('rox="0', 'rox="'), /header/],
  ['broken markup', writePack(keys, 1, '<ccs id="1">'), /not well-formed/],
  ['text between the elements', writePack(keys, 1, 'hello'), /text inside/],
])('refuses a pack with %s', (_name, text, complaint) => {
  expect(() => readPack(keys, text)).toThrow(complaint);
});

test('whatever a value holds, it stays one attribute of ASCII characters', () => {
  const value = '"><script>&amp;\n№ 😀';
  const text = el('user', { nick: value }).toString();
  expect(text).toMatch(/^[ -~]+$/);
  expect(XmlNode.parse(text).get('nick')).toBe(value);
});

test.each([
  ['Ёж a', '%a8%e6%20%61'],
  ['é', '%c3%a9'],
  ['€', '%e2%82%ac'],
  ['Привет, мир!\n', '%cf%f0%e8%e2%e5%f2%2c%20%ec%e8%f0%21%0a'],
  ['Рёв ГЁ № «ёлка» 😀 ❤️', undefined],
])('%j travels in percent code and back', (text, coded) => {
  if (coded) expect(encodeText(text)).toBe(coded);
  expect(decodeText(encodeText(text))).toBe(text);
});
