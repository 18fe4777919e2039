import type { Visitor } from './Visitor';

/** A phone's keyboard opens and leaves so many pixels above it, which only the browser's visual viewport tells. */
export async function openKeyboard({ page }: Visitor, left: number): Promise<void> {
  await page.evaluate(`
    Object.defineProperty(visualViewport, 'height', { value: ${left} });
    visualViewport.dispatchEvent(new Event('resize'));
  `);
}
