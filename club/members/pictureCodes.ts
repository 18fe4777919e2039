/** What is written on each picture that proves a person at registration, by the picture's name. */
export const pictureCodes: ReadonlyMap<string, string> = new Map([
  ['lamp', '4821'],
  ['boat', '7036'],
  ['tree', '1594'],
]);
