import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVLobby } from '../CVLobby';
import { CEWinThingsMarket } from './CEWinThingsMarket';

/** The first of the players is offered as the receiver. */
export function openMarket(view: CVLobby, users: readonly CTUserInfo[]): void {
  const win = new CEWinThingsMarket(view.load(CEWinThingsMarket.DEF_ID_WINDOW), view);
  win.initWindowMarket(users);
  view.m_windows.open(win);
  win.setInitThings();
}
