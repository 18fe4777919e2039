import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { TLoginPlace } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { afterSignIn } from './afterSignIn';

/** Null when the Android application fails. */
export function askApplication<T>(call: () => T): T | null {
  try {
    return call();
  } catch (error) {
    CTBaseConst.logDEB('the application has failed', String(error))();
    return null;
  }
}

/** The key by which a device signs in; empty: none. */
export function readCurSign(view: CVLobby): string {
  const shared = view.lobby().getShared();
  return (shared.fsave && shared.getSign()) || (askApplication(CTAndroidAPI.readRegSign) ?? '');
}

/** Keeps the key twice: with the remembered sign-in, and in the application. */
export function storeSign(view: CVLobby, sign: string): void {
  view.lobby().getShared().setFSave(true, '', '', sign);
  askApplication(() => CTAndroidAPI.saveRegSign(sign));
}

/** Forgets the key; its backup stays. */
export function deleteAhorizationMobil(view: CVLobby): void {
  view.lobby().getShared().setFSave(true, '', '', null);
  askApplication(CTAndroidAPI.deleteRegSign);
}

/**
 * Signs in by a key; `reg`: it is that of an account made just now. `onUnknown` runs last when the club does not know
 * the key. False when no request went out.
 */
export function authorizationMobil(view: CVLobby, sign: string, reg: boolean, onUnknown?: () => void): boolean {
  const user = view.lobby().user;
  if (!user) return false;
  if (afterSignIn(user, () => authorizationMobil(view, sign, reg, onUnknown))) return true;
  const answer = CTEvent.CBind(view, (event: CTEvent<TLoginPlace | null>) => {
    user.removeEventListener(CTUser.EVENT_LOGIN, answer);
    onSetAuthorizationMobil(view, event, reg);
    if (event.error === CTUser.ERROR_AUTHORIZATION) onUnknown?.();
  });
  user.addEventListener(CTUser.EVENT_LOGIN, answer);
  const isSent = user.doLoginMobil(sign);
  if (!isSent) user.removeEventListener(CTUser.EVENT_LOGIN, answer);
  else if (user.m_fsigning_in) view.m_connection.showWait();
  return isSent;
}

function onSetAuthorizationMobil(view: CVLobby, event: CTEvent<TLoginPlace | null>, reg: boolean): void {
  const showFirstRoom = () => view.m_navigator_game?.loadFirstRoom(view.m_return.getGame());
  view.m_connection.hideWait();
  if (event.error === 0) {
    view.m_kept.drop();
    if (view.m_sign_in.admit() && !view.onUserLocation(event.context)) showFirstRoom();
  } else if (event.error !== CTUser.ERROR_AUTHORIZATION) {
    view.showAuthorizationError(event.error);
    showFirstRoom();
  } else if (!reg) {
    // the key ends for good only when its account has got a login and a password
    if (askApplication(CTAndroidAPI.isNoSignKey)) deleteAhorizationMobil(view);
    if (!view.startAutoLogin()) showFirstRoom();
  }
}
