import type { SiteFiles } from './SiteFiles.ts';

/** Throws when a page or a library uses an id twice. */
export function checkIds(files: SiteFiles): void {
  for (const [path, content] of files) {
    if (!/^sketch\/.*\.(html|svg)$/.test(path)) continue;
    const seen = new Set<string>();
    for (const [, id] of content.toString().matchAll(/<[^!>]*\sid="([^"]+)"/g)) {
      if (seen.has(id)) throw new Error(`${path} uses the id "${id}" twice`);
      seen.add(id);
    }
  }
}
