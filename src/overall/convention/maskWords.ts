/** The words of a mask, which are separated by commas. */
export function maskWords(mask: string): string[] {
  return mask.split(',').filter(Boolean);
}

/** Whether all words of a mask are active; a mask without words always is. */
export function isMaskActive(mask: string, active: ReadonlySet<string>): boolean {
  return maskWords(mask).every((word) => active.has(word));
}
