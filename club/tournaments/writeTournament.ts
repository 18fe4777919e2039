import { writeMoscowTime } from '../members/dates';
import type { Session } from '../Session';
import { encodeText } from '../wire/playerText';
import { el, XmlNode } from '../wire/XmlNode';
import type { Entrant } from './Entrant';
import { handlerOf, type Plan } from './plans';
import { states } from './states';
import { TOTE } from './Tote';
import type { Tournament } from './Tournament';

/** Always whole: a client resets what is missing. */
export function writeTournament(tournament: Tournament): XmlNode {
  const { id, plan, game, opens, state, countdown, entrants, tables } = tournament;
  const leftIn = (wanted: number): number => (state === wanted ? countdown.left : 0);
  const attributes = {
    ...{ id, name: handlerOf(plan), cur: 'fun', game: game.number, dstr: writeMoscowTime(opens), ...writePlan(plan) },
    ...{ stid: state, wait: leftIn(states.open), wtote: leftIn(states.tote) },
    ...{ cstep: tables.steps.step, pls: entrants.size },
  };
  const names = Object.entries(plan.names).map(([language, name]) => new XmlNode(language, {}, [], encodeText(name)));
  const prizes = plan.prizes.map(({ place, kind, value }) => el('win', { pl: place, tp: kind, vl: value }));
  const results = el('results', {}, ...tournament.best(3).map(writeResult));
  return el('tur', attributes, el('namelang', {}, ...names), el('wins', {}, ...prizes), results);
}

export function writeList(tournaments: readonly Tournament[]): XmlNode {
  return el('turs', {}, ...tournaments.map(writeTournament));
}

export function writeEntrant({ game, tote }: Tournament, entrant: Entrant): XmlNode {
  const { member, step, finish, pairing } = entrant;
  const rivals = pairing?.isFull === false && pairing.rivalsOf(entrant).map(({ uid }) => uid);
  return el('user', {
    ...member.describe(game.number).attributes,
    ...{ wait: pairing?.countdown.left ?? 0, sort: 0, tur: step, finish, plout: 0, st_bet: tote.sumOn(member.uid) },
    ...(rivals && { wplrs: rivals.join() }),
  });
}

/** Somebody has got a place. */
export function writeFinish(tournament: Tournament, entrant: Entrant, hasLeft: boolean): XmlNode {
  const { attributes } = writeEntrant(tournament, entrant);
  return el('user', { ...attributes, leave: Number(hasLeft) });
}

/** The whole tournament, for somebody who comes in. Who is expected back hears of the own place afterwards. */
export function writeSnapshot(tournament: Tournament, { member }: Session): XmlNode[] {
  const { tables, entrants, tote } = tournament;
  const players = [...entrants.values()].map((entrant) => {
    const { attributes } = writeEntrant(tournament, entrant);
    const isBack = entrant.member === member && tournament.isExpecting(member);
    return el('user', isBack ? { ...attributes, finish: 0 } : attributes);
  });
  return [
    tables.describe(),
    writeTournament(tournament),
    el('plrs', { bets: tote.pool }, ...players),
    tote.describe(member),
  ];
}

function writePlan({ players, games, fees, statuses, isSilent, hasTote }: Plan): Record<string, string | number> {
  const bet = Object.entries(fees).map((option) => option.join(':'));
  const tote = hasTote ? [1, TOTE.seconds, TOTE.least, TOTE.step, TOTE.most].join(':') : '';
  const who = { stat_in: statuses?.join() ?? 'any', chblk: Number(isSilent ?? false) };
  return { min: players, max: players, gmin: games, bet: bet.join(';'), tote, ...who };
}

function writeResult({ finish, member: { uid, nick, profile, status } }: Entrant): XmlNode {
  return el('usr', { vs: [finish, uid, encodeText(nick), profile.avatar, status].join() });
}
