import { legacyEscape } from '../object/legacyEscape';

/** One entry of a configuration file, in the order of the file. */
export interface TConfigEntry {
  key: string;
  value: string;
}

/** Reads `name=value` lines. Blanks in the name don't count; the value is everything behind the first "=". */
export function readConfig(text: string | null | undefined): TConfigEntry[] {
  return (text ?? '').split(/[\r\n]/).flatMap((line) => {
    const [name] = line.split('=', 1);
    const key = name.replace(/[ \t]/g, '');
    return key && !key.startsWith('#') ? [{ key, value: line.slice(name.length + 1) }] : [];
  });
}

/** Reads `file.ext=version` lines; a line `[directory]` holds for the files below it. */
export function readVersions(text: string | null | undefined): TConfigEntry[] {
  let directory = '';
  return (text ?? '').split(/[\r\n]/).flatMap((line) => {
    const read = readVersionLine(line, directory);
    directory = read.directory.replace(/(?<=.)\/+$/, '');
    if (!read.name) return [];
    const folder = directory && `${directory}/`;
    const extension = read.extension && `.${read.extension}`;
    const version = read.version === '*' ? `${Date.now()}${Math.random() * 1000}` : read.version;
    return [{ key: folder + read.name + extension, value: legacyEscape(version) }];
  });
}

type TPart = 'directory' | 'name' | 'extension' | 'version';

function readVersionLine(line: string, directory: string): Record<TPart, string> {
  const read = { directory, name: '', extension: '', version: '' };
  let part: TPart = 'name';
  for (const char of line) {
    const blank = char === ' ' || char === '\t';
    if (!read.name && char === '#') break;
    if (!read.name && char === '[') {
      part = 'directory';
      read.directory = '';
    } else if (part === 'directory' && char === ']') break;
    else if (read.name && char === '=') part = 'version';
    else if (blank && part === 'version') break;
    else if (blank) continue;
    else if (char === '.' && part === 'name') part = 'extension';
    else if (char === '.' && part === 'extension') {
      read.name += `.${read.extension}`; // only what stands behind the last dot is the extension
      read.extension = '';
    } else read[part] += char;
  }
  return read;
}
