/*
 * Parses each file of texts, checks its keys and writes all `text` elements into one XML document,
 * in the order of the files. The first fault throws with the name of its file, so no partial table
 * comes out.
 */
import { DOMParser } from '@xmldom/xmldom';

const LANGUAGES = ['ru', 'en'];

/** Joins text files into one table and checks that every key stands once and has a text in each language. */
export function joinTexts(files: Map<string, string>): string {
  const seen = new Map<string, string>();
  const parts: string[] = [];
  for (const [name, xml] of files) {
    const root = new DOMParser({ onError: (level, message) => fail(name, level, message) }).parseFromString(
      xml,
      'text/xml',
    );
    for (const text of Array.from(root.getElementsByTagName('text'))) {
      const id = text.getAttribute('id') ?? '';
      // `seen` spans all files, so a key may not return in another file either. An empty or absent
      // id ends here too, with "no place".
      if (!id || seen.has(id))
        throw new Error(`${name}: text key "${id}" stands also in ${seen.get(id) ?? 'no place'}`);
      seen.set(id, name);
      for (const language of LANGUAGES) {
        // Only the first element of a language counts, and one with nothing but white space is no
        // text.
        if (!text.getElementsByTagName(language)[0]?.textContent?.trim())
          throw new Error(`${name}: ${id} has no ${language} text`);
      }
      parts.push(text.toString());
    }
  }
  return `<?xml version="1.0" encoding="utf-8"?>\n<texts>\n${parts.join('\n')}\n</texts>\n`;
}

function fail(name: string, level: string, message: string): void {
  if (level !== 'warning') throw new Error(`${name}: ${message}`);
}
