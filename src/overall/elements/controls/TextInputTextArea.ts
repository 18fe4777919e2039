import { TextInput } from './TextInput';

/** A text field of several lines. */
export class TextInputTextArea extends TextInput {
  static newTextInputTextArea(area: HTMLTextAreaElement | null | undefined): TextInputTextArea | null {
    return area ? new TextInputTextArea(area) : null;
  }
}
