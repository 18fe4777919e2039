import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CVNavigatorWinTab } from '../CVNavigatorWinTab';
import { CEWinHelp } from './CEWinHelp';

/** The help tab. On a small screen its window fills the tab; elsewhere it floats and locks nothing, not even a game. */
export class CVNavigatorHelpHTML extends CVNavigatorWinTab {
  static readonly STATE_NONE = 0;
  /** The help pages are asked for. */
  static readonly STATE_LOAD = 1;

  private m_stat = CVNavigatorHelpHTML.STATE_NONE;
  private m_win: CEWinHelp | null = null;

  constructor() {
    super(CVLobbyConst.PID_TAB_HELP);
  }

  initHelpHTML(win: Element, lobby: CVLobby, openGuide: (() => void) | null): boolean {
    const help = new CEWinHelp(lobby.load('vm_dialog_win_help'));
    this.m_win = help;
    help.initHelp(lobby, openGuide);
    if (!this.init(win, lobby, help, true, lobby.layerDop())) return false;
    if (!CTBaseConst.isReSizeRem()) help.unSetFullScreenWin();
    this.listenTo(help, CElementsConst.EVENT_OK, this.closeHelpHTML);
    return true;
  }

  override onActiveWindow(): void {
    if (this.m_stat === CVNavigatorHelpHTML.STATE_NONE) this.m_win?.loadHelps();
    this.m_stat = CVNavigatorHelpHTML.STATE_LOAD;
    super.onActiveWindow();
  }

  override isActiveWindow(): boolean {
    return !!this.m_win?.display()?.isConnected;
  }

  closeHelpHTML(): void {
    this.hideWindow();
  }
}
