/*
 * Checks the timing of rounds, turns, requests and robot searches by comparing the names of the
 * messages told in a stretch of time. Each test sets up its table, mostly through deal, which also
 * replaces table.tell by a recorder that fills told. Then pass moves the clock and empties told,
 * so two calls just before and just after a moment pin down when something happens. The variables
 * club, table and told are shared and set anew by deal, which therefore has to come first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Club } from '../Club';
import { durak_podkidnoy } from '../games/durak/wire';
import { nameGame } from '../games/gameNumbers';
import { el, type XmlNode } from '../wire/XmlNode';
import { makeConditions, oneOf } from './Conditions';
import type { Rules } from './Game';
import { sticks } from './smallGames.fixture';
import type { Table } from './Table';
import { think } from './think';

// What happens when: a table on a clock that the test moves, with players who have no clients.

let club: Club;
let table: Table;
/** The table's messages as a watcher gets them. */
let told: { method: string; text: string }[];

// Date is faked along with the timers, so that times worked out from it move in step with them.
// The clock of performance is not in the list, and search replaces it itself.
beforeEach(() => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] }));

// The club closes while the fake timers are still in place. The check of its lines comes last, so
// that a failure there leaves no fake clock or mock behind for the next test.
afterEach(() => {
  club.close();
  vi.useRealTimers();
  vi.restoreAllMocks();
  expect(club.lines).toEqual([]);
});

/** A person on the first seat, and persons or robots on the others. They have agreed to the game and to its first round. */
function deal(
  rules: Rules,
  wishes: Record<string, number>,
  position: string,
  isRobot = false,
  agreed = ['gaccept', 'rd_accept'],
): void {
  const game = nameGame('shashki', rules);
  club = new Club({ seed: 1, games: [game] });
  table = club.lobby.openTable(club.lobby.room(game.name, 1), makeConditions(game, wishes));
  told = [];
  // Nobody is in the table's audience here, so the real method would send nothing. Viewer -1 is
  // what a watcher has.
  table.tell = (method, write) => told.push({ method, text: write?.(-1).join('') ?? '' });
  table.setPosition(position);
  for (const name of ['anna', 'ben', 'cleo', 'dan'].slice(0, wishes.places ?? 2))
    table.sit(club.members.add(name, name, name));
  // Done by hand, because no client arrives to do it.
  for (const seat of table.seats) if (seat) seat.isReady = true;
  // Gives the offer time to go out; a gaccept without an offer would be refused.
  pass(1);
  for (const method of agreed) {
    for (const seat of table.seats.keys()) table.course.request?.(seat, method);
  }
  // Set after the agreement, so that the answers for these seats come from the loop above. The
  // first player stays a person.
  for (const member of table.members.slice(1)) member.isRobot = isRobot;
  // Keeps the last message, which is why the first pass of many tests begins with rd_begin.
  told.splice(0, told.length - 1);
}

/** What has been told since the last call, after so many seconds. */
function pass(seconds: number): string {
  // With 0 seconds this collects what has been told already.
  vi.advanceTimersByTime(seconds * 1000);
  return told
    .splice(0)
    .map(({ method }) => method)
    .join();
}

const play = (seat: number, turn: Record<string, number>): XmlNode[] => table.course.play(seat, el('turn', turn));

const turnTimeOf = (seat: number): number | undefined => table.course.describeSeat(seat, seat)[0]?.int('turntime');

// The turn is offered 2 seconds after the round begins, and the result follows 3 seconds after the
// last move. The closing rnotify comes from the table opening for the next game.
test('the offer and its clock wait for the deal, the end waits for the last move', () => {
  deal(sticks, { turntime: 10 }, 'sticks: 1');
  expect([pass(1.9), pass(0.1), turnTimeOf(0)]).toEqual(['rd_begin', 'tn_offer', 10]);
  play(0, { take: 1 });
  play(0, { commit: 1 });
  expect([pass(2.9), pass(0.1)]).toEqual(['tn_offer,tn_make', 'rd_end,gend,rnotify']);
});

// The seat is empty when the game is settled, yet the coins arrive, because endGame pays the
// players of the match and not those at the table.
test('the winner who leaves while the last move is shown has won all the same', () => {
  deal(sticks, {}, 'sticks: 1');
  const [anna] = table.members;
  pass(2);
  play(0, { take: 1 });
  play(0, { commit: 1 });
  if (anna) table.leave(anna);
  pass(3);
  expect(anna?.coins).toBe(1010);
});

