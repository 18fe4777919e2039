import { beforeEach, describe, expect, test, vi } from 'vitest';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CEComboList } from './CEComboList';
import { CEListElement, type TEid } from './CEListElement';

class LabelList extends CEComboList<CHIconLabel> {
  built = 0;

  override getNewElement(): CHIconLabel {
    const parked = super.getNewElement();
    if (!parked) this.built++;
    return parked ?? new CHIconLabel(this.getTemplateEl() as Element);
  }

  show(eid: TEid, sort: ((a: CHIconLabel, b: CHIconLabel) => number) | null = null): CHIconLabel {
    const item = this.getNewElement();
    this.addItemElAppend(item, eid, { eid }, sort);
    item.setText(String(eid));
    return item;
  }
}

let container: HTMLElement;

beforeEach(() => {
  CTEvent.initMOUSE_CLICK(false);
  const row =
    '<li class="eo_template row"><button class="eo_elm"><img class="eo_icon"><b class="eo_text">–</b></button></li>';
  document.body.innerHTML = `<ul>${row}</ul>`;
  container = document.querySelector('ul') as HTMLElement;
});

function openList(...eids: TEid[]): LabelList {
  const list = new LabelList(container);
  for (const eid of eids) list.show(eid);
  return list;
}

const order = (list: CEComboList) =>
  list
    .getListElements()
    .map((item) => item.getEid())
    .join('');
const ascending = (a: CEListElement, b: CEListElement) => Number(b.getEid()) - Number(a.getEid());

test('rows are copies of the sample, which leaves the page', () => {
  openList('A');
  expect(container.innerHTML.trim()).toBe(
    '<li class="row"><button class="eo_elm" title=""><img class="eo_icon"><b class="eo_text">A</b></button></li>',
  );
});

test('a click on a row is reported by the list, with the row and its id, and selects nothing', () => {
  const list = openList('A', 'B');
  const clicks: CTEvent[] = [];
  list.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, (event: CTEvent) => clicks.push(event)),
  );
  list.getItem(1)?.setDisable();
  list.getItem(1)?.getElement().click();
  expect(clicks.map((event) => [event.context, event.target])).toEqual([['B', list.getItem(1)]]);
  expect(list.getSelectIndex()).toBe(-1);
});

test('new rows find their place in the order, before their equals', () => {
  const list = openList();
  const first = list.show(5, ascending);
  for (const eid of [7, 2, 9, 4]) list.show(eid, ascending);
  const equal = list.show(5, ascending);
  expect([order(list), container.textContent?.replace(/\s/g, '')]).toEqual(['245579', '245579']);
  expect(list.getListElements().indexOf(equal)).toBe(list.getListElements().indexOf(first) - 1);
});

test('in a list that came in another way the first fitting place counts', () => {
  const list = openList(9, 1, 5);
  list.show(4, ascending);
  list.show(0, CEComboList.sortFunBefore);
  expect(order(list)).toBe('04915');
});

test('the selection moves with its row', () => {
  const list = openList('A', 'B', 'C');
  list.selectInd(1);
  list.selectInd(7);
  list.selectEid('none');
  list.insertItemElAppend(new CHIconLabel(list.getTemplateEl() as Element, 'N'), 0, 'N');
  expect([order(list), list.getSelectIndex(), list.getSelect()?.getEid()]).toEqual(['NABC', 2, 'B']);
  list.deleteItemInd(0);
  expect(list.swapIndItem(2, 0)).toBe(true);
  expect([order(list), list.getSelect()?.getEid()]).toEqual(['CBA', 'B']);
  expect(container.textContent?.trim()).toBe('CBA');
  list.swapIndItem(1, 2);
  expect([order(list), container.textContent?.trim(), list.getSelectIndex()]).toEqual(['CAB', 'CAB', 2]);
  list.deleteItemEid('B');
  expect([list.getSelectIndex(), list.deleteItemEid('B')]).toEqual([-1, false]);
});

test('a reused row keeps nothing of its former content', () => {
  const list = openList('A');
  const row = list.getItem(0) as CHIconLabel;
  const onClick = vi.fn();
  row.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(null, onClick));
  row.setTitle('Hint');
  row.setIcon('data:,x', 'data:,y');
  row.setDisable();
  list.selectInd(0);
  list.removeAll();
  expect(container.children).toHaveLength(0);
  const reused = list.getNewElement();
  expect(reused).toBe(row);
  expect([reused.getEid(), reused.getData(), reused.isSelect(), reused.isEnable()]).toEqual(['', null, false, true]);
  expect(reused.display()?.outerHTML).not.toMatch(/Hint|data:|cl_|A/);
  reused.getElement().click();
  expect(onClick).not.toHaveBeenCalled();
});

