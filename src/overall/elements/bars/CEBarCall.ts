import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

/**
 * Calls the player from the top bar to a game in another tab. The call has room of its own there and covers nothing, so
 * it stays until it is pressed, replaced or over.
 */
export class CEBarCall extends CVObject {
  private m_button: HTMLButtonElement | null = null;
  private m_answer: () => void = () => undefined;

  constructor(place: Element | null) {
    super();
    this.create(place);
  }

  override onDestroy(): void {
    this.end();
    super.onDestroy();
  }

  show(text: string, answer: () => void): void {
    this.m_answer = answer;
    this.m_button ??= this.addButton();
    this.m_button.textContent = text;
  }

  end(): void {
    this.unlistenElement(this.m_button, CTEvent.EVENT_CLICK, this.onClick);
    this.m_button?.remove();
    this.m_button = null;
  }

  private addButton(): HTMLButtonElement {
    const button = document.createElement('button');
    Object.assign(button, { type: 'button', className: 'vmcl_call' });
    this.listenElement(button, CTEvent.EVENT_CLICK, this.onClick);
    this.display()?.append(button);
    return button;
  }

  private onClick(): void {
    this.end();
    this.m_answer();
  }
}
