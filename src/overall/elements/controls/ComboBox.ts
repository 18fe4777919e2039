import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { ItemComboBox } from './ItemComboBox';

/** A drop-down list. "change" says that the player has picked an entry. */
export class ComboBox extends CVObject {
  private readonly m_select: HTMLSelectElement;
  private m_items: ItemComboBox[] = [];
  /** The option of the page that every entry is copied from. */
  private m_sample: HTMLOptionElement | null = null;

  constructor(select: HTMLSelectElement) {
    super();
    this.create(select);
    this.m_select = select;
  }

  static newComboBox(select: HTMLSelectElement | null | undefined): ComboBox | null {
    return select ? new ComboBox(select) : null;
  }

  /** To be called before entries are added. */
  initComboBox(): void {
    this.m_sample ??= this.m_select.querySelector<HTMLOptionElement>(':scope > option');
    this.m_sample?.removeAttribute('selected');
    this.removeAll();
    this.listenElement(this.m_select, CTEvent.EVENT_CHANGE, this.onChange);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_select, CTEvent.EVENT_CHANGE, this.onChange);
    this.m_items = [];
    super.onDestroy();
  }

  addItem(label: string, data: unknown, title = ''): void {
    this.addItemAt(label, data, this.length, title);
  }

  /** The chosen entry stays chosen. */
  addItemAt(label: string, data: unknown, index: number, title = ''): void {
    if (index < 0 || !this.m_sample) return;
    const item = new ItemComboBox(this.m_sample.cloneNode(true) as HTMLOptionElement, data);
    item.label = label;
    if (title) item.setTitle(title);
    const selected = this.selectedIndex;
    const next = this.getItemAt(index)?.display() ?? null;
    this.m_items.splice(index, 0, item);
    this.m_select.insertBefore(item.display() as Element, next);
    if (next && selected >= 0) this.selectedIndex = selected < index ? selected : selected + 1;
  }

  removeAll(): void {
    this.m_items = [];
    CVObject.removeAllChildren(this.m_select);
    this.selectedIndex = -1;
  }

  getItemAt(index: number): ItemComboBox | null {
    return this.m_items[index] ?? null;
  }

  get length(): number {
    return this.m_items.length;
  }

  get selectedIndex(): number {
    return this.m_select.selectedIndex;
  }

  set selectedIndex(index: number) {
    this.m_select.selectedIndex = index;
  }

  get selectedItem(): ItemComboBox | null {
    return this.getItemAt(this.selectedIndex);
  }

  get selectedItemData(): unknown {
    return this.selectedItem?.getData() ?? null;
  }

  get dataProvider(): ItemComboBox[] {
    return this.m_items;
  }

  setSelectedItem(data: unknown): boolean {
    const index = this.m_items.findIndex((item) => item.getData() === data);
    if (index >= 0) this.selectedIndex = index;
    return index >= 0;
  }

  private onChange(event: Event): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CHANGE, 0, event, null, this));
  }
}
