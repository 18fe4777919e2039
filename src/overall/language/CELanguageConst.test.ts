/*
 * Checks the text tables of the client: XML is parsed into a table, and texts are looked up by key
 * and language. Most tests read a few entries, choose a language and compare what the lookup, the
 * page or a listener gets. The main table, the current language and the eventor are static on
 * `CELanguageConst`, so the hooks reset them around each test. Some tests pass a table of their
 * own and leave the main one untouched.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { CTNode } from '../object/CTNode';
import { CTCacheHtmlTemlates } from '../template/CTCacheHtmlTemlates';
import { CELanguageConst } from './CELanguageConst';
import { CELanguageTurnir } from './CELanguageTurnir';
import type { TextTable } from './TextTable';

/**
 * Without a table the texts go into a new one. With a table given, the parsed texts are merged
 * into it.
 */
function readTable(xml: string, table: TextTable = new Map()): TextTable {
  CELanguageConst.parsingLanguage(new CTNode(`<texts>${xml}</texts>`), table);
  return table;
}

// The main table is emptied before the language is set, so that no title or text of an earlier
// test is written to the page again.
beforeEach(() => {
  CELanguageConst.m_languages.clear();
  CELanguageConst.setCurLanguage('ru');
});
afterEach(() => {
  // The eventor is shared, so a listener left on it would hear the language changes of later
  // tests.
  CELanguageConst.m_eventor.listenersClear();
  vi.restoreAllMocks();
});

// Russian goes by the last digits, with 11 to 14 as an exception: 21 and 101 take the form of 1,
// 22 that of 2, but 11, 12 and 111 take "_5". A fraction such as 1.5 takes "_2". In English 1
// stands alone and the other counts here take "_5", even 21 and 101.
test.each([
  ['ru', [1, 21, 101, -1], ''],
  ['ru', [2, 3, 4, 22, 1.5], '_2'],
  ['ru', [0, 5, 11, 12, 14, 20, 25, 100, 111, 112, 114], '_5'],
  ['en', [1], ''],
  ['en', [0, 2, 5, 21, 31, 101, 1.5], '_5'],
])('in %s the counts %j take the form "%s"', (language, counts, suffix) => {
  // Each text equals its own key, so the result shows which of the three keys was chosen.
  const forms = ['', '_2', '_5'].map((form) => `<text id="K${form}"><ru>K${form}</ru><en>K${form}</en></text>`);
  readTable(forms.join(''), CELanguageConst.m_languages);
  CELanguageConst.setCurLanguage(language);
  expect(counts.map((count) => CELanguageConst.getCaseName('K', count))).toEqual(counts.map(() => `K${suffix}`));
});

test('a text is the own text of its language element, the last one when there are two', () => {
  const table = readTable(
    '<other id="A"><ru>нет</ru></other><text id="A"><ru>один</ru><ru>&lt;два&gt;<![CDATA[ три]]><b>четыре</b></ru></text>',
  );
  // The second `ru` element wins. Its entities are decoded, while the CDATA section and the text
  // of the nested element are left out.
  expect(CELanguageConst.getLanguageStr('A', table)).toBe('<два>');
  expect(CELanguageConst.getLanguageStr('A', table, 'en')).toBe('');
  // A key that is also the name of a built-in object property must not find anything; it gives an
  // empty text like any unknown key.
  expect(CELanguageConst.getLanguageStr('constructor', table)).toBe('');
});

// The entry of a key is replaced as a unit, not merged by language. The second file gives A in
// Russian only, so its English text is gone, while B is not in that file and stays.
test('a second file replaces its keys whole and keeps the others', () => {
  const table = readTable('<text id="A"><ru>1</ru><en>1</en></text><text id="B"><ru>2</ru></text>');
  readTable('<text id="A"><ru>3</ru></text>', table);
  expect(['A', 'B'].map((key) => CELanguageConst.getLanguageStr(key, table))).toEqual(['3', '2']);
  expect(CELanguageConst.getLanguageStr('A', table, 'en')).toBe('');
});

test('choosing a language tells the screens and writes title, language and texts named in markup', () => {
  readTable(
    '<text id="BASE_TITLE_PORTAL"><en>Club</en></text><text id="T"><en>Close</en></text>',
    CELanguageConst.m_languages,
  );
  const button = document.body.appendChild(document.createElement('button'));
  // Becomes the attribute `data-vm-title`, which names the key of the text. The choice of a
  // language fills both the title and the `aria-label` from it.
  button.dataset.vmTitle = 'T';
  const heard = vi.fn<(event: CTEvent<string>) => void>();
  CELanguageConst.addEventListener(CELanguageConst.EVENT_LANGUAGE_UPDATE, CTEvent.CBind(null, heard));
  expect(CELanguageConst.setCurLanguage('en')).toBe(true);
  expect([document.title, document.documentElement.lang, button.title]).toEqual(['Club', 'en-EN', 'Close']);
  expect(button.getAttribute('aria-label')).toBe('Close');
  // Choosing the current language again still sends the event, so the listener hears 'en' twice.
  CELanguageConst.setCurLanguage('en');
  expect(heard.mock.calls.map(([event]) => event.context)).toEqual(['en', 'en']);
  button.remove();
});

