import type { FrameLocator, Page } from 'playwright';

/** Rows of tabs move sideways on a phone. */
const MAY_SCROLL = '.vmcl_bar_tabs, .vmcl_strip *';

/** What the focus, a reader of the screen or a press brings into view. */
const BROUGHT_IN = ':is(button, input, [role=button], [tabindex]):not([inert], [inert] *)';

/**
 * Names the parts of the page that scroll although they should not: the page itself, and whatever moves sideways. Hidden
 * overflow moves only when something in it is brought into view, so everything is.
 */
export function findScrolled(page: Page | FrameLocator): Promise<string[]> {
  return page.locator(':root').evaluate(
    (root, [mayScroll, broughtIn]) => {
      const view = root.ownerDocument.defaultView;
      const isMoved = (element: typeof root): boolean => {
        const isWide = element.scrollWidth > element.clientWidth + 1;
        const isScroller = ['auto', 'scroll'].includes(view.getComputedStyle(element).overflowX);
        return element.scrollLeft !== 0 || (isWide && isScroller);
      };
      const isPageMoved = root.scrollHeight > root.clientHeight || root.scrollTop !== 0;
      const parts: (typeof root)[] = [...root.querySelectorAll(`:not(${mayScroll})`)];
      const moved = new Set(parts.filter(isMoved));
      for (const part of root.querySelectorAll(broughtIn)) {
        for (const inline of ['start', 'end']) {
          part.scrollIntoView({ block: 'nearest', inline, behavior: 'instant' });
          for (let box = part.parentElement; box; box = box.parentElement) {
            const isDown = box.scrollTop !== 0 && view.getComputedStyle(box).overflowY === 'hidden';
            if ((box.scrollLeft !== 0 || isDown) && !box.matches(mayScroll)) moved.add(box);
          }
        }
      }
      const names = [...moved].map((part) => `${part.tagName} ${part.id} ${part.className}`);
      return [...(isPageMoved ? ['the page'] : []), ...names];
    },
    [MAY_SCROLL, BROUGHT_IN] as const,
  );
}
