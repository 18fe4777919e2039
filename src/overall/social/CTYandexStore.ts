/*
 * Opens the platform's payments, reads the catalogue, and takes a purchase from the platform to
 * the club and back. The platform's signature goes to the club through `confirmPurchase`; the
 * tokens in the verdict are then consumed at the platform. `initPayments` has to succeed first,
 * since without payments the other operations refuse or do nothing. New purchases and the list of
 * earlier ones share the confirming step but end in separate handlers.
 */
import { CTBaseConst } from '../../base/CTBaseConst';
import type { CVLobby } from '../../mlobby/CVLobby';
import { CTEventor } from '../events/CTEventor';
import { confirmPurchase, ERROR_PAY_START, type TVerdict } from './confirmPurchase';
import { textAt, valueAt } from './outside';
import type { TYandexProduct, YandexPayments, YandexSDK } from './yandexSDK';

type TResult = (code: number) => void;

/** The purchases of Yandex Games; `CTYandexAPI` holds the one there is. The store forgets what the club has confirmed. */
export class CTYandexStore extends CTEventor {
  static readonly URL_PAY_YANDEX_APP = 'URL_PAY_YANDEX_APP';
  /** The platform has said whether it sells: error 0 when it does. No context. */
  static readonly EVENT_PAYMENTS = 'event_payments';
  /** The player has left the purchase, or the platform has refused it. */
  static readonly ERROR_REFUSED = 1;

  /**
   * Empty until `getItemsMarket` has read the catalogue; product lookups in `CTYandexAPI` search
   * this list.
   */
  m_arr_products: readonly TYandexProduct[] = [];
  private m_payments: YandexPayments | null = null;
  private m_lobby: CVLobby | null = null;
  /** Earlier purchases are being confirmed. */
  private m_statusRun = false;
  private m_fun_onSendPay: TResult | null = null;

  async initPayments(sdk: YandexSDK | null, lobby: CVLobby): Promise<void> {
    // Taken before the early return, so that a later call replaces the lobby even when payments
    // are already open.
    this.m_lobby = lobby;
    if (this.m_payments) return;
    try {
      this.m_payments = (await sdk?.getPayments({ signed: true })) ?? null;
    } catch (error) {
      log(`getPayments() error = ${error}`);
    }
    // Without payments this merely logs, and the event below reports the refusal.
    this.updatePurchaseUser();
    this.eventCast(CTYandexStore.EVENT_PAYMENTS, this.m_payments ? 0 : CTYandexStore.ERROR_REFUSED);
  }

  getItemsMarket(onList: (products: readonly TYandexProduct[]) => void, onRefused: () => void): boolean {
    // An empty catalogue is still a list and goes to `onList`; only null, a failed read, goes to
    // `onRefused`.
    if (this.m_payments) this.readCatalog(this.m_payments).then((list) => (list ? onList(list) : onRefused()));
    return !!this.m_payments;
  }

  sendPay(id: string, developerPayload: string, onResult: TResult): void {
    const purchase = this.startPurchase(id, developerPayload);
    // One caller waits at a time: a new purchase takes the place of the earlier callback.
    this.m_fun_onSendPay = purchase ? onResult : null;
    if (!purchase) onResult(ERROR_PAY_START);
    purchase
      ?.then((bought) => this.confirm(bought, '', 'onAnswerOnePayPhp', (verdict) => this.onAnswerOnePayPhp(verdict)))
      .catch(() => {
        // Cleared first, so that no later verdict reports to the same caller a second time.
        this.m_fun_onSendPay = null;
        onResult(CTYandexStore.ERROR_REFUSED);
      });
  }

  /** The purchase itself goes on. */
  cancelSendPay(): void {
    this.m_fun_onSendPay = null;
  }

  async updatePurchaseUser(): Promise<void> {
    if (!this.m_payments || this.m_statusRun) {
      log('updatePurchaseUser()', this.m_payments ? 'runs already' : 'no payments');
      return;
    }
    // Stays set beyond this method, until `onAnswerPayPhp` has the verdict, so that one list is
    // not sent twice at once.
    this.m_statusRun = true;
    try {
      const list = await this.m_payments.getPurchases();
      // With nothing to confirm no verdict will come, so the flag is released here.
      if (!valueAt(list, 'length')) this.m_statusRun = false;
      else this.confirm(list, '&version=list', 'onAnswerPayPhp', (verdict) => this.onAnswerPayPhp(verdict));
    } catch (error) {
      log(`m_payments.getPurchases() error = ${error}`);
      this.m_statusRun = false;
    }
  }

  private async readCatalog(payments: YandexPayments): Promise<readonly TYandexProduct[] | null> {
    try {
      const list = await payments.getCatalog();
      this.m_arr_products = Array.isArray(list) ? list.map(readProduct) : [];
      return this.m_arr_products;
    } catch (error) {
      log(`getCatalog() error = ${error}`);
      return null;
    }
  }

  private startPurchase(id: string, developerPayload: string): Promise<unknown> | null {
    try {
      if (!this.m_payments) throw new Error('no payments');
      // A plain value becomes a promise too; a throw during the call itself ends in the catch and
      // gives null, which `sendPay` reports as `ERROR_PAY_START`.
      return Promise.resolve(this.m_payments.purchase({ id, developerPayload }));
    } catch (error) {
      log(`sendPay() error = ${error}`);
      return null;
    }
  }

  private confirm(signed: unknown, more: string, step: string, onEnd: (verdict: TVerdict) => void): void {
    // Signatures may hold a plus sign, which a form would read as a space: `a+b` is sent as
    // `a%2Bb`.
    const form = `&sign=${encodeURIComponent(textAt(signed, 'signature'))}${more}`;
    if (this.m_lobby) confirmPurchase(this.m_lobby, CTYandexStore.URL_PAY_YANDEX_APP, form, step, onEnd);
  }

  private onAnswerOnePayPhp({ code, value }: TVerdict): void {
    // The callback is taken out before it runs, so that it may start another purchase without
    // losing the new callback.
    const onResult = this.m_fun_onSendPay;
    this.m_fun_onSendPay = null;
    if (value) this.consume(value);
    onResult?.(code);
  }

  private onAnswerPayPhp({ value }: TVerdict): void {
    this.m_statusRun = false;
    // `a,b` consumes two tokens. An empty value splits into one empty string, which the check
    // drops.
    for (const token of value.split(',')) if (token) this.consume(token);
  }

  /** What stays with the store is confirmed again later; the club credits it once. */
  private async consume(token: string): Promise<void> {
    try {
      await this.m_payments?.consumePurchase(token);
    } catch {
      log('consumePurchase() refused'); // its words may hold the token
    }
  }
}

function readProduct(product: unknown): TYandexProduct {
  const read = (name: string): string => textAt(product, name);
  return { id: read('id'), priceValue: read('priceValue'), priceCurrencyCode: read('priceCurrencyCode') };
}

function log(step: string, detail = ''): void {
  CTBaseConst.logDEB(`CTYandexAPI.${step}`, detail)();
}
