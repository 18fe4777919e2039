/*
 * Gathers drawings, fonts and notices from installed packages into one map from site path to
 * content. `sources.json` decides which drawings are made: each key in a group becomes a file
 * name, and its value goes to the drawing function for that group.
 */
import sources from '../sources.json' with { type: 'json' };
import { avatarDrawing } from './packages/avatarDrawing.ts';
import { emojiDrawing } from './packages/emojiDrawing.ts';
import { licences } from './packages/licences.ts';
import { packageBytes } from './packages/packageFile.ts';
import type { SiteFiles } from './SiteFiles.ts';

const FONT = '@fontsource-variable/onest';

/**
 * `S` ties the values of a group to what its `draw` accepts, so avatar settings cannot go to the
 * emoji function. A name "a" in the folder `img/smiles` becomes `img/smiles/a.svg`.
 */
function drawings<S>(folder: string, names: Record<string, S>, draw: (source: S) => string): [string, string][] {
  return Object.entries(names).map(([name, source]) => [`${folder}/${name}.svg`, draw(source)]);
}

/** Files that others have made, straight from their packages. Their notices go with them. */
export function packageFiles(): SiteFiles {
  return new Map<string, string | Buffer>([
    ...drawings('img/svg/avatars', sources.avatars, avatarDrawing),
    ...drawings('img/svg/things', sources.gifts, emojiDrawing),
    ...drawings('img/svg/pay_system', sources.pay_system, emojiDrawing),
    ...drawings('img/smiles', sources.smiles, emojiDrawing),
    ['css/fonts/onest-latin-wght-normal.woff2', packageBytes(`${FONT}/files/onest-latin-wght-normal.woff2`)],
    ['css/fonts/onest-cyrillic-wght-normal.woff2', packageBytes(`${FONT}/files/onest-cyrillic-wght-normal.woff2`)],
    ['licences.txt', licences()],
  ]);
}
