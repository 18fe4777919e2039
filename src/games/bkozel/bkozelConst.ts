/** The cards of the pack. */
export const PACK = 36;
