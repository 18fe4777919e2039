/** How a text field writes: what is unset is left to the style sheet. */
export class TextFormat {
  bold = false;
  italic = false;
  /** Pixels. */
  size = Number.NaN;

  constructor(public name = '') {}
}
