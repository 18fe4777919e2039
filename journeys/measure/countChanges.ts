import type { Visitor } from '../Visitor';

const WATCH = `(() => {
  window.changes = 0;
  window.watcher = new MutationObserver((records) => { window.changes += records.length; });
  window.watcher.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
})()`;

/** How often an element, an attribute or a text of the page was written meanwhile. */
export async function countChanges({ page }: Visitor, act: () => Promise<void>): Promise<number> {
  await page.evaluate(WATCH);
  await act();
  return page.evaluate<number>('window.watcher.disconnect(), window.changes');
}
