import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';

/** Puts a game in the place of a tournament's page and the page back; the side panel goes along. */
export class CVTurGameScreen {
  /** Takes the window of a running game. */
  readonly m_layerGame: CVLayer;
  private readonly m_layerTabGamesTools = document.createElement('div');
  private m_wait_dialog: HTMLElement | null = null;

  constructor(private readonly m_turnir: CVNavigatorTurnir) {
    const game = document.createElement('div');
    game.className = 'vm_cl_layer_common';
    this.m_layerGame = new CVLayer(game);
    this.m_layerTabGamesTools.className = 'vmcl_lobby_tab_game';
    this.m_layerTabGamesTools.append(game);
  }

  showGame(): void {
    this.swap(this.m_turnir.m_base_turnir, this.m_layerTabGamesTools);
  }

  showPage(): void {
    this.swap(this.m_layerTabGamesTools, this.m_turnir.m_base_turnir);
    this.m_turnir.m_buttons.keepFocus();
  }

  /** Covers the tab, or no longer. */
  setWait(wait: boolean): void {
    const { m_lobby, m_turnirs } = this.m_turnir;
    if (this.m_wait_dialog?.parentNode) m_turnirs.layerModal().removedDialog(this.m_wait_dialog);
    this.m_wait_dialog = wait ? m_lobby.load(CElementsConst.VM_WAIT_LOADER_1) : null;
    if (this.m_wait_dialog) m_turnirs.layerModal().addChild(this.m_wait_dialog);
  }

  private swap(old: HTMLElement, next: HTMLElement): void {
    const { m_game_tools, m_layerCommon } = this.m_turnir;
    CVObject.removeChildLUL(old);
    if (m_game_tools.parent !== next) CVObject.appendChildLUL(next, m_game_tools.display());
    if (!next.parentNode) m_layerCommon.addChild(next);
  }
}
