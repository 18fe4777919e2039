import { CTBaseConst } from '../../base/CTBaseConst';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';

const SETTINGS = new CTDemand(() => import('./CEWinSettings'));

export function onClickSettings(view: CVLobby): void {
  view.openScreen(SETTINGS, ({ CEWinSettings }) => {
    const win = new CEWinSettings(view.load(CEWinSettings.DEF_ID_WINDOW_SETTINGS));
    win.initSetings(view, view.setUdateSettings);
    view.m_windows.open(win);
  });
}

/** Brings the lobby in line with the settings. */
export function setUdateSettings(view: CVLobby): void {
  view.m_user_tools?.onChangeChatRun();
  view.setNewColor(CTBaseConst.getColorsTypeWork());
  view.m_navigator_chat?.updateSelectTypes();
}
