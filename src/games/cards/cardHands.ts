import { CECardsHand } from './CECardsHand';

/** A hand sorted by suits, and within them by `ranks`; `gap`: empty places between two suits. */
export function sortedHand(display: Element | null, ranks = CECardsHand.VECTOR_SORT_RANG_BASE, gap = 0): CECardsHand {
  const hand = new CECardsHand(display);
  hand.setTypeSort(CECardsHand.SORT_SUIT_TO_RANG, ranks);
  hand.setGroup(gap);
  return hand;
}

/** A place on the table that keeps its cards in the order given. With `visible` only so many are drawn, the last ones. */
export function cardSpot(display: Element | null, visible = 0): CECardsHand {
  const spot = new CECardsHand(display);
  spot.init(null, null, null, undefined, visible);
  spot.setFunSort(spot.noSortCards);
  return spot;
}

/**
 * Shows a trick as it stands: the last card at the seat before the one to move, and so on backwards. `spots` are in
 * the order of the seats; the others are emptied.
 */
export function layTrick(spots: readonly CECardsHand[], cards: readonly number[], toMove: number): void {
  spots.forEach((spot, seat) => {
    const back = (toMove - 1 - seat + spots.length) % spots.length;
    spot.setCards(back < cards.length ? [cards[cards.length - 1 - back]] : []);
  });
}
