import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { setDrawnButton } from '../../visuals/drawnButton';

/** A drawn button with a suit and a text. Its press ("click") carries the suit. */
export class CEButtonOrder extends CVObject {
  /** Marks a button that looks disabled. It still reports its presses, and its owner ignores them. */
  static readonly DEF_NAME_CL_DISABLE = 'cl_disable';

  protected readonly m_content: Element | null;
  protected readonly m_text: Element | null;
  protected readonly m_piki: Element | null;
  protected readonly m_trefa: Element | null;
  protected readonly m_bubi: Element | null;
  protected readonly m_chrevi: Element | null;
  /** 0 = no suit, else 1 to 4 as in `CTCard`. */
  protected m_type = 0;
  private m_name = '';

  constructor(display: Element | null) {
    super();
    this.create(display);
    this.m_content = this.getElObject<Element>('eo_order');
    this.m_text = this.getElObject<Element>('eo_text');
    const find = (name: string) => CVObject.getElementObj<Element>(this.m_content, name);
    this.m_piki = find('eo_piki');
    this.m_trefa = find('eo_tref');
    this.m_bubi = find('eo_bubi');
    this.m_chrevi = find('eo_chervi');
    this.setMasti();
    this.listenElement(display, CTEvent.MOUSE_CLICK, this.onItemClick);
  }

  static newCEButtonOrder(display: Element | null): CEButtonOrder | null {
    return display && new CEButtonOrder(display);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_CLICK, this.onItemClick);
    super.onDestroy();
  }

  setEnable(): void {
    this.m_display?.classList.remove(CEButtonOrder.DEF_NAME_CL_DISABLE);
    this.updateControl();
  }

  setDisable(): void {
    this.m_display?.classList.add(CEButtonOrder.DEF_NAME_CL_DISABLE);
    this.updateControl();
  }

  isEnable(): boolean {
    return !this.m_display?.classList.contains(CEButtonOrder.DEF_NAME_CL_DISABLE);
  }

  override get enabled(): boolean {
    return this.isEnable();
  }

  override set enabled(enabled: boolean) {
    if (enabled === this.isEnable()) return;
    if (enabled) this.setEnable();
    else this.setDisable();
  }

  setText(text: string): void {
    if (this.m_text) this.m_text.textContent = text;
    this.updateControl();
  }

  /** What those who listen hear, where the text says less than the drawn suit beside it. */
  setName(name: string): void {
    this.m_name = name;
    this.updateControl();
  }

  getType(): number {
    return this.m_type;
  }

  setMasti(suit = 0): void {
    this.m_type = suit;
    this.showSign([null, this.m_piki, this.m_trefa, this.m_bubi, this.m_chrevi][suit] ?? null);
  }

  onItemClick(_event: Event): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, this.m_type, null, this));
  }

  /** Shows one of the suits alone. */
  protected showSign(sign: Element | null): void {
    for (const other of [this.m_piki, this.m_trefa, this.m_bubi, this.m_chrevi]) CVObject.setDisplayNone(other);
    CVObject.setDisplayFlex(sign);
    this.updateControl();
  }

  /** The keyboard reaches the button while it is enabled. */
  private updateControl(): void {
    const name = this.m_name || (this.m_text?.textContent ?? '');
    if (this.m_display) setDrawnButton(this.m_display, this.isEnable() ? name : null);
  }
}
