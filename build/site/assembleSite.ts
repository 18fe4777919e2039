import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { checkIds } from './checkIds.ts';
import { gameMenu, rankings } from './gameLists.ts';
import { gamePages } from './gamePages.ts';
import { gameTexts } from './gameTexts.ts';
import { helpPages } from './helpPages.ts';
import { joinFolder } from './joinFolder.ts';
import { joinTexts } from './joinTexts.ts';
import { packageFiles } from './packageFiles.ts';
import { previewPages } from './previewPages.ts';
import { readFolder } from './readFolder.ts';
import { readGames } from './readGames.ts';
import { readTexts } from './readTexts.ts';
import type { SiteFiles } from './SiteFiles.ts';
import { helpSlides } from './slides/helpSlides.ts';
import { spriteLibraries } from './spriteLibraries.ts';
import { styleSheets } from './styleSheets.ts';
import { versionsFile } from './versionsFile.ts';

/** What larger files are put together from; everything else is served as it stands. */
const PIECES =
  /^(sketch\/(lobby|symbols|libs|games)\/|css\/base\/|help\/(pages|slides)\/|config\/(handlers\/|lang\/(?!language_country).*\.xml$))/;

function plainFiles(site: string): SiteFiles {
  const paths = readFolder(site).filter((path) => !PIECES.test(path));
  return new Map(paths.map((path) => [path, readFileSync(join(site, path))]));
}

function readAreas(site: string): Map<string, string> {
  const areas = readTexts(join(site, 'config/lang'), '.xml');
  areas.delete('language_country');
  return areas;
}

/** The files that tell of every game. */
function gameFiles(site: string): SiteFiles {
  const areas = readAreas(site);
  const games = readGames(areas.get('names') ?? '');
  return new Map([
    ['sketch/lobby.html', joinFolder(site, 'sketch/lobby.html', gameMenu(games))],
    ['config/lang/language.xml', joinTexts(areas.set('texts of the games', gameTexts(games)))],
    ['config/tops_title.xml', rankings(games)],
  ]);
}

/** Puts the whole site together from the folder `site/` and the installed packages. */
export function assembleSite(root: string): SiteFiles {
  const site = join(root, 'site');
  const files: SiteFiles = new Map([
    ...plainFiles(site),
    ...packageFiles(),
    ...styleSheets(site),
    ...spriteLibraries(join(site, 'sketch')),
    ...gamePages(join(site, 'sketch/games')),
    ['config/handlers.xml', joinFolder(site, 'config/handlers.xml')],
    ...gameFiles(site),
  ]);
  for (const [path, page] of previewPages(files)) files.set(path, page);
  for (const [path, file] of helpPages(site, files)) files.set(path, file);
  for (const [path, page] of helpSlides(site, files)) files.set(path, page);
  checkIds(files);
  // the club's own file is asked for anew each time: it may name another game server
  return files.set('versions/versions.ini', `${versionsFile(files)}[config]\nnet.xml=*\n`);
}
