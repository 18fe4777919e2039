import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorWinTab } from '../CVNavigatorWinTab';
import type { CEWinChashBase } from './CEWinChashBase';
import { newCashWindow } from './newCashWindow';

/** The cash tab. It lasts for the session: closing it only puts its window away. */
export class CVNavigatorCash extends CVNavigatorWinTab {
  private m_controller: CEWinChashBase | null = null;

  initCash(win: Element, lobby: CVLobby): boolean {
    this.m_controller = newCashWindow(lobby);
    this.m_controller?.addEventListener(CElementsConst.EVENT_OK, CTEvent.CBind(this, this.hideWindow));
    return !!this.m_controller && this.init(win, lobby, this.m_controller);
  }

  /** Every showing comes through here, in the tab or floating. */
  override setScreen(full: boolean): void {
    super.setScreen(full);
    this.m_controller?.initPrice();
  }
}
