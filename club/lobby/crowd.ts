import type { Club } from '../Club';
import { Member } from '../members/Member';
import { makeConditions } from '../tables/Conditions';
import type { Room } from './Room';

const FIRST_UID = 1_000_000;

/** Fills a room with tables at which players come and go all the time, without ever beginning a game. */
export function crowd(club: Club, room: Room, tables: number, changesPerSecond: number, seconds: number): void {
  const { random, lobby } = club;
  const strangers = Array.from({ length: tables }, (_none, index) => {
    const stranger = new Member(FIRST_UID + index, '', '', `Player ${index + 1}`);
    stranger.ratings.set(room.game.number, room.rate + random.below(500));
    return stranger;
  });
  const conditions = room.game.conditions.places.usual.map((places) => makeConditions(room.game, { places }));
  for (const stranger of strangers) lobby.openTable(room, random.pick(conditions)).sit(stranger);
  const change = (left: number): void => {
    if (left === 0) return;
    lobby.timers.after(1 / changesPerSecond, () => {
      change(left - 1);
      move(club, room, random.pick(strangers));
    });
  };
  change(changesPerSecond * seconds);
}

/** The player goes to another table, whose place a new table takes when it was the last one. */
function move({ random, lobby }: Club, room: Room, stranger: Member): void {
  const before = stranger.place && lobby.table(stranger.place);
  before?.leave(stranger);
  const table = random.pick([...room.tables.values()]);
  if (before && (before.members.length === 0 || table.freeSeats === 0 || !table.course.isOpen)) {
    lobby.openTable(room, before.conditions).sit(stranger);
  } else table.sit(stranger);
}
