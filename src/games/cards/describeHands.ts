import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { writeCount, writeLine } from '../sdk/writeLine';
import type { CECardsHand } from './CECardsHand';
import { CTCard } from './CTCard';
import { nameCard } from './cardNames';

type TSeat = CEPlaceGame & { readonly m_hand: CECardsHand };

/** The own cards by name, then those of the others: as many as they hold, or by name where they lie open. */
export function describeHands(seats: readonly TSeat[]): string[] {
  const own = seats.filter((seat) => seat.getPlace()?.isSelfUID());
  const others = seats.filter((seat) => !own.includes(seat));
  return [
    ...own.map(({ m_hand }) => writeLine('GAMES_WORDS_HAND', m_hand.getCards().map(nameCard))),
    ...others.map((seat) => `${seat.getPlace()?.m_nick}: ${describeHand(seat.m_hand.getCards())}`),
  ];
}

function describeHand(cards: readonly number[]): string {
  const isOpen = cards.length > 0 && !cards.includes(CTCard.CidNone);
  return isOpen ? cards.map(nameCard).join(', ') : writeCount('GAMES_WORDS_CARDS', cards.length);
}
