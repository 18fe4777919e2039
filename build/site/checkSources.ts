import { checkGames } from './checkGames.ts';
import type { SiteFiles } from './SiteFiles.ts';

/** Constants such as `VM_DIALOG = 'vm_dialog'` ask for their element only where somebody uses them. */
function isAsked(name: string | undefined, code: string): boolean {
  return !name || new RegExp(`[.]${name}\\b`).test(code);
}

/** Parts of a game's page; nobody can miss them before there is a game. */
const GAME_PARTS = /^(vm|vmid)_game_|^vm_svg_\w+_list$/;

function missingElements(code: string, pages: string): string[] {
  const names = code.matchAll(/(?:\b(\w+) = )?'#?((?!vm_eo_|vm_cl_)(?:vm|vmid|vmg|VM)_\w+)'/g);
  const asked = [...names].filter(([, constant]) => isAsked(constant, code)).map(([, , name]) => name);
  const known = new Set(pages.match(/\b(?:vm|vmid|vmg|VM)_\w+/g));
  const isKnown = (name: string): boolean =>
    known.has(name) || (name.endsWith('_') && [...known].some((other) => other.startsWith(name)));
  const hasGames = known.has('vm_game_container');
  return asked
    .filter((name) => !isKnown(name) && (hasGames || !GAME_PARTS.test(name)))
    .map((name) => `no page has the element "${name}"`);
}

function missingTexts(code: string, keys: string[], pages: string, texts: string): string[] {
  // a key that is looked up in a record's own table names no text of the site
  const named = code.matchAll(
    /\b(?:getLanguageStr(?!\([\w.]+, this\.)|getCaseName)\(\s*(?:'([^']+)'|[\w.]+\.(?!PREFIX_)([A-Z][A-Z\d_]+))\s*[,)]/g,
  );
  // in markup, and as labels of table conditions
  const written = pages.matchAll(/(?:data-vm-(?:title|text|place)|<(?:param|v) [^>]*name)="([A-Za-z]\w+)"/g);
  const asked = [
    ...keys,
    ...[...named].map(([, text, member]) => text ?? member),
    ...[...written].map(([, key]) => key),
  ];
  return asked.filter((key) => !texts.includes(`<text id="${key}">`)).map((key) => `there is no text "${key}"`);
}

/**
 * What the code asks for and the site does not have: elements of pages, named by id or class, and texts; and what its
 * games lack.
 * `code` holds all sources, `entry` the start pages.
 */
export function checkSources(files: SiteFiles, code: string, entry: string): string[] {
  const read = (ending: RegExp): string =>
    [...files]
      .filter(([path]) => ending.test(path))
      .map(([, content]) => content.toString())
      .join('\n');
  const pages = entry + read(/\.(html|svg|css)$|handlers\.xml$/);
  const lists = code.matchAll(/export const \w+Keys = \[([^\]]+)\]/g);
  const keys = [...lists].flatMap(([, list]) => [...list.matchAll(/'(\w+)'/g)].map(([, key]) => key));
  const texts = read(/(^config\/lang\/language|_l)\.xml$/);
  return [
    ...new Set([...missingElements(code, pages), ...missingTexts(code, keys, pages, texts), ...checkGames(files)]),
  ];
}
