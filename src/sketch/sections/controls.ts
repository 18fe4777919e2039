import { CHIconLMC } from '../../overall/elements/bars/CHIconLMC';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { CECheckBox } from '../../overall/elements/controls/CECheckBox';
import { TextInput } from '../../overall/elements/controls/TextInput';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { TSection } from './TSection';

const KINDS = [
  ['btn-primary', 'Играть', 'Play'],
  ['btn-outline-secondary', 'Смотреть', 'Watch'],
  ['btn-danger', 'Удалить', 'Delete'],
];

const buttons: TSection = {
  ru: 'Кнопки',
  en: 'Buttons',
  show(box) {
    box.innerHTML = KINDS.map(([kind, ru, en]) => {
      const button = (state: string) =>
        `<button type="button" class="btn ${kind} ${state} data-en="${en}">${ru}</button>`;
      return `<div class="dev_row">${button('"')}${button('" disabled')}${button('vmcl_busy"')}</div>`;
    }).join('');
    const row = addRow(box, '<button type="button" class="btn btn-outline-secondary"></button><span></span>');
    const offer = new CEButtonTimeContent(row.children[0]);
    let presses = 0;
    offer.label = 'OK';
    offer.addEventListener(
      Button.BUTTON_DOWN,
      CTEvent.CBind(null, () => {
        row.children[1].textContent = String(++presses);
        offer.startTimer(10);
      }),
    );
    offer.startTimer(10);
  },
};

const fields: TSection = {
  ru: 'Поля',
  en: 'Fields',
  show(box) {
    box.innerHTML = `
      <div class="dev_row"><input class="form-control" placeholder="0–9, 6"><input class="form-control" placeholder="A–z"></div>
      <div class="dev_row"><input class="form-control" type="password" placeholder="A–z0–9"><input class="form-control vmcl_wrong" value="?"></div>
      <div class="dev_row"><textarea class="form-control" rows="2"></textarea><input class="form-control" disabled value="—"></div>`;
    const inputs = [...box.querySelectorAll('input')].map((input) => new TextInput(input));
    inputs[0].setPatern(/\d/);
    inputs[0].maxChars = 6;
    inputs[1].setPatern(/[a-z]/i);
    inputs[2].setPatern(/[a-z0-9]/i);
  },
};

const marks: TSection = {
  ru: 'Отметки и вкладки',
  en: 'Marks and tabs',
  show(box) {
    const mark = `<div class="form-check"><input class="form-check-input eo_checkbox_input" type="checkbox">
      <label class="eo_checkbox_label"></label></div>`;
    const row = addRow(box, mark.repeat(3));
    const boxes = [...row.children].map((element) => new CECheckBox(element));
    for (const [i, one] of boxes.entries()) one.label = ['1', '2', '3'][i];
    boxes[0].checked = true;
    row.querySelectorAll('input')[2].disabled = true;
    const tab = (icon: string) => `<span class="vmcl_dtab">
      <button type="button" class="cl_actions eo_elm"><svg class="eo_icon"><use href="#vm_lobby_icon_${icon}"/></svg></button>
      <span class="eo_metka_text"></span>
      <button type="button" class="eo_close" aria-label="×"><svg class="vmcl_ic"><use href="#vm_lobby_icon_close"/></svg></button></span>`;
    for (const element of addRow(box, ['chat_user', 'news', 'medal'].map(tab).join('')).children) showTab(element);
  },
};

/** A press counts on the badge, the close button takes the tab away. */
function showTab(element: Element): void {
  const tab = new CHIconLMC(element);
  tab.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(tab, tab.addMetka));
  tab.addEventListener(
    CTEvent.EVENT_CLOSE,
    CTEvent.CBind(null, () => {
      tab.removeParentChild();
      tab.destroy();
    }),
  );
}

const locks: TSection = {
  ru: 'Блокировка ввода',
  en: 'Input locks',
  show(box) {
    const held = addRow(
      box,
      '<button type="button" class="btn btn-primary">1</button><input class="form-control" value="2">',
    );
    const mark = (id: string) =>
      `<label class="form-check"><input class="form-check-input" type="checkbox" value="${id}">${id}</label>`;
    addRow(box, mark(':reg,') + mark(':aut,')).addEventListener('change', ({ target }) => {
      const { checked, value } = target as HTMLInputElement;
      if (checked) CVObject.lock(held, value);
      else CVObject.unlock(held, value);
    });
  },
};

function addRow(box: HTMLElement, markup: string): HTMLElement {
  const row = document.createElement('div');
  row.className = 'dev_row';
  row.innerHTML = markup;
  return box.appendChild(row);
}

export const controls = [buttons, fields, marks, locks];
