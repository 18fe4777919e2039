import { join } from 'node:path';
import type { Page } from 'playwright';
import { spriteLibraries } from '../site/spriteLibraries.ts';

/** The back, and 52 faces. */
const CARDS = 53;

/** Pixels: twice the size at which the rules show a card. */
const SIZE = { width: 119, height: 154 };

/** Draws the card pictures of the rules pages from the cards' library, on a blank page of a browser. */
export async function drawCards(page: Page, root: string): Promise<void> {
  const library = spriteLibraries(join(root, 'site/sketch')).get('sketch/libs/cards_sprite.svg');
  await page.setContent(`<body style="margin:0"><div style="height:0;overflow:hidden">${library}</div>
    <svg id="card" width="${SIZE.width}" height="${SIZE.height}" style="display:block"><use/></svg>`);
  for (let card = 0; card < CARDS; card++) {
    const name = `vm_lib_card_${card}`;
    await page.locator('#card use').evaluate((use, id) => use.setAttribute('href', `#${id}`), name);
    const path = join(root, `site/help/img/cards/${name}.png`);
    await page.screenshot({ path, clip: { x: 0, y: 0, ...SIZE }, omitBackground: true, scale: 'css' });
  }
}
