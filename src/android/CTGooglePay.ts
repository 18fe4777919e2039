import { CTBaseConst } from '../base/CTBaseConst';
import type { CVLobby } from '../mlobby/CVLobby';
import { parseIntDef } from '../overall/object/parseIntDef';
import { confirmPurchase, ERROR_PAY_START } from '../overall/social/confirmPurchase';
import { PGPurchase } from './PGPurchase';

/** The application's billing. It answers through `CTJSfromAndroidAPI`. */
interface Billing {
  startInitJSGooglePay(): void;
  getItemsMarket(ids: string): unknown;
  getUserQueryPurchases(): void;
  sendPay(product: string, user: string, payload: string): unknown;
  handlePurchase(token: string): void;
  cancelSendPay(): void;
}

type Page = typeof globalThis & { AndroidAPP?: Billing };
type TResult = (code: number) => void;

const ERROR_NO_ITEMS = 5000;
const ERROR_NO_STORE = 5001;

/**
 * Buying through Google Play. The club confirms every purchase, one at a time, before the store may forget it; one that
 * is not confirmed comes again with the store's next report. Until the first sign-in all calls do nothing.
 */
export class CTGooglePay {
  static readonly URL_PAY_FOR_GOOGLE = 'URL_PAY_FOR_GOOGLE';
  static readonly decodeToString = PGPurchase.decodeToString;

  private static m_object: CTGooglePay | null = null;

  /** The store is being asked for purchases, or they are being confirmed. */
  private statusRun = false;
  /** The store is asked again when the run ends. */
  private m_fUpdatePurchase = false;
  /** Wait for the club; the last goes first. */
  private readonly m_arr: PGPurchase[] = [];
  private m_cur: PGPurchase | null = null;
  private m_fun_onSendPay: TResult | null = null;
  private m_fun_onUnconfirmed?: () => void;
  /** What the player has bought last. */
  private m_bought?: PGPurchase;
  private m_arr_items: readonly string[] = [];

  private constructor(private m_lobby: CVLobby) {}

  static initGoogle(lobby: CVLobby): void {
    CTGooglePay.m_object ??= new CTGooglePay(lobby);
    CTGooglePay.m_object.m_lobby = lobby;
    callApplication('initGoogle()', (app) => app.startInitJSGooglePay());
  }

  static getPayItemId(price: number): string {
    return `google_pay_${price}`;
  }

  static setArrItems(items: readonly string[]): void {
    const pay = CTGooglePay.manager('setArrItems()');
    if (pay) pay.m_arr_items = items;
  }

  static getItemsMarket(): number {
    const items = CTGooglePay.manager('getItemsMarket()')?.m_arr_items;
    if (!items) return ERROR_NO_STORE;
    if (!items.length) return ERROR_NO_ITEMS;
    return callApplication('getItemsMarket()', (app) => app.getItemsMarket(JSON.stringify(items))) ?? ERROR_NO_STORE;
  }

  /**
   * `onResult` gets 0 when the store has reported the purchase, else the application's code or `ERROR_PAY_START`.
   * `onUnconfirmed` comes when the club does not accept that purchase at the first try.
   */
  static sendPay(product: string, user: number, payload: string, onResult: TResult, onUnconfirmed?: () => void): void {
    const pay = CTGooglePay.manager('sendPay()');
    if (pay) [pay.m_fun_onSendPay, pay.m_fun_onUnconfirmed] = [onResult, onUnconfirmed];
    const code = pay && callApplication('sendPay()', (app) => app.sendPay(product, String(user), payload));
    if (code === 0) return;
    if (pay) pay.m_fun_onSendPay = null;
    onResult(code ?? ERROR_PAY_START);
  }

  static cancelSendPay(): void {
    if (CTGooglePay.manager('cancelSendPay()')) callApplication('cancelSendPay()', (app) => app.cancelSendPay());
  }

  /** Asks the store for purchases that it still holds. */
  static updatePurchaseUser(): void {
    CTGooglePay.manager('updatePurchaseUser()')?.query();
  }

