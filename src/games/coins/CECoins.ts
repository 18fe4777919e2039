import { Point } from '../../overall/object/Point';
import { Rectangle } from '../../overall/object/Rectangle';
import { CVObject } from '../../visuals/CVObject';
import { readDesign } from '../sdk/anim/readDesign';
import { CEChip } from './CEChip';
import { splitChips } from './splitChips';

/** How high a chip lies above the one before. */
const STEP = 5;

/** Where a chip lies and what it shows. */
interface IPlacedChip {
  readonly sprite: number;
  readonly amount: number;
  readonly column: number;
  readonly level: number;
}

/** An amount of coins as a pile of chips, or as one column for each kind of chip. It stands at its area's lower edge. */
export class CECoins extends CVObject {
  private readonly m_template_chip: Element;
  /** Ascending, in units of the price. */
  private m_chips: readonly number[] = [1, 5, 20, 50, 500];
  /** The most chips that are drawn of one kind. */
  private m_count = 6;
  private m_one = true;
  private m_size = new Point(34, 25);
  private readonly m_objs: CEChip[] = [];
  private readonly m_text: Element | null;
  private m_value = 0;

  constructor(display: Element | null, template: Element) {
    super();
    this.create(display);
    this.m_template_chip = template;
    const area = new Rectangle(0, 0, this.m_size.x, this.m_size.y);
    readDesign(display, area);
    this.m_size = new Point(area.width, area.height);
    this.m_text = this.getElObject<Element>('eo_text');
    this.clearCoins();
  }

  override onDestroy(): void {
    this.clearCoins();
    super.onDestroy();
  }

  clearCoins(): void {
    this.showChips([]);
    this.setValue(0);
  }

  /** `one`: a single pile, on whose chips the whole amount stands. */
  init(one = true, chips: readonly number[] | null = null, size: Point | null = null, count = -1): void {
    this.clearCoins();
    this.m_one = one;
    if (chips) this.m_chips = [...chips];
    if (size) this.m_size = size.clone();
    if (count > 0) this.m_count = count;
  }

  /** `price`: what one unit of the chips is worth. */
  setCoins(value: number, price: number): void {
    const counts = splitChips(Math.trunc(value / price), this.m_chips);
    const chips = this.m_one ? this.pile(counts, value) : this.columns(counts, price);
    this.showChips(chips);
    this.setValue(chips.length > 0 ? value : 0);
  }

  getValue(): number {
    return this.m_value;
  }

  getChips(): readonly number[] {
    return this.m_chips;
  }

  setChips(chips: readonly number[] | null): void {
    if (chips?.length) this.m_chips = [...chips];
  }

  private pile(counts: readonly number[], amount: number): IPlacedChip[] {
    const sprites = counts.flatMap((count, slot) => Array<number>(Math.min(count, this.m_count)).fill(slot + 1));
    return sprites.map((sprite, level) => ({ sprite, amount, column: 0, level }));
  }

  private columns(counts: readonly number[], price: number): IPlacedChip[] {
    const kinds = counts.map((count, slot) => ({ count, slot })).filter(({ count }) => count > 0);
    return kinds.flatMap(({ count, slot }, column) => {
      const amount = this.m_chips[this.m_chips.length - 1 - slot] * price;
      const levels = Array.from({ length: Math.min(count, this.m_count) }, (_, level) => level);
      return levels.map((level) => ({ sprite: slot + 1, amount, column, level }));
    });
  }

  /** Bets change every turn, so chips that lie there are used again. */
  private showChips(chips: readonly IPlacedChip[]): void {
    for (const chip of this.m_objs.splice(chips.length)) {
      chip.removeParentChild();
      chip.destroy();
    }
    const columns = 1 + Math.max(0, ...chips.map(({ column }) => column));
    chips.forEach(({ sprite, amount, column, level }, i) => {
      this.m_objs[i] ??= this.newChip();
      this.m_objs[i].make(sprite, amount);
      const x = (this.m_size.x - columns * CEChip.WIDTH_CHIP) / 2 + column * CEChip.WIDTH_CHIP;
      const y = this.m_size.y - CEChip.HEIGHT_CHIP - STEP * level;
      this.m_objs[i].display()?.setAttribute('transform', `matrix(1,0,0,1,${x.toFixed(2)},${y.toFixed(2)})`);
    });
  }

  private newChip(): CEChip {
    const chip = this.m_template_chip.cloneNode(true) as Element;
    chip.removeAttribute('id');
    CVObject.appendChildLUL(this.m_display, chip);
    return new CEChip(chip);
  }

  private setValue(value: number): void {
    this.m_value = value;
    if (this.m_text) this.m_text.textContent = value > 0 ? String(value) : '';
  }
}
