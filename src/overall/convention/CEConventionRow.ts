import { CVObject } from '../../visuals/CVObject';
import { ComboBox } from '../elements/controls/ComboBox';
import { CTEvent } from '../events/CTEvent';
import { CELanguageConst } from '../language/CELanguageConst';

/** An entry of a list to choose from. */
export interface TConvChoice {
  readonly m_label: string;
  readonly m_value: string;
}

/** One condition of a table: its name and one list of choices, a range of two, or a text. */
export class CEConventionRow extends CVObject {
  private readonly m_lists: readonly ComboBox[];
  private readonly m_text: HTMLElement | null;
  /** Holds the lists or the text; what is not shown is not there. */
  private readonly m_place: HTMLElement | null;
  /** What the lists hold now. */
  private readonly m_filled: string[] = ['', ''];

  constructor(
    display: Element,
    /** Id of the parameter. */
    readonly m_id: string,
    /** Text key. */
    private readonly m_name: string,
    edit: boolean,
  ) {
    super();
    this.create(display);
    this.m_text = this.getHtmlObject('eo_conv_text');
    this.m_place = edit ? (this.m_text?.parentElement ?? null) : null;
    const lists = ['eo_conv_val', 'eo_conv_val2'].map((part) => this.getHtmlObject<HTMLSelectElement>(part));
    this.m_lists = lists.filter((list) => list !== null).map((list) => new ComboBox(list));
    for (const list of this.m_lists) {
      list.initComboBox();
      list.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(this, this.onChange));
    }
    // a text that nobody can change stands without the place for a list
    if (!edit && this.m_text) this.m_text.parentElement?.replaceWith(this.m_text);
  }

  updateName(): void {
    const name = CELanguageConst.getLanguageStr(this.m_name) || this.m_name;
    const label = this.getHtmlObject('eo_conv_name');
    if (label) label.textContent = name;
    for (const list of this.m_lists) list.display()?.setAttribute('aria-label', name);
  }

  override onDestroy(): void {
    for (const list of this.m_lists) list.destroy();
    super.onDestroy();
  }

  /** Null hides the row. */
  setText(text: string | null): void {
    CVObject.setVisibleD(this.m_display, text !== null);
    this.show([this.m_text]);
    if (this.m_text) this.m_text.textContent = text;
  }

  /** One list, or the two of a range, each with the value that is chosen. */
  setLists(...lists: readonly { readonly m_choices: readonly TConvChoice[]; readonly m_value: string }[]): void {
    CVObject.setVisibleD(this.m_display, true);
    this.show(this.m_lists.slice(0, lists.length).map((box) => box.display()));
    for (const [index, list] of lists.entries()) this.fill(index, list.m_choices, list.m_value);
  }

  /** What the lists show. */
  getValues(): string[] {
    return this.m_lists.map((list) => String(list.selectedItemData ?? ''));
  }

  /** Leaves alone what stands there already: the player may be using it. */
  private show(parts: readonly (Element | null)[]): void {
    const place = this.m_place;
    if (!place || (place.childElementCount === parts.length && parts.every((part, i) => part === place.children[i])))
      return;
    CVObject.removeAllChildren(place);
    for (const part of parts) CVObject.appendChildLUL(place, part);
  }

  private fill(index: number, choices: readonly TConvChoice[], value: string): void {
    const box = this.m_lists[index];
    const content = JSON.stringify(choices);
    if (this.m_filled[index] !== content) {
      this.m_filled[index] = content;
      box.removeAll();
      for (const choice of choices) box.addItem(choice.m_label, choice.m_value);
    }
    box.setSelectedItem(value);
  }

  private onChange(): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CHANGE, 0, this.m_id, null, this));
  }
}
