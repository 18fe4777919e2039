import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { conditionAttributes } from '../tables/Conditions';
import { writeConvention, writeTableInfo } from '../tables/context';
import { el, type XmlNode } from '../wire/XmlNode';
import { findEntered, findTournament } from './entries';
import { conditionsFor } from './plans';

// What is asked about the tables of a tournament.

export function describeConditions(session: Session, request: XmlNode): XmlNode[] {
  const { game, plan } = findTournament(session, request);
  const conditions = conditionsFor(game, plan.seats);
  return [el('conv', {}, writeConvention(conditions), el('params', { ...conditionAttributes(conditions), haskey: 0 }))];
}

export function describeOne(session: Session, request: XmlNode): XmlNode[] {
  const { table, members } = findEntered(session, request, 'tur').tables.find(request.int('id'));
  return [writeTableInfo(table, members)];
}

/** A player whose match is on is called to it again, and can watch no other. */
export function watchTable(session: Session, request: XmlNode): XmlNode[] {
  const tournament = findEntered(session, request, 'tur');
  const { table } = tournament.tables.find(request.int('id'));
  const entrant = tournament.entrantOf(session.member);
  if (entrant?.playsAt === table.id) tournament.callToTable(entrant);
  else if (entrant?.playsAt) throw new Refusal(codes.inGame, 'in the middle of a match');
  else {
    tournament.tables.leaveAll(session);
    if (table.isClosed) throw new Refusal(codes.noTable, 'the table has gone with its last player');
    table.watch(session);
  }
  return [el('table', { id: table.id })];
}

/** A client that does not show the own match yet cannot mean to give it up: it has watched the table until now. */
export function leaveTable(session: Session, request: XmlNode): XmlNode[] {
  const { tables } = findEntered(session, request, 'tur');
  const pairing = tables.all.find(({ table }) => table.id === request.int('id'));
  const seat = pairing?.table.seats[pairing.table.seatOf(session.member)];
  if (pairing) tables.leave(session, pairing, pairing.isOver || !!seat?.isReady);
  return [tables.describe()];
}

/** The player is ready for the next match. */
export function getReady({ club, player }: Session): XmlNode[] {
  const entrant = club.tournaments.playedBy(player)?.entrantOf(player);
  entrant?.pairing?.getReady(entrant);
  return [];
}
