import type { CVLobby } from '../../mlobby/CVLobby';
import { CVLobbyConst } from '../../mlobby/CVLobbyConst';
import type { TLobbyTab } from '../../mlobby/TLobbyTab';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { CVNavigator } from '../../visuals/CVNavigator';
import { CVTurnirs } from './CVTurnirs';

/** The lobby's tab of tournaments. It makes the list at its first showing, or for a player who returns to a tournament. */
export class CVNavigatorTurnirs extends CVNavigator implements TLobbyTab {
  private m_turnirs: CVTurnirs | null = null;

  constructor(
    private readonly m_root: HTMLElement,
    private readonly m_lobby: CVLobby,
  ) {
    super(CVLobbyConst.PID_TAB_TURNIRS);
    this.create(m_root);
  }

  override onDestroy(): void {
    this.m_turnirs = CVNavigator.destroyCVObject(this.m_turnirs);
    super.onDestroy();
  }

  override onActiveWindow(): void {
    this.m_lobby.m_navigator_tabs?.m_call.end();
    this.m_lobby.m_notes.hideNotices(); // they would cover the game
    this.onActiveWindowTur(null);
  }

  onActiveWindowTur(place: CTLocationTurnir | null): void {
    if (this.m_turnirs) {
      this.m_turnirs.onActiveWindow();
      return;
    }
    this.m_turnirs = new CVTurnirs(this.m_lobby);
    this.listenTo(this.m_turnirs, CElementsConst.EVENT_SELECTS_TAB, this.onSelectsTab);
    this.m_turnirs.init(this.m_root, place);
  }

  /** Returns the player to that place, whether the tab is shown or not. */
  setRepl(place: CTLocationTurnir): void {
    if (this.isNoLoadTurnirs()) this.onActiveWindowTur(place);
    else this.m_turnirs?.loadReplace(place);
  }

  isNoLoadTurnirs(): boolean {
    return this.m_turnirs === null;
  }

  isLocationTurnirTable(): boolean {
    return this.m_turnirs?.isLocationTurnirTable() ?? false;
  }

  updateLanguage(): void {
    this.m_turnirs?.updateLanguage();
  }

  updateProfile(): void {
    this.m_turnirs?.updateFees();
  }

  updateMobileVertical(vertical: boolean): void {
    this.m_turnirs?.updateMobileVertical(vertical);
  }

  private onSelectsTab(event: CTEvent): void {
    this.eventCast(CElementsConst.EVENT_SELECTS_TAB, 0, event.context);
  }
}
