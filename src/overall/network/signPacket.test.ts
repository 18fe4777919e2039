import { expect, test } from 'vitest';
import { framePack } from './packFrame';
import { decodeBytes, signPacket } from './signPacket';

const KEY = '0123456789'.repeat(13).slice(0, 128);

test('the signature mixes length, number, sid and key as the server does', () => {
  expect(signPacket('00000181', '00000001', 'A1b2C3d4', KEY)).toBe('780859097E0F530B');
});

test('without a sid there is no signature', () => {
  expect(signPacket('00000181', '00000001', '', KEY)).toBe('');
});

test.each([
  [100, 1, '00000181', '00000001'],
  [19, 123456789, '00000100', '23456789'],
])('%i characters of commands in pack %i are headed with %s and %s', (length, sequence, len, rox) => {
  const commands = 'x'.repeat(length);
  const pack = framePack(commands, sequence, { sid: 'A1b2C3d4', key: KEY, hash: 'abcdefgh' });
  const value = signPacket(len, rox, 'A1b2C3d4', KEY);
  expect(pack).toBe(`<pack len="${len}" rox="${rox}" hsh="abcdefgh" val="${value}">${commands}</pack>`);
  expect(pack).toHaveLength(Number(len));
});

test.each([
  ['%37%34%07%03%1a%00', KEY, '1250.5'],
  ['%37%34%07%03%1A%00', KEY, '1250.5'],
  ['', KEY, ''],
  ['41', '', 'A'],
  ['%41%42', '', 'AB'],
  ['%4 1%-42', '', 'AB'],
])('scrambled %j with key %j is %j', (text, key, want) => {
  expect(decodeBytes(text, key)).toBe(want);
});
