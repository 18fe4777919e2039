type KeyClass<K extends string> = (abstract new () => object) & { readonly [N in K]: N };

/**
 * A class with a static member for each text key; the member's value is the key itself. It inherits them from a bare
 * table: giving hundreds of members to a class one by one holds up the start noticeably.
 */
export function keyClass<const K extends string>(...groups: (readonly K[])[]): KeyClass<K> {
  const table: Record<string, string> = Object.create(null);
  for (const key of groups.flat()) table[key] = key;
  abstract class Keys {}
  return Object.setPrototypeOf(Keys, Object.setPrototypeOf(table, Function.prototype));
}
