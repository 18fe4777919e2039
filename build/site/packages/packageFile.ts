import { readFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';

const MODULES = join(dirname(fileURLToPath(import.meta.url)), '../../../node_modules');

/** A file of an installed package. */
export function packageBytes(path: string): Buffer {
  return readFileSync(join(MODULES, path));
}

/** The same as text. */
export function packageFile(path: string): string {
  return packageBytes(path).toString('utf8');
}
