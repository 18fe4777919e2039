import type { Choose } from '../../tables/TablePlayer';

/** The first possibility of an offer, written as a client writes it. */
export const firstChoice: Choose = (place): ReturnType<Choose> => {
  const turn = place.child('turn');
  const first = (name: string): number => Number.parseInt(turn?.get(name) ?? '', 10) || 0;
  if (!turn || Object.keys(turn.attributes).length === 0) return undefined;
  for (const name of ['set', 'move', 'add']) if (turn.has(name)) return { [name]: first(name) };
  const [, beatcard, beat] = /^(\d+):(\d+)/.exec(turn.get('beat')) ?? [];
  return beat && beatcard ? { beat, beatcard } : { beat: 0 };
};
