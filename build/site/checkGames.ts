import { readGames } from './readGames.ts';
import type { SiteFiles } from './SiteFiles.ts';

const idsOf = (text: string, pattern: RegExp): string[] => [...text.matchAll(pattern)].map(([, id]) => id);

/** What players need to find a game and its tables, for every game that the site knows from anywhere. */
export function checkGames(files: SiteFiles): string[] {
  const read = (path: string): string => files.get(path)?.toString() ?? '';
  const groups = idsOf(read('config/handlers.xml'), /<title id="(\w+)"/g);
  const handlers = idsOf(read('config/handlers.xml'), /<handler id="(\w+)"/g);
  const named = readGames(read('config/lang/language.xml')).map(({ id }) => id);
  const pages = idsOf([...files.keys()].join('\n'), /^sketch\/games\/(\w+)\/\1\.html$/gm);
  const games = new Set([...handlers, ...named, ...pages].filter((id) => id !== '1' && !groups.includes(id)));
  return [...games].flatMap((id) =>
    [
      !handlers.includes(id) && `site/config/handlers/${id}.xml`,
      !named.includes(id) && `its name in site/config/lang/names.xml`,
      !pages.includes(id) && `site/sketch/games/${id}/${id}.html`,
      !files.has(`img/games/${id}.svg`) && `site/img/games/${id}.svg`,
    ].flatMap((part) => (part ? [`the game "${id}" lacks ${part}`] : [])),
  );
}
