import { CTFunStat } from '../../object/CTFunStat';
import { parseUserRanges, type TUserRange } from '../people/userRanges';

// Tournaments and games that forbid private messages from outside. Offered by `CElementsConst`.

/** The private-messages view keeps records of its own; here they only wait. */
type HeldMessages = object[];

/** Players whose private messages count while a tournament blocks the chat; null: no block. */
let allowed: Set<string> | null = null;
let held: HeldMessages = [];
let adminRanges: TUserRange[] = [];
let onUnblock: ((messages: HeldMessages) => void) | null = null;
let gameBlockTest: ((uid: string) => boolean) | null = null;

/** `fun` receives the held messages when a block ends, `admins` lists ids and ranges that always may write. */
export function initFunChatBlock(
  fun: typeof onUnblock,
  admins: string,
  fun_isblock: typeof gameBlockTest = null,
): void {
  onUnblock = fun;
  gameBlockTest = fun_isblock;
  adminRanges = parseUserRanges(admins);
}

export function setActiveBlockChat(uids: readonly (string | number)[]): void {
  allowed = new Set(uids.map(String));
}

export function delBlockChat(uid: string | number): void {
  allowed?.delete(String(uid));
}

export function addPrivatMessSteck(mess: object | null): void {
  if (mess) held.push(mess);
}

export function getPrivatMessSteck(): HeldMessages {
  return held;
}

export function setDisableBlockChat(): void {
  allowed = null;
  onUnblock?.(held);
  held = [];
}

export function isVisibleMessChat(uid: string): boolean {
  if (!allowed || allowed.has(uid)) return true;
  if (!uid) return false;
  const id = CTFunStat.parseIntDef(uid, 0);
  return adminRanges.some(({ m_min, m_max }) => m_min <= id && id <= m_max);
}

export function isBlockMessGame(uid: string): boolean {
  return gameBlockTest?.(uid) ?? false;
}
