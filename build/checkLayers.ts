import { readFileSync } from 'node:fs';
import { layerFaults } from './layerFaults.ts';
import { readFolder } from './site/readFolder.ts';

// Keeps the imports of src pointing down the list of folders in ARCHITECTURE.md. Tests and their fixtures are free.

const files = readFolder('src').filter((file) => /(?<!\.test|\.fixture)\.ts$/.test(file));
const faults = files.flatMap((file) => layerFaults(file, readFileSync(`src/${file}`, 'utf8')));
for (const fault of faults) console.error(fault);
process.exitCode = faults.length ? 1 : 0;
