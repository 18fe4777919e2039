/*
 * Shows a question above three buttons and reports the code of the one pressed. Codes come from
 * setData and texts from updateLanguage; the two are matched by position alone, so callers must
 * keep the same order in both.
 */
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';

/** Preference: a question with up to three answers. The table's view owns it; "event_ok" carries the answer's code. */
export class CESelectWindow extends CVObject {
  private readonly m_buttons: readonly Button[];
  private readonly m_text: Element | null;
  /** The code of each button; 0 while it is hidden. */
  private m_nums = [0, 0, 0];

  constructor(display: Element | null) {
    super();
    this.create(display);
    this.m_text = this.getElObject<Element>('eo_text');
    // The elements count from 1, but m_buttons, m_nums and the labels count from 0.
    this.m_buttons = [1, 2, 3].map((n) => new Button(this.getElObject<Element>(`eo_button${n}`)));
    for (const button of this.m_buttons) this.listenTo(button, Button.BUTTON_DOWN, this.onClick);
  }

  override onDestroy(): void {
    for (const button of this.m_buttons) button.destroy();
    super.onDestroy();
  }

  /** NaN hides a button. */
  setData(num1 = Number.NaN, num2 = Number.NaN, num3 = Number.NaN): void {
    const codes = [num1, num2, num3];
    // setData(1, 2) stores [1, 2, 0] and hides the third button. Visibility is decided by NaN and
    // not by the stored 0, so a code of 0 would still show its button.
    this.m_nums = codes.map((code) => code || 0);
    for (const [i, button] of this.m_buttons.entries()) CVObject.setVisibleD(button.display(), !Number.isNaN(codes[i]));
  }

  updateLanguage(text: string, t1 = '', t2 = '', t3 = ''): void {
    this.m_text?.replaceChildren(text);
    this.m_display?.setAttribute('aria-label', text);
    // A label that is left out becomes empty, so none remains from an earlier question.
    for (const [i, label] of [t1, t2, t3].entries()) this.m_buttons[i].label = label;
  }

  private onClick({ target }: CTEvent): void {
    const index = this.m_buttons.indexOf(target as Button);
    // A disabled button sends nothing.
    if (this.m_buttons[index].enabled) this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, this.m_nums[index]));
  }
}
