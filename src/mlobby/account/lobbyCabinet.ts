import { CTBaseConst } from '../../base/CTBaseConst';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import type { CVNavigatorCabinet } from '../cabinet/CVNavigatorCabinet';
import { canShowTab } from '../lobbyWindows';

const CONVERSION = new CTDemand(() => import('./fastConversion'));

/** Opens a player's profile; a guest has to sign in first. */
export function onShowUserInfo(view: CVLobby, uid: number, tab: string, thing: number): void {
  const isGuest = !view.lobby().user?.isLogin && !CTBaseConst.isSocials() && !CTBaseConst.isPlatformYandexApp();
  if (isGuest) view.beginAuthorization();
  else view.m_cabinets.open(view, { uid, tab, thing, place: (win) => placeCabinet(view, win) });
}

function placeCabinet(view: CVLobby, win: CVNavigatorCabinet): void {
  if (!canShowTab(view)) win.showOn(view.layerModal());
  else {
    view.setNewNavigatorWin(CVLobbyConst.PID_TAB_LK_USER, win, CTBaseConst.isReSizeRem());
    win.onShown();
  }
}

export function onShowLK(view: CVLobby): void {
  view.onShowUserInfo(view.lobby().user?.id ?? 0);
}

export function onCloseLK(view: CVLobby): void {
  view.m_cabinets.close(view);
}

/** A new picture was uploaded. */
export function onUpdateAvatar(view: CVLobby): void {
  view.onUpdateAvatarUser();
}

export function startFRegConvert(view: CVLobby): void {
  view.openScreen(CONVERSION, (code) => code.startFRegConvert(view));
}
