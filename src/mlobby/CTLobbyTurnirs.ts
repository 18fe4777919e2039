import type { CVNavigatorTurnirs } from '../mtur/list/CVNavigatorTurnirs';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import type { CTLocationTurnir } from '../overall/struct/CTLocationTurnir';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import type { ILobbyPart } from './ILobbyPart';

/** What the lobby knows of tournaments before their code is there, and its way to their tab afterwards. */
export class CTLobbyTurnirs implements ILobbyPart {
  private m_tab: CVNavigatorTurnirs | null = null;
  /** The place to return to. It outlasts a failed load: the next opening of the tab still finds the seat. */
  private m_place: CTLocationTurnir | null = null;

  constructor(private readonly m_view: CVLobby) {}

  /** The server still holds the player among the tournaments. */
  returnTo(place: CTLocationTurnir): void {
    this.m_place = place;
    this.m_view.needTab(CVLobbyConst.PID_TAB_TURNIRS, () => this.handOver());
  }

  /** The tab has been made. */
  attach(tab: CVNavigatorTurnirs): void {
    this.m_tab = tab;
    tab.addEventListener(CElementsConst.EVENT_SELECTS_TAB, CTEvent.CBind(this.m_view, this.m_view.onSelectTurnirs));
    this.handOver();
  }

  /** The tab goes with the session. */
  endSession(): void {
    this.m_tab = null;
    this.m_place = null;
  }

  /** At a table of a tournament, or on the way back to one. */
  isLocationTurnirTable(): boolean {
    return this.m_place ? this.m_place.m_table_id > 0 : (this.m_tab?.isLocationTurnirTable() ?? false);
  }

  private handOver(): void {
    if (this.m_place) this.m_tab?.setRepl(this.m_place);
    this.m_place = null;
  }
}
