import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expandIncludes, includedNames } from './expandIncludes.ts';
import { readTexts } from './readTexts.ts';

/**
 * A large file put together from its frame `site/NAME.html` and the pieces in the folder `site/NAME/`.
 * A piece that no other names goes where a pattern (`VM_lobby_*`, `*`) takes it; the longest fitting pattern wins.
 * `made` holds pieces that the build writes itself.
 */
export function joinFolder(site: string, path: string, made: ReadonlyMap<string, string> = new Map()): string {
  const ending = path.slice(path.lastIndexOf('.'));
  const frame = readFileSync(join(site, path), 'utf8');
  const pieces = readTexts(join(site, path.slice(0, -ending.length)), ending);
  const asked = [frame, ...pieces.values()].flatMap(includedNames);
  const patterns = asked.filter((name) => name.endsWith('*')).sort((a, b) => b.length - a.length);
  const patternOf = (name: string): string | undefined =>
    patterns.find((pattern) => name.startsWith(pattern.slice(0, -1)));
  const free = [...pieces.keys()].filter((name) => !name.startsWith('parts/') && !asked.includes(name));
  return expandIncludes(
    frame,
    (name) => {
      if (!name.endsWith('*')) return made.get(name) ?? pieces.get(name) ?? pieces.get(`parts/${name}`);
      const taken = free.filter((piece) => patternOf(piece) === name);
      return taken.map((piece) => `<!-- include ${piece} -->`).join('\n');
    },
    path,
  );
}
