/*
 * Turns the state of a deal into the nodes and attributes sent to the players: the offer of a
 * move, the report of a move made, the board, roles and hands. It reads the deal through the
 * helpers in `rules` and changes nothing. Reports and pauses compare the deal before a move with
 * the one after, so callers must keep both.
 */
import type { Offer } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { showCards } from '../cards';
import { isMisere, WHIST } from './orders';
import {
  askedOf,
  choicesOf,
  type Deal,
  dueOf,
  handOf,
  isPassRound,
  isShown,
  leadingTalon,
  limitsOf,
  phases,
  trickOf,
} from './rules';

type Values = XmlNode['attributes'];

// Seconds for which players see the talon, cards fly, a full trick, and the last word of a deal that is not played.
const TALON = 3.7;
const FLIGHT = 0.3;
const TRICK = 1.1;
const LAST_WORD = 2;
/** A robot's pause before a card. */
const CARD_PAUSE = 0.6;

/**
 * True when the seat that is asked to choose is not the one whose turn it is; offer and report
 * then both carry `other`.
 */
const isForPartner = (deal: Deal): boolean => askedOf(deal) !== deal.turn;

/**
 * Judged before the move: two cards already lie there, so the one being played is the third and
 * completes the trick.
 */
const endsTrick = (before: Deal): boolean => before.phase === phases.play && trickOf(before).length === 2;

export function writeOffer(deal: Deal): Offer {
  const widow = leadingTalon(deal).join();
  const common = { gamestate: deal.phase, ...(widow && { widow }) };
  // The choices go into `own` alone; the other seats get just the phase and, if there is one, the
  // widow.
  const nodes = { own: el('turn', { ...common, ...writeChoices(deal) }), others: el('turn', common) };
  return deal.phase === phases.play ? { ...nodes, robotPause: CARD_PAUSE } : nodes;
}

function writeChoices(deal: Deal): Values {
  const { phase } = deal;
  const { min, lock } = limitsOf(deal);
  if (phase === phases.bid || phase === phases.declare) return { min_order: min, lockmin: lock };
  if (phase === phases.whist) return { variant: choicesOf(deal).join() };
  return phase === phases.play ? { set: choicesOf(deal).join(), ...(isForPartner(deal) && { other: 1 }) } : {};
}

/** Nobody is told the discard. */
export function writeReport(before: Deal, move: readonly number[], deal: Deal): XmlNode {
  const { phase } = before;
  // A whist answer reports the state even if the phase stays the same, a declaration never does,
  // and other phases do so when they change.
  const tellsState = phase === phases.whist || (phase !== deal.phase && phase !== phases.declare);
  return el('turn', {
    gamestate: phase,
    ...(phase !== phases.talon && { set: move.join() }),
    ...(deal.declarer !== before.declarer && { vorder: deal.order }),
    ...(deal.phase === phases.talon && { widow: deal.talon.join() }),
    ...(tellsState && deal.phase !== phases.over && { newstate: deal.phase }),
    ...(isForPartner(before) && { other: 1 }),
    ...(endsTrick(before) && { clear: 1 }),
  });
}

export function secondsOf(before: Deal, deal: Deal): number {
  // This test must come first: a last card that also ends the deal still gets the 1.1 seconds of a
  // full trick, not the 2 of `LAST_WORD`.
  if (endsTrick(before)) return TRICK;
  if (deal.phase === phases.over) return LAST_WORD;
  if (deal.phase === phases.talon) return TALON;
  return before.phase === phases.play || before.phase === phases.talon ? FLIGHT : 0;
}

/** While a misere's defenders talk after its first card, the board is in play: else that card would not be drawn. */
export function writeBoard(deal: Deal): XmlNode {
  const isOver = deal.phase === phases.over;
  // The widow stays `0,0` until the deal is over, except in a pass round, where the leading talon
  // is written at once.
  return el('board', {
    cards: trickOf(deal).join(),
    widow: isOver || isPassRound(deal) ? leadingTalon(deal).join() : '0,0',
    gamestate: dueOf(deal) >= 0 ? phases.play : deal.phase,
    passround: deal.passRounds,
    valueorder: isOver ? 0 : deal.order,
  });
}

export function writeRole(deal: Deal, seat: number): Values {
  const answer = deal.answers[seat];
  // An answer other than `WHIST` counts as a pass, and a missing or zero one as none. The
  // declarer's `type` below overrides all three.
  const defence = answer === WHIST ? 'vist' : answer ? 'pass' : 'none';
  return {
    turnhand: Number(seat === dueOf(deal)),
    bank: Number(seat === deal.taker),
    type: seat === deal.declarer ? 'order' : defence,
    oldanswer: deal.bids[seat] ?? 0,
    typeplay: deal.phase === phases.play ? kindOfPlay(deal) : 0,
    firsthand: Number(seat === deal.first),
    scoreround: deal.tricks[seat] ?? 0,
  };
}

function kindOfPlay(deal: Deal): number {
  // The order of the tests decides: a misere gives 4 even if `isOpen` is set.
  if (isMisere(deal.order)) return 4;
  if (isPassRound(deal)) return 3;
  return deal.isOpen ? 1 : 2;
}

export function writeHand(deal: Deal, seat: number, viewer: number): XmlNode {
  return el('cards', { onhands: showCards(handOf(deal, seat), seat === viewer || isShown(deal, seat)) });
}
