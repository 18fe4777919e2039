import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEWinInfoThing } from '../../overall/elements/things/CEWinInfoThing';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTDemand } from '../../overall/object/CTDemand';
import { isolateNick } from '../../overall/object/isolateNick';
import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTUserItem } from '../../overall/struct/CTUserItem';
import type { TItemChange } from '../../overall/struct/user/CTUserConst';
import { CVObject } from '../../visuals/CVObject';
import { CTLobbyConst } from '../CTLobbyConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { setActiveTab } from '../lobbyTabs';

const TAB_THINGS = 'things';
const MARKET = new CTDemand(() => import('./thingsMarket'));

/** The catalogue of things is there: avatars can show them. */
export function onLoadThings(view: CVLobby, event: CTEvent): void {
  const lobby = view.lobby();
  lobby.removeEventListener(CTLobbyConst.EVENT_LOADTHINGS, CTEvent.CBind(view, view.onLoadThings));
  if (event.error > 0) return;
  CElementsConst.initFunThingSmall(view.getThingSmallUrl, null, view.getThingData);
  if (lobby.user?.isLogin) view.onUpdateAvatarUser(true);
}

/** File name of a thing's small sign; null when the catalogue does not know the thing. */
export function getThingSmallUrl(view: CVLobby, id: string): string | null {
  if (!view.lobby().isInitThingsXml()) return '';
  const thing = view.getThingData(id);
  return thing && `${thing.m_type}.svg`;
}

/** The gift shop for a player; `users` can be chosen in their place. */
export function showWindowThingsMarket(
  view: CVLobby,
  user: CTUserInfo | null,
  users: readonly (CTUserInfo | null)[] | null = null,
): void {
  if (!user || !view.lobby().user?.isLogin) return;
  const receivers = [user, ...(users ?? [])].filter((one) => one !== null);
  view.openScreen(MARKET, (code) => code.openMarket(view, receivers));
}

/** The player has received a thing: tells it, or at a table only marks it. */
export function onSendThingsViewInfo(view: CVLobby, event: CTEvent<TItemChange | null>): void {
  const change = event.context;
  const text = change?.m_obj && describeThing(change);
  if (!text) return;
  view.onUpdateAvatarUser(true);
  if (view.lobby().isLocationGame()) {
    view.m_user_tools?.addMarker(CVLobbyConst.PID_TAB_MESS_THINGS, true);
    return;
  }
  const win = new CEWinInfoThing(view.load(CEWinInfoThing.DEF_ID_WINDOW_THING));
  win.initWinTings(text, view.onGoToItemsUser, change.m_obj);
  view.m_windows.keep(win, { relabel: () => win.updateLanguage(describeThing(change)) });
  CVObject.appendChildLUL(CVObject.getHtmlObj(view.layerCommon(), 'eo_notices'), win.display());
}

function describeThing({ m_type, m_obj }: TItemChange): string {
  const text = (key: string): string => CELanguageConst.getLanguageStr(key);
  const game = text(m_obj.m_game + CELanguageConst.PREFIX_GAMES_NAME);
  const award = (key: string): string => text(key).replace('{place}', m_obj.m_place).replace('{game}', game);
  // a gift without a giver comes from the club
  if (m_type === 0 && m_obj.isThing() && m_obj.m_user_from_nick) {
    return text(CELanguageConst.THINGS_LOBBY_MESSAGE_PAY).replace('{nick}', () => isolateNick(m_obj.m_user_from_nick));
  }
  if (m_type === 2 || (m_type === 0 && m_obj.isThing())) return text(CELanguageConst.THINGS_MESSAGE_NEW_ITEM);
  if (m_type === 3 || m_obj.isTopThing()) return award(CELanguageConst.THINGS_MESSAGE_TOPDAY);
  if (m_obj.isTurnirThing() || m_obj.isChempionThing()) return award(CELanguageConst.THINGS_MESSAGE_TURNIR);
  return m_obj.isBirthDayThing() ? text(CELanguageConst.THINGS_MESSAGE_NEW_ITEM) : '';
}

export function showSendThingsViewInfo(view: CVLobby): void {
  view.onShowUserInfo(view.lobby().user?.id ?? 0, TAB_THINGS);
}

export function onGoToItemsUser(view: CVLobby, item: CTUserItem): void {
  const user = view.lobby().user;
  if (user) view.onShowUserInfo(user.id, TAB_THINGS, parseIntDef(item.m_id_item, 0));
}

export function showFriends(view: CVLobby): void {
  if (view.lobby().user?.isLogin) view.onOpenFrndList();
  else view.beginAuthorization();
}

/** Only a network around the client has friends of its own. */
export function showSocialFriends(view: CVLobby): void {
  if (CTBaseConst.isSocials() && view.lobby().user?.isLogin) setActiveTab(view, CVLobbyConst.PID_TAB_SFRENDS);
}
