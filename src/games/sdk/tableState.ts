import { CTTableConst } from './CTTableConst';

const FIELDS = [CTTableConst.STATE_MASK_BASE, CTTableConst.STATE_MASK_ROUND, CTTableConst.STATE_MASK_OFFER];
const BITS = CTTableConst.STATE_MASK_TURN | CTTableConst.STATE_IN_QUESTION;

/** The word with the fields that `state` has; its turns are added to those there. */
export function withState(word: number, state: number): number {
  let next = word | (state & BITS);
  for (const mask of FIELDS) if (state & mask) next = (next & ~mask) | (state & mask);
  return next;
}

/** Empties the fields that `state` has. An offer takes the question with it; of turns only the given ones go. */
export function withoutState(word: number, state: number): number {
  let mask = state & BITS;
  for (const field of FIELDS) if (state & field) mask |= field;
  if (state & CTTableConst.STATE_MASK_OFFER) mask |= CTTableConst.STATE_IN_QUESTION;
  return word & ~mask;
}

/** Compares only the fields that `state` has; no field at all means that nothing is known of the table. */
export function hasState(word: number, state: number): boolean {
  if (!state) return !word;
  const bits = state & BITS;
  return (word & bits) === bits && FIELDS.every((mask) => !(state & mask) || (word & mask) === (state & mask));
}
