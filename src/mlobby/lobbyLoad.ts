import { CTBaseConst } from '../base/CTBaseConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CVObject } from '../visuals/CVObject';
import { restoreSettings } from './account/restoreSettings';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';

/** Templates and symbols are there: prepares the frame behind the progress bar as the player left it. */
export function onLoadView(view: CVLobby): void {
  CTSoundConst.createAudio();
  CTBaseConst.logDEB('onLoadView')();
  const common = view.layerCommon();
  CVObject.setVisibleD(common, false);
  for (const id of [CVLobbyConst.VM_panel_controls, CVLobbyConst.VM_base_container]) {
    CVObject.appendChildLUL(common, CTBaseConst.getHtmlsIdLobby(id));
  }
  restoreSettings(view);
  view.m_accounts.restore();
  CELanguageConst.addEventListener(CELanguageConst.EVENT_LANGUAGE_UPDATE, CTEvent.CBind(view, view.onLanguageUpdate));
  view.m_connection.begin();
  view.document().addEventListener(CTEvent.EVENT_KEYDOWN, view.onKeyDownStage);
}
