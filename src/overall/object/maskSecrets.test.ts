import { expect, test } from 'vitest';
import { maskSecrets, rememberSecret } from './maskSecrets';

test.each([
  ['an attribute', '<user login="ann" password="qwe1"/>', '<user login="ann" password="***"/>'],
  ['any letter case', '<user PassWord = "qwe1"/>', '<user PassWord = "***"/>'],
  ['an attribute in single quotes', "<s key='abc'/>", "<s key='***'/>"],
  ['a nested text', '<s q="a key=&quot;abc&quot; b"/>', '<s q="a key=&quot;***&quot; b"/>'],
  ['a link to a private table', '<m param="url:durak:1:345:abc1"/>', '<m param="url:durak:1:345:***"/>'],
  ['the text of an element', '<a><secret>abc</secret><b>c</b></a>', '<a><secret>***</secret><b>c</b></a>'],
  ['a tree named like a secret', '<data><session sid="a1"/></data>', '<data><session sid="***"/></data>'],
  ['a query', 'http://h/p?a=1&sid=x=y&b=2#c', 'http://h/p?a=1&sid=***&b=2#c'],
  ['a query value with an apostrophe', "?sign='ab'cd&b=2", '?sign=***&b=2'],
  [
    'an encoded query',
    'to=http%3A%2F%2Fh%3Fa%3D1%26sign%3Dabc%26b%3D2',
    'to=http%3A%2F%2Fh%3Fa%3D1%26sign%3D***%26b%3D2',
  ],
  ['a parameter line', 'a = 1\nsecret = my word\nb = 2', 'a = 1\nsecret = ***\nb = 2'],
  ['a JSON text', '{"password":"a\\"b","n":1,"sid":12,"x":"y"}', '{"password":"***","n":1,"sid":***,"x":"y"}'],
  ['a JSON text within JSON', '{"q":"{\\"akey\\":\\"abc\\",\\"n\\":1}"}', '{"q":"{\\"akey\\":\\"***\\",\\"n\\":1}"}'],
  ['a JSON object', '{"vars":{"code":"}","n":[1]},"n":1}', '{"vars":***,"n":1}'],
  ['headers', 'x-codecmd:ccr, x-codepackval:0AF1, x-codecmdid:1', 'x-codecmd:ccr, x-codepackval:***, x-codecmdid:1'],
  ['an object in brackets', '[Pack sid:a, key:b, data:<a key="c"/>]', '[Pack sid:***, key:***, data:<a key="***"/>]'],
  ['the signature of a pack', '<pack len="1" val="0AF1"><timer val="7"/>', '<pack len="1" val="***"><timer val="7"/>'],
  ['a value that was cut off', '<user password="qwe', '<user password="***'],
  ['names that only contain a secret name', 'monkey=1&data-sid=2&keys=3', 'monkey=1&data-sid=2&keys=3'],
  ['an empty value', '<user password="" a="1"/>', '<user password="" a="1"/>'],
])('masks %s', (_, text, want) => {
  expect(maskSecrets(text)).toBe(want);
  expect(maskSecrets(want)).toBe(want);
});

test('a remembered value is masked wherever it stands', () => {
  rememberSecret('K0123456789');
  expect(maskSecrets('session K0123456789 opened')).toBe('session *** opened');
});
