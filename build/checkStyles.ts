import { readFileSync } from 'node:fs';
import { readFolder } from './site/readFolder.ts';
import { styleFaults } from './styleFaults.ts';

// Keeps the style sheets to what every browser follows.

const files = readFolder('site/css').filter((file) => file.endsWith('.css'));
const faults = files.flatMap((file) => styleFaults(`site/css/${file}`, readFileSync(`site/css/${file}`, 'utf8')));
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
