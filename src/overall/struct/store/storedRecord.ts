import { CTAndroidAPI } from '../../../android/CTAndroidAPI';
import { CTBaseConst } from '../../../base/CTBaseConst';

/** One object of the store, as its JSON text gives it. */
export type StoredRecord = Record<string, unknown>;

export function isRecord(value: unknown): value is StoredRecord {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

export function toRecord(value: unknown): StoredRecord {
  return isRecord(value) ? value : {};
}

/** Reads the object under `name`; null when there is none that can be read. */
export function readRecord(name: string): StoredRecord | null {
  try {
    const text = CTBaseConst.isPlatformAndroidApp()
      ? CTAndroidAPI.localStorage_getItem(name)
      : localStorage.getItem(name);
    const value: unknown = text ? JSON.parse(text) : null;
    return isRecord(value) ? value : null;
  } catch (error) {
    CTBaseConst.logDEB('CTSharedData', `no readable record "${name}": ${(error as Error).name}`)();
    return null;
  }
}

/** False when the browser or the application did not store it. */
export function writeRecord(name: string, value: object): boolean {
  try {
    const text = JSON.stringify(value);
    if (CTBaseConst.isPlatformAndroidApp()) return CTAndroidAPI.localStorage_setItem(name, text);
    localStorage.setItem(name, text);
    return true;
  } catch (error) {
    CTBaseConst.logDEB('CTSharedData', `record "${name}" not written: ${(error as Error).name}`)();
    return false;
  }
}
