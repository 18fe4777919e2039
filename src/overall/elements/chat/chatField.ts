import { cutText } from '../../object/cutText';

/** What the editable field of a chat holds: text, and smileys as pictures whose "alt" is their code. */

function partText(node: Node): string {
  if (node instanceof Text) return node.data;
  if (node instanceof HTMLImageElement) return node.getAttribute('alt') ?? '';
  // a phone's keyboard inserts copied lines as lines; a break at the end is the browser's own
  const isLine = node instanceof HTMLDivElement || (node instanceof HTMLBRElement && node.nextSibling);
  return (isLine ? ' ' : '') + readField(node);
}

export function readField(field: Node): string {
  return [...field.childNodes].map(partText).join('');
}

/** The player's selection, when it lies in the field. */
function getRange(field: Element): Range | null {
  const selection = field.ownerDocument.getSelection();
  return selection?.rangeCount && field.contains(selection.focusNode) ? selection.getRangeAt(0) : null;
}

function setCaret(field: Element, place: (range: Range) => void): void {
  const range = field.ownerDocument.createRange();
  place(range);
  range.collapse(false);
  const selection = field.ownerDocument.getSelection();
  selection?.removeAllRanges();
  selection?.addRange(range);
}

export function setCaretEnd(field: HTMLElement): void {
  field.focus();
  setCaret(field, (range) => range.selectNodeContents(field));
}

export function deleteSelection(field: Element): void {
  getRange(field)?.deleteContents();
}

/** Inserts at the caret, or at the end when it is elsewhere. The caret follows. */
export function insertNode(field: HTMLElement, node: Node): void {
  const range = getRange(field); // asked before the focus, which would bring the caret to the start
  field.focus();
  if (range) range.insertNode(node);
  else field.append(node);
  setCaret(field, (after) => after.selectNode(node));
}

/** Takes back what was typed too much, in whole characters: those before the caret, else the last ones. */
export function cutTyped(field: Element, count: number): void {
  const range = getRange(field);
  const typed = range?.endContainer;
  const isTyped = typed instanceof Text && range !== null && range.endOffset >= count;
  if (isTyped) cutBefore(typed, range.endOffset, count);
  else cutEnd(field, count);
}

/** Takes at least so many units out of a text, up to a place in it. */
function cutBefore(text: Text, end: number, count: number): void {
  const { length } = cutText(text.data.slice(0, end), end - count);
  text.deleteData(length, end - length);
}

function cutEnd(field: Element, count: number): void {
  let left = count;
  for (const node of [...field.childNodes].reverse()) {
    if (left <= 0) return;
    const { length } = partText(node);
    if (node instanceof Text && length > left) cutBefore(node, length, left);
    else node.remove();
    left -= length;
  }
}
