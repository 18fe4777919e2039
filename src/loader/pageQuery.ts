import { versionsName } from './fileAddresses';

type TGet = (name: string) => string | null;

/** Parameters that decide from where the client takes its files, and the address to which each of them leads. */
const PLACES: [name: string, leadsTo: (get: TGet, page: string) => string][] = [
  ['baseurl_id', (get, page) => get('baseurl_id') ?? pageFolder(page)],
  ['basedir', (get, page) => (get('baseurl_id') ?? pageFolder(page)) + (get('basedir') ?? '')],
  ['baseconnect', (get) => get('baseconnect') ?? ''],
  ['versions', versionsPlace],
  ['version', versionsPlace],
];

function versionsPlace(get: TGet, page: string): string {
  const folder = (get('baseurl_id') ?? pageFolder(page)) + (get('basedir') ?? '');
  return folder + versionsName(get('versions') ?? '', get('version') ?? '');
}

/** Splits the query of the page address. Values stay as they stand there; the last one of a name counts. */
export function readPageQuery(search: string): Map<string, string> {
  const query = new Map<string, string>();
  for (const piece of search.replace(/^\?/, '').split('&')) {
    const at = piece.indexOf('=');
    if (at >= 0) query.set(piece.slice(0, at), piece.slice(at + 1));
  }
  return query;
}

/**
 * Drops the places that lead to a foreign server: a prepared link must not bring in its own markup or receive the
 * player's login. What the page itself configured (`configured`) is trusted, and so is an application's own page.
 */
export function dropForeignPlaces(query: Map<string, string>, configured: TGet, page: string): void {
  if (!/^https?:/.test(page)) return;
  // any other file of the site may be a picture that a player has uploaded
  if (!/^config\/[\w.-]+\.ini$/.test(query.get('config') ?? '')) query.delete('config');
  const get: TGet = (name) => query.get(name) ?? configured(name);
  for (const [name, leadsTo] of PLACES) {
    if (query.has(name) && !isOwnAddress(leadsTo(get, page), page)) query.delete(name);
  }
}

/** The address of the folder in which the page lies, with its last slash. */
export function pageFolder(page: string): string {
  const path = page.split(/[?#]/)[0];
  return path.slice(0, path.lastIndexOf('/') + 1);
}

/**
 * A file's name follows directly, so the server's name must have ended; one platform drops the first slash. Behind a
 * question mark the name would count for nothing, and one file, such as that picture, stand for all.
 */
function isOwnAddress(address: string, page: string): boolean {
  const isOwn = (text: string): boolean => originOf(`${text}x`, page) === originOf(page, page);
  return !address.includes('?') && [address, address.replace(/^\//, '')].every(isOwn);
}

function originOf(address: string, page: string): string | null {
  try {
    return new URL(address, page).origin;
  } catch {
    return null; // not an address at all, so nobody's own
  }
}
