import { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { CVObject } from '../../visuals/CVObject';

/** Tells in the middle of its layer that the table waits for players. Belongs to the table's view. */
export class CEWaitNotice extends CESwimUot {
  /** The frame in which it finds its place. */
  private m_frame = 0;

  constructor(private readonly m_layer: HTMLElement) {
    super(m_layer.ownerDocument);
  }

  override onDestroy(): void {
    cancelAnimationFrame(this.m_frame);
    super.onDestroy();
  }

  /** It stays until this is called with false. */
  showWaiting(show: boolean): void {
    if (show === !!this.parent) return;
    if (show) CVObject.appendChildLUL(this.m_layer, this.displayHTML());
    else this.removeParentChild();
    this.centre();
  }

  write(text: string): void {
    this.init(false, false, Number.NaN, Number.NaN, Number.NaN, 0.8);
    this.setText(text);
    this.centre();
  }

  /** Waits for the frame: measuring now would lay out a table that is still being built. */
  centre(): void {
    cancelAnimationFrame(this.m_frame);
    if (this.parent) this.m_frame = requestAnimationFrame(() => this.setPositionLayerCenter());
  }
}
