/*
 * Checks how launch parameters and network records become the club's identity fields, one network
 * after another. `launch` builds a bare core from a query, and `result` wraps a record as VK's
 * answer does. `toMatchObject` compares just the listed fields, so each row names those that its
 * input is about.
 */
import { expect, test } from 'vitest';
import { CBase } from '../../base/CBase';
import { CTBaseConst } from '../../base/CTBaseConst';
import { enterNetwork } from '../../overall/struct/user/inFrame.fixture';
import { identityFB, identityML, identityOK, identityVK } from './frameIdentity';

function launch(query: Record<string, string>): CBase {
  const core = new CBase();
  for (const [name, value] of Object.entries(query)) {
    core.paramSet(name, value);
    core.paramSetUrl(name, value);
  }
  return core;
}

const result = (record: object): string => JSON.stringify({ response: [record] });

// Row by row: sex 2 becomes '1', and a missing year becomes 1900; 1899 is refused for its year and
// 13 for its month; a city id of 0 counts as none; an error object before the response is skipped;
// values of the wrong type and unreadable text give empty fields.
test.each([
  [
    result({ first_name: 'Иван Петров ї🙂', sex: 2, bdate: '7.3.1991' }),
    { fname: 'ИванПетров', gender: '1', birthday: '1991-3-7' },
  ],
  [result({ sex: 1, bdate: '12.5', photo: 'a', photo_200: 'b' }), { gender: '2', birthday: '1900-5-12', purl: 'b' }],
  [result({ bdate: '31.2.1899', photo_100: '/images/question_c.gif' }), { birthday: '0000-00-00', purl: '' }],
  [
    result({ bdate: '1.13.1990', city: { id: 0 }, country: { id: 3 } }),
    { birthday: '0000-00-00', city: '', country: '3' },
  ],
  [`{"error":{"error_code":7}}${result({ last_name: 'Li' })}`, { lname: 'Li' }],
  [result({ first_name: {}, city: 'x' }), { fname: '', city: '' }],
  ['no JSON', { fname: '', purl: '', gender: '0', birthday: '0000-00-00', language: 'ru' }],
])('VK: %s', (text, want) => {
  expect(identityVK(launch({ api_result: encodeURIComponent(text) }))).toMatchObject(want);
});

test("in VK's own applications the record is not decoded again", () => {
  enterNetwork('vk');
  CTBaseConst.setPlatform(CTBaseConst.PLATFORM_VK_HTML5_IOS);
  // Decoding here would turn `%22` into a quote inside the JSON string, the record would not parse
  // and `purl` would come out empty.
  const core = launch({ api_result: result({ photo: 'a%22b' }), language: '3' });
  expect(identityVK(core)).toMatchObject({ purl: 'a%22b', language: 'en' });
});

// Whole `name=value` texts are sorted, so `a1=` precedes `a=x y`, because '1' sorts before '=';
// sorting by name alone would put `a` first.
test('Mail.ru: the signed text is sorted as a whole, decoded, and without what is not signed', () => {
  const core = launch({
    vid: '5',
    app_id: '7',
    sig: 's',
    debug: '1',
    a: 'x%20y',
    a1: '',
    ext_perm: 'photos%2Cmessages',
  });
  expect(identityML(core, { sex: 1, pic: 'p' })).toMatchObject({
    ...{ data: 'a1=a=x yext_perm=photos,messagesvid=5', api_settings: '5', gender: '2', purl: 'p.jpg' },
  });
});

test.each([
  ['uk_UA', 'ru'],
  ['de_DE', 'en'],
])('Facebook: %s reads %s, and the name is decoded before it is cleaned', (user_locale, language) => {
  // No `gender` is launched here, which Facebook's rule reads as '2'.
  const core = launch({ user_locale, first_name: encodeURIComponent('Иван') });
  expect(identityFB(core)).toMatchObject({ language, fname: 'Иван', gender: '2' });
});

// '03-07' has no year, so it is read as month 3 and day 7 of 1900. An unknown locale gives Russian
// here, where Facebook's gives English.
test.each([
  [
    { birthday: '1991-03-07', locale: 'en_US', gender: 'female' },
    { birthday: '1991-3-7', language: 'en', gender: '2' },
  ],
  [
    { birthday: '03-07', locale: 'de_DE', pic_1: '/stub_50x50.gif' },
    { birthday: '1900-3-7', language: 'ru', purl: '' },
  ],
  [{}, { birthday: '0000-00-00', language: 'ru', gender: '1', country: '' }],
])('OK: %j', (record, want) => {
  expect(identityOK(launch({}), record)).toMatchObject(want);
});
