import { el, type XmlNode } from '../wire/XmlNode';

/** Free coins that a member with too few may take again and again. */
export interface Refill {
  /** When the next ones are due, in seconds since 1970. */
  time: number;
  /** Seconds between two refills. */
  readonly period: number;
  readonly cash: number;
}

export function nowInSeconds(): number {
  return Math.floor(Date.now() / 1000);
}

export function writeRefills(refills: ReadonlyMap<number, Refill>): XmlNode {
  const now = nowInSeconds();
  return el('refunds', {}, ...[...refills].map(([type, refill]) => el('refund', { type, now, ...refill })));
}
