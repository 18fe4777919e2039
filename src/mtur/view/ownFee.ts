import { getCoinsStr } from '../../mlobby/price/priceTexts';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTBetData } from '../CTBetData';
import type { CTTurnir } from '../CTTurnir';

/* What taking part costs the own player: a ticket that they hold, or else the coins for their status. */

const FEE_KINDS = new Map<string, string>([
  [CTUserInfo.STATUS_CLUB, CTBetData.TYPE_BET_STATUS_CLUB],
  [CTUserInfo.STATUS_VIP, CTBetData.TYPE_BET_STATUS_VIP],
]);

/** Empty when it is free. */
export function writeFee(tur: CTTurnir, status: string): string {
  const coins = getCoins(tur, status);
  return findTicket(tur)?.getNameLang() ?? (coins > 0 ? getCoinsStr(coins) : '');
}

/** What the own player has paid; empty, too, where it may have been a ticket, which is gone by then. */
export function writePaid(tur: CTTurnir, status: string): string {
  return tur.m_bets.some(isTicket) ? '' : writeFee(tur, status);
}

export function canPay(tur: CTTurnir, status: string, coins: number): boolean {
  return !!findTicket(tur) || coins >= getCoins(tur, status);
}

function getCoins(tur: CTTurnir, status: string): number {
  return tur.getFee(FEE_KINDS.get(status) ?? CTBetData.TYPE_BET_ANY);
}

function findTicket({ m_bets }: CTTurnir): CTBetData | undefined {
  return m_bets.find((fee) => isTicket(fee) && CElementsConst.isBilet(fee.m_value));
}

function isTicket({ m_type }: CTBetData): boolean {
  return m_type === CTBetData.TYPE_BET_BILET;
}
