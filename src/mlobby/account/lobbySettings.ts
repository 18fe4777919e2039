import { CTBaseConst } from '../../base/CTBaseConst';
import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

export function onClickSettings(_view: CVLobby): void {
  notOffered('onClickSettings');
}

/** Brings the lobby in line with the settings. */
export function setUdateSettings(view: CVLobby): void {
  view.m_user_tools?.onChangeChatRun();
  view.setNewColor(CTBaseConst.getColorsTypeWork());
  view.m_navigator_chat?.updateSelectTypes();
}
