import { CTBaseConst } from '../../base/CTBaseConst';
import type { CEWinAuthorization } from '../../overall/elements/account/CEWinAuthorization';
import { CVObject } from '../../visuals/CVObject';

const CLASS_WIDE = 'vmcl_win_wide';

/** The buttons of the social networks. */
const ABSENT_SIGN_IN = ['vmcl_aut_other'];

export function hideAbsentSignIn(win: CEWinAuthorization): void {
  // In the application the fast registration stands in their place: under the form, a phone held across hides it.
  if (!CTBaseConst.isPlatformAndroidApp()) hideParts(win, ABSENT_SIGN_IN);
}

/** What is left needs no wide window. */
function hideParts(win: CVObject, parts: readonly string[]): void {
  for (const part of parts) CVObject.setDisplayNone(win.getHtmlObject(part));
  win.getHtmlObject(CLASS_WIDE)?.classList.remove(CLASS_WIDE);
}
