import { el, type XmlNode } from '../wire/XmlNode';
import type { Member, Status } from './Member';

/** The free coins of each status, as the client's description of the statuses promises them. */
export const FREE_COINS: Readonly<Record<Status, number>> = { ordinary: 20, club: 300, vip: 5000, blocked: 0 };

/** Free coins that a member with too few may take again and again. */
export interface Refill {
  /** When the next ones are due, in seconds since 1970. */
  time: number;
  /** Seconds between two refills. */
  readonly period: number;
  /** In place of the coins of the member's status. */
  readonly cash?: number;
}

export function nowInSeconds(): number {
  return Math.floor(Date.now() / 1000);
}

export function cashOf(refill: Refill, { status }: Member): number {
  return refill.cash ?? FREE_COINS[status];
}

export function writeRefills(member: Member): XmlNode {
  const now = nowInSeconds();
  const write = ([type, refill]: [number, Refill]): XmlNode =>
    el('refund', { type, now, ...refill, cash: cashOf(refill, member) });
  return el('refunds', {}, ...[...member.refills].map(write));
}
