import type { Outcome } from './platforms/outcomes';

/** What goes wrong for a number of packs, one after another. */
export type PackFault = 'badSignature' | 'strangeElement' | 'holdPack' | 'splitPack';

/** Faults on demand. A well-behaved club has none. */
export class Faults {
  /** Refusal codes by path and method. */
  readonly refused = new Map<string, number>();
  /** Paths with method that get no answer. */
  readonly unanswered = new Set<string>();
  /** Paths with method that get an HTTP answer which is no XML. */
  readonly garbled = new Set<string>();
  /** How the steps on a platform end, where that is chosen. */
  readonly outcomes = new Map<string, Outcome>();
  /** The server sends nothing over the WebSocket any more. */
  silent = false;
  /** Closes the WebSocket when it connects, or instead of answering the open request. */
  closeAt: 'connect' | 'open' | 'never' = 'never';
  private readonly m_packs = new Map<PackFault, number>();

  /** The fault strikes the next packs: `holdPack` sends a pack together with the one after it. */
  add(fault: PackFault, packs = 1): void {
    this.m_packs.set(fault, packs);
  }

  /** Uses up one strike of the fault, if there is one left. */
  take(fault: PackFault): boolean {
    const left = this.m_packs.get(fault) ?? 0;
    this.m_packs.set(fault, Math.max(0, left - 1));
    return left > 0;
  }

  /** From here on all goes well again. */
  clear(): void {
    this.refused.clear();
    this.unanswered.clear();
    this.garbled.clear();
    this.outcomes.clear();
    this.m_packs.clear();
    this.silent = false;
    this.closeAt = 'never';
  }
}
