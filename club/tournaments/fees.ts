import { changeCoins, changeTicket } from '../members/changes';
import type { Member } from '../members/Member';
import { codes, Refusal } from '../Refusal';
import type { Plan } from './plans';

/** What a player has given to take part. */
export interface Fee {
  readonly coins?: number;
  readonly ticket?: number;
}

/** Refuses who would play for a ticket that they hold, and who is not of the status that is asked for. */
export function checkAdmission({ prizes, statuses }: Plan, member: Member): void {
  if (prizes.some(({ place, kind, value }) => place === 1 && kind === 'bilet' && member.tickets.includes(value))) {
    throw new Refusal(codes.hasPrize, 'holds the first prize already');
  }
  if (statuses && !statuses.includes(member.status)) throw new Refusal(codes.lowStatus, `status ${member.status}`);
}

/** Takes the ticket, or else the coins for the member's status. */
export function takeFee({ fees }: Plan, member: Member): Fee {
  const { status, tickets } = member;
  if (fees.bilet !== undefined && tickets.includes(fees.bilet)) {
    changeTicket(member, fees.bilet, false);
    return { ticket: fees.bilet };
  }
  const coins = (status === 'club' || status === 'vip' ? fees[status] : undefined) ?? fees.any;
  if (coins === undefined || member.coins < coins) throw new Refusal(codes.noFee, 'no ticket and too few coins');
  changeCoins(member, member.coins - coins);
  return { coins };
}

export function returnFee({ coins, ticket }: Fee, member: Member): void {
  if (ticket) changeTicket(member, ticket, true);
  if (coins) changeCoins(member, member.coins + coins);
}
