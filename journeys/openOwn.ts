import type { Visitor } from './Visitor';

export const CABINET = '.vmcl_win:has(.vmcl_lk)';

/** Opens the visitor's own cabinet. */
export async function openOwn(visitor: Visitor): Promise<void> {
  await visitor.press('.eo_avatar');
  await visitor.press('[data-sid="profile"]');
  await visitor.sees('.eo_login_val');
}
