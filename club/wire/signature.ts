/** Signs the length and number of a pack, both as written in its header, with the session's id and key. */
export function signature(length: string, number: string, sid: string, key: string): string {
  const sums = Array.from(sid, (sign) => sign.charCodeAt(0) ^ (number.charCodeAt(number.length - 1) || 0));
  for (const word of [length, number]) mix(sums, word, Math.max(word.length, sums.length));
  mix(sums, key, Math.max(key.length, sums.length));
  return sums.map((sum) => sum.toString(16).padStart(2, '0').toUpperCase()).join('');
}

/** XORs a word into the sums, both taken round and round until the given number of steps is done. */
export function mix(sums: number[], word: string, steps: number): void {
  if (!word || sums.length === 0) return;
  for (let i = 0; i < steps; i++) sums[i % sums.length] ^= word.charCodeAt(i % word.length);
}
