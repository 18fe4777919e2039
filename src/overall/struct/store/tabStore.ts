import { CTBaseConst } from '../../../base/CTBaseConst';

/** What the browser's tab keeps under this name, also when it loads the page anew; empty: nothing. */
export function readTab(name: string): string {
  try {
    return sessionStorage.getItem(name) ?? '';
  } catch {
    return ''; // told when it was written
  }
}

export function writeTab(name: string, text: string): void {
  try {
    if (text) sessionStorage.setItem(name, text);
    else sessionStorage.removeItem(name);
  } catch (error) {
    CTBaseConst.logDEB('writeTab', `the tab does not keep "${name}": ${(error as Error).name}`)();
  }
}
