const MOST = 1000;

/** Adds to a list that nobody empties: when it is full, its older half goes. */
export function keepNewest<E>(list: E[], element: E): void {
  if (list.push(element) > MOST) list.splice(0, MOST / 2);
}
