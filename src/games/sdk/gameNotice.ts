import { CESwimUot } from '../../overall/elements/windows/CESwimUot';

/** Milliseconds for which a notice is fully visible. */
export const NOTICE_TIME = 2000;

/**
 * A notice in the colours of the table, which the pointer does not hold. Its owner destroys it, and says its words to
 * those who listen.
 */
export function gameNotice(doc: Document, time = NOTICE_TIME): CESwimUot {
  const notice = new CESwimUot(doc);
  notice.init(false, false, time, Number.NaN, Number.NaN, 1);
  notice.setClassName('vmcl_tooltip_color_game');
  notice.displayHTML()?.setAttribute('aria-hidden', 'true');
  return notice;
}

/** Moves a notice that was just shown towards the middle of the page, until it covers no other notice of its layer. */
export function stepAside(notice: CESwimUot): void {
  const root = notice.display() as HTMLElement;
  const boxOf = (one: Element): DOMRect => (one.firstElementChild ?? one).getBoundingClientRect();
  const others = [...(root.parentElement?.children ?? [])].filter((one) => one !== root);
  if (others.length === 0) return;
  const box = boxOf(root);
  const way = box.top + box.bottom < root.ownerDocument.documentElement.clientHeight ? 1 : -1;
  let shift = 0;
  for (const { left, right, top, bottom } of others.map(boxOf).sort((a, b) => way * (a.top - b.top))) {
    const isCovered = left < box.right && right > box.left && top < box.bottom + shift && bottom > box.top + shift;
    if (isCovered) shift = way > 0 ? bottom - box.top : top - box.bottom;
  }
  if (shift) root.style.top = `${Number.parseFloat(root.style.top) + shift}px`;
}
