import { WireError } from './WireError';

const utf8 = new TextDecoder('utf-8', { fatal: true });
const cyrillic = new TextDecoder('windows-1251');

/** Writes what a player typed: every byte as %xx, Russian letters in Windows-1251, all else in UTF-8. */
export function encodeText(text: string): string {
  let coded = '';
  for (const sign of text) {
    for (const byte of russianByte(sign) ?? Buffer.from(sign)) coded += `%${byte.toString(16).padStart(2, '0')}`;
  }
  return coded;
}

function russianByte(sign: string): number[] | null {
  if (sign === 'Ё') return [0xa8];
  if (sign === 'ё') return [0xb8];
  return sign >= 'А' && sign <= 'я' ? [sign.charCodeAt(0) - 0x350] : null;
}

/** Reads what `encodeText` writes; throws when there is anything but %xx in it. */
export function decodeText(coded: string): string {
  if (!/^(%[0-9a-f]{2})*$/i.test(coded)) throw new WireError('a text is not in percent code');
  const bytes = Buffer.from(coded.replaceAll('%', ''), 'hex');
  let text = '';
  for (let at = 0; at < bytes.length; ) {
    const size = utf8Size(bytes, at);
    const part = bytes.subarray(at, at + size);
    text += size > 1 ? utf8.decode(part) : cyrillic.decode(part);
    at += size;
  }
  return text;
}

/** Length of the UTF-8 run that begins here; 1 for ASCII and for a Russian letter in Windows-1251. */
function utf8Size(bytes: Buffer, at: number): number {
  const lead = bytes[at] ?? 0;
  const size = lead >= 0xf0 ? 4 : lead >= 0xe0 ? 3 : lead >= 0xc2 ? 2 : 1;
  const run = bytes.subarray(at, at + size);
  const isEmojiMark = run.equals(Buffer.from([0xef, 0xb8, 0x8f]));
  if (size === 1 || ((run[1] === 0xa8 || run[1] === 0xb8) && !isEmojiMark)) return 1; // Ё and ё follow a letter
  try {
    utf8.decode(run);
    return size;
  } catch {
    return 1;
  }
}
