import { CTBaseConst } from '../../base/CTBaseConst';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTObject } from '../../overall/object/CTObject';
import { CTUpdater } from '../../overall/struct/navigator/CTUpdater';
import { CTUpdaterHandlers } from '../../overall/struct/navigator/CTUpdaterHandlers';
import { closeWindow } from '../lobbyWindows';
import type { CVNavigatorGames } from './CVNavigatorGames';

/** Seconds after which a list that has not come is asked for again. */
const TIME_AGAIN = 10;

/** Gets the club's list of games, without which the games tab has nothing to show. */
export class CTGamesList extends CTObject {
  /** Tells that the list has not come; kept until it has. */
  private m_box: CEDialogWinBase | null = null;

  constructor(
    private readonly m_tab: CVNavigatorGames,
    private readonly m_updater: CTUpdaterHandlers,
  ) {
    super();
    this.listenTo(m_updater, CTUpdater.EVENT_CHANGE_IN, this.onList);
    this.listenTo(m_updater, CTUpdaterHandlers.EVENT_LIST_FAIL, this.onFail);
    if (m_updater.isIn()) this.onList();
    else m_updater.setIn();
  }

  override onDestroy(): void {
    closeWindow(this.m_box);
    super.onDestroy();
  }

  isIn(): boolean {
    return this.m_updater.isIn();
  }

  /** The lobby hears of it later: it may still be building its tabs, and then it starts the sign-in. */
  private onList(): void {
    if (this.m_box) this.m_tab.m_screen.hideWait();
    this.m_box = closeWindow(this.m_box);
    this.m_tab.m_menu.update();
    CTBaseConst.addFunRunQueryFreeCursor(() => {
      if (!this.isDestroy()) this.m_tab.castInitHandlers();
    }, null);
  }

  private onFail(): void {
    const { m_screen } = this.m_tab;
    m_screen.hideWait();
    closeWindow(this.m_box);
    this.m_box = m_screen.showBox({
      text: CELanguageConst.getLanguageStr('LOBBY_ERROR_NO_GAMES'),
      title: CELanguageConst.LOBBY_NAME_WINDOW_ERROR,
      ok: CELanguageConst.LOBBY_WINDOW_CONNECT_REPIAT,
      seconds: TIME_AGAIN,
      onOk: () => {
        m_screen.showWait();
        this.m_updater.setIn();
      },
    });
  }
}
