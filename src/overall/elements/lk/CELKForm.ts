import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { ComboBox } from '../controls/ComboBox';
import { TextInput } from '../controls/TextInput';
import { CESwimUot } from '../windows/CESwimUot';
import { CELKTab } from './CELKTab';

/** A page that can be edited. It raises "event_change" with `isChange()` whenever that flips. */
export class CELKForm<Item extends string> extends CELKTab {
  /** The items that differ from the record. */
  protected readonly m_changed = new Set<Item>();
  /** The items that never count as changed. */
  protected readonly m_fixed: readonly string[] = [];
  private readonly m_win_error = this.own(new CESwimUot(this.document()));

  isChange(): boolean {
    return this.m_changed.size > 0;
  }

  hideFault(): void {
    this.m_win_error.removeParentChild();
  }

  protected mark(item: Item, isChanged: boolean): void {
    this.hideFault();
    const before = this.isChange();
    if (isChanged && !this.m_fixed.includes(item)) this.m_changed.add(item);
    else this.m_changed.delete(item);
    if (this.isChange() !== before) this.eventCast(CElementsConst.EVENT_CHANGE, 0, !before);
  }

  /** Every input counts: on a touch device OK is pressed before the field knows that it was left. */
  protected newInput(className: string, maxChars: number, onInput: () => void): TextInput {
    const element = this.requirePart<HTMLInputElement>(className);
    const input = this.own(new TextInput(element));
    if (maxChars) input.maxChars = maxChars;
    this.watch(element, CTEvent.EVENT_INPUT, onInput);
    return input;
  }

  protected newChoice(className: string, onChange?: () => void): ComboBox {
    const box = this.own(new ComboBox(this.requirePart<HTMLSelectElement>(className)));
    box.initComboBox();
    if (onChange) this.listenTo(box, CTEvent.EVENT_CHANGE, onChange);
    return box;
  }

  /** Says beside a field what is wrong with it. */
  protected showFault(field: Element | null, text: string, focus = true, dx = Number.NaN): void {
    field?.scrollIntoView({ block: 'nearest' });
    this.m_win_error.setOpaque();
    // outside the page, which scrolls and would cut the notice off
    const layer = this.m_display?.closest('.vmcl_win') ?? this.m_display;
    this.m_win_error.showError(layer, field, text, focus, false, dx, 1);
  }
}
