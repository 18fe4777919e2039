import { CVObject } from '../../../visuals/CVObject';

/** A bare check box input, whose label belongs to the page. */
export class CheckBox extends CVObject {
  constructor(input: HTMLInputElement) {
    super();
    this.create(input);
  }

  set selected(selected: boolean) {
    (this.m_display as HTMLInputElement).checked = selected;
  }

  get label(): string {
    return (this.m_display as HTMLInputElement).labels?.[0]?.textContent ?? '';
  }

  set label(label: string) {
    CVObject.setLabel(this.m_display as HTMLInputElement, label);
  }
}
