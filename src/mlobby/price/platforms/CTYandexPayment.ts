import { CTBaseConst } from '../../../base/CTBaseConst';
import type { CTEvent } from '../../../overall/events/CTEvent';
import { CTObject } from '../../../overall/object/CTObject';
import { CTYandexAPI } from '../../../overall/social/CTYandexAPI';
import { CTYandexStore } from '../../../overall/social/CTYandexStore';
import type { CVLobby } from '../../CVLobby';
import type { IPayChannel, TPurchase } from '../IPayChannel';
import type { PriceData } from '../PriceData';
import { getStorePayload } from '../payForm';
import { CURRENCY } from '../priceTexts';
import { tellNoStart } from '../tellNoStart';
import { CTPayWait } from './CTPayWait';

/** Milliseconds. */
const TIME_CATALOGUE = 15_000;

/** Paying in Yandex Games, whose catalogue says what is on sale and at which price. */
export class CTYandexPayment extends CTObject implements IPayChannel {
  private readonly m_wait: CTPayWait;
  /** Who waits for the catalogue. */
  private m_on_end: ((isReady: boolean) => void) | null = null;
  /** Runs until they have been told of a failure. */
  private m_timer?: ReturnType<typeof setTimeout>;

  constructor(private readonly m_view: CVLobby) {
    super();
    this.m_wait = new CTPayWait(m_view, onCanclePay);
  }

  override onDestroy(): void {
    clearTimeout(this.m_timer);
    this.m_on_end = null;
    this.m_wait.close();
    super.onDestroy();
  }

  prepare(onEnd: (isReady: boolean) => void): void {
    if (!this.m_on_end) this.listenTo(CTYandexAPI.m_object, CTYandexStore.EVENT_PAYMENTS, this.onPayments);
    this.m_on_end = onEnd;
    this.m_timer = setTimeout(() => this.end(false), TIME_CATALOGUE);
    if (!this.askCatalogue()) CTYandexAPI.initPayments(this.m_view);
  }

  adjust(offers: readonly PriceData[]): void {
    for (const offer of offers) {
      const product = CTYandexAPI.getProduct(CTYandexAPI.getPayItemId(offer.m_id));
      const price = CTYandexAPI.getPriceValueProduct(product, String(offer.m_price));
      offer.m_limit = !CTYandexAPI.isActiveProduct(offer.m_id);
      offer.m_store = { price, currency: CTYandexAPI.getPriceCurrencyCode(product, CURRENCY) };
    }
  }

  /** Without the club's script nobody would credit what the store takes. */
  pay(purchase: TPurchase): void {
    if (CTBaseConst.getParametrStr(CTYandexAPI.URL_PAY_YANDEX_APP)) this.order(purchase);
    else tellNoStart(this.m_view);
  }

  /** An answer that comes before `sendPay` has returned means that nothing began. Later on, -1 is also the club's. */
  private order(purchase: TPurchase): void {
    let isBegun = false;
    this.m_wait.show();
    CTYandexAPI.sendPay(CTYandexAPI.getPayItemId(purchase.offer.m_id), getStorePayload(purchase), (code) => {
      this.onYandexPayItem(code);
      if (!isBegun) tellNoStart(this.m_view);
      else if (code !== 0 && code !== CTYandexStore.ERROR_REFUSED) this.m_wait.tellUnconfirmed();
    });
    isBegun = true;
  }

  private askCatalogue(): boolean {
    return CTYandexAPI.getItemsMarket(
      () => this.end(true),
      () => this.end(false),
    );
  }

  private end(isReady: boolean): void {
    const isNews = isReady || this.m_timer !== undefined;
    clearTimeout(this.m_timer);
    this.m_timer = undefined;
    if (isNews) this.m_on_end?.(isReady);
  }

  private onPayments({ error }: CTEvent): void {
    if (error) this.end(false);
    else this.askCatalogue();
  }

  private onYandexPayItem(code: number): void {
    this.m_wait.close();
    if (code === CTYandexStore.ERROR_REFUSED) CTYandexAPI.cancelSendPay();
    CTYandexAPI.updatePurchaseUser();
  }
}

function onCanclePay(): void {
  CTYandexAPI.cancelSendPay();
  CTYandexAPI.updatePurchaseUser();
}
