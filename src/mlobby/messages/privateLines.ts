import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { TChatLine } from '../chat/chatLines';

/** In the `param` of a private line they tell why the line before it was not taken. */
export const MARKER_DISABLE = 'sys_disable_chat';
export const MARKER_ANYFREND = 'sys_anyfrend_chat';
export const MARKER_TUR_BLOCK = 'sys_tur_block';

/** The keys of what the player reads in place of a marker. */
export const MARKER_NOTICES = new Map<string, string>([
  [MARKER_DISABLE, CELanguageConst.LOBBY_CHAT_SYS_DISABLE],
  [MARKER_ANYFREND, CELanguageConst.LOBBY_CHAT_SYS_ANYFREND],
  [MARKER_TUR_BLOCK, CELanguageConst.LOBBY_PRIVATE_MESSAGE_BLOCK_CHAT],
]);

/** A private line that has come and is not shown yet. */
export interface TPrivateLine {
  readonly m_uid: string;
  readonly m_nick: string;
  /** Banned names are masked; a ban of the writer covers all of it. */
  m_text: string;
  readonly m_color: number;
  readonly m_status: string;
  readonly m_black: boolean;
  /** When it came, hh:mm:ss. */
  readonly m_timestr: string;
  readonly m_param: string;
}

export function toPrivateLine(line: TChatLine, m_black: boolean, m_timestr: string): TPrivateLine {
  const { uid: m_uid, nick: m_nick, text: m_text, color: m_color, status: m_status, param: m_param } = line;
  return { m_uid, m_nick, m_text, m_color, m_status, m_black, m_timestr, m_param };
}
