import { CELanguageConst } from '../overall/language/CELanguageConst';
import { setPageTitle } from '../overall/language/pageTitle';

/** What a table asks of the page: the title of a hidden tab calls the player, until the tab is seen. */
export function callByTitle(_name: string, text: string): string {
  setPageTitle(text, '');
  document.addEventListener('visibilitychange', CELanguageConst.updateTitleAndDesc, { once: true });
  return '';
}
