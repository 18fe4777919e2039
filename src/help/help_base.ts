// The script of the help and rules pages, where they are read without the client: it chooses their language.
import { readParams, retData } from './pageQuery';

export { parseIntDef, readParams, retData } from './pageQuery';

const languageBox = (): HTMLSelectElement | null => document.querySelector('.vm_eo_box_language');

/** 1 shows the English blocks, anything else the Russian ones. */
export function setLanguageNum(number: number | string): void {
  const shown = String(number) === '1' ? 'en' : 'ru';
  for (const language of ['ru', 'en']) {
    for (const block of document.querySelectorAll<HTMLElement>(`.eo_content_lang_${language}`)) {
      block.style.display = language === shown ? '' : 'none';
    }
  }
}

export function changeOption(): void {
  const box = languageBox();
  if (box) setLanguageNum(box.value);
}

export function onLoadInitHelp(): void {
  const box = languageBox();
  if (!box) return;
  box.removeEventListener('change', changeOption);
  box.selectedIndex = retData(readParams(), 'lang') === 'en' ? 1 : 0;
  setLanguageNum(box.selectedIndex);
  box.addEventListener('change', changeOption);
  // the browser has looked for the address's topic among the Russian blocks, which have other heights
  if (box.selectedIndex === 1 && location.hash) document.getElementById(location.hash.slice(1))?.scrollIntoView();
}

/** The browser refills the box by itself when the page has been read; the address has the last word. */
export function initBaseHelpSetTimeout(): void {
  setTimeout(onLoadInitHelp, 1);
}

export function initBaseHelp(): void {
  window.addEventListener('DOMContentLoaded', initBaseHelpSetTimeout);
}
