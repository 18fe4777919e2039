import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { cutText } from '../../object/cutText';
import { isolateNick, joinIsolated } from '../../object/isolateNick';
import { CElementsConst } from '../CElementsConst';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CESwimWin } from '../windows/CESwimWin';
import { CEChatPanelSmils } from './CEChatPanelSmils';
import { cutTyped, deleteSelection, insertNode, readField, setCaretEnd } from './chatField';
import { createSmile, drawChatText } from './drawChatText';

const NBSP = '\u00a0';
/** The name at the beginning of an addressed text; the player may have typed its last blank anew. */
const ADDRESS = /^.*?:\u00a0/s;
const ADDRESS_TYPED = /^.*?: /s;

/** The line in which a player writes to a chat. Who owns it sends the text and then clears the line. */
export class CEChatInput extends CVObject {
  static readonly EID_SEND = 'send';
  static readonly EID_SMILES = 'smiles';
  static readonly EID_LOCATION = 'location';
  /** Typing ends there; what is inserted in one piece may go beyond. */
  static readonly MAX_CHARS = 200;
  static readonly MAX_CHARS_SEND = 250;

  private readonly m_field: HTMLElement;
  private readonly m_buttons: CHIconLabel[];
  private readonly m_panel: CEChatPanelSmils | null;
  private readonly m_swim: CESwimWin | null;
  /** The text begins with the name of a player. */
  private m_is_address = false;
  /** Characters before the last typing. */
  private m_length = 0;

