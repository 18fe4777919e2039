import { expect } from 'vitest';
import type { Visitor } from './Visitor';

export async function readSlide(visitor: Visitor, title: string): Promise<void> {
  await expect
    .poll(() => visitor.find('.vmcl_guide iframe').contentFrame().locator('h2').textContent())
    .toContain(title);
}

/** Reads the open guide to its last slide, and closes it. */
export async function readGuide(visitor: Visitor, titles: string[]): Promise<void> {
  for (const title of titles) {
    await readSlide(visitor, title);
    await visitor.press(title === titles.at(-1) ? '.eo_button_close' : '.eo_button_next');
  }
}
