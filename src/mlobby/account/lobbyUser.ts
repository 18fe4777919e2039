import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { newBox, showBox } from '../lobbyWindows';

/** With more other accounts than this in one browser, the list of them begins anew. */
const MAX_ACCOUNTS = 3;

/** Brings the lobby into the signed-in state; false when the sign-in was undone, so that nothing may follow it. */
export function showUser(view: CVLobby): boolean {
  const user = view.lobby().user;
  if (!user?.isLogin) return false;
  view.setNewInfo();
  const others = view.isAnyUserLogin();
  if (Math.abs(others) > MAX_ACCOUNTS) view.sendUsersLogin();
  if (others > 0) {
    refuseAccount(view);
    return false;
  }
  view.m_accounts.follow();
  view.m_user_tools?.setUser();
  for (const [type, listener] of userListeners(view)) user.addEventListener(type, listener);
  if (user.isProfile()) view.onUpdateProfile();
  else user.doProfileLoad();
  if (user.isBalanceFun()) view.onGetBalanceVirt();
  else user.doBalanceVirtGet();
  view.m_parts.admit(user.m_id);
  for (const tab of view.getTabs()) tab.onAuthorization?.();
  view.m_inbox.onAuthorization();
  loadSocialFriends(user);
  view.updateVisualLimit();
  openStore(view);
  return true;
}

function refuseAccount(view: CVLobby): void {
  view.m_bars.showSignedOut();
  view.lobby().network?.clear(); // a sign-out would end the game that they play on another device
  view.lobby().doLogout();
  view.onVisibleLobbyError(new CTEvent(CVLobbyConst.EVENT_DUBLICATE_CLIENT15));
}

function userListeners(view: CVLobby): [string, TListener][] {
  const refund = CTEvent.CBind(view, view.onBalanceRefund);
  const limit = CTEvent.CBind(view, view.onMaxFBList);
  // the next session in this page starts with the same parameters
  const rights = CTEvent.CBind(view, ({ context }: CTEvent) =>
    view.lobby().core.paramSet('api_settings', String(context)),
  );
  return [
    [CElementsConst.EVENT_CHANGE_SETINGS_SOC, rights],
    [CTUser.EVENT_PROFILE_LOAD, CTEvent.CBind(view, view.onUpdateProfile)],
    [CTUser.EVENT_PROFILE_SAVE, CTEvent.CBind(view, view.onUpdateProfile)],
    [CTUser.EVENT_UPDATE_AVATAR, CTEvent.CBind(view, view.onUpdateAvatarUser)],
    [CTUser.EVENT_BALANCE_VIRT_GET, CTEvent.CBind(view, view.onGetBalanceVirt)],
    [CTUser.EVENT_RATING_UPDATE, CTEvent.CBind(view, view.onRatingUpdate)],
    [CTUser.EVENT_BALANCE_REFUND, refund],
    [CTUser.EVENT_STOP_BALANCE_REFUND, refund],
    [CTUser.EVENT_START_TIMER_REFUND, refund],
    [CTUser.EVENT_STOP_TIMER_REFUND, refund],
    [CTUser.EVENT_BALANCE_REFUND_CONTINUE, refund],
    [CTUser.EVENT_FB_MAX_FRIENDS, limit],
    [CTUser.EVENT_FB_MAX_BLACK, limit],
    [CTUser.EVENT_NO_ANSWER, CTEvent.CBind(view, view.onNoAnswer)],
    [CTUser.EVENT_NEW_PAY_SET, CTEvent.CBind(view, view.onShowNewPay)],
    [CTUser.EVENT_ITEMS_CHANGE, CTEvent.CBind(view, view.onSendThingsViewInfo)],
    [CTUser.EVENT_TOTE_RESULT, CTEvent.CBind(view, view.onResultTote)],
  ];
}

function loadSocialFriends(user: CTUser): void {
  if (CTBaseConst.isSocialsVK()) user.doGetFriendsVK();
  else if (CTBaseConst.isSocialsML()) user.doGetFriendsML();
  else if (CTBaseConst.isSocialsOK()) user.doGetFriendsOK();
}

/** An application's store now hands over what was bought and is not confirmed yet. Its code came with the start. */
async function openStore(view: CVLobby): Promise<void> {
  if (CTBaseConst.isGooglePlay()) (await import('../../android/CTGooglePay')).CTGooglePay.initGoogle(view);
  if (CTBaseConst.isAppYandex()) (await import('../../overall/social/CTYandexAPI')).CTYandexAPI.initPayments(view);
}

