import { CVObject } from '../../../visuals/CVObject';
import type { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CEDialogWinOk } from '../windows/CEDialogWinOk';
import { CVListTables } from './CVListTables';

/** Width of the window that has room for the panel beside the tables, in em; 800 pixels at the usual size of letters. */
const WIDE = 57.14;

/**
 * The other tables of a room, opened while the player sits at one of them. Its owner fills `m_tables` and makes the
 * panel on the element of `getTools`, whose room `isSize` tells. OK and close only take it off the page.
 */
export class CEWinGameTablesList extends CEDialogWinOk {
  readonly m_tables = new CVListTables();

  initTables(name: string): boolean {
    this.initOK(name, CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_WINDOW_BUTTON_OK));
    if (!this.m_tables.create(this.getHtmlObject('eo_tables_list'))) return false;
    this.m_tables.init();
    return true;
  }

  override onDestroy(): void {
    this.m_tables.destroy();
    super.onDestroy();
  }

  getTools(): HTMLElement | null {
    return this.getHtmlObject('eo_tables_tool');
  }

  /** Whether the panel can stay open. */
  readonly isSize = (): boolean => {
    if (!this.parent) return true;
    const frame = this.getFrame();
    if (!frame?.isConnected) return this.isFullScreenWin();
    return frame.clientWidth > WIDE * Number.parseFloat(getComputedStyle(frame).fontSize);
  };

  override onMouseClick(event: CTEvent): void {
    super.onMouseClick(event);
    CVObject.removeChildLUL(this.m_display);
  }
}
