import { afterEach, beforeAll, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { loadStyles } from '../../visuals/loadStyles.fixture';
import { closeTable, openTable } from './table.fixture';

beforeAll(() => loadStyles(document.head, 'base_hover'));

afterEach(closeTable);

test('the button that the game waits for stands out under the pointer too', async () => {
  const { cmd } = openTable();
  for (const method of ['gbegin', 'rd_offer']) cmd(method);
  const hoveredColour = async (name: string): Promise<string> => {
    const button = document.querySelector(`.eo_game_${name}`) as HTMLElement;
    button.dataset.testid = name; // the words on it count down while the pointer is looking for them
    await userEvent.hover(button);
    return getComputedStyle(button).color;
  };
  expect(await hoveredColour('continue')).not.toBe(await hoveredColour('exit'));
});

test('the frame round a player’s picture shows the focus, since not every browser outlines a clipped picture', () => {
  openTable();
  const picture = document.querySelector('.vmcl_table image[role=button]') as SVGElement;
  const frame = picture.parentElement?.querySelector('.vmcl_seat_frame') as Element;
  expect(getComputedStyle(frame).stroke).toBe('none');
  picture.focus({ focusVisible: true });
  expect(getComputedStyle(frame).stroke).not.toBe('none');
});
