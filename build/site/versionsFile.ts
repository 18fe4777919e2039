import { createHash } from 'node:crypto';
import { dirname } from 'node:path';
import type { SiteFiles } from './SiteFiles.ts';

/** A short stamp that changes with the content. */
export function contentVersion(content: string | Buffer): string {
  return createHash('sha256').update(content).digest('hex').slice(0, 8);
}

/** The version of every file, by folder. Sounds stand also under the name with a slash before it, as they are asked for. */
export function versionsFile(files: SiteFiles): string {
  const folders = new Map<string, string[]>();
  for (const [path, content] of files) {
    const folder = dirname(path) === '.' ? '' : dirname(path);
    const line = `${path.slice(folder ? folder.length + 1 : 0)}=${contentVersion(content)}`;
    for (const name of folder.startsWith('sounds') ? [folder, `/${folder}`] : [folder]) {
      folders.set(name, [...(folders.get(name) ?? []), line]);
    }
  }
  return [...folders].map(([folder, lines]) => `[${folder}]\n${lines.sort().join('\n')}\n`).join('');
}
