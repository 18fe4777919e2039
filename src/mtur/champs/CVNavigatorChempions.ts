/*
 * Puts the page of championships into the lobby as a tab and passes the lobby's calls on to it.
 * Becoming active is what makes the page request its list, so building the tab sends nothing yet.
 * The tab owns the page and destroys it before itself.
 */
import type { CVLobby } from '../../mlobby/CVLobby';
import { CVLobbyConst } from '../../mlobby/CVLobbyConst';
import type { TLobbyTab } from '../../mlobby/TLobbyTab';
import { CVNavigator } from '../../visuals/CVNavigator';
import { CVChempions } from './CVChempions';

/** The lobby's tab of championships. */
export class CVNavigatorChempions extends CVNavigator implements TLobbyTab {
  private readonly m_chempions: CVChempions;

  constructor(root: HTMLElement, lobby: CVLobby) {
    super(CVLobbyConst.PID_TAB_CHEMPIONS);
    // The base takes over the root before the page is appended to it.
    this.create(root);
    this.m_chempions = new CVChempions(lobby);
    CVNavigator.appendChildLUL(root, this.m_chempions.display());
  }

  override onDestroy(): void {
    this.m_chempions.destroy();
    super.onDestroy();
  }

  override onActiveWindow(): void {
    this.m_chempions.onActiveWindowChemp();
  }

  updateLanguage(): void {
    this.m_chempions.updateLanguage();
  }

  updateMobileVertical(vertical: boolean): void {
    this.m_chempions.updateMobileVertical(vertical);
  }
}
