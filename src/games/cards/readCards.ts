import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';

/** The cards of an attribute such as "5,18,0"; none when it is missing. */
export function readCards(node: CTNode, name: string): number[] {
  return CTFunStat.setMas(node.getAttr(name));
}

/** Groups of cards: "5,18;31". */
export function readGroups(node: CTNode, name: string): number[][] {
  return CTFunStat.setMas(node.getAttr(name), CTFunStat.SET_MAS_STRING, ';').map((group) => CTFunStat.setMas(group));
}
