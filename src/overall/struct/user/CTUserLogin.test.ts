import { afterEach, expect, test } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CTUser } from './CTUser';
import { VOUCHED } from './inFrame.fixture';
import { TestAccount } from './TestAccount';

const TICKETS = '<bilets><bl id="5"/><bl id="5"/><bl id="7"/></bilets>';

afterEach(() => {
  CTBaseConst.SOCIAL_CLIENT = '';
});

test('a login asks with coded names and tells where the server holds the player', () => {
  const account = new TestAccount();
  const events = account.record(CTUser.EVENT_LOGIN, CElementsConst.EVENT_BILETS_CHANGE);
  expect(account.user.doLogin('Анна', 'a"b', '1')).toBe(true);
  expect(account.sent[0].request.toString()).toBe(
    '<user sid="sid" key="secretkey" login="%c0%ed%ed%e0" password="%61%22%62" loctopday="1"/>',
  );
  account.answer(
    'author',
    `<ok><user id="5" repl="1" limit="1">${TICKETS}</user><location handle="durak" room="x"/><loctur hand="lobbytur" id="9"/></ok>`,
  );
  expect(account.user).toMatchObject({ isLogin: true, m_id: '5', m_uid: 5, m_login_last_auth: 'Анна' });
  expect(account.user.getLimit()).toBe(true);
  expect(account.user.m_bilets).toEqual(
    new Map([
      ['5', 2],
      ['7', 1],
    ]),
  );
  expect(CElementsConst.isBilet('7')).toBe(true);
  expect(events.map(([type]) => type)).toEqual([CElementsConst.EVENT_BILETS_CHANGE, CTUser.EVENT_LOGIN]);
  expect(events[1][2]).toEqual({
    m_loc1: { m_handler: 'durak', m_room: 0, m_table: -1 },
    m_loc2: { m_handler: 'lobbytur', m_tur_id: 9, m_table_id: 0 },
    m_repl: true,
  });
  expect(account.user.doLogin('anna', 'secret', '1')).toBe(false);
});

test.each([
  ['a refusal', '<error code="1002"/>', 1002, 1002],
  ['an answer without a user', '<ok/>', 0, 1],
  ['an answer with the id 0', '<ok><user id="0"/></ok>', 0, 1],
  ['an answer whose id is no number', '<ok><user id="x"/></ok>', 0, 1],
])('%s signs nobody in', (_, xml, error, reported) => {
  const account = new TestAccount();
  const events = account.record(CTUser.EVENT_LOGIN);
  account.user.doLogin('anna', 'wrong', '1');
  account.answer('author', xml, error);
  expect(events).toEqual([[CTUser.EVENT_LOGIN, reported, null]]);
  expect(account.user.isLogin).toBe(false);
});

test('tickets count and arrive also when the login answer names no place', () => {
  const account = new TestAccount();
  account.user.doLogin('anna', 'secret', '1');
  account.answer('author', `<ok><user id="5">${TICKETS}</user></ok>`);
  const events = account.record(CElementsConst.EVENT_BILETS_CHANGE);
  account.push('/lobby/addbilet', '<bilet id="5"/>');
  account.push('/lobby/addbilet', '<bilet id="8"/>');
  account.push('/lobby/delbilet', '<bilet id="7"/>');
  account.push('/lobby/delbilet', '<bilet id="1"/>');
  expect(account.user.m_bilets).toEqual(
    new Map([
      ['5', 3],
      ['8', 1],
    ]),
  );
  expect(events).toHaveLength(2);
});

test('a social sign-in without its social part leaves nobody signed in, so the player can try again', () => {
  const account = new TestAccount();
  const events = account.record(CTUser.EVENT_LOGIN);
  account.user.doRegLogin(VOUCHED);
  account.answer('soc_ra', '<mpc><ok><user id="5" nick="anna"/></ok></mpc>');
  expect(events).toEqual([[CTUser.EVENT_LOGIN, 2, null]]);
  expect(account.user.doLogin('anna', 'secret', '1')).toBe(true);
});

test.each([
  ['1', CTUser.EVENT_REGISTR],
  ['0', CTUser.EVENT_LOGIN],
])('a social sign-in with reg %s raises %s, then gives the tickets', (reg, type) => {
  const account = new TestAccount();
  CTBaseConst.SOCIAL_CLIENT = CTBaseConst.SOCIAL_LOGIN_VK;
  const events = account.record(CTUser.EVENT_LOGIN, CTUser.EVENT_REGISTR, CElementsConst.EVENT_BILETS_CHANGE);
  account.user.doRegLogin(VOUCHED);
  account.answer(
    'soc_ra',
    `<mpc><ok><user id="5" gender="2" color="ff">${TICKETS}</user><dopsoc reg="${reg}" pkey="p" akey="a"/></ok></mpc>`,
  );
  expect(events.map(([name]) => name)).toEqual([type, CElementsConst.EVENT_BILETS_CHANGE]);
  expect(account.user).toMatchObject({ m_vuid: 'v1100', m_gender: 2, m_color: 255, m_pkey: 'p', m_auth_key: 'a' });
});

test('signing out empties the account before any answer, and late answers do not bring it back', () => {
  const account = TestAccount.signedIn();
  const events = account.record(CTUser.EVENT_LOGOUT);
  account.user.doProfileLoad();
  account.user.doBalanceVirtGet();
  account.user.doLogout();
  expect(account.waiting()).toContain('out_project');
  account.answer('prof_get', '<mpc><ok><user id="5" nick="anna"/></ok></mpc>');
  account.answer('balance_get', '<msc><user balance="100"/></msc>');
  expect(account.user.isLogin).toBe(false);
  expect(account.user.isProfile()).toBe(false);
  expect(account.user.isBalanceFun()).toBe(false);
  account.user.doLogout();
  expect(events).toHaveLength(1);
});

test('a destroyed user leaves no hook and no service behind', () => {
  const account = TestAccount.signedIn();
  account.user.m_bilets = new Map([['5', 1]]);
  account.user.destroy();
  expect(CElementsConst.isBilet('5')).toBe(false);
  expect(account.user.m_userIO.available).toBe(false);
});
