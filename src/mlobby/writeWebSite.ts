import { CTBaseConst } from '../base/CTBaseConst';
import { CElementsConst } from '../overall/elements/CElementsConst';

export function getWebSiteName(): string {
  return CTBaseConst.getParametrStr(CElementsConst.URL_WEBSITE_GAME).replace(/^https?:\/\/|\/$/g, '');
}

/** Makes a link lead to the club's web site and name it; false when the club has none. */
export function writeWebSite(link: HTMLAnchorElement): boolean {
  const address = CTBaseConst.getParametrStr(CElementsConst.URL_WEBSITE_GAME);
  if (!address) return false;
  link.textContent = getWebSiteName();
  link.href = /^https?:\/\//.test(address) ? address : `https://${address}`;
  return true;
}
