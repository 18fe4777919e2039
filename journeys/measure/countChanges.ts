import type { Visitor } from '../Visitor';

/** Takes a selector for the parts whose own attributes and texts do not count. */
const WATCH = `(spared) => {
  const counts = ({ target, type }) =>
    target.isConnected && !(spared && (type !== 'childList' || target.matches('text')) && target.matches?.(spared));
  window.changes = 0;
  window.watcher = new MutationObserver((records) => { window.changes += records.filter(counts).length; });
  window.watcher.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
}`;

/** How often an element, an attribute or a text of the page was written meanwhile. */
export async function countChanges({ page }: Visitor, act: () => Promise<void>, spared = ''): Promise<number> {
  await page.evaluate(`(${WATCH})(${JSON.stringify(spared)})`);
  await act();
  return page.evaluate<number>('window.watcher.disconnect(), window.changes');
}
