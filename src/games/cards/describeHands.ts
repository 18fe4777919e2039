import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';
import { nameCard, nameCards } from './cardNames';

interface ICardSeat extends CEPlaceGame {
  readonly m_hand: CECardsHand;
  /** What stands written beside the seat. */
  getNotes?(): readonly string[];
}

/** The own cards by name, then seat by seat what the others hold and what stands written there. */
export function describeHands(seats: readonly ICardSeat[]): string[] {
  const describe = (seat: ICardSeat): string => {
    const isHidden = isOwn(seat) || !seat.getTableV().m_table.isGameRun();
    return describeSeat(seat, [isHidden ? '' : describeHand(seat.m_hand.getCards()), ...(seat.getNotes?.() ?? [])]);
  };
  return [
    ...seats.filter(isOwn).map(({ m_hand }) => writeLine('GAMES_WORDS_HAND', nameCards(m_hand.getCards()))),
    ...seats.map(describe),
  ];
}

/** The own cards of a deal that is still to land, in the order in which they will lie. */
export function describeDealt(hand: CECardsHand, cards: readonly number[]): string {
  const sorted = hand.layDealt(cards, false).map(({ m_id }) => m_id);
  return writeLine('GAMES_WORDS_HAND', sorted.filter((card) => card > 0).map(nameCard));
}

/** "You: 1 trick, 12 points"; empty where there is nothing to say. */
export function describeSeat(seat: CEPlaceGame, things: readonly string[]): string {
  const said = things.filter(Boolean).join(', ');
  return said && `${nameSeat(seat)}: ${said}`;
}

/** By name where cards lie open. */
function describeHand(cards: readonly number[]): string {
  const isOpen = cards.some((card) => card !== CTCard.CidNone);
  return isOpen ? nameCards(cards).join(', ') : writeCount('GAMES_WORDS_CARDS', cards.length);
}

function isOwn(seat: CEPlaceGame): boolean {
  return !!seat.getPlace()?.isSelfUID();
}