// Six of the 10 seconds are gone when the stick is taken, so the next offer shows 4. The club
// steps in 10 seconds after the clock has run out: nothing at 13.9 seconds, the move by 14.1.
test('a turn of several messages has one time, and the club ends it when that is up', () => {
  deal(sticks, { turntime: 10 }, '');
  pass(2 + 6);
  play(0, { take: 1 });
  expect([pass(0), turnTimeOf(0)]).toEqual(['tn_offer', 4]);
  expect([pass(4 + 9.9), pass(0.2)]).toEqual(['', 'tn_make']);
  expect([pass(3), turnTimeOf(1)]).toEqual(['tn_offer', 10]);
});

// Of 180 seconds 170 are used, which leaves 10. Here the club moves as soon as they are up,
// without the further 10 seconds of a turn time, and the player has the full 180 again.
test('without a time for the turn each one has that of the game, and nobody loses by it', () => {
  const conditions = { ...sticks.conditions, turntime: oneOf([0]), gametime: oneOf([180]) };
  const left = (): number | undefined => table.course.describeSeat(0, 0)[0]?.int('gametime');
  deal({ ...sticks, conditions }, {}, '');
  pass(2 + 170);
  play(0, { take: 1 });
  expect([pass(0), left()]).toEqual(['tn_offer', 10]);
  expect([pass(9.9), pass(0.2), left()]).toEqual(['', 'tn_make', 180]);
  expect(pass(3)).toBe('tn_offer');
});

// The 15 seconds of waiting cost nothing: 4 are left before and after. No stick has been taken
// this time, so the club's move brings one more offer before tn_make.
test('while the others are asked for a draw the clock stands; a refusal brings the offer back with the time left', () => {
  deal(sticks, { turntime: 10 }, '');
  pass(2 + 6);
  table.course.request?.(0, 'dw_request');
  expect([pass(15), turnTimeOf(0)]).toEqual(['dw_request', 4]);
  table.course.request?.(1, 'dw_decline');
  expect(told.at(-1)?.text).toMatch(/<timer turntime="4".*<turn/);
  expect([pass(4 + 9.9), pass(0.2)]).toEqual(['dw_decline,tn_offer', 'tn_offer,tn_make']);
});

// The round is not accepted here, so it begins by itself after 15 seconds: 7 before the request
// and 8 after the refusal. The 34 in between do not count.
test('while the others are asked to finish the game, the pause before a round waits', () => {
  deal(sticks, {}, '', false, ['gaccept']);
  pass(7);
  table.course.request?.(0, 'fsh_request');
  expect(pass(34)).toBe('fsh_request');
  table.course.request?.(1, 'fsh_decline');
  expect([pass(7.9), pass(0.2)]).toEqual(['fsh_decline', 'rd_begin']);
});

// The offer itself goes out during the request, but its clock still shows the full 10 seconds
// after 12 have passed. It starts with the refusal, and 3 seconds later 7 are left.
test('a clock that is due while the others are asked begins after their answer', () => {
  deal(sticks, { turntime: 10 }, '');
  table.course.request?.(1, 'sr_request');
  expect([pass(12), turnTimeOf(0)]).toEqual(['rd_begin,sr_request,tn_offer', 10]);
  table.course.request?.(0, 'sr_decline');
  expect([pass(3), turnTimeOf(0)]).toEqual(['sr_decline,tn_offer', 7]);
});

test('a draw needs the yes of who is out of cards too, and cannot be had once they have left', () => {
  deal(durak_podkidnoy, { places: 3, turntime: 60 }, 'hands: 6s / 7h 8h / 9d Jd; trump: Kc; turn: 1');
  // Messages to a single seat are recorded too, as the players have no sessions to receive them.
  table.tellSeat = (_seat, method, write) => table.tell(method, write);
  const [anna] = table.members;
  pass(5);
  // The first player's only card, so the hand is empty from here on.
  play(0, { set: 5 });
  pass(1);
  play(1, { beat: 0 });
  pass(5);
  // The last seat asks for a draw each time, and the others answer in the order given.
  const ask = (...answers: [seat: number, answer: string][]): string => {
    for (const [seat, method] of [[2, 'dw_request'] as const, ...answers]) table.course.request?.(seat, method);
    return pass(0);
  };
  expect(ask([1, 'dw_accept'], [0, 'dw_decline'])).toBe('dw_request,dw_accept,dw_decline,tn_offer');
  expect(ask([1, 'dw_accept'])).toBe('dw_request,dw_accept');
  // Leaving while the request is open ends it as declined and brings the turn back; the next
  // request is declined at once.
  if (anna) table.leave(anna);
  expect(pass(0)).toBe('tupdate,dw_decline,tn_offer');
  expect(ask()).toBe('dw_decline');
});

