/** The turns of a deal: which hand gets which of its pieces. `count`: how many a hand gets in a row. */
export function dealOrder(sizes: readonly number[], count: number): { hand: number; piece: number }[] {
  const order: { hand: number; piece: number }[] = [];
  for (let first = 0; first < Math.max(0, ...sizes); first += count) {
    sizes.forEach((size, hand) => {
      for (let piece = first; piece < Math.min(first + count, size); piece++) order.push({ hand, piece });
    });
  }
  return order;
}
