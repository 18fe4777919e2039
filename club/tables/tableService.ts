/*
 * Builds the table of methods that one card table answers, keyed by method name. A request passes
 * a chain of guards before it reaches its reply: the session must be at this table, then it must
 * own a seat or the table must be outside a contest, depending on the method. Seats count from 0
 * inside and places from 1 on the wire, so the functions below convert between the two.
 */
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { bySocket, type Method, type Reply, type Service } from '../services/Service';
import { el, type XmlNode } from '../wire/XmlNode';
import { writeContext } from './context';
import type { Table } from './Table';

/** What a seat can ask of the table's course, beside a turn. */
const REQUESTS = [
  ...['gaccept', 'gdecline', 'rd_accept', 'rd_decline'],
  ...['sr', 'dw', 'fsh'].flatMap((kind) => [`${kind}_request`, `${kind}_accept`, `${kind}_decline`]),
];

/** What players and watchers of the table can ask of it. `notify` answers with the other tables of the room. */
export function tableService(table: Table, notify: Reply): Service {
  const forGuests = (reply: Reply): Method =>
    bySocket((session, request) => {
      if (!table.has(session)) throw new Refusal(codes.badRequest, 'not at this table');
      return reply(session, request);
    });
  // The seat is looked up anew for each request, so a player who has stood up is refused from then
  // on.
  const forSeats = (reply: (seat: number, request: XmlNode) => XmlNode[]): Method =>
    forGuests(({ player }, request) => {
      const seat = table.seatOf(player);
      if (seat < 0) throw new Refusal(codes.badRequest, 'has no seat here');
      return reply(seat, request);
    });
  const inRooms = (reply: Reply): Method =>
    forGuests((session, request) => {
      if (table.contest) throw new Refusal(codes.wrongMove, 'not at a tournament');
      return reply(session, request);
    });
  // The context is written before the table is told of the arrival. `greplace` gives the same
  // context without that call.
  const open = forGuests((session) => {
    const context = writeContext(table, session);
    table.arrive(session);
    return context;
  });
  return new Map([
    ['gready', open],
    ['gwatch', open],
    ['greplace', forGuests((session) => writeContext(table, session))],
    ['getnotify', inRooms(notify)],
    ['wr_to_pr', inRooms((session, request) => sitDown(table, session, request))],
    ['pr_to_wr', inRooms((session) => standUp(table, session))],
    ['tn_make', forSeats((seat, turn) => play(table, seat, turn))],
    ...REQUESTS.map((method): [string, Method] => [method, forSeats((seat) => ask(table, seat, method))]),
  ]);
}

function play({ course }: Table, seat: number, turn: XmlNode): XmlNode[] {
  // Seat 0 may send place 1 and no other, so nobody can move for a neighbour.
  if (turn.int('place') !== seat + 1) throw new Refusal(codes.badRequest, 'a turn for another seat');
  return course.play(seat, turn);
}

function ask({ course }: Table, seat: number, method: string): XmlNode[] {
  // `request` is optional in a course; a game without it refuses these methods.
  if (!course.request) throw new Refusal(codes.wrongMove, `this game has no ${method}`);
  course.request(seat, method);
  return [];
}

function sitDown(table: Table, session: Session, request: XmlNode): XmlNode[] {
  const { player } = session;
  // Place 2 becomes seat 1, while 0 and -1 both end as -1, which names no seat. The answer tells
  // which place was taken.
  const wish = request.int('id') - 1;
  if (!table.watchers.has(session)) throw new Refusal(codes.badRequest, 'does not watch here');
  const place = table.sitDown(session, player, wish < 0 ? -1 : wish);
  return [table.describeMember(player), el('place', { id: place + 1 })];
}

function standUp(table: Table, session: Session): XmlNode[] {
  const { player } = session;
  table.standUp(session, player);
  return [table.describeMember(player), ...writeContext(table, session)];
}
