import { maskBannedNames } from './chat/chatCensor';

// What the client mails to support by itself, offered by `CElementsConst`. The lobby installs the way there.

/** How much of the client's log goes with a caught message. */
const LOG_CHARS_CENSOR = 2024;

let mailSupport: ((subject: string, mess: string, log?: number) => void) | null = null;

export function initFunSendEmailSupport(fun: typeof mailSupport): void {
  mailSupport = fun;
}

/** Mails an error report with the whole log, without a window. */
export function sendErrorRepportToSupport(mess: string): void {
  mailSupport?.('', mess);
}

/** The text with banned names masked; one that the player sends is also reported to support. */
export function checkMessageUser(mess: string, send = true): string {
  if (!mess || !mailSupport) return mess;
  const masked = maskBannedNames(mess);
  if (send && masked !== mess) mailSupport('', mess, LOG_CHARS_CENSOR);
  return masked;
}
