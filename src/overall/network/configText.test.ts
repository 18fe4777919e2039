import { expect, test } from 'vitest';
import { CNHttpFileLoader } from './CNHttpFileLoader';

function pairs(list: { key: string; value: string }[]): string[] {
  return list.map(({ key, value }) => `${key}|${value}`);
}

test.each([
  ['debug=1\r\nsid = a=b # c\r\n', ['debug|1', 'sid| a=b # c']],
  ['  # note=1\n=2\n\tmy key\nk#1=#', ['mykey|', 'k#1|#']],
  ['a=1\na=2', ['a|1', 'a|2']],
  ['', []],
  [null, []],
])('launch parameters of %j', (text, want) => {
  expect(pairs(CNHttpFileLoader.parserConfig(text))).toEqual(want);
});

test.each([
  [
    'HTMLVerALL=1\r\n[sketch//]\r\nlobby.html=12 new\r\n a.b.c = 3',
    ['HTMLVerALL|1', 'sketch/lobby.html|12', 'sketch/a.b.c|'],
  ],
  ['[config / lang]\nx.xml=1=2\n[]\ny.=é+ж', ['config/lang/x.xml|12', 'y|%E9+%u0436']],
  ['[/]\na\n.ini=4\n#b=1\n[c # d]\ne=1', ['//a|', 'c/e|1']],
  [undefined, []],
])('file versions of %j', (text, want) => {
  expect(pairs(CNHttpFileLoader.parserConfigVersion(text))).toEqual(want);
});

test('a star is a fresh version at each reading', () => {
  const read = () => CNHttpFileLoader.parserConfigVersion('lobby.svg=*')[0].value;
  expect(read()).toMatch(/^\d{13}/);
  expect(read()).not.toBe(read());
});
