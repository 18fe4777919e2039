import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';
import { nameCards } from './cardNames';

interface ICardSeat extends CEPlaceGame {
  readonly m_hand: CECardsHand;
  /** What stands written beside the seat. */
  getNotes?(): readonly string[];
}

/** The own cards by name, then seat by seat what the others hold and what stands written there. */
export function describeHands(seats: readonly ICardSeat[]): string[] {
  const own = seats.filter((seat) => seat.getPlace()?.isSelfUID());
  return [
    ...own.map(({ m_hand }) => writeLine('GAMES_WORDS_HAND', nameCards(m_hand.getCards()))),
    ...seats.map((seat) => {
      const isHidden = own.includes(seat) || !seat.getTableV().m_table.isGameRun();
      const things = [...(isHidden ? [] : [describeHand(seat.m_hand.getCards())]), ...(seat.getNotes?.() ?? [])];
      return things.length > 0 ? `${nameSeat(seat)}: ${things.join(', ')}` : '';
    }),
  ];
}

/** By name where cards lie open. */
function describeHand(cards: readonly number[]): string {
  const isOpen = cards.some((card) => card !== CTCard.CidNone);
  return isOpen ? nameCards(cards).join(', ') : writeCount('GAMES_WORDS_CARDS', cards.length);
}
