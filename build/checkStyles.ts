/*
 * Runs styleFaults over the .css files under site/css and site/help, prints each fault and exits
 * with 1 if there was one, so that a calling script can stop.
 */
import { readFileSync } from 'node:fs';
import { readFolder } from './site/readFolder.ts';
import { styleFaults } from './styleFaults.ts';

// Keeps the style sheets to what every browser follows.

const files = ['site/css', 'site/help'].flatMap((folder) => readFolder(folder).map((file) => `${folder}/${file}`));
const sheets = files.filter((file) => file.endsWith('.css'));
const faults = sheets.flatMap((file) => styleFaults(file, readFileSync(file, 'utf8')));
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
