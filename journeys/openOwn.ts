import type { Visitor } from './Visitor';

export const CABINET = '.vmcl_win:has(.vmcl_lk)';

/** Opens the visitor's own cabinet. */
export async function openOwn(visitor: Visitor): Promise<void> {
  await visitor.press('.eo_avatar');
  await visitor.press('[data-sid="profile"]');
  await visitor.sees('.eo_login_val');
  // a second tap so soon and so near would still count for the menu
  if (visitor.isTouching) await visitor.page.waitForTimeout(400);
}
