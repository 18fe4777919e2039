/*
 * Runs the session facade against a test club over a real network object, and checks opening,
 * failure, loss, closing and destruction. Both facade events are written to a log as type, error
 * and whether the context is this session. Since the connection is asynchronous, tests wait for
 * the log to grow before they look at the state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openTestClub, type TestClub } from '../../../club/testClient';
import { CTEvent } from '../events/CTEvent';
import { CNConnect } from '../network/CNConnect';
import { CNetwork } from '../network/CNetwork';
import { CTCacheUsers } from './CTCacheUsers';
import { CTSession, type CTSessionContext } from './CTSession';

let club: TestClub;
let network: CNetwork;
let session: CTSession;
let log: string[];

beforeEach(async () => {
  club = await openTestClub();
  network = new CNetwork([new CNConnect(club.host, club.port, club.http)]);
  // Only the lobby members that the session and its user need.
  const lobby = {
    cacheUsers: new CTCacheUsers(),
    handlers: new Map(),
    network,
    getCodeGame: () => '',
    isLocationGame: () => false,
    showWindowRefundPay: () => undefined,
  };
  session = new CTSession({ network: () => network, lobby: () => lobby });
  log = [];
  const note = (event: CTEvent<CTSessionContext>) => {
    log.push(`${event.type} ${event.error} ${event.context.space === session}`);
  };
  for (const type of [CTSession.EVENT_OPEN, CTSession.EVENT_DISCONNECT]) {
    session.addEventListener(type, CTEvent.CBind(log, note));
  }
});

afterEach(async () => {
  session.destroy();
  network.clear();
  await club.close();
});

/**
 * Waits for the total number of events since the test began, not for further ones.
 */
const nextEvent = (count = 1) => vi.waitFor(() => expect(log).toHaveLength(count));

test('opening twice opens once, and makes the user before anybody hears of it', async () => {
  expect([session.handler('/chat/'), session.decode('%41'), session.id]).toEqual([null, null, null]);
  // The session is not available yet, so the second call also returns true, but only one event may
  // follow.
  expect([session.doOpen(), session.id?.length, session.doOpen()]).toEqual([true, 8, true]);
  await nextEvent();
  expect(log).toEqual(['sessionOpen 0 true']);
  expect([session.isOpen, session.doOpen(), session.user === null]).toEqual([true, false, false]);
  expect(session.handler('chat')?.path).toBe('/chat/');
  // Empty text gives null even with a session; the escape `%41` stands for one character.
  expect([session.decode(''), session.decode('%41')?.length]).toEqual([null, 1]);
});

test('after a failed attempt the same facade can open', async () => {
  await club.run('stop');
  session.doOpen();
  await nextEvent();
  await club.run('start');
  session.doOpen();
  await nextEvent(2);
  // Error 3 means the session never opened, so it arrives as an open event carrying an error.
  expect(log).toEqual(['sessionOpen 3 true', 'sessionOpen 0 true']);
});

test('a lost connection is told; the user stays readable', async () => {
  session.doOpen();
  await nextEvent();
  await club.run('cut');
  await nextEvent(2);
  expect(log[1]).toBe('sessionDisconnect 5 true');
  // A loss only sends the event; the user goes when the facade is destroyed or opens again.
  expect([session.isOpen, session.user === null]).toEqual([false, false]);
});

test('closing ends the session without a word', async () => {
  session.doOpen();
  await nextEvent();
  session.doClose();
  await vi.waitFor(() => expect(session.isOpen).toBe(false));
  expect(log).toHaveLength(1);
});

test('a destroyed facade hears nothing more', async () => {
  session.doOpen();
  session.destroy();
  // The network still finishes connecting, which proves that the facade missed the event because
  // its listeners were removed.
  await vi.waitFor(() => expect(network.getSession().available).toBe(true));
  expect([log, session.user]).toEqual([[], null]);
});
