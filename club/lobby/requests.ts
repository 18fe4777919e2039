/*
 * Answers requests about rooms and tables: finds the place that is meant, checks the request,
 * moves the session and describes where it ended up. A session leaves its old table before it
 * visits the new room, and it takes a seat or watches last. When somebody creates or joins a
 * table, the checks of password, means and checkFree come before that departure, so such a refusal
 * leaves the player in place. Failures are thrown as a Refusal with a code.
 */
import type { Place } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { type Conditions, readConditions } from '../tables/Conditions';
import { writeTableInfo } from '../tables/context';
import { checkMeans, type Table } from '../tables/Table';
import { el, type XmlNode } from '../wire/XmlNode';

// What the lobby's service answers about rooms and tables.

export function enterRoom(session: Session, request: XmlNode): XmlNode[] {
  const { lobby } = session.club;
  const room = lobby.room(request.get('handle'), request.int('id'));
  lobby.checkFree(session);
  lobby.leaveTable(session);
  lobby.visit(session, room);
  // Comes before open, so tables that the robots set up at once are already in the answer.
  lobby.robots.welcome(room);
  return room.open(session);
}

export function leaveToLobby(session: Session): XmlNode[] {
  session.club.lobby.checkFree(session);
  session.club.lobby.leaveRoom(session);
  return [];
}

export function describeOne(session: Session, request: XmlNode): XmlNode[] {
  return [writeTableInfo(session.club.lobby.table(readPlace(request)))];
}

export function createTable(session: Session, request: XmlNode): XmlNode[] {
  const { club, player } = session;
  const room = club.lobby.room(request.get('handle'), request.int('room'));
  const key = request.get('key');
  // An empty key passes and means a table without a password; 65 signs are too many.
  if (!/^[A-Za-z0-9]{0,64}$/.test(key)) throw new Refusal(codes.badConvention, 'a password of other signs');
  if (key && !player.mayLockTables) throw new Refusal(codes.badConvention, 'a password needs a paid status');
  const conditions = readConditions(room.game, request.child('convention'));
  club.lobby.checkFree(session);
  // Works from the room and the conditions because there is no table yet. A player who is refused
  // here leaves no empty table behind.
  checkMeans(room, conditions, player);
  club.lobby.leaveTable(session);
  const table = club.lobby.openTable(room, conditions, key);
  club.lobby.visit(session, room);
  table.sit(player);
  club.lobby.robots.keep(table);
  return [answer(table)];
}

export function joinTable(session: Session, request: XmlNode): XmlNode[] {
  const { lobby } = session.club;
  const table = lobby.table(readPlace(request));
  lobby.checkFree(session);
  // Stands before the choice below, so it holds for watchers and players alike.
  checkKey(table, request);
  if (request.get('watch') === 'yes') watch(session, table);
  else sit(session, table);
  return [answer(table)];
}

/**
 * Kinds of search: 0 any table, 1 one where somebody sits, 2 one that lacks a single player. Tables that take at most a
 * tenth of the player's coins go first, the fullest of them, then the cheapest.
 */
export function findTable(session: Session, request: XmlNode): XmlNode[] {
  const { club, player } = session;
  const room = club.lobby.room(request.get('handle'), request.int('room'));
  club.lobby.checkFree(session);
  const wishes = request.child('convention')?.children ?? [];
  const most = request.int('type') === 2 ? 1 : Number.POSITIVE_INFINITY;
  // Tables within a tenth of the coins all count as 0, which lets the free seats decide among
  // them. With 1000 coins a stake of 100 counts as 0, with 999 as 100.
  const dearness = ({ stake }: Table): number => (stake * 10 <= player.coins ? 0 : stake);
  const [table] = [...room.tables.values()]
    .filter(
      ({ key, course, freeSeats, members }) =>
        !key && course.isOpen && freeSeats > 0 && freeSeats <= most && !members.includes(player),
    )
    .filter(({ stake }) => stake <= player.coins)
    .filter(({ conditions }) => wishes.every((wish) => isMet(conditions, wish)))
    .sort((one, other) => dearness(one) - dearness(other) || one.freeSeats - other.freeSeats);
  if (!table) throw new Refusal(codes.noTable, 'no table fits');
  sit(session, table);
  return [answer(table)];
}

