import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTSession } from '../overall/struct/CTSession';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { CVNavigatorChat } from './chat/CVNavigatorChat';
import { CVNavigatorGames } from './games/CVNavigatorGames';

// The tabs that each session begins with, and what the lobby hears from them.

export function newGames(view: CVLobby): CVNavigatorGames {
  const games = new CVNavigatorGames();
  const onInit = CTBaseConst.isPlatformAndroidApp() ? view.onInitHandlersMobil : view.onInitHandlers;
  games.addEventListeners(
    CVNavigatorGames.EVENT_INGAME,
    CTEvent.CBind(view, view.onInGameNavigator0),
    CVNavigatorGames.EVENT_OUTGAME,
    CTEvent.CBind(view, view.onOutGameNavigator0),
    CVNavigatorGames.EVENT_END_GAME,
    CTEvent.CBind(view, view.onEndGameNavigator0),
    CVNavigatorGames.EVENT_INIT_HANDLERS,
    CTEvent.CBind(view, onInit),
    CElementsConst.EVENT_SELECTS_TAB,
    CTEvent.CBind(view, view.onSelectGameTab),
  );
  return games;
}

/** The lobby knows the tab already, and may be asked for it meanwhile. */
export function initGames(view: CVLobby, games: CVNavigatorGames, session: CTSession): void {
  const panel = (pid: string) => view.m_navigator_panel?.getPanel(pid) ?? null;
  const { titles, handlersUpdater } = view.lobby();
  const groups = [panel(CVLobbyConst.PID_TAB_GAMES), panel(CVLobbyConst.PID_TAB_GAME)] as const;
  games.init(view.newTabDiv(), ...groups, view, session, titles, handlersUpdater, null);
}

export function newChat(view: CVLobby): CVNavigatorChat {
  const chat = new CVNavigatorChat();
  chat.addEventListeners(
    CElementsConst.EVENT_SELECTS_TAB,
    CTEvent.CBind(view, view.onSelectChatTab),
    CVNavigatorChat.EVENT_EXIT_CHAT,
    CTEvent.CBind(view, view.onExitChat),
  );
  return chat;
}
