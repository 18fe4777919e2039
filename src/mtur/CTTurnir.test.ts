import { afterAll, afterEach, expect, test } from 'vitest';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTNode } from '../overall/object/CTNode';
import { CTTurnir } from './CTTurnir';
import { CTWinData } from './CTWinData';
import { openLobby, parseTur } from './turnirs.fixture';

const club = openLobby();
afterAll(() => club.destroy());
afterEach(() => {
  CELanguageConst.setCurLanguage('ru');
  CElementsConst.initFunIsBilet(null);
});

test('a node with a name alone is a tournament that is over and has nothing', () => {
  const tur = CTTurnir.parseTurnir(new CTNode('<tur id="3" name="pokers_texas_turturs" dstr="2021-13-05"/>'));
  expect(tur).toMatchObject({ m_hand_game: 'pokers_texas_tur', m_bets: [], m_results: null, m_dataS: null });
  expect([CTTurnir.isEnde(tur.m_state), tur.getName(), tur.m_wins.size]).toEqual([true, '', 0]);
});

test.each([
  ['any:500;club:300;vip:100', 500],
  ['vip:1000;any:500', 500],
  ['any:500;vip:1000', 1000],
  ['club:300;;vip:100', 300],
  ['any:100;bilet:700', 100],
  ['200', 200],
  ['', 0],
])('with the fees %j the bank is reckoned with %i', (bet, coins) => {
  expect(parseTur({ bet }).m_bet).toBe(coins);
});

test.each([
  ['any:500;club:300', 'club', 400, true],
  ['any:500;club:300', 'any', 400, false],
  ['any:500;vip:1000', '', 600, true],
  ['any:500;vip:1000', 'club', 600, true],
  ['any:500;vip:1000', 'vip', 600, false],
  ['club:300', 'any', 299, false],
])('with the fees %j a player of kind %j and %i coins can pay: %s', (bet, kind, coins, can) => {
  expect(parseTur({ bet }).isBetTurnir(kind, coins)).toBe(can);
});

test('tote, statuses, prizes and winners are read', () => {
  const results = '<results><usr vs="1,41,%C0%ED%FF,3,vip"/><usr vs="2,42"/><usr vs="3"/></results>';
  const wins = '1:coins:1000;2:proc:10;1:club:30;3:coins';
  const tur = parseTur({ tote: '1:300:10:5', mstat: 2, stat_in: 'vip,gold', wins }, `<wins/>${results}`);
  expect(tur).toMatchObject({ m_type_tote: 1, m_min_bet_ob: 10, m_step_bet: 5, m_max_bet_ob: 0, m_status_mask: 6 });
  expect([1, 2, 3].map((place) => CTTurnir.getWinsStr(place, tur.m_wins))).toEqual([
    '+1000 монет,+30 дней «Клуб»',
    '+10%',
    '',
  ]);
  expect([...(tur.m_results ?? [])].map(([place, one]) => [place, one.m_id, one.m_nick, one.m_avatar])).toEqual([
    [1, '41', 'Аня', 3],
    [2, '42', '', -1],
  ]);
  const elements = parseTur({ wins }, '<wins><win pl="3" tp="bilet" vl="7"/></wins>');
  expect([[...elements.m_wins.keys()], elements.isWinProc(), tur.isWinProc()]).toEqual([[3], false, true]);
});

test('an update resets what it lacks, but the winners stay', () => {
  const tur = parseTur({ pls: 4, wins: '1:coins:5' }, '<results><usr vs="1,41"/></results>');
  tur.setCopyParse(parseTur({ stid: 6 }));
  expect([tur.m_state, tur.m_pl_count, tur.m_wins.size, tur.m_results?.size]).toEqual([6, 0, 0, 1]);
});

test.each([
  [30, 7, 30, '30% of the prize pool (59.85)'],
  [33, 3, 7, '7% of the prize pool (6.5835)'],
  [0, 7, 30, '30% of the prize pool'],
])('a fee of %i from %i players makes %i percent %j', (bet, pls, percent, text) => {
  CELanguageConst.setCurLanguage('en');
  expect(new CTWinData(1, 'proc', percent).getNameLang(parseTur({ bet, pls }).getBanck())).toBe(text);
});

test('days take the plural of the language', () => {
  expect(CTWinData.getNameLang('vip', 21)).toContain('21 день');
  CELanguageConst.setCurLanguage('en');
  expect(CTWinData.getNameLang('vip', 21)).toContain('21 days');
});

test.each([
  ['100', true, ' 100 '],
  ['any:500;club:300;vip:100', true, '100-500'],
  ['any:0;club:100', true, ' 0; 100 для Club '],
  ['any:500;club:300;bilet:8', true, '<font color="#FFFFFF">билет</font>(300-500)'],
  ['bilet:7;any:5', false, '; 5 <font color="#00FF00">билет</font><font color="#006600">(у вас есть).</font>'],
])('the fees %j, short: %s, read %j', (bet, short, markup) => {
  CElementsConst.initFunIsBilet((id) => id === '7');
  expect(CTTurnir.getBetsStr(parseTur({ bet }).m_bets, short)).toBe(markup);
});

test('no fee of the server becomes markup', () => {
  const sheet = document.createElement('div');
  sheet.innerHTML = CTTurnir.getHtmlParams(parseTur({ bet: 'any:<img src=x>;vip:<i>$&' }));
  expect([sheet.querySelector('img, i'), sheet.textContent.includes('<i>$& монет')]).toEqual([null, true]);
});

test('the sheet ends with the tote and the chat only where a tournament has them', () => {
  CELanguageConst.setCurLanguage('en');
  expect(CTTurnir.getHtmlParams(parseTur({}))).toMatch(/14\.03\.2026 21:00 \(MSK\).*<b>any<\/b>.*players: <b>4<\/b>$/);
  const sheet = CTTurnir.getHtmlParams(parseTur({ tote: '1:45:10:10:0', chblk: 1, stat_in: 'club,vip' }));
  expect(sheet).toMatch(/<b>Club, VIP<\/b>.*Maximum bet: <b>no limit<\/b><br\/><br\/> <b>Private messages/);
});
