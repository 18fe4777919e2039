import { CVObject } from '../../../visuals/CVObject';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { isListened } from '../../events/isListened';

/** A check box with its label. "change" says that the player has toggled it. */
export class CECheckBox extends CVObject {
  /** Numbers the boxes, so that each label can name its input. */
  static GLOBAL_ID_CECheckBox = 0;

  private readonly m_input: HTMLInputElement | null;
  private readonly m_label: HTMLLabelElement | null;

  constructor(container: Element) {
    super();
    this.create(container);
    this.m_input = this.getHtmlObject<HTMLInputElement>('eo_checkbox_input');
    this.m_label = this.getHtmlObject<HTMLLabelElement>('eo_checkbox_label');
    const id = `vmid_checkbox_dyn_${CECheckBox.GLOBAL_ID_CECheckBox++}`;
    if (this.m_input) this.m_input.id = id;
    this.m_label?.setAttribute('for', id);
  }

  static newCheckBox(container: Element | null | undefined): CECheckBox | null {
    return container ? new CECheckBox(container) : null;
  }

  override addEventListener(type: string, record: TListener, useCapture = false): void {
    super.addEventListener(type, record, useCapture);
    if (isListened(this)) this.listenElement(this.m_input, CTEvent.EVENT_CHANGE, this.onChange);
  }

  override removeEventListener(type: string, record: TListener, useCapture = false): void {
    super.removeEventListener(type, record, useCapture);
    if (!isListened(this)) this.unlistenElement(this.m_input, CTEvent.EVENT_CHANGE, this.onChange);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_input, CTEvent.EVENT_CHANGE, this.onChange);
    super.onDestroy();
  }

  get checked(): boolean {
    return this.m_input?.checked ?? false;
  }

  set checked(checked: boolean) {
    if (this.m_input) this.m_input.checked = checked;
  }

  get label(): string {
    return this.m_label?.textContent ?? '';
  }

  set label(label: string) {
    if (this.m_label) this.m_label.textContent = label;
  }

  private onChange(event: Event): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CHANGE, 0, event, null, this));
  }
}
