import { mix } from './signature';

/** Writes a value so that only the owner of the session key can read it. */
export function scramble(value: string, key: string): string {
  const bytes = Array.from(value, (sign) => sign.charCodeAt(0));
  mix(bytes, key, Math.max(key.length, bytes.length));
  return bytes.map((byte) => `%${byte.toString(16).padStart(2, '0')}`).join('');
}
