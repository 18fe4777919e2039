import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTUserInfo } from '../overall/struct/CTUserInfo';
import { saveFields } from '../overall/struct/store/gameFields';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';

/** The player has changed the language: remembers it and writes every text anew. */
export function onLanguageUpdate(view: CVLobby): void {
  const user = view.lobby().user;
  const language = CELanguageConst.getCurLanguage();
  if (user?.isLogin) user.m_language = language;
  saveFields(view.lobby().getShared(), CVLobbyConst.NAME_LOBBY, { m_language_value: language });
  if (view.m_user_tools) {
    view.m_user_tools.updateLanguage();
    const status = user?.isLogin ? user.status : '';
    const name = status && CELanguageConst.getStatusName(status);
    view.m_user_tools.setStatus(name && CTUserInfo.getHtmlNickBase(name, status));
  }
  view.m_windows.updateLanguage();
  view.m_tabs.updateLanguage();
}

/**
 * Shows a text beside a point of the window; `text` is markup with every value in it escaped. A note stays until the
 * pointer moves on, any other notice goes by itself after the given milliseconds.
 */
export function showSwimComment(
  view: CVLobby,
  x: number,
  y: number,
  text: string,
  note = true,
  hold = false,
  time = 2000,
  fade = 3000,
  held = 1,
  close = false,
): void {
  if (note) view.m_notes.showNote(x, y, text);
  else view.m_notes.showNotice(x, y, text, { hold, time, fade, held, close });
}
