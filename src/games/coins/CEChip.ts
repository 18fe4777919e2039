import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { chipText } from './chipText';

/** One chip with the amount on it. */
export class CEChip extends CVObject {
  static readonly WIDTH_CHIP = 35;
  static readonly HEIGHT_CHIP = 26;

  private readonly m_chip: Element | null;
  private readonly m_text: Element | null;

  constructor(display: Element | null, sprite = 0, amount = 1) {
    super();
    this.create(display);
    this.m_chip = this.getElObject<Element>('eo_chip');
    this.m_text = this.getElObject<Element>('eo_text');
    this.make(sprite, amount);
  }

  /** `sprite`: the kind of chip, 1 for the largest. */
  make(sprite: number, amount: number): void {
    if (this.m_chip) EBase.setAttributeHref(this.m_chip, `#vm_lib_table_poker_coins${sprite}`);
    if (this.m_text) this.m_text.textContent = chipText(amount);
  }
}
