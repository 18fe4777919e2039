/** Hidden cards are all alike: those beyond the length of the old hand are new. */
export function findNewCards(cards: readonly number[], old: readonly number[]): number[] {
  return cards.filter((card, i) => (card === 0 ? i >= old.length : !old.includes(card)));
}
