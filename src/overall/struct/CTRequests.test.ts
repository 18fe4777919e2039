/*
 * Checks that a request ends exactly once, whether by an answer, an error, silence or a failed
 * send. Fake timers drive the silence limit, and a test handler answers on demand. Outcomes and
 * late answers go into one shared list, so their order is checked too.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTRequests } from './CTRequests';
import { requestNode } from './requestNode';
import { TestHandler } from './TestHandler';

const ANSWER = '<msc><table id="7"/></msc>';
const told: string[] = [];
let lobbyIO: TestHandler;
let requests: CTRequests;

beforeEach(() => {
  vi.useFakeTimers();
  told.length = 0;
  lobbyIO = new TestHandler();
  requests = new CTRequests(lobbyIO);
});

afterEach(() => vi.useRealTimers());

function ask(topic = ''): void {
  const onEnd = (error: number): unknown => told.push(`end ${error}`);
  requests.send('tjoin', requestNode('table'), onEnd, { onLate: () => told.push('late'), topic });
}

test.each([
  [0, 'end 0'],
  [101108, 'end 101108'],
  [1001, 'end -1'], // HTTP has lost it: the server may have done what it was asked for
])('an answer with error %i ends the request once', (error, want) => {
  ask();
  lobbyIO.answer('tjoin', ANSWER, error);
  // Passes the 15-second limit: a timer left running would add a second `end -1`.
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual([want]);
});

test.each([
  [0, ['end -1', 'late']],
  [101108, ['end -1']],
])('silence ends it too; of what comes later only a good answer matters (error %i)', (error, want) => {
  ask();
  // One millisecond short of the limit nothing has ended yet.
  vi.advanceTimersByTime(14_999);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  lobbyIO.answer('tjoin', ANSWER, error);
  expect(told).toEqual(want);
});

test('a request that can not be sent ends at once', () => {
  // Sending now fails, and `send` reports it before returning, so no time has to pass.
  lobbyIO.destroy();
  ask();
  expect(told).toEqual(['end -1']);
});

test('nobody hears of a request after the end', () => {
  ask();
  requests.destroy();
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual([]);
});

// The second `page` cancels the first without an outcome. The answers then reach the requests in
// sending order: the first `page` gets `late`, `other` gets `end 5`, and the newest `page` gets
// `end 0`.
test('of one topic only the newest request has an outcome; other topics go on', () => {
  for (const topic of ['page', 'other', 'page']) ask(topic);
  lobbyIO.answer('tjoin', ANSWER);
  lobbyIO.answer('tjoin', ANSWER, 5);
  expect([requests.isWaiting('page'), requests.isWaiting('other')]).toEqual([true, false]);
  lobbyIO.answer('tjoin', ANSWER);
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual(['late', 'end 5', 'end 0']);
});
