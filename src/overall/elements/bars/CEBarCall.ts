import { CVFrame } from '../../../visuals/CVFrame';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { sayOverWindows } from '../windows/sayOverWindows';

/** For the styles, on the layer of the bar: there is a call. */
const CALLED = 'vmcl_called';

/**
 * Calls the player from the top bar to a game in another tab. The call has room of its own there and covers nothing, so
 * it stays until it is pressed, replaced or over.
 */
export class CEBarCall extends CVObject {
  private m_button: HTMLButtonElement | null = null;
  /** Shows the call while something covers the bar. */
  private m_line: HTMLElement | null = null;
  private m_write: () => string = () => '';
  private m_answer: () => void = () => undefined;
  /** All that makes room for the call. */
  private m_page: Element | null = null;

  constructor(place: Element | null) {
    super();
    this.create(place);
  }

  override onDestroy(): void {
    this.end();
    super.onDestroy();
  }

  /** `write` gives the words in the present language. */
  show(write: () => string, answer: () => void): void {
    this.m_write = write;
    this.m_answer = answer;
    this.m_button ??= this.addButton();
    this.updateLanguage();
    this.m_line?.remove();
    this.m_line = sayOverWindows(write());
    if (!this.isInView()) this.m_line.classList.add('vmcl_tooltip');
  }

  updateLanguage(): void {
    if (this.m_button) this.m_button.textContent = this.m_write();
  }

  end(): void {
    this.unlistenElement(this.m_button, CTEvent.EVENT_CLICK, this.onClick);
    this.m_button?.remove();
    this.m_line?.remove();
    this.m_button = null;
    this.m_page?.classList.remove(CALLED);
  }

  /** On a phone a window or the panel beside a table covers the bar, too. */
  private isInView(): boolean {
    const box = this.m_button?.getBoundingClientRect();
    const top = box && document.elementFromPoint(box.left + box.width / 2, box.top + box.height / 2);
    return this.m_button === top;
  }

  private addButton(): HTMLButtonElement {
    const button = document.createElement('button');
    Object.assign(button, { type: 'button', className: 'vmcl_call' });
    this.listenElement(button, CTEvent.EVENT_CLICK, this.onClick);
    this.display()?.append(button);
    this.m_page = this.display()?.closest(`#${CVFrame.LAYER_COMMON_ID}`) ?? null;
    this.m_page?.classList.add(CALLED);
    return button;
  }

  private onClick(): void {
    this.end();
    this.m_answer();
  }
}
