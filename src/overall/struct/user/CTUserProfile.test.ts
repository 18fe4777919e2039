import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CTUser } from './CTUser';
import { TestAccount } from './TestAccount';

const PROFILE =
  '<mpc><ok><user id="5" register="2024-03-01 12:00:00" dtime="2024-03-03 00:00:00" login="anna" password="%61%31" ' +
  'nick="%c0%ed%ed%e0" color="80" avatar="3" city="%4d" hobby="%68" status="club" statusleft="3" stdat="2024-03-01"/>' +
  '<ratings fun="1500" real="9"><rating game="7" real="1" fun="1400"/></ratings>' +
  '<possibilities><possibility code="privtable"/></possibilities></ok></mpc>';

afterEach(() => {
  CTBaseConst.SOCIALS = false;
  CTBaseConst.SOCIAL_CLIENT = '';
  CTBaseConst.TYPE_SINGLE_GAME = false;
});

function load(account: TestAccount, xml = PROFILE): void {
  account.user.doProfileLoad();
  account.answer('prof_get', xml);
}

test('a profile fills the record, then friends and things are asked for', () => {
  const account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_PROFILE_LOAD);
  load(account);
  expect(account.user).toMatchObject({
    nick: 'Анна',
    password: 'a1',
    color: 128,
    m_curday: 1.5,
    m_rating: 1500,
    m_rating_real: 9,
    m_statusLeft: 3,
  });
  expect(account.user.getUserGRating('durak')).toBe(1400);
  expect(account.user.isCapability('privtable')).toBe(true);
  expect(account.user.getCapability('privtable')).toBe('');
  expect(events).toEqual([[CTUser.EVENT_PROFILE_LOAD, 0, { user: account.user }]]);
  expect(account.waiting()).toEqual(['prof_fb', 'prof_it']);
  load(account, '<mpc><ok><user id="5"/></ok></mpc>');
  expect(account.user.getUserGRating('durak')).toBe(1400);
  expect(account.user.isCapability('privtable')).toBe(false);
});

test('who is signed out on hearing of the profile asks for nothing more', () => {
  const account = TestAccount.signedIn();
  account.user.addEventListener(
    CTUser.EVENT_PROFILE_LOAD,
    CTEvent.CBind(null, () => account.user.doLogout()),
  );
  load(account);
  expect(account.waiting()).toEqual(['out_project']);
});

test('a client of one game shows that game’s rating as the player’s own', () => {
  CTBaseConst.TYPE_SINGLE_GAME = true;
  const account = TestAccount.signedIn();
  load(account);
  expect(account.user.m_rating).toBe(1400);
  account.push('/gamer/rating_upd', '<rating user="5" urfun="1" gid="7" grfun="1410"/>');
  expect(account.user.m_rating).toBe(1410);
});

test.each([
  ['<error code="17"/>', 17, CTUser.EVENT_PROFILE_LOAD],
  ['<mpc><ok/></mpc>', 0, CTUser.EVENT_REGISTR],
])('the profile answer %s changes nothing', (xml, error, type) => {
  const account = TestAccount.signedIn();
  load(account);
  const events = account.record(CTUser.EVENT_PROFILE_LOAD, CTUser.EVENT_REGISTR);
  account.user.doProfileLoad();
  account.answer('prof_get', xml, error);
  expect(events.map(([name, code]) => [name, code])).toEqual([[type, 1]]);
  expect(account.user.nick).toBe('Анна');
});

test('the record holds what a save has sent, so an emptied text keeps its old value', () => {
  const account = TestAccount.signedIn();
  load(account);
  const events = account.record(CTUser.EVENT_PROFILE_SAVE);
  const info = account.user.getUserInfo();
  Object.assign(info, { m_nick: 'Ann', m_city: '', m_color: 255 });
  account.user.setUserInfo(info);
  account.user.doProfileSave();
  const request = account.sent.at(-1)?.request;
  expect(request?.getAttr('city')).toBe('%4d');
  expect(request?.getAttr('color')).toBe('ff');
  expect(request?.getAttr('country')).toBe('000');
  expect(request?.isAttr('furl')).toBe(false);
  expect(account.user.nick).toBe('Анна');
  account.answer('prof_set', '<ok/>');
  expect(account.user).toMatchObject({ nick: 'Ann', city: 'M', country: '', color: 255 });
  expect(events.map(([, error]) => error)).toEqual([0]);
});

test('in a social network emptied texts are saved empty, with the proof of who the player is', () => {
  CTBaseConst.SOCIALS = true;
  CTBaseConst.SOCIAL_CLIENT = CTBaseConst.SOCIAL_CLIENT_OK;
  const account = TestAccount.signedIn();
  load(account);
  account.user.m_vuid = 'ok77';
  account.user.m_auth_key = 'proof';
  account.user.doProfileSave();
  const request = account.sent.at(-1)?.request;
  expect(['city', 'furl', 'vuid', 'akey'].map((name) => request?.getAttr(name))).toEqual(['', '0', '77', 'proof']);
  account.answer('prof_set', '<ok/>');
  expect(account.user.city).toBe('');
});

test('a refused save drops the edit and tells why', () => {
  const account = TestAccount.signedIn();
  load(account);
  const events = account.record(CTUser.EVENT_PROFILE_SAVE);
  account.user.nick = 'taken';
  account.user.doProfileSave();
  account.answer('prof_set', '<error code="2003"/>', 2003);
  expect(events.map(([, error]) => error)).toEqual([CTUser.ERROR_REGISTRATION_UNIQUE]);
  expect(account.user.nick).toBe('Анна');
  expect(account.user.m_newData.m_nick).toBe('');
});

test('statistics are kept as the server wrote them', () => {
  const account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_GAME_STAT_GET, CTUser.EVENT_GAME_STAT_TUR_GET);
  account.user.doStatGame();
  account.user.doStatGameTur();
  account.answer('stat', '<ok><games><game id="7"/></games></ok>');
  account.answer('sttur', '<ok/>');
  expect(account.user.m_gamestat).toBe('<games><game id="7"/></games>');
  expect(events.map(([name, error]) => [name, error])).toEqual([
    [CTUser.EVENT_GAME_STAT_GET, 0],
    [CTUser.EVENT_GAME_STAT_TUR_GET, 1],
  ]);
});

test('a rating of somebody else is not the player’s', () => {
  const account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_RATING_UPDATE);
  account.push('/gamer/rating_upd', '<rating user="6" urfun="1"/>');
  account.push('/lobby/rating_upd', '<rating user="5" urfun="1510" urreal="2" gid="7" grfun="1"/>');
  account.push('/lobby/rating_upd', '');
  expect(account.user.m_rating).toBe(1510);
  expect(events.map(([, error]) => error)).toEqual([0, 1]);
});
