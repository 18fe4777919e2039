import { logDEB } from './clientLog';
import { isPlatformAndroidApp, isPlatformYandexApp } from './hostPlatform';

// Where the client's files lie, and their versions. Offered by `CTBaseConst`.

/** Versions under these names are added to every game page and to every game's text table. */
export const NAME_VERSIONS_ADD_CTGAME = 'HTMLVerALL';
export const NAME_VERSIONS_ADD_L_GAME = 'LangXMLVerALL';

let baseUrl = '';
let baseDir = '';
let connectUrl = '';
const versions = new Map<string, string>();

export function setBaseUrl(url: string | null): void {
  baseUrl = url ?? baseUrl;
}

export function getBaseUrl(): string {
  return baseUrl;
}

export function setBaseDir(dir: string | null): void {
  baseDir = dir ?? baseDir;
}

export function setConnectUrl(url: string | null): void {
  connectUrl = url ?? connectUrl;
}

export function getConnectUrl(): string {
  return connectUrl;
}

export function pathSet(name: string, version: string): void {
  versions.set(name, version);
}

export function pathPresent(name: string): boolean {
  return versions.has(name);
}

/** The address of a file of the client. It stays the same for the life of the page, so it also serves as a key. */
export function pathGet(name: string, addBase = true): string {
  const path = pathGetEx(name, addBase);
  if (!isPlatformYandexApp()) return path;
  const result = path.replace(/^\//, '');
  logDEB(`pathGet result = ${result}`)();
  return result;
}

/** The address of a file that changes without a new client, such as the news: applications fetch it from the web. */
export function pathGetNet(name: string): string {
  return pathGetEx(name, true, isPlatformAndroidApp() || isPlatformYandexApp());
}

export function pathGetEx(name: string, addBase = true, connectBase = false): string {
  const clientBase = baseUrl + baseDir;
  const base = addBase ? (connectBase ? connectUrl : clientBase) : '';
  const path = (base.endsWith('/') && name.startsWith('/') ? base.slice(0, -1) : base) + name;
  const version = versionOf(name);
  return version ? `${path}?ver=${version}` : path;
}

function versionOf(name: string): string {
  const of = (key: string) => versions.get(key) ?? '';
  const page = name.includes('.html') ? of(NAME_VERSIONS_ADD_CTGAME) : '';
  const texts = name.includes('_l.xml') ? of(NAME_VERSIONS_ADD_L_GAME) : '';
  // the versions file names its folders without a leading slash
  return (of(name) || of(name.replace(/^\//, ''))) + page + texts;
}
