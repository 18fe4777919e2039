import { createHash, randomBytes } from 'node:crypto';

/** What the platforms and the club share, and no browser knows. It is made anew at each start. */
const SECRET = randomBytes(16).toString('hex');

export function md5(text: string): string {
  return createHash('md5').update(text).digest('hex');
}

/** A platform's signature over these values. */
export function sign(...values: string[]): string {
  return md5([...values, SECRET].join('_'));
}

/** Every pair as `name=value`, sorted and joined: what the networks sign. */
export function joinSorted(pairs: Iterable<readonly [string, string]>): string {
  return [...pairs]
    .map(([name, value]) => `${name}=${value}`)
    .sort()
    .join('');
}

/** The key that the club gives its clients for Mail.ru. */
export const MAIL_KEY = sign('mail key');
