import { expect, test } from 'vitest';
import { holdSlidRow } from './slidRow';

test('a press meets nobody who has slid under the resting pointer just now', async () => {
  document.body.innerHTML = '<p>Boris</p><p>Carl</p>';
  const [boris, carl] = document.querySelectorAll('p');
  const pressed: string[] = [];
  for (const row of [boris, carl]) {
    holdSlidRow(row);
    row.addEventListener('click', () => pressed.push(row.textContent));
  }
  const { x, y } = boris.getBoundingClientRect();
  const at = { clientX: x + 1, clientY: y + 1, bubbles: true };
  const press = (row: Element): boolean => row.dispatchEvent(new MouseEvent('click', { ...at, detail: 1 }));
  boris.dispatchEvent(new MouseEvent('mouseenter', at));
  boris.dispatchEvent(new MouseEvent('mousemove', at));
  press(boris);
  boris.remove();
  carl.dispatchEvent(new MouseEvent('mouseenter', at));
  press(carl);
  expect(pressed).toEqual(['Boris']);
  await new Promise((resolve) => setTimeout(resolve, 450));
  press(carl);
  expect(pressed).toEqual(['Boris', 'Carl']);
});
