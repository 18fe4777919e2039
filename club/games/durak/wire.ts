import { codes, Refusal } from '../../Refusal';
import type { Game, Outcome, Played, Round, Setup, Step } from '../../tables/Game';
import { el, type XmlNode } from '../../wire/XmlNode';
import { type Card, rankOf } from '../cards';
import { chooseMove } from './robot';
import {
  type Choice,
  choiceOf,
  type Durak,
  deal,
  endTrick,
  isOver,
  isTrickOver,
  losers,
  type Move,
  play,
  type Variant,
  variants,
} from './rules';

/** A variant of durak under the name and number of its service. */
export function durak(variant: keyof typeof variants, number: number): Game {
  return {
    name: `durak_${variant}`,
    number,
    places: [2, 3, 4],
    conditions: { team: ['0', '1'] },
    begin: (setup) => new DurakRound(variants[variant], setup),
  };
}

/** Turns the records of the rules into what the clients read, and their moves back. */
class DurakRound implements Round {
  private m_game: Durak;
  private m_last = 0;

  constructor(variant: Variant, { seats, conditions, random }: Setup) {
    this.m_game = deal(variant, seats, seats === 4 && conditions.team === '1', random);
  }

  get isOver(): boolean {
    return isOver(this.m_game);
  }

  get outcomes(): readonly Outcome[] {
    const lost = losers(this.m_game);
    return this.m_game.hands.map((_hand, seat) => (lost.length === 0 ? 'draw' : lost.includes(seat) ? 'lose' : 'win'));
  }

  ask(seat: number): XmlNode | null {
    const choice = choiceOf(this.m_game, seat);
    return choice && el('turn', { ...writeLead(this.m_game, choice), ...writeChoice(choice) });
  }

  isAwaited(seat: number): boolean {
    return choiceOf(this.m_game, seat)?.isAwaited ?? false;
  }

  play(seat: number, turn: XmlNode): Played {
    const game = play(this.m_game, seat, readMove(turn));
    if (game) {
      this.m_game = game;
      this.m_last = seat;
      return { turn: el('turn', withoutPlace(turn)) };
    }
    if (turn.int('add') > 0 && this.m_game.pairs.length > 0) return { answer: el('turn', { noadd: 1 }) };
    throw new Refusal(codes.wrongMove, `no move: ${turn}`);
  }

  follow(): Step | null {
    if (!isTrickOver(this.m_game)) return null;
    const commit = this.m_game.isTaking ? 2 : 1;
    this.m_game = endTrick(this.m_game);
    const { deck, discard } = this.m_game;
    return { seat: this.m_last, turn: el('turn', { commit, deckcount: deck.length, beatcount: discard.length }) };
  }

  think(seat: number): XmlNode {
    return writeMove(chooseMove(this.m_game, seat) ?? { kind: 'end' });
  }

  skip(seat: number): XmlNode {
    const choice = choiceOf(this.m_game, seat);
    if (choice?.lead) return writeMove(chooseMove(this.m_game, seat) ?? { kind: 'end' });
    return writeMove({ kind: choice?.beat ? 'take' : 'end' });
  }

  /** Near the end, with more cards than somebody else. */
  likesDraw(seat: number): boolean {
    const { deck, hands } = this.m_game;
    const own = hands[seat]?.length ?? 0;
    return deck.length === 0 && hands.some((hand) => hand.length < own - 1);
  }

  isIn(seat: number): boolean {
    const { deck, hands } = this.m_game;
    return deck.length > 0 || (hands[seat]?.length ?? 0) > 0;
  }

  describe(): XmlNode[] {
    const { trump, deck, discard, pairs } = this.m_game;
    const cards = pairs.map(({ attack, beaten }) => (beaten === null ? attack : `${attack}:${beaten}`)).join();
    const counts = { trump, deckcount: deck.length, beatcount: discard.length };
    return [el('players', {}, el('board', { ...counts, ...(cards && { cards }) }))];
  }

  describeSeat(seat: number, isOwner: boolean): XmlNode[] {
    const { hands, attacker, defender, isTaking, isTeam, pairs } = this.m_game;
    const hand = hands[seat] ?? [];
    const isBeaten = pairs.length > 0 && pairs.every((pair) => pair.beaten !== null);
    const role = {
      attack: Number(seat === attacker),
      defence: Number(seat === defender),
      beatok: Number(seat === defender && isBeaten),
      take: Number(seat === defender && isTaking),
      timer: this.isAwaited(seat) ? 'yes' : 'no',
      ...(isTeam && { team: seat % 2 }),
    };
    const deal = (isOwner ? hand : hand.map(() => 0)).join();
    return [el('game', role), el('cards', deal ? { deal } : {})];
  }
}

function withoutPlace({ attributes: { place: _place, ...rest } }: XmlNode): XmlNode['attributes'] {
  return rest;
}

/** Cards of one rank stand together: they can be led one after another. */
function writeLead({ hands, attacker, room }: Durak, { lead }: Choice): Record<string, string | number> {
  if (!lead) return {};
  const ranks = [...new Set(lead.map(rankOf))];
  const groups = ranks.map((rank) => lead.filter((card) => rankOf(card) === rank).join());
  return { set: groups.join(';'), maxset: Math.min(room, hands[attacker]?.length ?? 0) };
}

function writeChoice({ beat, transfer, add }: Choice): Record<string, string | number> {
  const covers = beat?.filter(({ by }) => by.length > 0).map(({ attack, by }) => `${attack}:${by.join()}`);
  return {
    ...(covers && { beat: covers.join(';') }),
    ...(transfer && { move: transfer.join(), maxmov: 1 }),
    ...(add && { add: add.join() || '0' }),
  };
}

function writeMove(move: Move): XmlNode {
  switch (move.kind) {
    case 'lead':
      return el('turn', { set: move.card });
    case 'beat':
      return el('turn', { beat: move.card, beatcard: move.attack });
    case 'transfer':
      return el('turn', { move: move.card });
    case 'take':
      return el('turn', { beat: 0 });
    default:
      return el('turn', { add: move.kind === 'add' ? move.card : 0 });
  }
}

function readMove(turn: XmlNode): Move {
  const card = (name: string): Card => turn.int(name);
  if (turn.has('set')) return { kind: 'lead', card: card('set') };
  if (turn.has('move')) return { kind: 'transfer', card: card('move') };
  if (turn.has('add')) return card('add') > 0 ? { kind: 'add', card: card('add') } : { kind: 'end' };
  if (card('beat') > 0) return { kind: 'beat', card: card('beat'), attack: card('beatcard') };
  if (turn.get('beat') === '0') return { kind: 'take' };
  throw new Refusal(codes.badRequest, `a turn that says nothing: ${turn}`);
}
