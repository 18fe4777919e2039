import { CEDialogFocus } from '../overall/elements/windows/CEDialogFocus';
import { CEDialogWinOk } from '../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../overall/events/CTEvent';
import { CVLayer } from '../visuals/CVLayer';
import { CVNavigator } from '../visuals/CVNavigator';
import { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';

/**
 * A tab around one window. In full screen the window fills the tab; else it floats over the lobby, and the tab has no
 * button. The lobby hears of every change as "win_screen": true, false, or `MIN` for a window that was put away.
 */
export class CVNavigatorWinTab extends CVNavigator {
  static readonly MIN = 'win_min';

  protected m_lobby: CVLobby | null = null;
  protected m_dialog: CEDialogWinOk | null = null;
  protected m_layerCommon: CVLayer | null = null;
  /** Takes the floating window in place of the lobby's modal layer. */
  protected m_layerDop: Element | null = null;
  /** Does for that layer what a modal one does itself. */
  private m_focus: CEDialogFocus | null = null;

  init(win: Element, lobby: CVLobby, dialog: CEDialogWinOk, screen = true, layerDop: Element | null = null): boolean {
    if (!this.create(win)) return false;
    this.m_lobby = lobby;
    this.m_dialog = dialog;
    this.m_layerDop = layerDop;
    this.m_focus = layerDop && new CEDialogFocus(layerDop);
    const layer = win.ownerDocument.createElement('div');
    layer.className = 'vm_cl_layer_common';
    this.m_layerCommon = new CVLayer(layer);
    dialog.addEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(this, this.onWinDestroy));
    win.append(layer);
    this.placeWindow(screen);
    if (screen) dialog.setFullScreenWin();
    dialog.addEventListener(CTEvent.EVENT_SCREEN, CTEvent.CBind(this, this.onWinScreen));
    dialog.addEventListener(CEDialogWinOk.EVENT_WIN_MIN, CTEvent.CBind(this, this.onWinScreenMin));
    dialog.initWinMin();
    return true;
  }

  override onDestroy(): void {
    const dialog = this.m_dialog;
    dialog?.removeEventListener(CTEvent.EVENT_DESTROY, CTEvent.CBind(this, this.onWinDestroy));
    dialog?.emulateClickClose(); // its owner hears of the end as if the player had closed it
    dialog?.removeParentChild();
    dialog?.destroy();
    this.m_dialog = null;
    this.m_lobby = null;
    this.m_layerCommon = null;
    super.onDestroy();
  }

  updateLanguage(): void {
    this.m_dialog?.updateLanguage();
  }

  /** Brings the window back as it was. */
  override onActiveWindow(): void {
    if (this.m_dialog) this.setScreen(this.m_dialog.isFullScreenWin());
  }

  isActiveWindow(): boolean {
    return !!this.m_dialog?.display();
  }

  setScreen(full: boolean): void {
    if (full) this.m_dialog?.setFullScreenWin();
    else this.m_dialog?.unSetFullScreenWin();
    this.onWinScreen(new CTEvent(CTEvent.EVENT_SCREEN, 0, full));
  }

  onWinDestroy(): void {
    this.destroy();
  }

  onWinScreen(event: CTEvent<boolean>): void {
    if (!this.m_dialog || !this.m_lobby) return;
    this.placeWindow(event.context);
    this.castScreen(event.context);
  }

  onWinScreenMin(): void {
    this.putAway();
    this.castScreen(CVNavigatorWinTab.MIN);
  }

  /** A tab that lives for the whole session only puts its window away; the lobby takes that for the tab's end. */
  hideWindow(): void {
    this.putAway();
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_DESTROY, 0, this.getPid(), null, this));
  }

  /** Shown, the window lies over another tab. */
  isFloating(): boolean {
    return this.m_dialog?.isFullScreenWin() === false;
  }

  private placeWindow(full: boolean): void {
    const box = this.m_dialog?.display();
    if (!box) return;
    this.m_focus?.remember(box);
    CVObject.removeChildLUL(box);
    if (full) this.m_layerCommon?.addChild(box);
    else if (this.m_layerDop) CVObject.appendChildLUL(this.m_layerDop, box);
    else this.m_lobby?.layerModal().addChild(box);
    this.m_focus?.enter(box);
  }

  private putAway(): void {
    this.m_dialog?.removeParentChild();
    this.m_focus?.restore();
  }

  private castScreen(mode: boolean | string): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_SCREEN, 0, mode, null, this));
  }
}
