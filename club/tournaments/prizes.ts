import type { Club } from '../Club';
import { addStatusDays, changeCoins, changeStatus, changeTicket, giveCup } from '../members/changes';
import { writeMoscowTime } from '../members/dates';
import type { Member } from '../members/Member';
import type { Plan, Prize } from './plans';

/** Per cent of the fees that go into the bank. */
const BANK = 95;
const CUPS = [undefined, 'win1', 'win2', 'win3'] as const;

/** A tournament in which somebody has got a place. */
interface Played {
  readonly club: Club;
  readonly plan: Plan;
  readonly opens: Date;
}

/** Gives all that comes with a place: prizes, the cup, and the entry in the member's statistics. */
export function reward({ club, plan, opens }: Played, member: Member, place: number): void {
  for (const prize of plan.prizes) if (prize.place === place) pay(plan, prize, member);
  const counts = member.tournaments.get(plan.game) ?? { win1: 0, win2: 0, win3: 0, count: 0 };
  member.tournaments.set(plan.game, counts);
  counts.count++;
  const cup = CUPS[place];
  if (!cup) return;
  counts[cup]++;
  const date = writeMoscowTime(opens).replace(':', '.'); // colons part the fields
  giveCup(club, member, [plan.championship === 'final' ? 'chm' : 'tur', date, plan.game, place].join(':'));
}

function pay({ fees, players }: Plan, { kind, value }: Prize, member: Member): void {
  if (kind === 'bilet') changeTicket(member, value, true);
  else if (kind === 'club') {
    addStatusDays(member, 'club', value);
    changeStatus(member, member.status);
  } else if (kind === 'coins') changeCoins(member, member.coins + value);
  else changeCoins(member, member.coins + Math.floor(((fees.any ?? 0) * players * BANK * value) / 10_000));
}
