/** Characters as a reader sees them: an emoji may be made of several. */
function splitCharacters(text: string): string[] {
  if (!('Segmenter' in Intl)) return [...text]; // Firefox before 125
  const segments = new Intl.Segmenter(undefined, { granularity: 'grapheme' }).segment(text);
  return Array.from(segments, ({ segment }) => segment);
}

/** The beginning of a text that takes at most so many 16-bit units, cut between two characters. */
export function cutText(text: string, length: number): string {
  if (text.length <= length) return text;
  let cut = '';
  for (const character of splitCharacters(text)) {
    if (cut.length + character.length > length) break;
    cut += character;
  }
  return cut;
}
