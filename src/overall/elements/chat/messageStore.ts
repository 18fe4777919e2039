import { CTFunStat } from '../../object/CTFunStat';
import { CTMessage } from '../../object/CTMessage';

// The received messages of all chats, kept for a report or a ban of their sender. Offered by `CElementsConst`.

/** The store is cut to the newest `KEEP_MESSAGES` when it reaches `MAX_MESSAGES`. */
const MAX_MESSAGES = 10000;
const KEEP_MESSAGES = 500;

let messages: CTMessage[] = [];
let lastId = 0;
let showMessageInfo: ((mess: CTMessage) => void) | null = null;

export function initFunShowMessageInfo(fun: typeof showMessageInfo): void {
  showMessageInfo = fun;
}

/** Keeps a received message and gives it a number, never used twice. */
export function addGlobalMessage(
  uid: string,
  param: string,
  text: string,
  nick: string,
  color: number,
  status: string,
): number {
  const lidm = ++lastId;
  messages.push(new CTMessage(lidm, uid, param, text, nick, color, status));
  if (messages.length >= MAX_MESSAGES) messages = messages.slice(-KEEP_MESSAGES);
  return lidm;
}

export function getAllLidmMessage(uid: string): number[] {
  const id = CTFunStat.parseIntDef(uid, 0);
  return messages.filter((mess) => CTFunStat.parseIntDef(mess.m_uid, 0) === id).map((mess) => mess.m_lidm);
}

/** Offers to report the message with that number. */
export function showWinMessageInfo(lidm: string): void {
  const id = CTFunStat.parseIntDef(lidm, 0);
  const mess = id > 0 && messages.find((one) => one.m_lidm === id);
  if (mess) showMessageInfo?.(mess);
}
