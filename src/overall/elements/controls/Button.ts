import { CVObject } from '../../../visuals/CVObject';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { isListened } from '../../events/isListened';

/** A button over any element that can be pressed. It listens to its element only while somebody listens to it. */
export class Button extends CVObject {
  /** The player has pressed the button; the context is the page's event. */
  static readonly BUTTON_DOWN = 'buttondown';

  private m_label: string | null = null;
  private m_data: unknown = null;

  constructor(element: Element | null) {
    super();
    this.create(element);
  }

  static newButton(element: Element | null | undefined): Button | null {
    return element ? new Button(element) : null;
  }

  override addEventListener(type: string, record: TListener, useCapture = false): void {
    super.addEventListener(type, record, useCapture);
    if (isListened(this)) this.listenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onMouseEvent);
  }

  override removeEventListener(type: string, record: TListener, useCapture = false): void {
    super.removeEventListener(type, record, useCapture);
    if (!isListened(this)) this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onMouseEvent);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onMouseEvent);
    this.m_data = null;
    super.onDestroy();
  }

  get label(): string | null {
    return this.m_label;
  }

  /** The text replaces all that the element holds. */
  set label(label: string) {
    this.m_label = label;
    const display = this.m_display;
    if (display && (display.firstElementChild || display.textContent !== label)) display.textContent = label;
  }

  get press(): boolean {
    return true;
  }

  setData(data: unknown): void {
    this.m_data = data;
  }

  getData(): unknown {
    return this.m_data;
  }

  emulateClick(): void {
    this.onMouseEvent(new MouseEvent(CTEvent.EVENT_CLICK));
  }

  protected onMouseEvent(event: Event): void {
    const focus = document.activeElement;
    this.dispatchEvent(new CTEvent(Button.BUTTON_DOWN, 0, event, null, this));
    // On a touch device the press comes first: the browser would now take the focus from where the action has put it.
    if (event.type === CTEvent.MOUSE_DOWN && document.activeElement !== focus) event.preventDefault();
  }
}
