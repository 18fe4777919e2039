import { CVObject } from '../../../visuals/CVObject';
import { setDrawnButton } from '../../../visuals/drawnButton';
import { CTEvent } from '../../events/CTEvent';
import { CERowKeys } from '../lists/CERowKeys';

/** The smileys to choose from. "click" brings the short code of the chosen one. */
export class CEChatPanelSmils extends CVObject {
  private readonly m_keys: CERowKeys;

  constructor(display: HTMLElement) {
    super();
    this.create(display);
    this.m_keys = new CERowKeys(display, () => [...display.querySelectorAll('img')]);
    for (const smile of display.children) setDrawnButton(smile, smile.getAttribute('data-sm-code'));
    this.listenElement(display, CTEvent.MOUSE_CLICK, this.onClick);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onClick);
    this.m_keys.destroy();
    super.onDestroy();
  }

  onClick(event: Event): void {
    const smile = CVObject.isTreeParendNode(event.target as Node, this.m_display);
    const code = smile instanceof Element ? smile.getAttribute('data-sm-code') : '';
    if (code) this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, code, null, this));
  }
}
