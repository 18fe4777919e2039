import type { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { Point } from '../../overall/object/Point';
import { gameNotice } from './gameNotice';

/** The short notice of a table, on the layer for notices: the next one takes the place of the last. */
export class CETableNotice {
  private m_notice: CESwimUot | null = null;

  constructor(private readonly m_layer: HTMLElement) {}

  destroy(): void {
    this.m_notice?.destroy();
  }

  /** In the middle of a part of the table. */
  show(part: Element, text: string): void {
    const { x, y, width, height } = part.getBoundingClientRect();
    this.m_notice ??= gameNotice(this.m_layer.ownerDocument);
    this.m_notice.showCoord(this.m_layer, new Point(x + width / 2, y + height / 2), text, 0, 0);
  }

  hide(): void {
    this.m_notice?.removeParentChild();
  }
}
