import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CEListElement } from '../../overall/elements/lists/CEListElement';
import { CTEvent } from '../../overall/events/CTEvent';
import type { TSection } from './TSection';

const ROWS = 5000;

class LongList extends CEComboList<CHIconLabel> {
  override getNewElement(): CHIconLabel {
    return super.getNewElement() ?? new CHIconLabel(this.getTemplateEl() as Element);
  }

  fill(count: number): void {
    this.removeAll();
    for (let i = 1; i <= count; i++) {
      const row = this.getNewElement();
      this.addItemElAppend(row, i);
      row.setText(`№ ${i}`);
    }
  }
}

const long: TSection = {
  ru: `Список из ${ROWS} строк`,
  en: `A list of ${ROWS} rows`,
  show(box) {
    box.innerHTML = `<div class="dev_row"><button type="button" class="btn btn-outline-secondary" data-en="Fill again">Заполнить снова</button><span></span></div>
      <div class="dev_list vmcl_scroll_type1"><button type="button" class="eo_template vmcl_li"><span class="eo_text"></span></button></div>`;
    const list = new LongList(box.querySelector('.dev_list') as HTMLElement);
    const fill = () => {
      const start = performance.now();
      list.fill(ROWS);
      const time = Math.round(performance.now() - start);
      (box.querySelector('.dev_row span') as HTMLElement).textContent = `${time} ms`;
    };
    list.addEventListener(
      CTEvent.EVENT_CLICK,
      CTEvent.CBind(null, (event: CTEvent<number>) => list.selectEid(event.context)),
    );
    box.querySelector('.btn')?.addEventListener('click', fill);
    fill();
  },
};

const tabs: TSection = {
  ru: 'Вкладки комнат',
  en: 'Room tabs',
  show(box) {
    const names = [
      ['Новички', 'Beginners'],
      ['Мастера', 'Masters'],
      ['Профи', 'Experts'],
    ];
    const tab = ([ru, en]: string[]) =>
      `<button type="button" class="cl_rooms_tab_b"><span data-en="${en}">${ru}</span></button>`;
    box.innerHTML = `<div class="vmcl_room_tabs">${names.map(tab).join('')}</div>`;
    const list = new CEComboList(box.children[0], false);
    for (const [i, element] of [...box.children[0].children].entries()) list.addItemEl(new CEListElement(element), i);
    list.getItem(2)?.setDisable();
    list.selectInd(0);
    list.addEventListener(
      CTEvent.EVENT_CLICK,
      CTEvent.CBind(null, (event: CTEvent<number>) => list.selectEid(event.context)),
    );
  },
};

export const lists = [tabs, long];
