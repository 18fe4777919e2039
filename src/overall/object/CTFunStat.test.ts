import { expect, test } from 'vitest';
import { CTFunStat } from './CTFunStat';

test.each([
  ['12abc', 7, 10, 12],
  [' 7', 0, 10, 7],
  [4.9, 0, 10, 4],
  ['-3', 0, 10, -3],
  ['', 7, 10, 7],
  [null, 5, 36, 5],
  ['abc', 7, 10, 7],
  ['0x1f', 0, 16, 31],
  ['0x1f', 7, 10, 0],
  ['ff0000', 0, 16, 16711680],
])('parseIntDef(%j, %i, %i) gives %i', (text, def, radix, want) => {
  expect(CTFunStat.parseIntDef(text, def, radix)).toBe(want);
});

test.each([
  ['Ё, ж a', '%a8%2c%20%e6%20%61'],
  ['é€\n', '%c3%a9%e2%82%ac%0a'],
  ['Привет, мир!', '%cf%f0%e8%e2%e5%f2%2c%20%ec%e8%f0%21'],
  ['№ 5 — «да»', '%e2%84%96%20%35%20%e2%80%94%20%c2%ab%e4%e0%c2%bb'],
  ['ёлка ❤️👍🏽', '%b8%eb%ea%e0%20%e2%9d%a4%ef%b8%8f%f0%9f%91%8d%f0%9f%8f%bd'],
  ['«УРА»', '%c2%ab%d3%d0%c0%c2%bb'],
  ['за\u0301мок', '%e7%e0%cc%81%ec%ee%ea'],
  ['Привіт', '%cf%f0%e8%e2%d1%96%f2'],
  ['Її ґанок, ўсё, қыз', '%d0%87%d1%97%20%d2%91%e0%ed%ee%ea%2c%20%d1%9e%f1%b8%2c%20%d2%9b%fb%e7'],
  ['Өте жақсы', '%d3%a8%f2%e5%20%e6%e0%d2%9b%f1%fb'],
  ['', ''],
])('%j goes to the server and comes back', (text, code) => {
  expect(CTFunStat.codeURL_COI_1251(text)).toBe(code);
  expect(CTFunStat.decodeURL_COI_1251(code)).toBe(text);
});

test('a letter that was copied as two characters goes out as one', () => {
  expect(CTFunStat.codeURL_COI_1251('и\u0306')).toBe('%e9');
});

test.each([
  ['%ab%ce%ce%ce%bb', '«ООО»'],
  ['%c3%bb %c3%96 %c3%b9 %c3%bc', 'Г» Г– Г№ ü'],
  ['%c3%b8%c2%a8', 'ГёВЁ'],
  ['%e0%b8%81%ed%a0%80%f4%90%80%80', 'аёЃн\u00a0Ђфђ\u0402Ђ'],
  ['%d0%90%b9', 'Рђ№'],
  ['%93%cf%d0%ce%c3%d0%c5%d1%d1%94', '“ПРОГРЕСС”'],
  ['%84%c7%c0%d7%a8%d2%93 %ca%cb%c0%d1%d1%97', '„ЗАЧЁТ“ КЛАСС—'],
  ['%ab%ca%cb%d3%c1 %c7%cd%c0%d2%ce%ca%ce%c2%bb %ca%d3%c1%ce%c2%85', '«КЛУБ ЗНАТОКОВ» КУБОВ…'],
  ['a+bжc', 'a+bc'],
  ['%e2%82', 'в‚'],
  ['%-1% 4%zz%4', 'я\x04\0\x04'],
])('the server writes %j for %j', (code, text) => {
  expect(CTFunStat.decodeURL_COI_1251(code)).toBe(text);
});

test.each([
  ['%d0%b6+%20', 'ж+ '],
  ['%e6%u0436%2x', 'æж%2x'],
])('decodeSTR(%j) gives %j', (code, text) => {
  expect(CTFunStat.decodeSTR(code)).toBe(text);
});

test.each([
  ['31.02.2024', new Date(2024, 2, 2)],
  ['5.3.24', new Date(2024, 2, 5)],
  ['0.1.2024', new Date(2023, 11, 31)],
  ['1.13.2024', null],
  ['32.1.2024', null],
  ['1.2', null],
  [null, null],
])('parsingDate(%j)', (text, want) => {
  expect(CTFunStat.parsingDate(text)).toEqual(want);
});

test('dates of the server are read with their time and shown in any format', () => {
  const date = CTFunStat.parsingDateTime('2024-03-05 9:07:03', '-', ' ', 2, 1, 0);
  expect(date).toEqual(new Date(2024, 2, 5, 9, 7, 3));
  expect(CTFunStat.parsingDateTime('05.03.2024')).toEqual(new Date(2024, 2, 5));
  expect(CTFunStat.getStrDateTime(date, 'dd.mm.yyyy HH:MN')).toBe('05.03.2024 09:07');
  expect(CTFunStat.getStrDateTime(date, 'HH:MN:SS HH')).toBe('09:07:03 HH');
  expect(CTFunStat.getStrDate(date)).toBe('5-03-2024');
  expect(CTFunStat.getStrDate(null) + CTFunStat.getStrDateTime(undefined)).toBe('');
});

test('days between dates are counted up', () => {
  const date = new Date(2024, 0, 10, 12);
  expect(CTFunStat.getSubData(CTFunStat.getSumDayData(date, 2), date)).toBe(2);
  expect(CTFunStat.getSubData(new Date(2024, 0, 11, 13), date)).toBe(2);
});

test('lists are read from text and written to it', () => {
  expect(CTFunStat.setMas('1,,2')).toEqual([1, 0, 2]);
  expect(CTFunStat.setMas('a;b', CTFunStat.SET_MAS_STRING, ';')).toEqual(['a', 'b']);
  expect(CTFunStat.setMas('')).toEqual([]);
  expect(CTFunStat.printArray([1, undefined, 3])).toBe('1,,3');
});

test('items go into a list', () => {
  const list: (string | null)[] = ['a', 'b'];
  CTFunStat.addArray(list, ['x', 'y'], 1);
  CTFunStat.addArray(list, ['z']);
  CTFunStat.setArrayToInd(list, 6, 'end');
  expect(list).toEqual(['a', 'y', 'x', 'b', 'z', null, 'end']);
});

test.each([
  ['a=1;b=2;', 'b=', ';', 0, '2'],
  ['a=1;b=2', 'b=', ';', 0, '2'],
  ['a=1;a=2;', 'a=', ';', 1, '2'],
  ['a=1', 'c=', ';', 0, ''],
  ['a=1', 'a=', '', 0, ''],
])('getStrValue(%j, %j, %j, %i) gives %j', (text, begin, end, start, want) => {
  expect(CTFunStat.getStrValue(text, begin, end, start)).toBe(want);
});

test('an element moves by whole pixels, and its drag area reaches from edge to edge', () => {
  const element = document.createElement('div');
  element.style.cssText = 'position: absolute; left: 10px; width: 30px; height: 40px';
  document.body.append(element);
  CTFunStat.moveElement(element, 2.5, -7);
  expect([element.style.left, element.style.top]).toEqual(['13px', '-7px']);
  expect(CTFunStat.generateRectMove(element)).toMatchObject({ x: 13, y: -7, width: 43, height: 33 });
  element.remove();
});
