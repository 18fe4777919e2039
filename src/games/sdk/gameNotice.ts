import { CESwimUot } from '../../overall/elements/windows/CESwimUot';

/** Milliseconds for which a notice is fully visible. */
export const NOTICE_TIME = 2000;

/** A notice in the colours of the table, which the pointer does not hold. Its owner destroys it. */
export function gameNotice(doc: Document, time = NOTICE_TIME): CESwimUot {
  const notice = new CESwimUot(doc);
  notice.init(false, false, time, Number.NaN, Number.NaN, 1);
  notice.setClassName('vmcl_tooltip_color_game');
  return notice;
}
