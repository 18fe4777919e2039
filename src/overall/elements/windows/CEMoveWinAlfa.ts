import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { CEMoveElement } from './CEMoveElement';

/** A draggable window that can be made see-through, when its template has the button for it. */
export class CEMoveWinAlfa extends CEMoveElement {
  static readonly INIT_BUTTON_ALFA = 'vm_eo_button_alfa';
  static readonly SET_NEW_ALFA = 0.5;

  private m_b_alfa: Button | null = null;

  override clear(): void {
    const element = this.m_b_alfa?.display();
    if (element) CElementsConst.delObjectComment(element);
    this.m_b_alfa = CEMoveWinAlfa.destroyCVObject(this.m_b_alfa);
    super.clear();
  }

  initAlfa(): void {
    this.m_b_alfa = Button.newButton(this.getHtmlObject(CEMoveWinAlfa.INIT_BUTTON_ALFA));
    const element = this.m_b_alfa?.display();
    if (!element) return;
    this.m_b_alfa?.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(this, this.onClickMouse));
    CElementsConst.addObjectComment(element, CELanguageConst.COMMENT_WIN_BUTTON_ALFA);
  }

  onClickMouse(): void {
    this.alpha = this.alpha === 1 ? CEMoveWinAlfa.SET_NEW_ALFA : 1;
  }
}
