/** The signature of a pack: its length and number as written in the header, mixed with the session's sid and key. */
export function signPacket(length: string, sequence: string, sid: string, key: string): string {
  const last = sequence ? sequence.charCodeAt(sequence.length - 1) : 0;
  const codes = Array.from(sid, (char) => char.charCodeAt(0) ^ last);
  for (const text of [length, sequence, key]) mixText(codes, text);
  return codes
    .map((code) => code.toString(16).padStart(2, '0'))
    .join('')
    .toUpperCase();
}

/**
 * Opens a value that the server scrambled with the session's key: "%37%34" is two bytes, each of them XORed with
 * every key character whose turn falls on it.
 */
export function decodeBytes(text: string, key: string): string {
  if (!text) return '';
  const codes = text
    .split('%')
    .slice(text.startsWith('%') ? 1 : 0)
    .map((digits) => Number.parseInt(digits.replace(/[^0-9a-f]/gi, '') || '0', 16));
  mixText(codes, key);
  return String.fromCharCode(...codes);
}

/** Walks the longer of the two once; the shorter one starts again as often as needed. */
function mixText(codes: number[], text: string): void {
  if (!text || !codes.length) return;
  for (let i = 0; i < Math.max(codes.length, text.length); i++) {
    codes[i % codes.length] ^= text.charCodeAt(i % text.length);
  }
}
