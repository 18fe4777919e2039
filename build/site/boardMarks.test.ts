import { readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

const read = (path: string): string => readFileSync(new URL(`../../site/${path}`, import.meta.url), 'utf8');
const MARKS = {
  'last move': 'table_sprite/vmg_lib_table_turn_metka',
  'chosen piece': 'table_sprite/vmg_lib_table_metka_cell_yelow',
  check: 'shahmati_sprite/vm_lib_shahmati_check',
};

/** How light a colour is, by the formula for contrasts: people who see colours badly have nothing else to go by. */
function lightness(colour: string): number {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((at) => {
    const part = Number.parseInt(colour.slice(at, at + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

test.each(Object.entries(MARKS))('the mark "%s" is darker than each cell, not only of another hue', (_, drawing) => {
  const mark = read(`sketch/libs/${drawing}.svg`).match(/stroke="(#\w+)"/)?.[1] ?? '';
  for (const cell of ['light', 'dark']) {
    const ground = read('css/varcolors.css').match(new RegExp(`--vm_board_${cell}: (#\\w+)`))?.[1] ?? '';
    expect((lightness(ground) + 0.05) / (lightness(mark) + 0.05)).toBeGreaterThan(3);
  }
});