test('who is out of cards is asked before the partner gives the game up for both', () => {
  const position = 'hands: 6s / 7h 8h / 9d Jd / Qd Kd; trump: Kc; turn: 1';
  deal(durak_podkidnoy, { places: 4, team: 1, turntime: 60 }, position);
  pass(5);
  play(0, { set: 5 });
  pass(1);
  table.course.request?.(2, 'sr_request');
  for (const seat of [1, 3]) table.course.request?.(seat, 'sr_accept');
  // Both opponents have agreed, but no gend comes until the partner without cards has answered as
  // well.
  expect(pass(0)).toBe('sr_request,sr_accept,sr_accept');
  table.course.request?.(0, 'sr_accept');
  expect(pass(0)).toContain('gend');
});

/** A search without end, each step of which takes a millisecond and finds a better move. */
function search(isSeen: boolean): { moves: number[]; steps: () => number; stop: () => void } {
  deal(sticks, {}, '');
  // Serves as clock and as number of the find, so the step of the chosen move tells how many
  // milliseconds the search took.
  let now = 0;
  vi.spyOn(performance, 'now').mockImplementation(() => now);
  // Without clients the table would count as unseen.
  vi.spyOn(table, 'isSeen', 'get').mockReturnValue(isSeen);
  function* finds(): Generator<XmlNode> {
    for (;;) yield el('turn', { step: ++now });
  }
  const moves: number[] = [];
  return { moves, steps: () => now, stop: think(table, finds(), (move) => moves.push(move.int('step'))) };
}

test.each([
  [true, 500],
  [false, 1],
])('at a table that is seen (%s) a search ends after %i ms with its last find', (isSeen, step) => {
  const { moves } = search(isSeen);
  pass(1);
  expect(moves).toEqual([step]);
});

// One timer runs one slice of the search, which must end within 20 steps, that is 20 milliseconds.
// After stop the best find so far is dropped.
test('a search lets other tables play in between, and makes no move once it is given up', () => {
  const { moves, steps, stop } = search(true);
  vi.advanceTimersToNextTimer();
  expect(steps()).toBeLessThan(20);
  stop();
  pass(1);
  expect(moves).toEqual([]);
});

const DURAK = 'hands: 7s 8h 9h / 6s 6c Ad; deck: Kh Qh Jh 10h 7d 8d 9d 10d; turn: 2';

// The defender holds two cards, so the second attacking card fills the trick. Place 3 is seat 2,
// since places count from 1; its empty turn shows that this attacker has nothing more to do
// either.
test('in durak the card that fills the trick ends the offers of all attackers', () => {
  deal(durak_podkidnoy, { places: 3 }, 'hands: 6s 6d 6c Ah / 8s 8d / 6h Kh; trump: Kc; turn: 1');
  const toldSeats: string[] = [];
  table.tellSeat = (seat, method, write) => toldSeats.push(`${seat} ${method} ${write?.(seat).join('')}`);
  pass(10);
  play(0, { set: 5 });
  expect(pass(1)).toBe('tn_make,tn_offer');
  play(0, { add: 31 });
  const [place] = /<place id="3">.*?<\/place>/.exec(told[0]?.text ?? '') ?? [];
  expect(place).toContain('<turn/>');
  expect(toldSeats).toEqual([expect.stringMatching(/^0 tn_make .*<turn\/>/)]);
});

// The lead is with the second seat, a robot, and still nothing but rd_begin has come after 2
// seconds. The deckcount of 8 matches the eight cards listed in the position.
test('in durak no clock is shown and no robot leads while cards are dealt', () => {
  deal(durak_podkidnoy, {}, DURAK, true);
  expect(told[0]?.text).toContain('trump="35" deckcount="8"');
  expect(told[0]?.text).not.toContain('timer="yes"');
  expect(pass(2)).toBe('rd_begin');
});

test('a robot that will add nothing is silent until the others wait for it', () => {
  deal(durak_podkidnoy, {}, 'hands: 7s 8h 9h / 6s 6d Ad; deck: Kh Qh Jh 10h 7d 8d 9d 10d; turn: 2', true);
  expect(pass(20)).toBe('rd_begin,tn_offer,tn_make,tn_offer');
  play(0, { beat: 6, beatcard: 5 });
  // Moves the clock without pass, which would empty told before its last two messages can be
  // looked at.
  vi.advanceTimersByTime(2000);
  expect(told.at(-2)?.text).toContain('add="0"');
  expect(told.at(-1)?.text).toContain('commit="1"');
  expect(told.at(-1)?.text).not.toContain('timer="yes"');
});
