import type { Locator } from 'playwright';

/** By a third, as a phone does for whoever has asked its system for it. */
export function enlargeLetters(parts: Locator): Promise<void> {
  return parts.evaluateAll((all) => {
    for (const one of all) {
      const { fontSize } = one.ownerDocument.defaultView.getComputedStyle(one);
      one.style.fontSize = `${Number.parseFloat(fontSize) * 1.3}px`;
    }
  });
}
