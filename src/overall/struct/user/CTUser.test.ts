import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openTestClub, type TestClub } from '../../../../club/testClient';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CNConnect } from '../../network/CNConnect';
import { CNetwork } from '../../network/CNetwork';
import { CTFunStat } from '../../object/CTFunStat';
import { CTCacheUsers } from '../CTCacheUsers';
import { CTSession } from '../CTSession';
import { CTSharedData } from '../store/CTSharedData';
import { CTUser } from './CTUser';

/** The number of the robot Варвара. */
const ROBOT = '1';

let club: TestClub;
let sessions: CTSession[];

beforeEach(async () => {
  club = await openTestClub();
  sessions = [];
});

afterEach(async () => {
  for (const session of sessions) session.destroy();
  await club.close();
});

/** The user of a page that has opened its session. */
async function openUser(): Promise<CTUser> {
  const network = new CNetwork([new CNConnect(club.host, club.port, club.http)]);
  const cacheUsers = new CTCacheUsers();
  const lobby = {
    ...{ cacheUsers, network, handlers: new Map(), getCodeGame: () => 'durak' },
    ...{ isLocationGame: () => false, showWindowRefundPay: () => undefined },
  };
  const session = new CTSession({ network: () => network, lobby: () => lobby });
  sessions.push(session);
  const opened = new Promise<CTEvent>((done) => {
    session.addEventListener(CTSession.EVENT_OPEN, CTEvent.CBind(null, done));
  });
  session.doOpen();
  expect((await opened).error).toBe(0);
  if (!session.user) throw new Error('no user');
  return session.user;
}

function next(user: CTUser, type: string): Promise<CTEvent> {
  return new Promise((done) => {
    const record = CTEvent.CBind(null, (event: CTEvent) => {
      user.removeEventListener(type, record);
      done(event);
    });
    user.addEventListener(type, record);
  });
}

async function signIn(user: CTUser, login: string, password: string): Promise<number> {
  const answer = next(user, CTUser.EVENT_LOGIN);
  expect(user.doLogin(login, password, '1')).toBe(true);
  return (await answer).error;
}

test('a new login becomes a member, and a known one needs its password', async () => {
  const user = await openUser();
  expect(await signIn(user, 'Анна', 'secret-words')).toBe(0);
  user.doLogout();
  expect(await signIn(user, 'Анна', 'wrong')).toBe(CTUser.ERROR_AUTHORIZATION);
  expect(user.isLogin).toBe(false);
  expect(await signIn(user, 'Анна', 'secret-words')).toBe(0);
  const log = CTBaseConst.readLog();
  expect(log).toContain('/user/author');
  expect(log).not.toContain('secret-words');
  expect(log).not.toContain(CTFunStat.codeURL_COI_1251('secret-words'));
});

test.each([
  ['profile first', (user: CTUser) => [user.doProfileLoad(), user.doBalanceVirtGet()]],
  ['balance first', (user: CTUser) => [user.doBalanceVirtGet(), user.doProfileLoad()]],
])('profile, balance, friends and things arrive, %s', async (_, ask) => {
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  await club.run('gift', 'anna', 3, 'Matilda');
  const friends = next(user, CTUser.EVENT_FB_STATUS_UPDATE);
  ask(user);
  await friends;
  await vi.waitFor(() => expect([user.nick, user.getBalanceFun(), user.m_itemsAll?.length]).toEqual(['Anna', 1000, 1]));
  const added = next(user, CTUser.EVENT_FB_LIST_UPDATE);
  user.doAddContact(ROBOT, true);
  await added;
  expect(user.m_contacts?.get(ROBOT)).toMatchObject({ m_nick: 'Варвара', m_online: true });
});

test('a balance that the club pushes reaches every listener', async () => {
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  const heard: number[] = [];
  for (const extra of [0, 1]) {
    const listener = CTEvent.CBind(null, () => heard.push(user.getBalanceFun() + extra));
    user.addEventListener(CTUser.EVENT_BALANCE_VIRT_GET, listener);
  }
  await club.run('balance', 'anna', 2500);
  await vi.waitFor(() => expect(heard).toEqual([2500, 2501]));
});

test('a saved profile is there at the next sign-in', async () => {
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  const loaded = next(user, CTUser.EVENT_PROFILE_LOAD);
  user.doProfileLoad();
  await loaded;
  const info = user.getUserInfo();
  info.m_city = 'Тверь';
  user.setUserInfo(info);
  const saved = next(user, CTUser.EVENT_PROFILE_SAVE);
  user.doProfileSave();
  expect((await saved).error).toBe(0);
  user.doLogout();
  await signIn(user, 'anna', 'secret');
  const again = next(user, CTUser.EVENT_PROFILE_LOAD);
  user.doProfileLoad();
  await again;
  expect(user.city).toBe('Тверь');
});

test('a payment is announced with what was paid', async () => {
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  const paid = next(user, CTUser.EVENT_NEW_PAY_SET);
  await club.run('pay', 'anna', 'w', 30);
  expect((await paid).context).toMatchObject({ m_type: 'w', m_pay: { m_pay: 30, m_local: 99 } });
  await vi.waitFor(() => expect(user.status).toBe('club'));
});

test('a poor player gets the free coins that are due, and no countdown goes on', async () => {
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  await club.run('refill', 'anna', 1, 0, 900, 150);
  await club.run('balance', 'anna', 1);
  user.doProfileLoad();
  await vi.waitFor(() => expect(user.getBalanceFun()).toBeGreaterThan(150), 10_000);
  // The balance and the answer come by different roads.
  await vi.waitFor(() => expect(user.m_stat_ref).toBe(CTUser.STATE_REFUND_NONE), 10_000);
});

test('after a reload the remembered login signs in again', async () => {
  const store = new CTSharedData();
  await store.initShare();
  const user = await openUser();
  await signIn(user, 'anna', 'secret');
  store.setFSave(true, 'anna', 'secret');
  const later = await vi.waitFor(async () => {
    const read = new CTSharedData();
    await read.initShare();
    expect(read.getPass()).toBe('secret');
    return read;
  });
  expect(await signIn(await openUser(), later.getLogin(), later.getPass())).toBe(0);
  later.setFSave(false);
});
