/** 0 or more: the new item goes before the other one. */
export type TSortItems<T> = (item: T, other: T) => number;

/**
 * The index of the first item that the new one goes before, or the end. In a list that this very order has built, the
 * place is found by halves.
 */
export function findPlace<T>(items: readonly T[], item: T, sort: TSortItems<T>, sorted: boolean): number {
  if (!sorted) {
    const index = items.findIndex((other) => sort(item, other) >= 0);
    return index < 0 ? items.length : index;
  }
  let from = 0;
  let to = items.length;
  while (from < to) {
    const middle = (from + to) >> 1;
    if (sort(item, items[middle]) >= 0) to = middle;
    else from = middle + 1;
  }
  return from;
}

/** The order that the items would have after being placed one by one: of equal ones the later stands first. */
export function sortItems<T>(items: readonly T[], sort: TSortItems<T>): T[] {
  return [...items].reverse().sort((item, other) => (sort(other, item) >= 0 ? 1 : -1));
}
