import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';

// In poker a missing attribute leaves a value as it is, so these give nothing for one.

export function optText(node: CTNode, name: string): string | null {
  return node.isAttr(name) ? node.getAttr(name) : null;
}

export function optInt(node: CTNode, name: string): number | null {
  return node.isAttr(name) ? readInt(node, name) : null;
}

export function optList(node: CTNode, name: string): number[] | null {
  return node.isAttr(name) ? CTFunStat.setMas(node.getAttr(name)) : null;
}

/** The players of a "change_state", in a list of their own or directly. */
export function usersOf(data: CTNode): CTNode[] {
  return (childNode(data, 'users') ?? data).getNodes('user') ?? [];
}