test('a list keeps at most 100 rows for reuse and ends them with itself', () => {
  const list = openList(...Array.from({ length: 130 }, (_, i) => i));
  const rows = [...list.getListElements()];
  list.removeAll();
  expect(rows.filter((row) => row.isDestroy())).toHaveLength(30);
  for (let i = 0; i < 130; i++) list.show(i);
  expect(list.built).toBe(160);
  list.destroy();
  expect(rows.every((row) => row.isDestroy())).toBe(true);
  expect(container.children).toHaveLength(0);
});

test('a row taken out without its end stays as it is', () => {
  const list = openList('A', 'B');
  list.selectInd(0);
  const row = list.getItem(0) as CHIconLabel;
  list.deleteItemInd(0, false);
  expect([row.getEid(), row.isSelect(), row.display()?.parentNode]).toEqual(['A', true, container]);
  list.insertItemElAppend(row, 9, 'A');
  expect([order(list), container.textContent?.trim()]).toEqual(['BA', 'BA']);
});

test('a list that does not own its rows leaves them on the page', () => {
  container.innerHTML = '<li>A</li>';
  const list = new CEComboList(container, false);
  const row = new CEListElement(container.children[0]);
  list.addItemEl(row, 'A');
  list.removeAll();
  expect([row.getEid(), row.display()?.parentNode, list.getNewElement()]).toEqual(['', container, null]);
  list.addItemEl(row, 'B');
  list.destroy();
  expect([row.isDestroy(), row.getEid()]).toEqual([false, 'B']);
});

describe('a long list', () => {
  const texts = () => [...container.querySelectorAll('.eo_text')].map((text) => Number(text.textContent));
  const inOrder = (count: number) => Array.from({ length: count }, (_, i) => i);

  test('has its rows in order, however they come and go', () => {
    const list = openList();
    for (let i = 0; i < 1000; i++) list.show((i * 387) % 1000, ascending);
    expect(texts()).toEqual(inOrder(1000));
    for (let i = 999; i >= 5; i--) list.deleteItemInd(i);
    list.show(5);
    expect(texts()).toEqual(inOrder(6));
    list.swapIndItem(0, 5);
    expect(texts()).toEqual([5, 1, 2, 3, 4, 0]);
    list.removeAll();
    expect(container.innerHTML.trim()).toBe('');
  });

  test('is laid out near the view only, at its full height', async () => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href: '/css/base.css' });
    await new Promise((done) => {
      link.onload = done;
      document.body.append(link);
    });
    container.style.cssText = 'height: 100px; overflow: auto';
    const list = openList(...inOrder(5000));
    await Promise.resolve();
    const rows = list.getListElements().map((row) => row.displayHTML() as HTMLElement);
    expect(container.scrollHeight).toBe(5000 * rows[0].offsetHeight);
    await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    const drawn = rows.filter((row) => row.checkVisibility({ contentVisibilityAuto: true }));
    expect(drawn.length).toBeLessThan(500);
    expect(drawn[0]).toBe(rows[0]);
  });

  test('locks its new rows with the others, and a row keeps the focus', () => {
    const list = openList(...inOrder(199));
    list.getItem(120)?.getElement().focus();
    list.show(199);
    expect(document.activeElement).toBe(list.getItem(120)?.getElement());
    CVObject.lock(container, ':d1,');
    for (let i = 200; i < 300; i++) list.show(i);
    expect(list.getListElements().every((row) => CVObject.islock(row.display()))).toBe(true);
    CVObject.unlock(container, ':d1,');
    expect(container.querySelectorAll('[inert]')).toHaveLength(0);
  });
});

test('a row that refuses its data is not taken', () => {
  const list = openList();
  const row = list.getNewElement();
  row.initData = () => false;
  expect(list.addItemElAppend(row, 'A')).toBe(-1);
  expect(list.isEmpty()).toBe(true);
});

test('the selected look is made of at most five classes', () => {
  const element = document.createElement('li');
  const row = new CEListElement(element);
  row.initClass('a b c d e f g', 'off');
  row.setSelect();
  expect(element.className).toBe('a b c d e');
  element.classList.remove('b');
  expect(row.isSelect()).toBe(false);
  row.setEid(7);
  expect([row.isEid('7'), row.isEid('')]).toEqual([true, false]);
});
