import { TextField } from './TextField';

/** One entry of a drop-down list. */
export class ItemComboBox extends TextField {
  private readonly m_data: unknown;

  constructor(option: Element, data: unknown) {
    super(option);
    this.m_data = data;
  }

  get label(): string {
    return this.text;
  }

  set label(label: string) {
    this.text = label;
  }

  getData(): unknown {
    return this.m_data;
  }
}
