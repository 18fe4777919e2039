import { CELanguageConst } from '../overall/language/CELanguageConst';
import { parseIntDef } from '../overall/object/parseIntDef';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { CVNavigatorWinTab } from './CVNavigatorWinTab';
import { showBox } from './lobbyWindows';

/** Rooms with a name of their own; every higher one is called like the first. */
const NAMED_ROOMS = 4;

/** The link to where the player is: "url:handler:room", then the table and, if it is private, its key. */
export function getLocationUrl(view: CVLobby): string {
  return view.m_navigator_game?.getLocationUrl() ?? '';
}

export function getHandlerLocation(view: CVLobby): string {
  return view.m_navigator_game?.getHandlerLocation() ?? '';
}

/** A block "name:value" out of the blocks that a chat message carries, parted by semicolons. */
export function getBlockParam(text: string, name: string): string {
  const start = text.indexOf(`${name}:`);
  return start < 0 ? '' : text.slice(start).split(';', 1)[0];
}

/** A link as players read it; empty when it leads nowhere that this club knows. */
export function getLocationText(link: string): string {
  const fields = link.split(':');
  const [, handler = '', room, table] = fields;
  const game = handler && CELanguageConst.getLanguageStr(handler + CELanguageConst.PREFIX_GAMES_NAME);
  if (!game || room === undefined) return game;
  const number = parseIntDef(room, 0);
  if (number <= 0) return '';
  const name = CELanguageConst.LOBBY_BUTTON_ROOMS + (number > NAMED_ROOMS ? 1 : number);
  const place = table === undefined ? '' : `->t_${parseIntDef(table, 0)}`;
  return `${game}->${CELanguageConst.getLanguageStr(name)}${place}${fields.length > 4 ? '(privat)' : ''}`;
}

/** Asks whether to go where a link leads; false when it names no game. `onGo` runs before the games tab takes over. */
export function gotoLocationUrl(view: CVLobby, link: string, onGo?: () => void): boolean {
  if (!link.split(':')[1]) return false;
  const go = (): boolean => {
    onGo?.();
    return view.setGotoLocationUrl(link);
  };
  // in a running game the question is that of the games tab, which tells what leaving costs
  if (view.m_navigator_game?.m_stay.isPlaying()) return go();
  const text = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_GOTO_ISGOTO_MESSAGE);
  showBox(view, {
    name: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
    text: text.replace('{location}', () => view.getLocationText(link)),
    ok: CELanguageConst.LOBBY_WINDOW_BUTTON_YES,
    cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_NO,
    onOk: go,
  });
  return true;
}

export function setGotoLocationUrl(view: CVLobby, link: string): boolean {
  const [, handler = '', room = '', table = '', key = ''] = link.split(':');
  if (!handler) return false;
  view.m_navigator_game?.setGoToLocation('', handler, room, table, key, false, false);
  return true;
}

/** With a friend's id the club finds the place. The window of the friends would lock it, so it goes on arrival. */
export function gotoUserLocationSocFriend(
  view: CVLobby,
  uid = '',
  handler = '',
  room = '',
  table = '',
  key = '',
  any = false,
  ask = false,
): void {
  const onArrive = (): void =>
    (view.getNavigator(CVLobbyConst.PID_TAB_SFRENDS) as CVNavigatorWinTab | null)?.hideWindow();
  view.m_navigator_game?.setGoToLocation(uid, handler, room, table, key, any, ask, onArrive);
}
