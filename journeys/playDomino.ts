import type { Visitor } from './Visitor';

export const tile = (name: string): string => `[role=button][aria-label="${name}"]`;

export async function pressTiles(visitor: Visitor, ...names: string[]): Promise<void> {
  for (const name of names) await visitor.press(tile(name));
}
