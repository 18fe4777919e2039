import { CTGooglePay } from '../../../android/CTGooglePay';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { ERROR_PAY_START } from '../../../overall/social/confirmPurchase';
import type { CVLobby } from '../../CVLobby';
import { showBox } from '../../lobbyWindows';
import type { IPayChannel, TPurchase } from '../IPayChannel';
import type { PriceData } from '../PriceData';
import { getStorePayload } from '../payForm';
import { tellNoStart } from '../tellNoStart';
import { CTPayWait } from './CTPayWait';

/** The application's codes: its purchase has to be called off; earlier purchases are not through yet. */
const CODE_STUCK = 2;
const CODE_UNFINISHED = 101;

/** Paying in the Android application, through Google Play. */
export class CTGooglePayment implements IPayChannel {
  private readonly m_wait: CTPayWait;

  constructor(private readonly m_view: CVLobby) {
    this.m_wait = new CTPayWait(m_view, onCanclePay);
  }

  destroy(): void {
    this.m_wait.close();
  }

  announce(offers: readonly PriceData[]): void {
    CTGooglePay.setArrItems(offers.map(({ m_id }) => CTGooglePay.getPayItemId(m_id)));
    CTGooglePay.getItemsMarket();
  }

  /** Without the club's script nobody would credit what the store takes. */
  pay(purchase: TPurchase): void {
    if (CTBaseConst.getParametrStr(CTGooglePay.URL_PAY_FOR_GOOGLE)) this.order(purchase);
    else tellNoStart(this.m_view);
  }

  /** Only a -1 that comes before `sendPay` has returned means that nothing began, and so nothing was charged. */
  private order(purchase: TPurchase): void {
    const item = CTGooglePay.getPayItemId(purchase.offer.m_id);
    let isBegun = false;
    const onResult = (code: number): void => {
      this.onGoglePayItem(code);
      if (!isBegun && code === ERROR_PAY_START) tellNoStart(this.m_view);
    };
    const onUnconfirmed = () => this.m_wait.tellUnconfirmed();
    this.m_wait.show();
    CTGooglePay.sendPay(item, Number(purchase.payer), getStorePayload(purchase), onResult, onUnconfirmed);
    isBegun = true;
  }

  private onGoglePayItem(code: number): void {
    this.m_wait.close();
    if (code === CODE_STUCK) CTGooglePay.cancelSendPay();
    else if (code === CODE_UNFINISHED)
      showBox(this.m_view, { text: CELanguageConst.getLanguageStr('CASH_TEXT_PAY_UNFINISHED') });
    CTGooglePay.updatePurchaseUser();
  }
}

function onCanclePay(): void {
  CTGooglePay.cancelSendPay();
  CTGooglePay.updatePurchaseUser();
}
