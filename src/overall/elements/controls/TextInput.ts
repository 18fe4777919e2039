import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';

const INSERTED_TEXT = ['insertFromPaste', 'insertFromDrop'];

/** A text field that the player fills in, with a limit and a filter for what may be written. */
export class TextInput extends CVObject {
  /** Something that may not be written was typed or pasted, and nothing of it is in the field. */
  static readonly EVENT_REFUSED = 'event_refused';

  private readonly m_input: HTMLInputElement | HTMLTextAreaElement;
  /** Finds something in every character that may be written. */
  private m_patern: RegExp | null = null;

  constructor(input: HTMLInputElement | HTMLTextAreaElement) {
    super();
    this.create(input);
    this.m_input = input;
  }

  static newTextInput(input: HTMLInputElement | null | undefined): TextInput | null {
    return input ? new TextInput(input) : null;
  }

  override onDestroy(): void {
    this.setPatern(null);
    super.onDestroy();
  }

  get text(): string {
    return this.m_input.value;
  }

  set text(text: string) {
    this.m_input.value = text;
  }

  set maxChars(count: number) {
    this.m_input.setAttribute('maxlength', String(count));
  }

  setPatern(patern: RegExp | null): void {
    this.m_patern = patern;
    if (patern) {
      this.listenElement(this.m_input, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
      this.listenElement(this.m_input, 'beforeinput', this.onBeforeInput);
    } else {
      this.unlistenElement(this.m_input, CTEvent.EVENT_KEYDOWN, this.onKeyDown);
      this.unlistenElement(this.m_input, 'beforeinput', this.onBeforeInput);
    }
  }

  private isAllowed(char: string): boolean {
    return !this.m_patern || char.search(this.m_patern) >= 0;
  }

  private onKeyDown(event: KeyboardEvent): void {
    if (event.key?.length !== 1 || isShortcut(event) || this.isAllowed(event.key)) return;
    event.preventDefault();
    event.stopImmediatePropagation();
    this.eventCast(TextInput.EVENT_REFUSED);
  }

  /** A password is taken whole or not at all: a shortened one would lock the player out. */
  private onBeforeInput(event: InputEvent): void {
    if (!INSERTED_TEXT.includes(event.inputType)) return;
    const pasted = event.data ?? event.dataTransfer?.getData('text/plain') ?? '';
    const letters = pasted.normalize(); // a copied "й" may be two characters
    const isPassword = this.m_input.type === 'password';
    const text = isPassword ? letters.trim() : letters; // copied from a mail with a blank or the end of its line
    const kept = [...text].filter((char) => this.isAllowed(char)).join('');
    if (kept === pasted) return;
    event.preventDefault();
    if (kept && (kept === text || !isPassword)) insertText(this.m_input, kept);
    else this.eventCast(TextInput.EVENT_REFUSED);
  }
}

/** AltGr, which writes characters, reports itself as Ctrl with Alt on some systems. */
function isShortcut(event: KeyboardEvent): boolean {
  return event.metaKey || (event.ctrlKey && !event.altKey && !event.getModifierState('AltGraph'));
}

/** As if typed: with the field's limit, its "input" event and the browser's undo. */
function insertText(input: HTMLInputElement | HTMLTextAreaElement, text: string): void {
  input.focus();
  input.ownerDocument.execCommand('insertText', false, text);
}
