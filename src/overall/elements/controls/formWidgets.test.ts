import { beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CECheckBox } from './CECheckBox';
import { ComboBox } from './ComboBox';
import { TextField } from './TextField';
import { TextFormat } from './TextFormat';
import { TextInput } from './TextInput';

beforeEach(() => {
  document.body.innerHTML = '';
});

function addElement<E extends Element>(markup: string): E {
  document.body.insertAdjacentHTML('beforeend', markup);
  return document.body.lastElementChild as E;
}

const CHECK_BOX = `<div><input class="eo_checkbox_input" type="checkbox"><label class="eo_checkbox_label"></label></div>`;

test('a click on the label of a check box toggles that box and says so', () => {
  const [first, second] = [1, 2].map(() => new CECheckBox(addElement(CHECK_BOX)));
  const onChange = vi.fn();
  second.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(null, onChange));
  second.label = 'Sounds';
  second.getHtmlObject('eo_checkbox_label')?.click();
  expect([first.checked, second.checked, second.label]).toEqual([false, true, 'Sounds']);
  expect(onChange).toHaveBeenCalledOnce();
  second.checked = false;
  expect(onChange).toHaveBeenCalledOnce();
  second.destroy();
  second.getHtmlObject('eo_checkbox_label')?.click();
  expect(onChange).toHaveBeenCalledOnce();
});

function openCombo(...labels: string[]): ComboBox {
  const combo = new ComboBox(addElement('<select><option class="row" selected>sample</option></select>'));
  combo.initComboBox();
  for (const label of labels) combo.addItem(label, label.toLowerCase());
  return combo;
}

const listLabels = (combo: ComboBox) => combo.dataProvider.map((item) => item.label).join('');

test('entries are copies of the first option of the page', () => {
  const combo = openCombo('A', 'B');
  combo.addItem('C', 3, 'Third');
  expect(combo.getItemAt(2)?.display()?.outerHTML).toBe('<option class="row" data-written="" title="Third">C</option>');
  combo.initComboBox();
  expect([combo.length, combo.selectedIndex, combo.selectedItem]).toEqual([0, -1, null]);
  combo.addItem('D', 4);
  expect(combo.display()?.innerHTML).toBe('<option class="row" data-written="">D</option>');
});

test('an entry put between others leaves the chosen one chosen', () => {
  const combo = openCombo('A', 'B', 'C');
  combo.selectedIndex = 2;
  combo.addItemAt('D', 'd', 1);
  expect([listLabels(combo), combo.selectedItemData]).toEqual(['ADBC', 'c']);
  combo.addItemAt('E', 'e', -1);
  combo.addItemAt('F', 'f', 9);
  expect([listLabels(combo), combo.selectedItemData]).toEqual(['ADBCF', 'c']);
});

test('an entry is chosen by its very value', () => {
  const combo = openCombo('A');
  combo.addItem('5', 5);
  expect(combo.setSelectedItem('5')).toBe(false);
  expect(combo.selectedItemData).toBe('a');
  expect(combo.setSelectedItem(5)).toBe(true);
  expect(combo.selectedItemData).toBe(5);
});

test('the player picks an entry, and the list says so', () => {
  const combo = openCombo('A', 'B');
  const onChange = vi.fn();
  combo.addEventListener(CTEvent.EVENT_CHANGE, CTEvent.CBind(null, onChange));
  combo.setSelectedItem('b');
  expect(onChange).not.toHaveBeenCalled();
  combo.display()?.dispatchEvent(new Event('change'));
  combo.destroy();
  combo.display()?.dispatchEvent(new Event('change'));
  expect(onChange).toHaveBeenCalledOnce();
});

test('a text field keeps the text that it was given', () => {
  const element = addElement<HTMLElement>('<p>old</p>');
  const field = new TextField(element);
  expect(element.textContent).toBe('');
  field.text = '<b>';
  element.append('!');
  expect([field.text, element.textContent]).toEqual(['<b>', '<b>!']);
  field.htmlText = '<b>5</b>';
  field.text = '5';
  expect(element.innerHTML).toBe('5');
  const format = new TextFormat();
  format.bold = true;
  field.setTextFormat(format);
  expect(element.style.cssText).toBe('font-weight: bold;');
});

function openInput(patern: RegExp, type = 'text'): [TextInput, HTMLInputElement] {
  const element = addElement<HTMLInputElement>(`<input type="${type}">`);
  const input = new TextInput(element);
  input.setPatern(patern);
  return [input, element];
}

test.each<[string, KeyboardEventInit, boolean]>([
  ['a letter', { key: 'q' }, true],
  ['a digit', { key: '7' }, false],
  ['Backspace', { key: 'Backspace' }, true],
  ['Ctrl+7', { key: '7', ctrlKey: true }, true],
  ['Meta+7', { key: '7', metaKey: true }, true],
  ['AltGr+7', { key: '7', ctrlKey: true, altKey: true }, false],
])('a field for letters and %s', (_name, key, passes) => {
  const [, element] = openInput(/[a-z]/g);
  const send = () => element.dispatchEvent(new KeyboardEvent('keydown', { ...key, cancelable: true }));
  expect([send(), send()]).toEqual([passes, passes]);
});

test('a field takes what the browser fills in, which names no key', () => {
  const [, element] = openInput(/[a-z]/g);
  expect(element.dispatchEvent(new Event('keydown', { cancelable: true }))).toBe(true);
});

test('a field without its filter takes every key', () => {
  const [input, element] = openInput(/[a-z]/);
  input.destroy();
  expect(element.dispatchEvent(new KeyboardEvent('keydown', { key: '7', cancelable: true }))).toBe(true);
});

test.each([
  ['text', '1 234', '1234'],
  ['text', '56', '56'],
  ['text', 'abc', ''],
  ['password', '1 234', ''],
  ['password', '1234', '1234'],
  ['password', '1234\r\n', '1234'],
])('a %s field for digits takes of the pasted text %j only %j', (type, text, want) => {
  const [input, element] = openInput(/\d/, type);
  element.focus();
  const data = new DataTransfer();
  data.setData('text/plain', text);
  const paste = { inputType: 'insertFromPaste', data: text, cancelable: true, bubbles: true };
  if (element.dispatchEvent(new InputEvent('beforeinput', paste))) element.value = text;
  expect(input.text).toBe(want);
});

test('a pasted "й" of two characters is one letter of a nick', () => {
  const [input, element] = openInput(/[а-я]/);
  element.focus();
  const paste = { inputType: 'insertFromPaste', data: 'и\u0306', cancelable: true };
  expect([element.dispatchEvent(new InputEvent('beforeinput', paste)), input.text]).toEqual([false, 'й']);
});
