import { ObjElem } from '../sdk/anim/ObjElem';
import type { CECardContent } from './CECardContent';

/** One card of a hand, with what it may do. */
export class CardElemCont extends ObjElem<CECardContent> {
  /** Enabled: lifts under the pointer and reports presses. */
  m_fshift = false;
  /** Selectable: a press raises it. */
  m_fset = false;
  /** Selected. */
  m_set = false;

  override takeOver(from: CardElemCont): void {
    super.takeOver(from);
    this.m_fshift = from.m_fshift;
    this.m_fset = from.m_fset;
    this.m_set = from.m_set;
  }

  readParamObj(card: CECardContent | null): void {
    if (!card) return;
    this.m_fshift = card.getShift();
    this.m_fset = card.getFset();
    this.m_set = card.isSet();
  }

  updateParamObj(): void {
    this.readParamObj(this.m_obj);
  }
}
