import { expandIncludes } from './expandIncludes.ts';
import { readTexts } from './readTexts.ts';
import type { SiteFiles } from './SiteFiles.ts';

const NO_TEXTS = '<?xml version="1.0" encoding="utf-8"?>\n<texts></texts>\n';

/**
 * Finds a piece in the game's own folder, in that of its family (`durak` for `durak_prostoy`), or among those that all
 * games share.
 */
function finder(pieces: Map<string, string>, game: string): (name: string) => string | undefined {
  const folders = [game, game.split('_')[0], 'parts'];
  return (name) =>
    [...folders.map((folder) => `${folder}/${name}`), name]
      .map((path) => pieces.get(path))
      .find((piece) => piece !== undefined);
}

/** Page and texts of every game: a folder with a page of its own name. */
export function gamePages(folder: string): SiteFiles {
  const pieces = readTexts(folder, '.html');
  const texts = readTexts(folder, '.xml');
  const games = [...pieces.keys()].map((name) => name.split('/')[0]).filter((game) => pieces.has(`${game}/${game}`));
  const files: SiteFiles = new Map();
  for (const game of new Set(games)) {
    const path = `sketch/games/${game}/${game}`;
    files.set(`${path}.html`, expandIncludes(`<!-- include page game=${game} -->`, finder(pieces, game), game));
    const own = texts.get(`${game}/${game}_l`) ?? NO_TEXTS;
    files.set(`${path}_l.xml`, expandIncludes(own, finder(texts, game), `${game}_l.xml`));
  }
  return files;
}
