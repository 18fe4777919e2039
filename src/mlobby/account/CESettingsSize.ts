import { Button } from '../../overall/elements/controls/Button';
import { CEListElement } from '../../overall/elements/lists/CEListElement';
import { CVObject } from '../../visuals/CVObject';

/** A size in pixels that the player changes in steps. */
export interface TSize {
  /** Its name in the lobby's record. */
  readonly field: string;
  /** No step is made from here on down, or up. */
  readonly min: number;
  readonly max: number;
  readonly step: number;
  readonly getAuto: () => number;
  readonly get: () => number;
  readonly set: (size: number) => void;
}

/** Stored for a size that follows the device. */
const AUTOMATIC = '0';

/** The buttons for one size in the settings window: smaller, larger, and back to the automatic one. */
export class CESettingsSize extends CVObject {
  private readonly m_minus: Button;
  private readonly m_plus: Button;
  private readonly m_reset: Button;

  constructor(
    block: Element,
    private readonly m_size: TSize,
    private readonly m_store: (field: string, value: number | string) => void,
  ) {
    super();
    this.create(block);
    this.m_minus = this.newButton('eo_btn_minus', () => this.onClickSize(-1));
    this.m_plus = this.newButton('eo_btn_plus', () => this.onClickSize(1));
    this.m_reset = this.newButton('eo_button_reset', this.onClickSizeReset);
    this.markBounds();
  }

  override onDestroy(): void {
    for (const button of [this.m_minus, this.m_plus, this.m_reset]) button.destroy();
    super.onDestroy();
  }

  private newButton(className: string, method: () => void): Button {
    const button = new Button(this.getHtmlObject(className));
    this.listenTo(button, Button.BUTTON_DOWN, method);
    return button;
  }

  private canStep(direction: number): boolean {
    const { get, min, max } = this.m_size;
    return direction > 0 ? get() < max : get() > min;
  }

  private markBounds(): void {
    const mark = (button: Button, direction: number): void => {
      button.display()?.classList.toggle(CEListElement.DEF_NAME_CL_DISABLE, !this.canStep(direction));
      button.display()?.setAttribute('aria-disabled', String(!this.canStep(direction)));
    };
    mark(this.m_minus, -1);
    mark(this.m_plus, 1);
  }

  private change(size: number, stored: number | string): void {
    this.m_size.set(size);
    this.m_store(this.m_size.field, stored);
    this.markBounds();
  }

  private onClickSize(direction: number): void {
    const size = this.m_size.get() + direction * this.m_size.step;
    if (this.canStep(direction)) this.change(size, size);
  }

  private onClickSizeReset(): void {
    this.change(this.m_size.getAuto(), AUTOMATIC);
  }
}
