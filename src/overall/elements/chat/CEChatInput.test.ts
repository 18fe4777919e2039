import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { readLobbyPage } from '../../../base/readLobbyPage';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CEChatInput } from './CEChatInput';

const page = await fetch('/sketch/lobby.html');
const markup = await page.text();
readLobbyPage(markup);
const template = new DOMParser().parseFromString(markup, 'text/html').querySelector('.eo_chat_base');

const LONG = 'x'.repeat(200);
let input: CEChatInput;
let field: HTMLElement;
let sent: unknown[];

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CELanguageConst, 'getLanguageStr').mockReturnValue('To');
  document.body.innerHTML = template?.innerHTML ?? '';
  input = new CEChatInput(document.querySelector('.eo_chat_input') as HTMLElement);
  field = document.querySelector('.eo_input_text') as HTMLElement;
  sent = [];
  input.addEventListener(
    'event_send_message',
    CTEvent.CBind(null, (event: CTEvent) => sent.push(event.context)),
  );
});

afterEach(() => {
  input.destroy();
  vi.restoreAllMocks();
});

const button = (name: string): HTMLElement => document.querySelector(`.eo_chat_${name}`) as HTMLElement;

/** Puts text into the field as the player would have typed it. */
function fill(text: string): void {
  input.clearTextSend();
  paste(text);
}

function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  clipboardData.setData('text/html', `<b>${text}</b>`);
  field.focus();
  field.dispatchEvent(new ClipboardEvent('paste', { clipboardData, cancelable: true }));
}

test('Enter and the button send the text, which stays until its owner clears it', async () => {
  field.focus();
  await userEvent.keyboard('{Enter}');
  await userEvent.keyboard('hi{Enter}');
  button('send').click();
  expect(sent).toEqual(['hi', 'hi']);
  expect(field.querySelector('br, div')).toBeNull();
  input.clearTextSend();
  button('send').click();
  expect(sent).toHaveLength(2);
  expect(document.activeElement).toBe(field);
});

test('typing ends at 200 characters, editing and shortcuts go on', async () => {
  fill(LONG.slice(1));
  await userEvent.keyboard('yz');
  expect(input.getTextSend()).toBe(`${LONG.slice(1)}y`);
  await userEvent.keyboard('{Backspace}{Backspace}z');
  expect(input.getTextSend()).toHaveLength(199);
  fill(LONG);
  const copy = new KeyboardEvent('keydown', { key: 'c', ctrlKey: true, cancelable: true });
  expect(field.dispatchEvent(copy)).toBe(true);
});

test('an emoji that has no room left is not cut in half', () => {
  for (const add of [paste, (text: string) => field.append(text)]) {
    fill(LONG.slice(1));
    add('😀');
    field.dispatchEvent(new InputEvent('input'));
    expect(input.getTextSend()).toBe(LONG.slice(1));
  }
});

test('a keyboard that does not name its keys is held to the limit as well', () => {
  fill(LONG);
  field.append('more');
  field.dispatchEvent(new InputEvent('input', { isComposing: true }));
  expect(input.getTextSend()).toHaveLength(204);
  field.dispatchEvent(new CompositionEvent('compositionend'));
  expect(input.getTextSend()).toBe(LONG);
  const enter = new InputEvent('beforeinput', { inputType: 'insertParagraph', cancelable: true });
  expect([field.dispatchEvent(enter), sent]).toEqual([false, [LONG]]);
});

test.each([
  [180, 50, 200],
  [200, 50, 200],
])('into %i characters, %i pasted ones make %i, without their looks', (before, pasted, after) => {
  fill('x'.repeat(before));
  paste('y'.repeat(pasted));
  expect(input.getTextSend()).toHaveLength(after);
  expect(field.children).toHaveLength(0);
});

test('pasted lines become one', () => {
  paste('one\r\ntwo\nthree');
  expect(input.getTextSend()).toBe('one two three');
});

test.each(['one<div>two</div>', 'one<br>two<br>'])('copied lines, as phones insert them: %s', (lines) => {
  field.innerHTML = lines;
  expect(input.getTextSend()).toBe('one two');
});

test('what is pasted takes the place of what is selected', () => {
  fill(LONG);
  document.getSelection()?.selectAllChildren(field);
  paste('new');
  expect(input.getTextSend()).toBe('new');
});

test('a text that was made bold is not lost', async () => {
  fill('bold');
  document.getSelection()?.selectAllChildren(field);
  await userEvent.keyboard('{Control>}b{/Control}');
  expect(input.getTextSend()).toBe('bold');
});

test('smileys and one mark of the place go where the caret is, beyond 200 characters too', async () => {
  fill('x'.repeat(195));
  await userEvent.keyboard('{ArrowLeft}');
  button('smile').click();
  const panel = document.querySelector('.vmcl_smiles') as HTMLElement;
  panel.querySelector<HTMLElement>('[data-sm-code=":thanks:"]')?.click();
  panel.querySelector<HTMLElement>('img')?.click(); // the field is full
  button('location').click();
  button('location').click();
  expect(input.getTextSend()).toBe(`${'x'.repeat(194)}:thanks:{cur_url}x`);
  await userEvent.keyboard('y');
  expect(input.getTextSend()).toHaveLength(212);
  button('smile').click();
  expect(panel.isConnected).toBe(false);
});

test('never more than 250 characters are sent', () => {
  fill(LONG);
  input.onSetMessageToPlayer('n'.repeat(100));
  expect(input.getTextSend()).toHaveLength(250);
});

test('a name takes the place of the one before it, until the field is cleared', async () => {
  fill('hello');
  input.onSetMessageToPlayer('Anna');
  await userEvent.keyboard('!');
  input.onSetMessageToPlayer('$&Boris');
  expect(input.getTextSend()).toBe('To $&Boris: hello!');
  input.clearTextSend();
  input.onSetMessageToPlayer('Vera');
  expect(input.getTextSend()).toBe('To Vera: ');
});

test('nothing can be dragged in, and a destroyed input leaves no popup behind', () => {
  expect(field.dispatchEvent(new DragEvent('drop', { cancelable: true }))).toBe(false);
  button('smile').click();
  input.destroy();
  expect(document.querySelector('.vmcl_smiles')).toBeNull();
  expect(field.dispatchEvent(new DragEvent('drop', { cancelable: true }))).toBe(true);
});
