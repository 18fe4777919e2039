import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';
import { CTWebPayment } from './CTWebPayment';
import type { IPayChannel } from './IPayChannel';

/** The club's own site, not an application or the frame of a social network. */
export function isWebPayment(): boolean {
  return !CTBaseConst.isSocials() && !CTBaseConst.isGooglePlay() && !CTBaseConst.isAppYandex();
}

/** The channel of the platform that the client runs on. */
export function newPayChannel(view: CVLobby): IPayChannel {
  if (isWebPayment()) return new CTWebPayment(view);
  const pay = (): void => {
    notOffered('payments of the platform');
    view.onShowError(CELanguageConst.getLanguageStr('CASH_ERROR_PAY_START'));
  };
  return { pay, destroy: () => undefined };
}
