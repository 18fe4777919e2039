import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Club } from '../Club';
import { Session } from '../Session';
import { el } from '../wire/XmlNode';
import { createTable } from './requests';

let club: Club;

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] });
  club = new Club({ seed: 1, hasRobots: true, patience: 600_000 });
});

afterEach(() => {
  for (const session of club.sessions) session.end('the test is over');
  club.close();
  vi.useRealTimers();
});

function enter(name: string): Session {
  const session = new Session(club, '');
  session.begin();
  session.open();
  session.signIn(club.members.add(name, name, name));
  return session;
}

test.each([
  ['who is alone plays with a robot within seconds', ['anna'], 0, 10],
  ['while others are in the club, a new table waits for them first', ['anna', 'ben'], 90, 100],
])('%s', (_name, [host = '', ...others], least, most) => {
  const session = enter(host);
  for (const other of others) enter(other);
  createTable(session, el('table', { room: 1, handle: 'durak_podkidnoy' }));
  const table = club.lobby.tableOf(session);
  let seconds = 0;
  for (; table?.freeSeats && seconds <= most; seconds++) vi.advanceTimersByTime(1000);
  expect(seconds).toBeGreaterThanOrEqual(least);
  expect(seconds).toBeLessThanOrEqual(most);
});