  static onGetItemsMarket(error: unknown, value: unknown): void {
    if (!CTGooglePay.manager('onGetItemsMarket()') || readCode(error) !== 0) return;
    const items = PGPurchase.parse(value, 'CTGooglePay.onGetItemsMarket()');
    if (items !== undefined) log('onGetItemsMarket() items', JSON.stringify(items));
  }

  static onUpdatePurchaseUser(value: unknown): void {
    const pay = CTGooglePay.manager('onUpdatePurchaseUser()');
    if (!pay) return;
    const purchases = PGPurchase.readList(value, 'CTGooglePay.onUpdatePurchaseUser()') ?? [];
    pay.m_fUpdatePurchase = false;
    pay.m_arr.push(...purchases);
    pay.statusRun ||= purchases.length > 0;
    pay.isManyServer();
  }

  static onResultSendPay(error: unknown, value: unknown): void {
    const pay = CTGooglePay.manager('onResultSendPay()');
    if (!pay) return;
    const [code, onResult] = [readCode(error), pay.m_fun_onSendPay];
    pay.m_fun_onSendPay = null;
    const purchases = code === 0 && PGPurchase.readList(value, 'CTGooglePay.onResultSendPay()');
    if (purchases) {
      pay.m_bought = purchases.at(-1);
      pay.m_arr.push(...purchases);
      pay.statusRun = true;
      pay.isManyServer();
    }
    onResult?.(code);
  }

  static onResultSetPayUser(error: unknown): void {
    CTGooglePay.manager(`onResultSetPayUser res = ${readCode(error)}`)?.isManyServer();
  }

  private static manager(step: string): CTGooglePay | null {
    log(step);
    return CTGooglePay.m_object;
  }

  private query(): void {
    if (this.statusRun) {
      this.m_fUpdatePurchase = true;
      return;
    }
    this.statusRun = true;
    if (callApplication('updatePurchaseUser()', (app) => app.getUserQueryPurchases()) === null) this.statusRun = false;
  }

  /** The next step of a run. */
  private isManyServer(): void {
    log('isManyServer');
    if (!this.statusRun || this.m_cur) return;
    const purchase = this.m_arr.pop();
    this.statusRun = !!purchase;
    if (purchase) this.verify(purchase);
    else if (this.m_fUpdatePurchase) this.query();
  }

  private verify(purchase: PGPurchase): void {
    this.m_cur = purchase;
    const [json, sign] = [purchase.purchase_json, purchase.signedId].map(encodeURIComponent);
    const form = `json=${json}&sign=${sign}&version=v2`;
    confirmPurchase(this.m_lobby, CTGooglePay.URL_PAY_FOR_GOOGLE, form, 'onAnswerPayPhp', ({ code }) => {
      this.m_cur = null;
      if (code !== 0 && purchase === this.m_bought) this.m_fun_onUnconfirmed?.();
      if (code !== 0 || !this.setPayUser(purchase)) this.isManyServer();
    });
  }

  /** Lets the store forget a purchase; true: the run goes on when the application says that it has. */
  private setPayUser({ token }: PGPurchase): boolean {
    const isTold = callApplication('setPayUser()', (app) => app.handlePurchase(token)) !== null;
    if (!isTold) log('setPayUser() ERROR AndroidAPP.handlePurchase');
    return isTold;
  }
}

/** The code that the call gives, if any; null when it fails. */
function callApplication(step: string, call: (app: Billing) => unknown): number | null {
  try {
    const app = (globalThis as Page).AndroidAPP;
    if (!app) throw new Error('the Android application is missing');
    return readCode(call(app));
  } catch (error) {
    log(`${step} Error AndroidAPP err = ${error}`);
    return null;
  }
}

/** What is no number must not pass for success. */
function readCode(code: unknown): number {
  return parseIntDef(code, ERROR_PAY_START);
}

function log(step: string, detail = ''): void {
  CTBaseConst.logDEB(`CTGooglePay.${step}`, detail)();
}
