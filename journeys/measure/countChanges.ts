import type { Visitor } from '../Visitor';

/** Takes a selector for the parts whose own attributes and texts are counted apart. */
const WATCH = `(timed) => {
  const isTimed = ({ target, type }) => timed && (type !== 'childList' || target.matches('text')) && target.matches?.(timed);
  window.changes = { all: 0, timed: 0 };
  window.watcher = new MutationObserver((records) => {
    const shown = records.filter(({ target }) => target.isConnected);
    window.changes.all += shown.length;
    window.changes.timed += shown.filter(isTimed).length;
  });
  window.watcher.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
}`;

export interface Changes {
  readonly all: number;
  /** Those of them that were written to the parts which change with time. */
  readonly timed: number;
}

/** How often an element, an attribute or a text of the page was written meanwhile. */
export async function countChanges({ page }: Visitor, act: () => Promise<void>, timed = ''): Promise<Changes> {
  await page.evaluate(`(${WATCH})(${JSON.stringify(timed)})`);
  await act();
  return page.evaluate<Changes>('window.watcher.disconnect(), window.changes');
}