test('a copy of a template comes with its texts', () => {
  readTable('<text id="T"><ru>Закрыть</ru></text>', CELanguageConst.m_languages);
  const page = document.createElement('div');
  // Three attributes name the same key for three targets: the title, the text content and the
  // placeholder. The template's root carries one itself, so the root must be filled as well as the
  // elements inside it.
  page.innerHTML = '<p id="vm_box" data-vm-title="T"><b data-vm-text="T"></b><input data-vm-place="T"></p>';
  const cache = new CTCacheHtmlTemlates();
  cache.addTemplateHTMLs(page);
  const copy = cache.getTemplateHTMLs('vm_box');
  expect([copy?.title, copy?.textContent, copy?.querySelector('input')?.placeholder]).toEqual(Array(3).fill('Закрыть'));
});

// Codes are matched with their case, so 'RU' is refused although 'ru' is known. A refusal returns
// false, keeps the current language and sends no event.
test.each(['de', 'RU', ''])('the language "%s" is refused', (code) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const heard = vi.fn();
  CELanguageConst.addEventListener(CELanguageConst.EVENT_LANGUAGE_UPDATE, CTEvent.CBind(null, heard));
  expect(CELanguageConst.setCurLanguage(code)).toBe(false);
  expect(CELanguageConst.getCurLanguage()).toBe('ru');
  expect(heard).not.toHaveBeenCalled();
});

test('without texts the title of the page stays, and a build for one game has its own', () => {
  document.title = 'Before';
  CELanguageConst.updateTitleAndDesc();
  expect(document.title).toBe('Before');
  readTable('<text id="BASE_TITLE_PORTAL_chess"><ru>Шахматы</ru></text>', CELanguageConst.m_languages);
  // The value of the parameter is appended to the title's key. The table holds only the key with
  // `_chess`, so the new title can come from nowhere else.
  vi.spyOn(CTBaseConst, 'getParametrStr').mockReturnValue('chess');
  CELanguageConst.updateTitleAndDesc();
  expect(document.title).toBe('Шахматы');
});

test('dates and months have names also without texts', () => {
  CELanguageConst.setCurLanguage('en');
  // Months count from 0 in `Date`, so 2 is March. The table is empty, and the built-in month name
  // is Russian even when English is chosen.
  expect(CELanguageConst.getStrDate(new Date(2020, 2, 5))).toBe('5 март 2020');
  expect(CELanguageConst.getStrDate(null)).toBe('');
  expect(CELanguageConst.getMontStr(13)).toBe('');
});

// The list follows the second file alone, so France is missing from it, yet its name from the
// first file is still found. A country without a name is listed with an empty one.
test('countries are listed in the order of the newest file and found by either code', () => {
  const read = (xml: string): void => CELanguageConst.parsingCountries(new CTNode(`<c>${xml}</c>`));
  read('<text id="country_FRA"><code>FRA</code><code2>FR</code2><ru>Франция</ru></text>');
  read(
    '<text id="country_RUS"><code>RUS</code><code2>RU</code2><ru>Россия</ru></text><text id="country_X"><code>X</code></text>',
  );
  expect(CELanguageConst.getCountries()).toEqual([
    { m_name: 'Россия', m_code: 'RUS', label: 'Россия' },
    { m_name: '', m_code: 'X', label: '' },
  ]);
  expect(CELanguageConst.getNameCountry('FRA')).toBe('Франция');
  expect(CELanguageConst.getNameCountry('RU', true)).toBe('Россия');
  // With the second argument the lookup goes by the two-letter code, and an unknown code comes
  // back as it is. Without it, an unknown code gives an empty text.
  expect(CELanguageConst.getNameCountry('ZZ', true)).toBe('ZZ');
  expect(CELanguageConst.getNameCountry('000')).toBe('');
});

test('subjects of messages to support carry their number, markup its brackets', () => {
  readTable('<text id="MESSAGE_TYPE_ERROR"><ru>Ошибка</ru></text>', CELanguageConst.m_languages);
  expect(CELanguageConst.getMesText(CELanguageConst.MESSAGE_TYPE_ERROR)).toBe('3 Ошибка');
  // A subject without a text of its own is returned unchanged and gets no number.
  expect(CELanguageConst.getMesText('other')).toBe('other');
  // `{:` and `:}` stand for the angle brackets, so a text can carry tags without having them
  // parsed as XML elements.
  expect(CELanguageConst.convertTextToHtml('{:b:}a{:/b:}')).toBe('<b>a</b>');
});

// Without a table the lookup uses the main one. With a table it stays there: that table has the
// key in English only, so Russian gives an empty text and does not fall back to the main table.
test('tournament texts come from the main table, the names of one tournament from its own alone', () => {
  readTable('<text id="TUR_TITLE_WINS"><ru>Призы</ru></text>', CELanguageConst.m_languages);
  expect(CELanguageTurnir.getLanguageStr(CELanguageTurnir.TUR_TITLE_WINS)).toBe('Призы');
  expect(
    CELanguageTurnir.getLanguageStr('TUR_TITLE_WINS', readTable('<text id="TUR_TITLE_WINS"><en>a</en></text>')),
  ).toBe('');
});
