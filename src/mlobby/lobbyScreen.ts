import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTUserInfo } from '../overall/struct/CTUserInfo';
import type { TToteResult } from '../overall/struct/user/CTUserConst';
import { CTLobbyConst } from './CTLobbyConst';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { showBox } from './lobbyWindows';

/** Milliseconds for which a notice at the tournaments button stays, and for which it fades. */
const NOTICE_TIME = 5000;
const NOTICE_FADE = 3500;

const THEMES = new Map([
  [CTBaseConst.TYPE_WORK_COLORS_WHITE, 'def'],
  [CTBaseConst.TYPE_WORK_COLORS_GREEN, 'green'],
  [CTBaseConst.TYPE_WORK_COLORS_BROWN, 'brown'],
  [CTBaseConst.TYPE_WORK_COLORS_BLACK, 'black'],
  [CTBaseConst.TYPE_WORK_COLORS_MULTI, 'multi'],
]);

export function onShowError(view: CVLobby, text: string, title: string): void {
  const win = showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
  if (title) win.updateLanguage(title);
}

/** Explains what each status gives. */
export function viewStatusInfo(view: CVLobby): void {
  const [name, ok] = [CELanguageConst.CASH_TEXT_WIN_INFO_STATUS_NAME, CELanguageConst.LOBBY_WINDOW_BUTTON_OK];
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  const text = CTUserInfo.getHtmlInfoStatus();
  win.initAsWinText(CELanguageConst.getLanguageStr(name), text, CELanguageConst.getLanguageStr(ok));
  view.m_windows.open(win);
}

/** What the player's bet on a tournament has brought. */
export function onResultTote(view: CVLobby, event: CTEvent<TToteResult | null>): void {
  if (!event.context) return;
  const { m_all, m_bet, m_win } = event.context;
  const text = CELanguageConst.getLanguageStr(CELanguageConst.TURNIR_TOTE_TXT_RESULT)
    .replace('{all}', String(m_all))
    .replace('{bet}', String(m_bet))
    .replace('{win}', String(m_win));
  view.m_money_news.tell(text, CELanguageConst.TURNIR_TOTE_WIN_NAME);
}

/**
 * The tournament that the player has entered calls them in words, which follow the language. The club's news of
 * tournaments are notices at the tournaments' button, which go by themselves. Without either the button gets a mark.
 */
export function onSelectTurnirs(view: CVLobby, event: CTEvent<string | (() => string) | null>): void {
  const pid = CVLobbyConst.PID_TAB_TURNIRS;
  if (view.m_cur_navigator?.getPid() === pid) return;
  if (!event.context) {
    view.m_user_tools?.addMarker(pid, false);
    return;
  }
  if (typeof event.context === 'function') {
    view.m_navigator_tabs?.m_call.show(event.context, () => view.setActiveTab(pid));
    return;
  }
  const box = view.m_user_tools?.getTabElement(pid)?.getBoundingClientRect();
  if (!box?.width) return; // there are no tournaments here
  const [x, y] = [box.left + box.width / 2, box.top + box.height / 2].map(Math.round);
  view.showSwimComment(x, y, event.context, false, false, NOTICE_TIME, NOTICE_FADE, 1, true);
}

/** The page has entered or left full screen, or was refused it. */
export function onFullScreen(view: CVLobby): void {
  view.m_navigator_tabs?.setScreen(document.fullscreenElement !== null);
}

/** The browser may refuse; its events tell what has become of it. */
export function setWindowScrin(view: CVLobby, full: boolean | null): void {
  if (!view.m_navigator_tabs || full === null || full === undefined) return;
  const isFull = document.fullscreenElement !== null;
  if (full === isFull) return;
  const asked = full ? document.documentElement.requestFullscreen?.() : document.exitFullscreen?.();
  asked?.catch((error: Error) => CTBaseConst.logDEB('setWindowScrin', error.message)());
}

/** Gives the page one of its colour themes; an unknown number is the first. */
export function setNewColor(theme: number): void {
  const name = `vmcl_body_set_all_vars_${THEMES.get(theme) ?? 'dusk'}`;
  if (document.body.className !== name) document.body.className = name;
}

/** The tabs are there: offers the lobby's services to all elements. */
export function onLoadToolsView(view: CVLobby): void {
  CElementsConst.initFunShowUserInfo(view.onShowUserInfo);
  CElementsConst.initFunShowMessageInfo(view.onShowWinMessageInfo);
  CElementsConst.initFunOpenPrivateChat(view.onClickPravatMess);
  CElementsConst.initFunAddFriendSocial(view.showAddSocialFriends);
  CElementsConst.initFunGoToLocationFriendSocial(view.gotoUserLocationSocFriend);
  const lobby = view.lobby();
  if (!lobby.isInitThingsXml()) {
    lobby.addEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(view, view.onLoadThings));
    lobby.initThingsXml();
  } else if (view.m_logindata) view.onLoadThings(new CTEvent(CTLobbyConst.EVENT_LOADTHINGS));
}
