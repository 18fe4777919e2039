import { join } from 'node:path';
import sources from '../sources.json' with { type: 'json' };
import { chessPiece, type PieceSource } from './packages/chessPiece.ts';
import { iconSymbol } from './packages/iconSymbol.ts';
import { readTexts } from './readTexts.ts';
import type { SiteFiles } from './SiteFiles.ts';

const ICONS_BY =
  '<!-- Icons: Font Awesome Free by @fontawesome, https://fontawesome.com, licence CC BY 4.0, ' +
  'https://creativecommons.org/licenses/by/4.0/ (some in a wider view box; the two books changed) -->';
const PIECES_BY = '<!-- Flat pieces: copyright Cburnett, BSD licence, see licences.txt -->';

const byNumber = new Intl.Collator('en', { numeric: true });

/** A drawing is a picture of its own; in a library it is a symbol with the file's name as its id. */
function symbolOf([name, svg]: [string, string]): string {
  const [, attributes, inner] = /<svg xmlns="[^"]*"([^>]*)>(.*)<\/svg>/s.exec(svg) ?? [];
  if (inner === undefined) throw new Error(`${name}.svg is not an svg with its namespace first`);
  return name === 'defs' ? inner : `<symbol id="${name}"${attributes}>${inner}</symbol>`;
}

/**
 * No comment may stand before the root, which the client takes as the first node. The browser skips the hidden part
 * when it lays the page out; gradients and clips would not work there.
 */
function library(id: string, folder: string, others: string[] = []): string {
  const drawings = [...readTexts(folder, '.svg')].sort(([a], [b]) => byNumber.compare(a, b));
  const defs = drawings.filter(([name]) => name === 'defs').map(symbolOf);
  const symbols = [...others, ...drawings.filter(([name]) => name !== 'defs').map(symbolOf)];
  const parts = [...defs, '<svg display="none">', ...symbols, '</svg>'];
  return `<svg xmlns="http://www.w3.org/2000/svg" id="${id}">\n${parts.join('\n')}\n</svg>\n`;
}

/** The libraries of the lobby and of the games. */
export function spriteLibraries(sketch: string): SiteFiles {
  const icons = Object.entries(sources.icons).map(([id, source]) => iconSymbol(id, source));
  const pieces = Object.entries(sources.pieces).map(([id, source]) => chessPiece(id, source as PieceSource));
  const files: SiteFiles = new Map();
  files.set('sketch/lobby.svg', library('vm_svg_sketch_lobby', join(sketch, 'symbols'), [ICONS_BY, ...icons]));
  const names = new Set([...readTexts(join(sketch, 'libs'), '.svg').keys()].map((name) => name.split('/')[0]));
  for (const name of names) {
    const others = name === 'shahmati_sprite' ? [PIECES_BY, ...pieces] : [];
    const id = `vm_svg_libs_${name.replace('_sprite', '')}`;
    files.set(`sketch/libs/${name}.svg`, library(id, join(sketch, 'libs', name), others));
  }
  return files;
}
