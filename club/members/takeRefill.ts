import type { Session } from '../Session';
import type { XmlNode } from '../wire/XmlNode';
import { changeCoins } from './changes';
import { cashOf, nowInSeconds, writeRefills } from './Refill';

/** Gives the free coins that are due; the next ones come a period later. */
export function takeRefill({ player }: Session): XmlNode[] {
  const now = nowInSeconds();
  let cash = 0;
  for (const one of player.refills.values()) {
    if (one.time > now) continue;
    cash += cashOf(one, player);
    one.time = now + one.period;
  }
  if (cash > 0) changeCoins(player, player.coins + cash);
  return [writeRefills(player)];
}
