import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const read = (path: string): string => readFileSync(new URL(`../../site/${path}`, import.meta.url), 'utf8');
const MARK = read('sketch/libs/table_sprite/vmg_lib_table_turn_metka.svg').match(/stroke="(#\w+)"/)?.[1] ?? '';

/** How light a colour is, by the formula for contrasts: people who see colours badly have nothing else to go by. */
function lightness(colour: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(colour.slice(at, at + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

test.each(['light', 'dark'])('the mark of the last move is darker than a %s cell, not only of another hue', (cell) => {
  const ground = read('css/varcolors.css').match(new RegExp(`--vm_board_${cell}: (#\\w+)`))?.[1] ?? '';
  expect((lightness(ground) + 0.05) / (lightness(MARK) + 0.05)).toBeGreaterThan(3);
});
