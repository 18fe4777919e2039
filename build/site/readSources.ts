/*
 * Joins the TypeScript files below `src` into one text, leaving out `.test.ts`, `.dev.ts` and the
 * folder `sketch/`.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { readFolder } from './readFolder.ts';

/** The text of all code that reaches players. */
export function readSources(root: string): string {
  const src = join(root, 'src');
  const files = readFolder(src).filter((file) => /(?<!\.test|\.dev)\.ts$/.test(file) && !file.startsWith('sketch/'));
  return files.map((file) => readFileSync(join(src, file), 'utf8')).join('\n');
}