  constructor(display: HTMLElement) {
    super();
    this.create(display);
    const field = this.getHtmlObject('eo_input_text');
    if (!field) throw new Error('The chat input has no eo_input_text');
    this.m_field = field;
    this.m_buttons = [
      this.createButton('eo_chat_send', CEChatInput.EID_SEND),
      this.createButton('eo_chat_smile', CEChatInput.EID_SMILES),
      this.createButton('eo_chat_location', CEChatInput.EID_LOCATION),
    ].filter((button) => button !== null);
    const panel = CTBaseConst.getTemplateHTMLs('vm_panel_emoji_smiles');
    const holder = this.getHtmlObject('eo_input_swim_div');
    this.m_panel = panel && new CEChatPanelSmils(panel);
    this.m_swim = holder && new CESwimWin(holder, this.m_panel, false);
    this.m_swim?.removeParentChild();
    this.m_panel?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickSmile));
    this.listenElement(display, CTEvent.MOUSE_DOWN, this.onMouseDown);
    this.eachFieldEvent((type, method) => this.listenElement(field, type, method));
    this.updateLanguage();
    this.clearTextSend();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_display, CTEvent.MOUSE_DOWN, this.onMouseDown);
    this.eachFieldEvent((type, method) => this.unlistenElement(this.m_field, type, method));
    for (const part of [...this.m_buttons, this.m_swim, this.m_panel]) part?.destroy();
    super.onDestroy();
  }

  getTextSend(): string {
    return cutText(joinIsolated(readField(this.m_field)), CEChatInput.MAX_CHARS_SEND).replaceAll(NBSP, ' ');
  }

  /** Puts a text into the line as `getTextSend` has given it. */
  setTextSend(text: string): void {
    const address = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_ADD_TEXT);
    this.m_field.replaceChildren(...drawChatText(text, '', ''));
    this.m_is_address = text.startsWith(`${address} `);
    this.m_length = readField(this.m_field).length;
  }

  clearTextSend(): void {
    this.m_field.replaceChildren();
    this.m_is_address = false;
    this.m_length = 0;
  }

  setFocus(): void {
    this.m_field.focus();
  }

  /** Addresses the text to a player, in place of the one to whom it was addressed. */
  onSetMessageToPlayer(nick: string): void {
    const address = `${CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_ADD_TEXT)} ${isolateNick(nick)}:${NBSP}`;
    const texts = this.m_is_address ? [...this.m_field.childNodes].filter((node) => node instanceof Text) : [];
    const old = texts.find(({ data }) => ADDRESS.test(data) || ADDRESS_TYPED.test(data));
    if (old) old.data = old.data.replace(ADDRESS.test(old.data) ? ADDRESS : ADDRESS_TYPED, () => address);
    else this.m_field.prepend(address);
    this.m_is_address = true;
    this.m_length = readField(this.m_field).length;
    setCaretEnd(this.m_field);
  }

  updateLanguage(): void {
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.m_buttons.find((button) => button.getEid() === CEChatInput.EID_SMILES)?.setTitle();
  }

  onKeyDown(event: KeyboardEvent): void {
    const isShortcut = event.ctrlKey || event.altKey || event.metaKey;
    if (event.key === 'Enter' && !event.isComposing) {
      event.preventDefault();
      this.send();
    } else if (event.key.length === 1 && !isShortcut && this.isFull()) event.preventDefault();
  }

  /** Keeps to plain text in one line, also where the keyboard names no keys. */
  onBeforeInput(event: InputEvent): void {
    const isEnter = event.inputType === 'insertParagraph' || event.inputType === 'insertLineBreak';
    if (isEnter || event.inputType.startsWith('format')) event.preventDefault();
    if (isEnter) this.send();
  }

  /** The limit for keys that tell their name too late. A word that is still being composed is measured at its end. */
  onInput(event: Event): void {
    if (event instanceof InputEvent && event.isComposing) return;
    const excess = readField(this.m_field).length - Math.max(CEChatInput.MAX_CHARS, this.m_length);
    if (excess > 0) cutTyped(this.m_field, excess);
    this.m_length = readField(this.m_field).length;
    if (!this.m_length) this.m_field.replaceChildren(); // browsers leave a line break behind
  }

  onPasteVal(event: ClipboardEvent): void {
    event.preventDefault();
    const text = event.clipboardData?.getData('text/plain').replace(/[\r\n]+/g, ' ');
    if (!text) return;
    deleteSelection(this.m_field);
    const room = CEChatInput.MAX_CHARS - readField(this.m_field).length;
    if (room > 0) this.addNode(document.createTextNode(cutText(text, room)));
  }

  /** A press on a button or a smiley leaves the caret, and a phone's keyboard, where they are. */
  onMouseDown(event: Event): void {
    if (!this.m_field.contains(event.target as Node)) event.preventDefault();
  }

  onDrag(event: Event): void {
    event.preventDefault();
  }

  onClickButton(event: CTEvent<string>): void {
    if (event.context === CEChatInput.EID_SEND) this.onClickSend();
    else if (event.context === CEChatInput.EID_SMILES) this.onClickSmiles();
    else if (!this.getTextSend().includes(CElementsConst.CHAT_URL_CONST)) {
      this.addNode(document.createTextNode(CElementsConst.CHAT_URL_CONST));
    }
  }

  onClickSmile(event: CTEvent<string>): void {
    const code = event.context;
    if (!code || this.isFull()) return;
    const smail = CElementsConst.getSmile(code) ?? CElementsConst.getSmile(code, false);
    if (smail) this.addNode(createSmile(smail, code));
  }

  private onClickSend(): void {
    if (!this.send()) this.setFocus();
  }

  private onClickSmiles(): void {
    if (!this.m_swim) return;
    if (this.m_swim.isOpen()) {
      this.m_swim.closeSwimWin();
      return;
    }
    const button = this.getHtmlObject('eo_chat_smile');
    CVObject.appendChildLUL(this.m_display, this.m_swim.display());
    this.m_swim.openSwimWin(button, 0, -1); // always above the line
  }

  private isFull(): boolean {
    return readField(this.m_field).length >= CEChatInput.MAX_CHARS;
  }

  private addNode(node: Node): void {
    insertNode(this.m_field, node);
    this.m_length = readField(this.m_field).length;
  }

  /** False when there is nothing to send. */
  private send(): boolean {
    const text = this.getTextSend();
    if (text) this.dispatchEvent(new CTEvent(CElementsConst.EVENT_SEND_MESSAGE, 0, text, null, this));
    return text !== '';
  }

  private createButton(className: string, eid: string): CHIconLabel | null {
    const button = CHIconLabel.newCHIconLabel(this.getHtmlObject(className), eid);
    button?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickButton));
    return button;
  }

  private eachFieldEvent(use: (type: string, method: (event: never) => void) => void): void {
    use(CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    use('beforeinput', this.onBeforeInput);
    use(CTEvent.EVENT_INPUT, this.onInput);
    use('compositionend', this.onInput);
    use(CTEvent.EVENT_PASTE, this.onPasteVal);
    use(CTEvent.EVENT_DRAGOVER, this.onDrag);
    use(CTEvent.EVENT_DROP, this.onDrag);
  }
}
