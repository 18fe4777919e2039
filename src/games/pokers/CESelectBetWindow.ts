import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { labelAmount } from './labelAmount';
import { toCoinsStr } from './toCoinsStr';

/** By how many steps the buttons change the amount. */
const COUNTS = [1, 2, 5, 10, -1, -2, -5, -10];
/** Characters. With a longer label the steps need two rows on an upright phone. */
const SHORT_LABEL = 4;
const TWO_ROWS = 'vmcl_bet_long';

/**
 * Picks the exact amount of a bet or raise. "event_ok" carries it, or 0 when the player thinks better of it. Its owner
 * shows and hides it.
 */
export class CESelectBetWindow extends CVObject {
  private readonly m_b_steps: readonly Button[];
  private readonly m_b_ok: Button;
  private readonly m_b_cancel: Button;
  private readonly m_text: Element | null;
  private readonly m_value: Element | null;
  /** Coins, or with a list positions in it. */
  private m_min = 0;
  private m_max = 0;
  private m_step = 1;
  private m_cur_value = 0;
  private m_raise = false;
  private m_silder_values: readonly number[] | null = null;

  constructor(
    element: Element | null,
    private readonly m_base: CTBaseGame,
  ) {
    super();
    this.create(element);
    this.m_b_steps = COUNTS.map(
      (count) => new Button(this.getElObject(`eo_${count > 0 ? 'plus' : 'minus'}_${Math.abs(count)}`)),
    );
    this.m_b_ok = new Button(this.getElObject('eo_button_ok'));
    this.m_b_cancel = new Button(this.getElObject('eo_button_cancel'));
    this.m_text = this.getElObject('eo_text');
    this.m_value = this.getElObject('eo_value');
    for (const button of this.m_b_steps) this.listenTo(button, Button.BUTTON_DOWN, this.onClickPlusMinus);
    for (const button of [this.m_b_ok, this.m_b_cancel]) this.listenTo(button, Button.BUTTON_DOWN, this.onClickOk);
    this.listenElement(element, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    for (const button of [this.m_b_ok, this.m_b_cancel, ...this.m_b_steps]) button.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    if (this.m_text) this.m_text.textContent = this.m_base.getLanguageStr('LABEL_BET_AMOUNT');
    this.m_b_cancel.label = this.m_base.getLanguageStr('LOBBY_WINDOW_BUTTON_CANCEL');
    this.updateButtons();
  }

  setMobile(): void {
    this.getHtmlObject('eo_window_base')?.style.setProperty('top', '-10%');
  }

  /** The window begins at `min`. */
  setData(min: number, max: number, step: number, raise: boolean, list: readonly number[] | null = null): void {
    this.m_min = this.m_cur_value = min;
    this.m_max = max;
    this.m_step = step;
    this.m_raise = raise;
    this.m_silder_values = list;
    this.m_display?.classList.remove(TWO_ROWS);
    this.updateButtons();
  }

  /** The coins that a value stands for. */
  getValue(value: number): number {
    return this.m_silder_values?.[value] ?? value;
  }

  isChangeValue(value: number): boolean {
    return value >= this.m_min && value <= this.m_max;
  }

  updateButtons(): void {
    const amount = toCoinsStr(this.getValue(this.m_cur_value));
    if (this.m_value) this.m_value.textContent = amount;
    for (const [i, button] of this.m_b_steps.entries()) this.updateButton(button, COUNTS[i]);
    labelAmount(
      this.m_b_ok,
      this.m_base.getLanguageStr(this.m_raise ? 'LABEL_BUTTON_RAISE' : 'LABEL_BUTTON_BET'),
      amount,
    );
  }

  /** A button tells by how many coins it changes the amount. Beyond the ends of a list there is nothing to tell. */
  private updateButton(button: Button, count: number): void {
    const target = this.m_cur_value + this.m_step * count;
    const change = this.getValue(target) - this.getValue(this.m_cur_value);
    button.enabled = this.isChangeValue(target);
    button.visible = button.enabled || !this.m_silder_values;
    const label = (count > 0 ? '+' : '') + toCoinsStr(change);
    button.label = label;
    // The rows stay for this bet, so that no button moves away under a finger.
    if (button.visible && label.length > SHORT_LABEL) this.m_display?.classList.add(TWO_ROWS);
  }

  private onClickPlusMinus(event: CTEvent): void {
    const button = event.target as Button;
    const count = COUNTS[this.m_b_steps.indexOf(button)];
    const target = this.m_cur_value + this.m_step * count;
    if (!this.isChangeValue(target)) return;
    const hadFocus = button.display()?.matches(':focus-visible');
    this.m_cur_value = target;
    this.updateButtons();
    if (hadFocus && !button.enabled) this.focusStep(Math.sign(count));
  }

  /** The focus stays among the steps: on OK, one press too many would make the bet. */
  private focusStep(direction: number): void {
    const singles = [direction, -direction].map((count) => this.m_b_steps[COUNTS.indexOf(count)]);
    const next = singles.find((button) => button.enabled);
    next?.displayHTML()?.focus();
  }

  private onKeyDown(event: Event): void {
    if ((event as KeyboardEvent).key !== 'Escape') return;
    event.preventDefault();
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, 0));
  }

  private onClickOk(event: CTEvent): void {
    const coins = event.target === this.m_b_ok ? this.getValue(this.m_cur_value) : 0;
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, coins));
  }
}
