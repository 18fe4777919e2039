import type { Random } from '../../Random';
import { type Card, fullPack, restOf } from '../cards';

/** Cards that are laid aside for a seat or for the board, in the order in which they come. */
export type Stacked = ReadonlyMap<number | 'board', readonly Card[]>;

/** The shuffled pack of one hand. */
export class Deck {
  private readonly m_stacked: Map<number | 'board', Card[]>;
  private readonly m_rest: Card[];

  constructor(random: Random, stacked: Stacked = new Map()) {
    const taken = [...stacked.values()].flat();
    this.m_stacked = new Map([...stacked].map(([owner, cards]) => [owner, [...cards]]));
    this.m_rest = random.shuffle(restOf(fullPack, taken));
  }

  take(owner: number | 'board', count: number): Card[] {
    const cards = this.m_stacked.get(owner)?.splice(0, count) ?? [];
    cards.push(...this.m_rest.splice(0, count - cards.length));
    // Cards that were laid aside and never asked for are the last resort.
    for (const spare of this.m_stacked.values()) cards.push(...spare.splice(0, count - cards.length));
    return cards;
  }
}
