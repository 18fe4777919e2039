/** The text codec of the protocol: every byte a "%" and two hexadecimal digits, the Russian letters as Windows-1251. */

const HEX = Array.from({ length: 256 }, (_, byte) => `%${byte.toString(16).padStart(2, '0')}`);
const WINDOWS_1251 = [...new TextDecoder('windows-1251').decode(Uint8Array.from({ length: 256 }, (_, byte) => byte))];
const UTF_8 = new TextDecoder('utf-8', { ignoreBOM: true });

/** Second bytes that after "Г" (C3) are punctuation of Windows-1251: … ‘ ’ “ ” • – — no-break space « № ». */
const PUNCTUATION = new Set([0x85, 0x91, 0x92, 0x93, 0x94, 0x95, 0x96, 0x97, 0xa0, 0xab, 0xb9, 0xbb]);
/** Two bytes each, which would also be a Russian capital and a sign that hardly anybody writes behind it. */
const NEIGHBOURS = listPairs('ІЇЄҐЎӘҒҚҢҰҮ\u0301\u0306');
/** The same, but for a word of capitals: there it is the sign, as the ” of “ПРОГРЕСС”. */
const SMALL_NEIGHBOURS = listPairs('іїєґўәғқңөұү');
const QUOTE = 0xab;
const QUOTE_END = 0xbb;
const YO = 0xa8;
const YO_SMALL = 0xb8;

export function encodeText(text: string): string {
  const bytes = new TextEncoder().encode(text.normalize()); // a copied "й" may be two characters
  let out = '';
  for (let i = 0; i < bytes.length; i++) {
    const letter = russianLetter(bytes[i], bytes[i + 1]);
    out += HEX[letter || bytes[i]];
    if (letter) i++;
  }
  return out;
}

export function decodeText(text: string): string {
  const bytes = readBytes(text);
  let out = '';
  for (let i = 0; i < bytes.length; i++) {
    const length = bytes[i] < 0xc2 ? 1 : runLength(bytes, i);
    if (length === 1) out += WINDOWS_1251[bytes[i]];
    else out += UTF_8.decode(Uint8Array.from(bytes.slice(i, i + length)));
    i += length - 1;
  }
  return out;
}

/** Reads UTF-8; a text that is none is read unit by unit, as old pages wrote it. */
export function decodeLenient(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text.replace(/%u([\da-fA-F]{4})|%([\da-fA-F]{2})/g, (_, unit, byte) =>
      String.fromCharCode(Number.parseInt(unit ?? byte, 16)),
    );
  }
}

/** The Windows-1251 byte of a two-byte UTF-8 character; 0 when it is none of the 66 Russian letters. */
function russianLetter(lead: number, next: number): number {
  if (lead !== 0xd0 && lead !== 0xd1) return 0;
  const code = ((lead & 0x1f) << 6) | (next & 0x3f);
  if (code === 0x401) return YO;
  if (code === 0x451) return YO_SMALL;
  return code >= 0x410 && code <= 0x44f ? code - 0x410 + 0xc0 : 0;
}

function listPairs(letters: string): ReadonlySet<string> {
  return new Set([...letters].map((letter) => new TextEncoder().encode(letter).join()));
}

function readBytes(text: string): number[] {
  const bytes: number[] = [];
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    if (unit === 0x25) {
      const number = Number.parseInt(text.slice(i + 1, i + 3), 16) || 0;
      bytes.push(number < 0 ? number + 256 : number);
      i += 2;
    } else if (unit < 0x80) bytes.push(unit);
  }
  return bytes;
}

/** How many bytes from `i` on are one character in UTF-8; 1 when the byte is a Windows-1251 character of its own. */
function runLength(bytes: number[], i: number): number {
  const [lead, second, third] = [bytes[i], bytes[i + 1], bytes[i + 2]];
  const emojiMark = lead === 0xef && second === YO_SMALL && third === 0x8f;
  if (lead === 0xd3 && second === YO && third >= 0xe0) return 2; // "Ө": no Russian word has "УЁ" before a small letter
  if ((second === YO || second === YO_SMALL) && !emojiMark) return 1;
  const pair = `${lead},${second}`;
  if (NEIGHBOURS.has(pair)) return 2;
  if (SMALL_NEIGHBOURS.has(pair)) return isCapital(bytes[i - 1]) && isCapital(bytes[i - 2]) ? 1 : 2;
  // below A0 it would be a control character
  if (lead === 0xc2) return second < 0xa0 || !isTail(second) || (second === QUOTE_END && isQuoted(bytes, i)) ? 1 : 2;
  if (lead === 0xc3 && !PUNCTUATION.has(second)) return isTail(second) ? 2 : 1;
  if (lead < 0xe0 || lead > 0xf4) return 1;
  const length = lead < 0xf0 ? 3 : 4;
  const tail = bytes.slice(i + 1, i + length);
  return tail.length === length - 1 && tail.every(isTail) && isSecond(lead, second) ? length : 1;
}

/** The « before, at the beginning or behind a blank, is a single byte: so is its », as in «КЛУБ ЗНАТОКОВ». */
function isQuoted(bytes: number[], i: number): boolean {
  const start = bytes.lastIndexOf(QUOTE, i);
  return start === 0 || bytes[start - 1] < 0x80;
}

function isCapital(byte: number): boolean {
  return byte === YO || (byte >= 0xc0 && byte <= 0xdf);
}

function isTail(byte: number): boolean {
  return byte >= 0x80 && byte <= 0xbf;
}

/** Leaves out overlong forms, surrogates and codes beyond Unicode. */
function isSecond(lead: number, second: number): boolean {
  if (lead === 0xe0) return second >= 0xa0;
  if (lead === 0xed) return second < 0xa0;
  if (lead === 0xf0) return second >= 0x90;
  return lead !== 0xf4 || second < 0x90;
}
