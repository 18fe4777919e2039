import { HOLDER_ID, pagePart, VIEW_ID } from './pageParts';
import { printSVG } from './printSVG';

/** Loads a library into the page, step by step with the page's other lines, and shows its cards. */
export function loadSVG(path: string, preview = true): void {
  const request = new XMLHttpRequest();
  request.open('GET', `${path}?${performance.now()}`, false);
  request.send();
  if (request.status !== 200) {
    console.error(`${request.status}: ${request.statusText}`);
    return;
  }
  const library = new DOMParser().parseFromString(request.responseText, 'text/xml').firstChild;
  if (!library) return;
  pagePart(HOLDER_ID).append(library);
  if (preview) printSVG(library, pagePart(VIEW_ID));
}

/** Loads the libraries that a game's page lists. */
export function loadSVGList(): void {
  for (const item of document.querySelectorAll('#vm_svg_libs_list li')) {
    const path = item.textContent?.trim();
    if (!path) continue;
    console.log(`loadSVG(${path});`);
    loadSVG(path, false);
  }
}
