import { CESimpleProgress } from '../overall/elements/controls/CESimpleProgress';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import { CVObject } from '../visuals/CVObject';
import type { CVLobby } from './CVLobby';
import type { ILobbyPart } from './ILobbyPart';

/** Shows how far the start-up is. The lobby owns it; without a bar its operations do nothing. */
export class CVStartProgress implements ILobbyPart {
  private m_bar: CESimpleProgress | null = null;

  constructor(private readonly m_view: CVLobby) {}

  get bar(): CESimpleProgress | null {
    return this.m_bar;
  }

  /** The page brings the bar. */
  begin(): void {
    this.destroy();
    const page = this.m_view.document().getElementById('vm_progress_loader');
    if (!page) return;
    const copy = page.cloneNode(true) as HTMLElement;
    page.remove();
    copy.id = '';
    CVObject.setVisibleD(copy, true);
    this.m_bar = new CESimpleProgress(copy);
    this.m_view.layerAnim().append(copy);
    this.m_bar.init(CELanguageConst.getCurLanguage() === 'en' ? 'Please wait...' : 'Пожалуйста подождите...');
  }

  /** The start-up is over, or the lobby ends. */
  destroy(): void {
    this.m_bar?.removeParentChild();
    this.m_bar = CVObject.destroyCVObject(this.m_bar);
  }
}
