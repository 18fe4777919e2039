/** How a draw goes on the screen. */
export interface TDrawPlan {
  /** The cards that leave the deck before the pile is shuffled into it, and after that. */
  readonly first: readonly number[];
  readonly second: readonly number[];
  /** The cards that go from the pile to the deck; 0 when the pile stays. */
  readonly reshuffled: number;
  /** The cards in the deck at the end. */
  readonly deck: number;
}

/** No message tells of a reshuffle: it happens when a draw empties the deck, and leaves the pile its top card. */
export function planDraw(drawn: readonly number[], deck: number, pile: number): TDrawPlan {
  if (drawn.length < deck) return { first: drawn, second: [], reshuffled: 0, deck: deck - drawn.length };
  const reshuffled = Math.max(pile - 1, 0);
  const cut = reshuffled > 0 ? Math.max(deck, 0) : drawn.length;
  const second = drawn.slice(cut);
  return { first: drawn.slice(0, cut), second, reshuffled, deck: Math.max(reshuffled - second.length, 0) };
}

/** The hand before these cards were drawn. Hidden cards are all alike, so each takes one away. */
export function withoutCards(hand: readonly number[], drawn: readonly number[]): number[] {
  const rest = [...hand];
  for (const card of drawn) if (rest.includes(card)) rest.splice(rest.indexOf(card), 1);
  return rest;
}
