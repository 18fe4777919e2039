import { CTBaseConst } from '../base/CTBaseConst';
import { CTAndroidAPI } from './CTAndroidAPI';
import { CTGooglePay } from './CTGooglePay';

/** What the Android application calls in the page. The values of purchases hold tokens and stay out of the log. */
export class CTJSfromAndroidAPI {
  /** Lets the application find these calls, and reads who the device is. Throws outside the application. */
  static initAPI(): void {
    log('initAPI');
    Object.assign(globalThis, { CTJSfromAndroidAPI });
    CTAndroidAPI.initCTAndroidAPI();
  }

  static onUpdatePurchaseUser(value: unknown): void {
    log('onUpdatePurchaseUser');
    CTGooglePay.onUpdatePurchaseUser(value);
  }

  static onGetItemsMarket(error: unknown, value: unknown): void {
    log('onGetItemsMarket', `error = ${error}`);
    CTGooglePay.onGetItemsMarket(error, value);
  }

  static onResultSendPay(error: unknown, value: unknown): void {
    log('onResultSendPay', `error = ${error}`);
    CTGooglePay.onResultSendPay(error, value);
  }

  static onResultSetPayUser(error: unknown): void {
    log('onResultSetPayUser', `error = ${error}`);
    CTGooglePay.onResultSetPayUser(error);
  }

  static onSoftKeyboardShow(): void {
    log('onSoftKeyboardShow');
  }

  static onSoftKeyboardHide(): void {
    log('onSoftKeyboardHide');
  }

  /** Lets the application see that the page hears it. */
  static testFun(value: unknown): string {
    log('testFun', String(value));
    return 'Test Ok';
  }
}

function log(operation: string, detail = ''): void {
  CTBaseConst.logDEB(`CTJSfromAndroidAPI.${operation}()`, detail)();
}
