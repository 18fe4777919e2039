import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { requestNode } from '../overall/struct/requestNode';
import { TestHandler } from '../overall/struct/TestHandler';
import { CTLobbyRequests } from './CTLobbyRequests';

const ANSWER = '<msc><table id="7"/></msc>';
const told: string[] = [];
let lobbyIO: TestHandler;
let requests: CTLobbyRequests;

beforeEach(() => {
  vi.useFakeTimers();
  told.length = 0;
  lobbyIO = new TestHandler();
  requests = new CTLobbyRequests(lobbyIO);
});

afterEach(() => vi.useRealTimers());

function ask(): void {
  const onEnd = (error: number): unknown => told.push(`end ${error}`);
  requests.send('tjoin', requestNode('table'), onEnd, () => told.push('late'));
}

test.each([
  [0, 'end 0'],
  [101108, 'end 101108'],
])('an answer with error %i ends the request once', (error, want) => {
  ask();
  lobbyIO.answer('tjoin', ANSWER, error);
  vi.advanceTimersByTime(60_000);
  expect(told).toEqual([want]);
});

test.each([
  [0, ['end -1', 'late']],
  [101108, ['end -1']],
])('silence ends it too; of what comes later only a good answer matters (error %i)', (error, want) => {
  ask();
  vi.advanceTimersByTime(14_999);
  expect(told).toEqual([]);
  vi.advanceTimersByTime(1);
  lobbyIO.answer('tjoin', ANSWER, error);
  expect(told).toEqual(want);
});

test('a request that can not be sent ends at once', () => {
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
