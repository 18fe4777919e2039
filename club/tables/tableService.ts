import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { bySocket, type Method, type Reply, type Service } from '../services/Service';
import { el, type XmlNode } from '../wire/XmlNode';
import { writeContext } from './context';
import type { Match } from './Match';
import type { RequestKind } from './PlayerRequests';
import type { Table } from './Table';

const KINDS: readonly RequestKind[] = ['sr', 'dw', 'fsh'];

/** What players and watchers of the table can ask of it. `notify` answers with the other tables of the room. */
export function tableService(table: Table, notify: Reply): Service {
  const forGuests = (reply: Reply): Method =>
    bySocket((session, request) => {
      if (!table.has(session)) throw new Refusal(codes.badRequest, 'not at this table');
      return reply(session, request);
    });
  const forSeats = (reply: (seat: number, request: XmlNode) => XmlNode[]): Method =>
    forGuests(({ player }, request) => {
      const seat = table.seatOf(player);
      if (seat < 0) throw new Refusal(codes.badRequest, 'has no seat here');
      return reply(seat, request);
    });
  const act = (step: (seat: number) => void): Method =>
    forSeats((seat) => {
      step(seat);
      return [];
    });
  const open = forGuests((session) => {
    const context = writeContext(table, session);
    table.arrive(session);
    return context;
  });
  const requests = KINDS.flatMap((kind): [string, Method][] => [
    [`${kind}_request`, act((seat) => running(table).requests.ask(kind, seat))],
    [`${kind}_accept`, act((seat) => running(table).requests.answer(kind, seat, true))],
    [`${kind}_decline`, act((seat) => running(table).requests.answer(kind, seat, false))],
  ]);
  return new Map([
    ['gready', open],
    ['gwatch', open],
    ['greplace', forGuests((session) => writeContext(table, session))],
    ['getnotify', forGuests(notify)],
    ['wr_to_pr', forGuests((session, request) => sitDown(table, session, request))],
    ['pr_to_wr', forGuests((session) => standUp(table, session))],
    ['gaccept', act((seat) => answerOffer(table, seat, true))],
    ['gdecline', act((seat) => answerOffer(table, seat, false))],
    ['rd_accept', act((seat) => running(table).acceptRound(seat))],
    ['rd_decline', act((seat) => running(table).acceptRound(seat))],
    ['tn_make', forSeats((seat, request) => running(table).play(seat, request))],
    ...requests,
  ]);
}

function running({ match }: Table): Match {
  if (!match) throw new Refusal(codes.wrongMove, 'no game is on');
  return match;
}

function answerOffer({ offer }: Table, seat: number, isFor: boolean): void {
  if (!offer.answer(seat, isFor)) throw new Refusal(codes.wrongMove, 'an answer to no offer');
}

function sitDown(table: Table, session: Session, request: XmlNode): XmlNode[] {
  const { player } = session;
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