/** Returns the player to the place that the club has kept; false when there is none. */
export function onUserLocation(view: CVLobby, place: TLoginPlace | null): boolean {
  const user = view.lobby().user;
  const games = view.m_navigator_game;
  if (user) view.m_return.m_seat.comeBack(!!place?.m_repl && place.m_loc1.m_table > 0);
  if (!place || !user) return false;
  user.m_freplace = place.m_repl;
  if (!place.m_repl) games?.noReplChatOpen();
  else {
    if (games?.isReplaceLocation(place.m_loc1)) games.setLocation(place.m_loc1);
    if (place.m_loc2) view.m_turnirs.returnTo(place.m_loc2);
    showPlace(view, place);
  }
  if (!place.m_repl || !place.m_loc2) CElementsConst.setDisableBlockChat();
  return place.m_repl;
}

/** A game comes first. Who waits for the next match of a tournament finds the tab and the forms in which they did so. */
function showPlace(view: CVLobby, { m_loc1, m_loc2 }: TLoginPlace): void {
  const showTurnirs = (): void => view.setActiveTab(CVLobbyConst.PID_TAB_TURNIRS);
  const isInMatch = !!m_loc2 && m_loc2.m_table_id > 0;
  if (isInMatch || m_loc1.m_table > 0) {
    view.m_return.dropTab();
    if (isInMatch) showTurnirs();
  } else {
    if (!view.m_return.showTab() && m_loc2?.m_tur_id) showTurnirs();
    view.m_forms.reopen();
  }
}

/** The own profile has come or was saved. A failed request still shows what is known. */
export function onUpdateProfile(view: CVLobby): void {
  const user = view.lobby().user;
  if (!user) return;
  const { m_id, m_vuid, m_nick, m_status, m_color, m_things, m_ids, m_avatar, m_rating } = user.getUserInfo();
  const cache = view.lobby().cacheUsers;
  cache.addInfoGame(m_id, m_vuid, m_nick, m_status, m_color, m_things, m_ids, m_avatar, m_rating);
  view.onUpdateAvatarUser();
  view.m_user_tools?.setRating(m_rating);
  for (const tab of view.getTabs()) tab.updateProfile?.();
  if (CTBaseConst.isSocials() && view.m_reg_social) {
    view.m_social.setNew(false);
    view.openHelpNavigator();
  }
  view.m_kept.saveNow();
}

/** With `cached`, an uploaded picture may come from the browser's cache. */
export function onUpdateAvatarUser(view: CVLobby, cached = false): void {
  const user = view.lobby().user;
  if (!user) return;
  const { m_avatar, m_id, m_status, m_things } = user;
  const url = CElementsConst.getUrlAvatar(m_avatar, m_id, cached);
  view.m_user_tools?.setAvatar(url, m_status, user.getHtmlNick(), m_id, m_things);
}

export function onGetBalanceVirt(view: CVLobby): void {
  const user = view.lobby().user;
  if (user?.isBalanceFun()) view.m_user_tools?.setBalance(user.m_balanceVirt);
}

export function onRatingUpdate(view: CVLobby): void {
  view.m_user_tools?.setRating(view.lobby().user?.m_rating ?? 0);
  view.m_navigator_game?.onRatingUpdate();
}

/** The list of friends, or the black list, is full. */
export function onMaxFBList(view: CVLobby, event: CTEvent): void {
  const status = view.lobby().user?.status ?? '';
  const isFriends = event.type === CTUser.EVENT_FB_MAX_FRIENDS;
  if (!isFriends && event.type !== CTUser.EVENT_FB_MAX_BLACK) return;
  const key = isFriends ? CELanguageConst.LOBBY_ERROR_MAX_COUNT_FRIENDS : CELanguageConst.LOBBY_ERROR_MAX_COUNT_BLACK;
  const count = isFriends ? CTUser.getMaxRowFriends(status) : CTUser.getMaxRowBlack(status);
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  const text = CELanguageConst.getLanguageStr(key).replace('{count}', String(count));
  showBox(view, { name: CELanguageConst.LOBBY_NAME_WINDOW_ERROR, text });
}

/** A refusal comes at once, silence late: by then the player may be in the middle of a game. */
export function onNoAnswer(view: CVLobby, { error }: CTEvent): void {
  const { LOBBY_NAME_WINDOW_ERROR: name, LOBBY_ERROR_AUTHORIZATION_NO_ANSWER: silence } = CELanguageConst;
  if (error > 0) view.onShowError(`Error: ${error}`);
  else view.m_windows.openUnasked(newBox(view, { name, text: CELanguageConst.getLanguageStr(silence) }));
}

/** An account whose use is restricted sees only the cash desk. */
export function updateVisualLimit(view: CVLobby): void {
  if (!view.lobby().getLimit()) view.setActiveCash();
}
