import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';
import { nameCard } from './cardNames';

interface ICardSeat extends CEPlaceGame {
  readonly m_hand: CECardsHand;
  /** What stands written beside the seat. */
  getNotes?(): readonly string[];
}

/** The own cards by name, then seat by seat what the others hold and what stands written there. */
export function describeHands(seats: readonly ICardSeat[]): string[] {
  const own = seats.filter((seat) => seat.getPlace()?.isSelfUID());
  return [
    ...own.map(({ m_hand }) => writeLine('GAMES_WORDS_HAND', m_hand.getCards().map(nameCard))),
    ...seats.map((seat) => {
      const isHidden = own.includes(seat) || !seat.getTableV().m_table.isGameRun();
      const things = [...(isHidden ? [] : [describeHand(seat.m_hand.getCards())]), ...(seat.getNotes?.() ?? [])];
      return things.length > 0 ? `${nameSeat(seat)}: ${things.join(', ')}` : '';
    }),
  ];
}

/** By name where the cards lie open. */
function describeHand(cards: readonly number[]): string {
  const isOpen = cards.length > 0 && !cards.includes(CTCard.CidNone);
  return isOpen ? cards.map(nameCard).join(', ') : writeCount('GAMES_WORDS_CARDS', cards.length);
}
