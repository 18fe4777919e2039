import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CESimpleProgress } from '../overall/elements/controls/CESimpleProgress';
import { CTEvent } from '../overall/events/CTEvent';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CTSoundConst } from '../overall/sound/CTSoundConst';
import { CVObject } from '../visuals/CVObject';
import { restoreSettings, restoreStamp } from './account/restoreSettings';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';

/** Settles on the page's layers and shows how far the start-up is. */
export function create(view: CVLobby): boolean {
  CTBaseConst.createCosole(view.layerConsole());
  delProgress(view);
  const page = view.document().getElementById('vm_progress_loader');
  if (!page) return true;
  const copy = page.cloneNode(true) as HTMLElement;
  page.remove();
  copy.id = '';
  CVObject.setVisibleD(copy, true);
  view.m_progress = new CESimpleProgress(copy);
  view.layerAnim().append(copy);
  view.m_progress.init(CELanguageConst.getCurLanguage() === 'en' ? 'Please wait...' : 'Пожалуйста подождите...');
  return true;
}

export function onProgressText(view: CVLobby, text: string): void {
  view.m_progress?.htmlText(text);
}

export function onProgressReDraw(view: CVLobby, loaded: number, total: number): void {
  view.m_progress?.reDraw(loaded, total);
}

export function delProgress(view: CVLobby): void {
  view.m_progress?.removeParentChild();
  view.m_progress = CVObject.destroyCVObject(view.m_progress);
}

/** Templates and symbols are there: prepares the frame behind the progress bar as the player left it. */
export function onLoadView(view: CVLobby): void {
  CTSoundConst.createAudio();
  CTBaseConst.logDEB('onLoadView')();
  view.m_state = CVLobbyConst.STATE_LV_INIT;
  const common = view.layerCommon();
  CVObject.setVisibleD(common, false);
  for (const id of [CVLobbyConst.VM_panel_controls, CVLobbyConst.VM_base_container]) {
    CVObject.appendChildLUL(common, CTBaseConst.getHtmlsIdLobby(id));
  }
  restoreSettings(view);
  restoreStamp(view);
  CELanguageConst.addEventListener(CELanguageConst.EVENT_LANGUAGE_UPDATE, CTEvent.CBind(view, view.onLanguageUpdate));
  view.m_wait_dialog = view.load(CElementsConst.VM_WAIT_LOADER_1);
  view.document().addEventListener(CTEvent.EVENT_KEYDOWN, view.onKeyDownStage);
}
