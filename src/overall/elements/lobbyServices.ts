import type { TListener } from '../events/CTEvent';
import type { TextTable } from '../language/TextTable';
import { CTFunStat } from '../object/CTFunStat';
import type { CTCacheUsers } from '../struct/CTCacheUsers';
import type { CTThing } from '../struct/CTThing';

// Services of the lobby for elements that must not depend on it, offered by `CElementsConst`. The lobby installs them;
// until then every call gives a neutral result.

let usersCache: CTCacheUsers | null = null;
let callPage: ((name: string, ...args: string[]) => string) | null = null;
let isActiveWindow: (() => boolean) | null = null;
let addComment: ((obj: Element, str_id: string, lang: TextTable | null) => void) | null = null;
let delComment: ((obj: Element) => void) | null = null;
let addCacheListener: ((fun: TListener) => void) | null = null;
let delCacheListener: ((fun: TListener) => void) | null = null;
let socialLogin: ((type: string) => void) | null = null;
let setFullScreen: ((val: boolean) => void) | null = null;
let openChatSettings: (() => void) | null = null;
let showUserInfo: ((uid: number) => void) | null = null;
let openPrivateChat: ((uid: string, nick: string) => void) | null = null;
let inviteFriend: ((vuid: string) => void) | null = null;
let goToPlayer: typeof funGoToLocationFriendSocial | null = null;
let findThingIcon: ((id: string) => string | null) | null = null;
let findThing: ((id: string) => CTThing | null) | null = null;

/** The lobby's cache of other players. */
export function initCacheUsers(cache: CTCacheUsers | null): void {
  usersCache = cache;
}

export function getCacheUsers(): CTCacheUsers | null {
  return usersCache;
}

export function initBaseFunsLoader(funJS: typeof callPage, funIsActive: typeof isActiveWindow): void {
  callPage = funJS;
  isActiveWindow = funIsActive;
}

/** Asks the page to call the player back to an inactive window. */
export function sendEventSwithcSatetJS(state: string, alert = ''): void {
  callPage?.('activeTitleBlink', state, alert);
}

export function isActiveFlashWindow(): boolean {
  return isActiveWindow?.() ?? true;
}

export function initFunComment(add: typeof addComment, del: typeof delComment): void {
  addComment = add;
  delComment = del;
}

/** Gives an element a hover comment by text key, from a text table of its own or the common one. */
export function addObjectComment(obj: Element, str_id: string, lang: TextTable | null = null): void {
  addComment?.(obj, str_id, lang);
}

export function delObjectComment(obj: Element): void {
  delComment?.(obj);
}

export function initFunCacheUsers(add: typeof addCacheListener, del: typeof delCacheListener): void {
  addCacheListener = add;
  delCacheListener = del;
}

/** The listener hears `EVENT_UPDATE_NS_USER_CACH` for every changed player. */
export function addFunCacheUsers(fun: TListener): void {
  addCacheListener?.(fun);
}

export function delFunCacheUsers(fun: TListener): void {
  delCacheListener?.(fun);
}

export function initFunSocialUserLogin(fun: typeof socialLogin): void {
  socialLogin = fun;
}

/** The type is a network's sign-in code, "FASTREG_USER" or "fastregconvert". */
export function funSocialUserLogin(type: string): void {
  socialLogin?.(type);
}

export function initFunWindowScrin(fun: typeof setFullScreen): void {
  setFullScreen = fun;
}

/** Enters (true) or leaves (false) the page's full screen. */
export function setWindowScrin(val = false): void {
  setFullScreen?.(val);
}

export function initFunWinChatTypeWork(fun: typeof openChatSettings): void {
  openChatSettings = fun;
}

/** Opens the settings, where the player can switch the chat on again. */
export function viewWinChatTypeWork(): void {
  openChatSettings?.();
}

export function initFunShowUserInfo(fun: typeof showUserInfo): void {
  showUserInfo = fun;
}

export function showWinUserInfo(uid: string): void {
  const id = CTFunStat.parseIntDef(uid, 0);
  if (id > 0) showUserInfo?.(id);
}

export function initFunOpenPrivateChat(fun: typeof openPrivateChat): void {
  openPrivateChat = fun;
}

export function funOpenPrivateChat(uid: string, nick: string): void {
  openPrivateChat?.(uid, nick);
}

export function initFunAddFriendSocial(fun: typeof inviteFriend): void {
  inviteFriend = fun;
}

export function funAddFriendSocial(vuid = ''): void {
  inviteFriend?.(vuid);
}

export function initFunGoToLocationFriendSocial(fun: typeof goToPlayer): void {
  goToPlayer = fun;
}

/** Takes the player to where another player is. `dialog`: leave a running game without asking first. */
export function funGoToLocationFriendSocial(
  guid = '',
  hand = '',
  room = '',
  table = '',
  key = '',
  any = false,
  dialog = false,
): void {
  goToPlayer?.(guid, hand, room, table, key, any, dialog);
}

/** Only the first and the third are ever called; the others keep their places. */
export function initFunThingSmall(
  fun_small: typeof findThingIcon,
  _fun_obj: null,
  fun_data: typeof findThing,
  _fun_inits: null = null,
): void {
  findThingIcon = fun_small;
  findThing = fun_data;
}

export function getThingSmallUrl(id: string): string {
  const file = findThingIcon?.(id);
  return file ? `img/svg/things15x15/${file}` : '';
}

export function getThingData(id: string): CTThing | null {
  return findThing?.(id) ?? null;
}

export function getThingUrl(id: string): string {
  const thing = getThingData(id);
  return thing ? `img/svg/things/${thing.m_src}.svg` : '';
}
