import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

/** The key by which a device signs in; empty: none. */
export function readCurSign(view: CVLobby): string {
  return view.lobby().getShared().getSign();
}

/** False when no request went out. */
export function authorizationMobil(_view: CVLobby, _sign: string, _reg: boolean): boolean {
  notOffered('authorizationMobil');
  return false;
}
