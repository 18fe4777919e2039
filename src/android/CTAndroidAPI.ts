import { CTBaseConst } from '../base/CTBaseConst';

/** What the Android application places in the page before the client starts. */
interface AndroidApplication {
  getAndroidId(): string;
  /** Null where the phone does not tell it, as Android has it since version 10. */
  getSerialNumber(): string | null;
  getManufacturer(): string;
  getLanguage(): string;
  exitApp(): void;
  readRegSign(): string;
  saveRegSign(sign: string): boolean;
  saveBackupRegSign(sign: string): boolean;
  readBackupRegSign(): string;
  deleteRegSign(): void;
  createNoSignKey(): void;
  isNoSignKey(): boolean;
  localStorage_readItem(name: string): string;
  localStorage_saveItem(name: string, text: string): boolean;
  localStorage_readOrientation(): boolean;
  localStorage_enableOrientation(): boolean;
  localStorage_disableOrientation(): boolean;
}

type Page = typeof globalThis & { AndroidAPP?: AndroidApplication };

/** The calls from the page into the Android application; used only inside it. */
export class CTAndroidAPI {
  private static m_android_id = '';
  private static m_serial_number = '';
  private static m_manufacturer = '';

  /** Reads who the device is, once for the life of the page. */
  static initCTAndroidAPI(): void {
    const app = CTAndroidAPI.application('initCTAndroidAPI');
    CTAndroidAPI.m_android_id = app.getAndroidId();
    CTAndroidAPI.m_serial_number = app.getSerialNumber() ?? '';
    CTAndroidAPI.m_manufacturer = app.getManufacturer();
  }

  static getAndroidId(): string {
    CTAndroidAPI.log('getAndroidId');
    return CTAndroidAPI.m_android_id;
  }

  static getSerialNumber(): string {
    CTAndroidAPI.log('getSerialNumber');
    return CTAndroidAPI.m_serial_number;
  }

  static getManufacturer(): string {
    CTAndroidAPI.log('getManufacturer');
    return CTAndroidAPI.m_manufacturer;
  }

  static calcExitApp(): void {
    CTAndroidAPI.application('calcExitApp').exitApp();
  }

  /** The sign key that the application holds; empty: none. */
  static readRegSign(): string {
    return CTAndroidAPI.application('readRegSign').readRegSign();
  }

  static saveRegSign(sign: string): boolean {
    return CTAndroidAPI.application('saveRegSign').saveRegSign(sign);
  }

  static saveBackupRegSign(sign: string): boolean {
    return CTAndroidAPI.application('saveBackupRegSign').saveBackupRegSign(sign);
  }

  static readBackupRegSign(): string {
    return CTAndroidAPI.application('readBackupRegSign').readBackupRegSign();
  }

  static deleteRegSign(): void {
    CTAndroidAPI.application('deleteRegSign').deleteRegSign();
  }

  static createNoSignKey(): void {
    CTAndroidAPI.application('createNoSignKey').createNoSignKey();
  }

  static isNoSignKey(): boolean {
    return CTAndroidAPI.application('isNoSignKey').isNoSignKey();
  }

  static localStorage_getItem(name: string): string {
    return CTAndroidAPI.attempt('localStorage_getItem', '', (app) => app.localStorage_readItem(name));
  }

  static localStorage_setItem(name: string, text: string): boolean {
    return CTAndroidAPI.attempt('localStorage_setItem', false, (app) => app.localStorage_saveItem(name, text));
  }

  static getLanguage(): string {
    return CTAndroidAPI.application('getLanguage').getLanguage();
  }

  static settings_getOrientations(): boolean {
    return CTAndroidAPI.attempt('settings_getOrientations', false, (app) => app.localStorage_readOrientation());
  }

  static settings_enableOrientations(): boolean {
    return CTAndroidAPI.attempt('settings_enableOrientations', false, (app) => app.localStorage_enableOrientation());
  }

  static settings_disableOrientations(): boolean {
    return CTAndroidAPI.attempt('settings_disableOrientations', false, (app) => app.localStorage_disableOrientation());
  }

  private static log(operation: string, detail = ''): void {
    CTBaseConst.logDEB(`CTAndroidAPI.${operation}()`, detail)();
  }

  private static application(operation: string): AndroidApplication {
    CTAndroidAPI.log(operation);
    const app = (globalThis as Page).AndroidAPP;
    if (!app) throw new Error(`CTAndroidAPI.${operation}: the Android application is missing`);
    return app;
  }

  /** For calls whose failure has an answer of its own. */
  private static attempt<T>(operation: string, failed: T, call: (app: AndroidApplication) => T): T {
    try {
      return call(CTAndroidAPI.application(operation));
    } catch (error) {
      CTAndroidAPI.log(operation, `failed: ${error}`);
      return failed;
    }
  }
}
