import type { Visitor } from './Visitor';

/** A phone's keyboard opens and leaves so many pixels above it, which only the browser's visual viewport tells. */
export async function openKeyboard({ page }: Visitor, left: number): Promise<void> {
  await page.evaluate(`
    Object.defineProperty(visualViewport, 'height', { value: ${left}, configurable: true });
    visualViewport.dispatchEvent(new Event('resize'));
  `);
}

/** The keyboard of other browsers, and of the Android application, makes the page itself lower. */
export async function lowerPage({ page }: Visitor, left: number): Promise<void> {
  await page.setViewportSize({ width: page.viewportSize()?.width ?? 0, height: left });
}
