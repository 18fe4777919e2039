/** The big blind of each level, in chips. */
const LEVELS = [2, 4, 6, 8, 12, 16, 24, 32, 48, 64, 100, 150, 200];

export const antesOf = (chip: number): number[] => LEVELS.map((chips) => chips * chip);

/** The level of a hand, both counted from 1, as the `pokers` node tells it. A level lasts `length` hands. */
export function levelOf(hand: number, length: number) {
  const played = Math.max(0, hand - 1);
  const upanteindex = Math.min(LEVELS.length, 1 + Math.floor(played / length));
  return { upanteindex, nextupante: length - 1 - (played % length), stepupante: length };
}
