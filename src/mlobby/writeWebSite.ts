import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';

/** Makes a link lead to the club's web site and name it; false when the club has none. */
export function writeWebSite(link: HTMLAnchorElement): boolean {
  const address = CTBaseConst.getParametrStr(CElementsConst.URL_WEBSITE_GAME);
  if (!address) return false;
  link.textContent = address.replace(/^https?:\/\/|\/$/g, '');
  link.href = /^https?:\/\//.test(address) ? address : `https://${address}`;
  return true;
}
