import { expect, test } from 'vitest';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { readHandlers } from './readHandlers';
import { getSeatPrice, limitWishes } from './seatPrice';

const { handlers } = readHandlers(await (await fetch('/config/handlers.xml')).text(), () => null);

function wish(values: Record<string, string>): CTConventionData {
  const wishes = new CTConventionData();
  for (const [id, value] of Object.entries(values)) wishes.setParam(id, value);
  return wishes;
}

test('only where chips are bought with the seat has "Quick game" a price', () => {
  const priced = [...handlers.values()].filter((game) => getSeatPrice(game, wish({})) > 0);
  expect(priced.map(({ m_name }) => m_name)).toEqual(['pokers_draw', 'pokers_omaha', 'pokers_stud', 'pokers_texas']);
});

test.each([
  [{}, { chpr_to: '5' }, 500],
  [{ places: '6', chcn: '50' }, { places: '6', chpr_to: '5', chcn: '50' }, 250],
  [{ chpr_from: '10' }, { chpr_from: '10', chpr_to: '10' }, 1000],
  [{ chpr_to: '50' }, { chpr_to: '50' }, 5000],
])('who wishes for %j looks for %j, and reads the price %i', (values, sought, price) => {
  const texas = handlers.get('pokers_texas') as CTHandlerData;
  expect(Object.fromEntries(limitWishes(texas, wish(values)).m_object)).toEqual(sought);
  expect(getSeatPrice(texas, wish(values))).toBe(price);
});
