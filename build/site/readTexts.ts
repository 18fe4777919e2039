import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { readFolder } from './readFolder.ts';

/** The files of one kind below a folder: name without the ending → text. */
export function readTexts(folder: string, ending: string): Map<string, string> {
  const files = readFolder(folder).filter((file) => file.endsWith(ending));
  return new Map(files.map((file) => [file.slice(0, -ending.length), readFileSync(join(folder, file), 'utf8')]));
}
