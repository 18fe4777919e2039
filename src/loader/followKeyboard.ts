import { TEXT_FIELD } from '../visuals/textField';

/** What a keyboard leaves of a page is less than this part of it; the browser's own bars leave more. */
const LOWERED = 0.8;

/**
 * Keeps the page within what an open keyboard leaves of the screen. Most browsers lay it over the page: neither the window
 * nor `dvh` tells of it, and the page is pushed up to show the field, so the root moves down by as much. Others, and the
 * Android application, make the page itself lower.
 */
export function followKeyboard(root: HTMLElement): void {
  const view = window.visualViewport;
  const page = document.documentElement;
  if (!view) return;
  let [width, whole] = [0, 0]; // of the page without a keyboard
  const follow = (): void => {
    const isWriting = document.activeElement?.matches(TEXT_FIELD) && page.clientWidth === width;
    if (!isWriting || page.clientHeight > whole * LOWERED) [width, whole] = [page.clientWidth, page.clientHeight];
    const height = Math.round(view.height * view.scale); // a page made larger by two fingers has no keyboard
    const isOpen = height < whole - 1;
    page.style.setProperty('--vm_vh', isOpen ? `${height}px` : '');
    root.classList.toggle('vmcl_typing', isOpen);
    page.style.setProperty('--vm_top', isOpen ? `${view.offsetTop}px` : '');
    if (isOpen) document.activeElement?.scrollIntoView({ block: 'nearest' });
  };
  follow();
  view.addEventListener('resize', follow);
  view.addEventListener('scroll', follow);
  // half a screen, too, looks like a keyboard's while one writes; the press that leaves the field comes first
  page.addEventListener('focusout', () => setTimeout(follow));
}
