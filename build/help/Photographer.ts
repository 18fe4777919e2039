/*
 * Steers a Playwright page by selectors and stores WebP pictures of it below one folder, each with
 * a map of named boxes in page pixels. A caller uses press and find to reach a state, then take,
 * which measures the spots and shoots the page in that state. The PNG is converted inside the
 * browser before it is written. The spots are only returned; keeping them is up to the caller.
 */
import { mkdirSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import type { Locator, Page } from 'playwright';
import { LAYOUTS, type Layout, type Spot } from '../site/slides/slidePlan.ts';
import { SPOTS } from '../site/slides/spotSelectors.ts';

/** Pixels around a control that stay bright with it. */
const MARGIN = 6;
const QUALITY = 0.55;

/** Walks through the client on one page, and takes pictures of it with the places of its controls. */
export class Photographer {
  constructor(
    readonly page: Page,
    private readonly m_layout: Layout,
    private readonly m_folder: string,
  ) {}

  find(selector: string): Locator {
    // Skips what is inert or lies within something inert, then takes the first visible match in
    // document order. Pass one selector without commas: in a list, the :not would bind to the last
    // alternative alone.
    return this.page.locator(`${selector}:not([inert], [inert] *)`).filter({ visible: true }).first();
  }

  press(selector: string): Promise<void> {
    return this.find(selector).click();
  }

  /** Writes the picture once flights and fades are over, and gives its spots. */
  async take(name: string): Promise<Record<string, Spot>> {
    await this.page.mouse.move(0, 0);
    await this.page.waitForTimeout(2000);
    const path = join(this.m_folder, `${name}.webp`);
    const spots = await this.findSpots();
    const data = await this.toWebp(await this.page.screenshot());
    mkdirSync(dirname(path), { recursive: true });
    writeFileSync(path, data);
    return spots;
  }

  /** The browser packs the picture. */
  private async toWebp(png: Buffer): Promise<Buffer> {
    const address = await this.page.evaluate<string>(`(async () => {
      const image = Object.assign(new Image(), { src: 'data:image/png;base64,${png.toString('base64')}' });
      await image.decode();
      const canvas = Object.assign(document.createElement('canvas'), { width: image.width, height: image.height });
      canvas.getContext('2d').drawImage(image, 0, 0);
      return canvas.toDataURL('image/webp', ${QUALITY});
    })()`);
    return Buffer.from(address.split(',')[1], 'base64');
  }

  private async findSpots(): Promise<Record<string, Spot>> {
    const spots: Record<string, Spot> = {};
    for (const [name, selectors] of Object.entries(SPOTS)) {
      // The selectors stand in order of preference: all are measured, but the first in the list
      // with a box wins. A name without one is left out.
      const [spot] = (await Promise.all(selectors.map((selector) => this.measure(selector)))).filter((one) => !!one);
      if (spot) spots[name] = spot;
    }
    return spots;
  }

  /** The box around all that the selector finds in view. */
  private async measure(selector: string): Promise<Spot | null> {
    const { width, height } = LAYOUTS[this.m_layout];
    const parts = this.page.locator(selector).filter({ visible: true });
    const all = await parts.evaluateAll((found) => found.map((part) => part.getBoundingClientRect().toJSON()));
    // A box goes if its middle lies below the view: were the view 800 high, one from 780 to 840
    // has its middle at 810.
    const boxes = all.filter((box) => box.left < width && box.right > 0 && (box.top + box.bottom) / 2 < height);
    if (boxes.length === 0) return null;
    const edges = (edge: string): number[] => boxes.map((box) => Math.round(box[edge]));
    // Boxes from 20 to 60 and from 70 to 110 across give left 14, right 116 and so a width of 102;
    // a box that starts at 3 is cut to 0.
    const [left, top] = ['left', 'top'].map((edge) => Math.max(0, Math.min(...edges(edge)) - MARGIN));
    const right = Math.min(width, Math.max(...edges('right')) + MARGIN);
    const bottom = Math.min(height, Math.max(...edges('bottom')) + MARGIN);
    return [left, top, right - left, bottom - top];
  }
}
