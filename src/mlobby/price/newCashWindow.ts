import type { CVLobby } from '../CVLobby';
import { CEWinChashBase } from './CEWinChashBase';
import { CTStatusPurchase } from './CTStatusPurchase';

/** A cash window that is on no layer yet and has no prices; null without a session. */
export function newCashWindow(view: CVLobby, nick_to = '', uid_to = 0, auto_remov = false): CEWinChashBase | null {
  const { session } = view.lobby();
  const handler = session?.handler('/cash/');
  if (!session || !handler) return null;
  const win = new CEWinChashBase(view.load(CEWinChashBase.DEF_ID_WINDOW));
  win.initCash(view, session, nick_to, uid_to, auto_remov);
  new CTStatusPurchase(view, win, handler);
  return win;
}
