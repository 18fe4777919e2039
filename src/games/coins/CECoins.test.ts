import { afterEach, expect, test } from 'vitest';
import { openDrawing, partOf } from '../cards/tableElements.fixture';
import { CECoins } from './CECoins';
import { chipText } from './chipText';

function openCoins(width = 34): CECoins {
  const area = `<rect class="eo_design_view" width="${width}" height="25"/><text class="eo_text"/>`;
  const drawing = openDrawing(
    `<g class="eo_bank">${area}</g><g class="chip"><use class="eo_chip"/><text class="eo_text"/></g>`,
  );
  return new CECoins(partOf(drawing, 'eo_bank'), partOf(drawing, 'chip'));
}

const chipsOf = (coins: CECoins) =>
  [...(coins.display()?.querySelectorAll('.chip') ?? [])].map((chip) => ({
    kind: Number(chip.firstElementChild?.getAttribute('href')?.slice(-1)),
    text: chip.textContent,
    place: chip.getAttribute('transform')?.slice('matrix(1,0,0,1,'.length, -1),
  }));
const kindsOf = (coins: CECoins) => chipsOf(coins).map(({ kind }) => kind);

afterEach(() => document.body.replaceChildren());

test.each([
  [2.5, '2.5'],
  [99, '99'],
  [1234.5, '1234'],
  [9999, '9999'],
  [10000, '10K'],
  [99999, '99.9K'],
  [999999, '999K'],
  [1000000, '1M'],
  [1234567, '1.2M'],
  [12345678, '12M'],
])('%d fits on a chip as %s', (amount, text) => {
  expect(chipText(amount)).toBe(text);
});

test('one pile shows the whole amount on every chip, the largest kind at the bottom', () => {
  const coins = openCoins();
  coins.setCoins(1234, 1);
  expect(kindsOf(coins)).toEqual([1, 1, 2, 2, 2, 2, 3, 4, 4, 5, 5, 5, 5]);
  expect(chipsOf(coins)[1]).toEqual({ kind: 1, text: '1234', place: '-0.50,-6.00' });
  expect(coins.display()?.querySelector('.eo_text')?.textContent).toBe('1234');
});

test('columns show the value of their chips and stand centred', () => {
  const coins = openCoins(105);
  coins.init(false);
  coins.setCoins(2 * 525, 2);
  expect(chipsOf(coins)).toEqual([
    { kind: 1, text: '1000', place: '0.00,-1.00' },
    { kind: 3, text: '40', place: '35.00,-1.00' },
    { kind: 4, text: '10', place: '70.00,-1.00' },
  ]);
});

test.each([
  [4000, 1, 6, 4000],
  [7, 2, 3, 7],
  [0.5, 1, 0, 0],
  [-3, 1, 0, 0],
])('%d at a price of %i is %i chips', (value, price, chips, shown) => {
  const coins = openCoins();
  coins.setCoins(1234, 1);
  coins.setCoins(value, price);
  expect([chipsOf(coins).length, coins.getValue()]).toEqual([chips, shown]);
});

test('chips that lie there are used again, and a new stack takes over the kinds of another', () => {
  const coins = openCoins();
  coins.setCoins(3, 1);
  const chip = coins.display()?.querySelector('.chip');
  coins.setChips([]);
  coins.setCoins(1, 1);
  expect([coins.display()?.querySelector('.chip') === chip, coins.getChips()]).toEqual([true, [1, 5, 20, 50, 500]]);
  coins.setChips([10]);
  coins.setCoins(25, 1);
  expect(kindsOf(coins)).toEqual([1, 1]);
});
