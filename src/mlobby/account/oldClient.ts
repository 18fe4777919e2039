import { CTBaseConst } from '../../base/CTBaseConst';

/** Milliseconds. */
const WEEK = 7 * 24 * 60 * 60 * 1000;

type Page = typeof globalThis & { setcookie?: (name: string, value: string, lifetime: number) => void };

/** The page around the client in a social network can load the previous client instead. */
export function canChooseOldClient(): boolean {
  const hasCookies = typeof (globalThis as Page).setcookie === 'function';
  return CTBaseConst.isSocials() && CTBaseConst.FLASH_OLD_VER_URL !== '' && hasCookies;
}

/** Asks that page for it from the next start on; false when it could not note that. */
export function chooseOldClient(): boolean {
  try {
    (globalThis as Required<Page>).setcookie('load_flash_old_version', 'flash', WEEK);
    return true;
  } catch (error) {
    CTBaseConst.logDEB('chooseOldClient', String(error))();
    return false;
  }
}
