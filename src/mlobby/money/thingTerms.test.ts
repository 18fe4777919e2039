import { expect, test } from 'vitest';
import { CTThing } from '../../overall/struct/CTThing';
import { DAY, getThingPrice, getUnitChoices, listForSale } from './thingTerms';

const thing = (terms: Partial<CTThing>): CTThing =>
  Object.assign(new CTThing(), { m_period: DAY, m_period_min: 1, m_period_max: 3, m_period_price: 5 }, terms);

test.each([
  [
    { m_period_max: 400 },
    '1 2 3 4 5 6 7 8 9 10 20 30 40 50 60 75 90 105 120 135 155 175 195 215 235 265 295 325 355 385',
  ],
  [{ m_period_min: 2 }, '2 3'],
  [{ m_period_min: 0 }, '1 2 3'],
  [{ m_period_min: 4 }, ''],
  [{ m_period: DAY - 1 }, ''],
])('the terms %j offer the units "%s"', (terms, units) => {
  expect(getUnitChoices(thing(terms)).join(' ')).toBe(units);
});

test('the price goes by units, not by days', () => {
  expect(getThingPrice(thing({ m_period: 2 * DAY }), 6)).toBe(15);
});

test('things are sold by price, then unit, then number; one without a period is not sold', () => {
  const things = [
    thing({ m_id: 'long', m_period: 2 * DAY }),
    ...['b', 'a', '10', '9'].map((m_id) => thing({ m_id })),
    thing({ m_id: 'hour', m_period: 3600 }),
    thing({ m_id: 'cheap', m_period: 7 * DAY, m_period_price: 1 }),
  ];
  expect(listForSale(things).map(({ m_id }) => m_id)).toEqual(['cheap', '9', '10', 'b', 'a', 'long']);
});
