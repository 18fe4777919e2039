import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { compileString } from 'sass';
import sources from '../sources.json' with { type: 'json' };
import { readIcon } from './packages/iconSymbol.ts';
import { readTexts } from './readTexts.ts';
import type { SiteFiles } from './SiteFiles.ts';

const BUILD = join(dirname(fileURLToPath(import.meta.url)), '..');
const kits = new Map<string, string>();

/** The control kit; compiled once for each state of its source, since that takes a while. */
function controlKit(): string {
  const source = readFileSync(join(BUILD, 'kit.scss'), 'utf8');
  const options = { loadPaths: [join(BUILD, '../node_modules')], quietDeps: true, style: 'compressed' as const };
  const kit = kits.get(source) ?? compileString(source, options).css;
  kits.set(source, kit);
  return kit;
}

/** Icons for buttons whose label the client writes: the label replaces all content, so the icon is a mask. */
function masks(): string {
  const lines = Object.entries(sources.masks).map(([name, icon]) => {
    const { width, path } = readIcon(icon);
    const svg = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 ${width} 512'><path d='${path}'/></svg>`;
    return `  ${name}: url("data:image/svg+xml,${svg.replaceAll('<', '%3C').replaceAll('>', '%3E')}");`;
  });
  return `/* Font Awesome Free, https://fontawesome.com, CC BY 4.0 */\n:root {\n${lines.join('\n')}\n}\n`;
}

/** The styles of all areas in the order of their file names, and the control kit. */
export function styleSheets(site: string): SiteFiles {
  const areas = [...readTexts(join(site, 'css/base'), '.css').values()];
  return new Map([
    ['css/kit.css', controlKit()],
    ['css/base.css', [...areas, masks()].join('\n')],
  ]);
}
