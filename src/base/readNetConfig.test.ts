/*
 * Checks how the query of the start address becomes the friend, code and referrer that are told to
 * the server. Each query is set on a fresh core, while project and network are static and are
 * therefore restored after each test.
 */
import { afterEach, expect, test } from 'vitest';
import { CTNode } from '../overall/object/CTNode';
import { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';
import { readReferral } from './readNetConfig';

afterEach(() => {
  Object.assign(CTBaseConst, { ID_PROJECT: 1, SOCIAL_CLIENT: '' });
});

function referralOf(query: Record<string, string>) {
  const core = new CBase();
  for (const [name, value] of Object.entries(query)) core.paramSetUrl(name, value);
  return readReferral(core);
}

// A value with a quote in it, such as "it's", is dropped whole and becomes empty. Other values are
// escaped in the old style, where "я" turns into "%u044F" while "/" stays.
test.each([
  [{}, { friend: '0', refcode: '', referrer: '' }],
  [{ a: '1' }, { friend: '0', refcode: '', referrer: '' }],
  [
    { myfriend: '123', refcode: "it's" },
    { friend: '123', refcode: '', referrer: '' },
  ],
  [
    { myfriend: 'abc', refcode: 'é@*_+-./', refererurl: 'http://h/?a=я' },
    { friend: 'abc', refcode: '%E9@*_+-./', referrer: 'http%3A//h/%3Fa%3D%u044F' },
  ],
])('the query %j tells who sent the player: %j', (query, want) => {
  expect(referralOf(query)).toEqual(want);
});

test('inside a social network the friend is told with network and client type', () => {
  CTBaseConst.parseParamUrl(new CTNode('<urls><url id="ID_TYPE_CLIENT" value="7"/></urls>'));
  Object.assign(CTBaseConst, { ID_PROJECT: 3, SOCIAL_CLIENT: 'vk' });
  // The network "vk", the client type "7" and the number 123 are joined to "vk7123"; 0 is not a
  // positive number and stays bare.
  expect(referralOf({ myfriend: '123' }).friend).toBe('vk7123');
  expect(referralOf({ myfriend: '0' }).friend).toBe('0');
});
