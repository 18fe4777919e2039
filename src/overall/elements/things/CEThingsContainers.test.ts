import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTThing } from '../../struct/CTThing';
import { CTUserItem } from '../../struct/CTUserItem';
import { CElementsConst } from '../CElementsConst';
import { CEThingsContainers } from './CEThingsContainers';

const things = Array.from({ length: 40 }, (_, id) =>
  // 0 is not described, 1 is not on sale
  Object.assign(new CTThing(), { m_id: String(id), m_period_price: 10 * id, m_finit: [2, 1][id] ?? 3 }),
);
const gifts = things.map(({ m_id }) =>
  Object.assign(new CTUserItem(), { m_id, m_id_item: `10${m_id}`, m_user_from_nick: `<b>${m_id}` }),
);
let box: HTMLElement;
let grid: CEThingsContainers;
const labels = () => [...box.children].map((item) => item.textContent);

beforeEach(() => {
  CElementsConst.initFunThingSmall(null, null, (id) => things[Number(id)] ?? null);
  box = document.body.appendChild(document.createElement('div'));
  box.style.cssText = 'height: 200px; overflow: auto';
  box.innerHTML = '<div class="eo_template" style="height: 50px"><i class="eo_icon"></i><i class="eo_text"></i></div>';
  grid = new CEThingsContainers(box);
});

afterEach(() => {
  grid.destroy();
  box.remove();
  CElementsConst.initFunThingSmall(null, null, null);
});

test('the market shows what is described and on sale, by its price, and more as it is scrolled', async () => {
  grid.setDataMarket(things);
  expect([labels().length, labels()[0], grid.getItem(0)?.getEid()]).toEqual([12, '20', '2']);
  box.scrollTop = 400;
  await vi.waitFor(() => expect(labels()).toHaveLength(15));
});

test('a player’s things are named by their givers, and one far down is built on request', () => {
  grid.setDataUser(gifts);
  expect([labels()[0], grid.getItemEid(1030)]).toEqual(['<b>1', null]);
  grid.buildUpTo(1030);
  grid.buildUpTo(7);
  expect([labels().length, grid.getItemEid(1030)?.getData()]).toEqual([30, gifts[30]]);
});

test('a grid that was filled while hidden fills its room once it is shown', async () => {
  box.style.cssText = 'display: none; height: 800px; overflow: auto';
  grid.setDataUser(gifts);
  expect(labels()).toHaveLength(12);
  box.style.display = '';
  await vi.waitFor(() => expect(labels()).toHaveLength(19));
});
