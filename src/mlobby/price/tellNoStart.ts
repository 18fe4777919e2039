import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';

/** No window or box for paying has opened. */
export function tellNoStart(view: CVLobby): void {
  view.onShowError(CELanguageConst.getLanguageStr('CASH_ERROR_PAY_START'));
}
