/**
 * Keeps the page within what an open keyboard leaves of the screen: neither the window nor `dvh` tells of one. A browser
 * also pushes the page up to show the field, so the root moves down by as much.
 */
export function followKeyboard(root: HTMLElement): void {
  const view = window.visualViewport;
  const page = document.documentElement;
  if (!view) return;
  const follow = (): void => {
    const height = Math.round(view.height * view.scale); // a page made larger by two fingers has no keyboard
    const isOpen = height < page.clientHeight - 1;
    page.style.setProperty('--vm_vh', isOpen ? `${height}px` : '');
    root.classList.toggle('vmcl_typing', isOpen);
    page.style.setProperty('--vm_top', isOpen ? `${view.offsetTop}px` : '');
    if (isOpen) document.activeElement?.scrollIntoView({ block: 'nearest' });
  };
  view.addEventListener('resize', follow);
  view.addEventListener('scroll', follow);
}