export function leaveTable(session: Session, request: XmlNode): XmlNode[] {
  const { lobby } = session.club;
  // The id must match the present table, so a late request about an earlier one does not take the
  // player away from here.
  if (lobby.tableOf(session)?.id === request.int('id')) lobby.leaveTable(session);
  return [];
}

/** Goes where another member is, or where a link leads; to a table as a watcher. */
export function follow(session: Session, request: XmlNode): XmlNode[] {
  const { lobby } = session.club;
  const place = request.get('id') ? findMember(session, request.int('id')) : readLink(request);
  const own = lobby.tableOf(session);
  // Tested before checkFree, so somebody who is there already gets this answer even during a game.
  // Without the test for own, two places without a table would count as the same.
  if (own && own === tableAt(session, place)) throw new Refusal(codes.sameLocation, 'is there already');
  if (request.get('any') !== '1') lobby.checkFree(session);
  const table = tableAt(session, place);
  if (table) {
    checkKey(table, request);
    watch(session, table);
  } else {
    lobby.leaveTable(session);
    lobby.visit(session, lobby.room(place.handle, place.room));
  }
  // The table is named only when there is one; a room alone goes without the attribute.
  return [el('location', { handle: place.handle, room: place.room, ...(place.table > 0 && { table: place.table }) })];
}

function findMember({ club }: Session, uid: number): Place {
  const member = club.members.byUid(uid);
  if (!member?.isOnline) throw new Refusal(codes.noUser, `member ${uid} is not here`);
  const place = club.lobby.placeOf(member);
  if (!place) throw new Refusal(codes.noLocation, `${member.nick} is in no room`);
  return place;
}

function readLink(request: XmlNode): Place {
  // Room 0 in a link becomes room 1.
  return { handle: request.get('handle'), room: request.int('room') || 1, table: request.int('table') };
}

function tableAt({ club }: Session, place: Place): Table | null {
  return place.table > 0 ? club.lobby.table(place) : null;
}

function readPlace(request: XmlNode): Place {
  return { handle: request.get('handle'), room: request.int('room'), table: request.int('id') };
}

function checkKey({ key }: Table, request: XmlNode): void {
  if (key && request.get('key') !== key) throw new Refusal(codes.wrongKey, 'the table has another password');
}

function watch(session: Session, table: Table): void {
  enter(session, table);
  table.watch(session);
}

function sit(session: Session, table: Table): void {
  const { player } = session;
  // Somebody who sits here already keeps the seat. Going on would make them leave the table first,
  // which could close it.
  if (table.members.includes(player)) return;
  // Must come before enter: when the table refuses the player, the old table has not been left
  // yet.
  table.admit(player);
  enter(session, table);
  table.sit(player);
}

function enter(session: Session, table: Table): void {
  const { lobby } = session.club;
  lobby.leaveTable(session);
  lobby.visit(session, lobby.room(table.host.game.name, table.host.id));
}

function isMet({ own, ...conditions }: Conditions, wish: XmlNode): boolean {
  const id = wish.get('id');
  // A condition of the game's own wins over a common one of the same name. An unknown id gives an
  // empty text, which counts as 0 in a range.
  const value = String({ ...conditions, ...own }[id] ?? '');
  if (wish.has('value')) return wish.get('value') === value;
  // A "to" of 0 sets no upper limit. From 50 to 1000 accepts 500 but not 10.
  return Number(value) >= wish.int('from') && Number(value) <= (wish.int('to') || Number.POSITIVE_INFINITY);
}

function answer({ id, host }: Table): XmlNode {
  return el('table', { id, room: host.id, handle: host.game.name });
}
