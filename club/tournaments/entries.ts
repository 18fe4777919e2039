import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { Entrant } from './Entrant';
import { checkAdmission, returnFee, takeFee } from './fees';
import { states } from './states';
import type { Tournament } from './Tournament';
import { writeEntrant, writeFinish, writeSnapshot, writeTournament } from './writeTournament';

// Coming to a tournament and going, as a player or to watch.

export function findTournament({ club }: Session, request: XmlNode, id = 'id'): Tournament {
  return club.tournaments.find(request.get('handle'), request.int(id));
}

/** The same for a request that only those inside can make. */
export function findEntered(session: Session, request: XmlNode, id = 'id'): Tournament {
  const tournament = findTournament(session, request, id);
  if (!tournament.inside.has(session)) throw new Refusal(codes.notNow, 'not inside this tournament');
  return tournament;
}

export function enter(session: Session, request: XmlNode): XmlNode[] {
  const tournament = findTournament(session, request);
  const known = tournament.entrantOf(session.member);
  if (known) {
    const snapshot = comeIn(tournament, session);
    tournament.callToTable(known);
    return snapshot;
  }
  if (request.get('watch') === 'yes') {
    if (!tournament.takesEntries && !tournament.isUnderWay) throw new Refusal(codes.notNow, 'nothing to watch');
    return comeIn(tournament, session);
  }
  const entrant = admit(tournament, session.player);
  const snapshot = comeIn(tournament, session);
  tournament.tellEntry(entrant, 'usr_add');
  countIn(tournament);
  return snapshot;
}

/** A player is back after a new sign-in. The match may have begun since then, or all be over. */
export function comeBack(session: Session, request: XmlNode): XmlNode[] {
  const tournament = findTournament(session, request);
  const entrant = tournament.entrantOf(session.member);
  const isIn = entrant?.isIn && !tournament.isOver;
  if (!entrant || !(isIn || tournament.isExpecting(session.member)))
    throw new Refusal(codes.noTable, 'has left this tournament');
  const snapshot = comeIn(tournament, session);
  tournament.lost.delete(entrant.member);
  if (!isIn) tellOutcome(tournament, entrant);
  if (entrant.playsAt !== entrant.toldTable) tournament.callToTable(entrant);
  return snapshot;
}

/** Somebody who is out may not have read it before the connection was lost. */
function tellOutcome(tournament: Tournament, entrant: Entrant): void {
  tournament.tellPlayer(entrant, 'plfinish', writeFinish(tournament, entrant, false));
  if (tournament.isOver) entrant.member.session?.push('/broadcast/tur_end', writeTournament(tournament));
}

export function leave(session: Session, request: XmlNode): XmlNode[] {
  const { tournaments } = session.club;
  const tournament = tournaments.byId(request.int('id'));
  const entrant = tournament?.entrantOf(session.member);
  if (tournament && entrant?.isIn && !tournament.isOver) resign(tournament, entrant, request.get('sd') === '1');
  tournaments.sendOut(session);
  return [];
}

export function becomePlayer(session: Session, request: XmlNode): XmlNode[] {
  const { player } = session;
  const tournament = findEntered(session, request);
  const known = tournament.entrantOf(player);
  if (known && tournament.takesEntries) return [writeEntrant(tournament, known)];
  const entrant = admit(tournament, player);
  const user = writeEntrant(tournament, entrant);
  tournament.tellOthers(entrant, 'wt_to_pl', user);
  countIn(tournament);
  return [user];
}

export function becomeWatcher(session: Session, request: XmlNode): XmlNode[] {
  const tournament = findEntered(session, request);
  const entrant = tournament.entrantOf(session.player);
  if (!entrant || !tournament.takesEntries) throw new Refusal(codes.notNow, 'has no entry to take back');
  tournament.entrants.delete(entrant.uid);
  returnFee(entrant.fee, entrant.member);
  const user = writeEntrant(tournament, entrant);
  tournament.tellOthers(entrant, 'pl_to_wt', user);
  tournament.recount();
  return [user];
}

/** Sets a bet of the tote, or takes it back. */
export function bet(session: Session, request: XmlNode, isClear: boolean): XmlNode[] {
  const { player } = session;
  const tournament = findEntered(session, request);
  const { state, entrants, tote } = tournament;
  const [obj, coins] = [request.int('obj'), request.int('bet')];
  if (state !== states.tote || !entrants.has(obj)) throw new Refusal(codes.notNow, `no bets on ${obj}`);
  if (isClear) tote.clear(player, obj);
  else tote.bet(player, obj, coins);
  tournament.tell('upd_st', el('upd_st', { all: tote.pool, uid: obj, val: tote.sumOn(obj) }));
  return [el('ok', isClear ? { obj } : { obj, bet: coins })];
}

function comeIn(tournament: Tournament, session: Session): XmlNode[] {
  session.club.tournaments.sendOut(session, tournament);
  const snapshot = writeSnapshot(tournament, session);
  tournament.inside.add(session);
  return snapshot;
}

function admit(tournament: Tournament, member: Member): Entrant {
  const { club, plan, takesEntries, freePlaces } = tournament;
  if (!takesEntries) throw new Refusal(codes.notNow, 'entry is not open');
  if (club.tournaments.playedBy(member)) throw new Refusal(codes.notNow, 'plays in another tournament');
  checkAdmission(plan, member);
  if (freePlaces === 0) throw new Refusal(codes.noPlace, 'the tournament is full');
  const entrant = new Entrant(member, takeFee(plan, member));
  tournament.entrants.set(member.uid, entrant);
  return entrant;
}

function countIn(tournament: Tournament): void {
  tournament.recount();
  tournament.shorten();
}

/** Once the tote is on, the fee is lost and a robot plays instead. */
function resign(tournament: Tournament, entrant: Entrant, isConfirmed: boolean): void {
  const { takesEntries, state } = tournament;
  if (!takesEntries && !(state === states.tote && isConfirmed)) throw new Refusal(codes.notNow, 'is still in');
  tournament.entrants.delete(entrant.uid);
  tournament.tellEntry(entrant, 'usr_del');
  if (takesEntries) {
    returnFee(entrant.fee, entrant.member);
    tournament.recount();
  } else tournament.robots.enter(1);
}
