type KeyClass<K extends string> = (abstract new () => object) & { readonly [N in K]: N };

/** A class with a static member for each text key; the member's value is the key itself. */
export function keyClass<const K extends string>(...groups: (readonly K[])[]): KeyClass<K> {
  abstract class Keys {}
  return Object.assign(Keys, Object.fromEntries(groups.flat().map((key) => [key, key]))) as unknown as KeyClass<K>;
}
