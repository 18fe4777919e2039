import { CTAndroidAPI } from './CTAndroidAPI';

/** What the Android application calls in the page. */
export class CTJSfromAndroidAPI {
  /** Lets the application find these calls, and reads who the device is. Throws outside the application. */
  static initAPI(): void {
    Object.assign(globalThis, { CTJSfromAndroidAPI });
    CTAndroidAPI.initCTAndroidAPI();
  }
}
