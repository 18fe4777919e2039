import type { FrameLocator, Page } from 'playwright';

/** Rows of tabs move sideways on a phone. */
const MAY_SCROLL = '.vmcl_bar_tabs, .vmcl_strip *';

/** Names the parts of the page that scroll although they should not: the page itself, and whatever moves sideways. */
export function findScrolled(page: Page | FrameLocator): Promise<string[]> {
  return page.locator(':root').evaluate((root, mayScroll) => {
    const view = root.ownerDocument.defaultView;
    const isMoved = (element: typeof root): boolean => {
      const isWide = element.scrollWidth > element.clientWidth + 1;
      const isScroller = ['auto', 'scroll'].includes(view.getComputedStyle(element).overflowX);
      return element.scrollLeft !== 0 || (isWide && isScroller);
    };
    const isPageMoved = root.scrollHeight > root.clientHeight || root.scrollTop !== 0;
    const parts: (typeof root)[] = [...root.querySelectorAll(`:not(${mayScroll})`)];
    const moved = parts.filter(isMoved).map((part) => `${part.tagName} ${part.id} ${part.className}`);
    return [...(isPageMoved ? ['the page'] : []), ...moved];
  }, MAY_SCROLL);
}
