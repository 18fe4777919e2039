import { posix } from 'node:path';

/** Folders from the top down: code imports from its own line or from a later one. */
const LAYERS = [
  ['loader', 'base'],
  ['mlobby', 'mtur'],
  ['games'],
  ['games/sdk', 'games/cards', 'games/coins'],
  ['overall/elements', 'overall/convention', 'visuals'],
  ['overall/struct'],
  ['overall/network', 'workers/net', 'overall/social', 'overall/language', 'overall/sound', 'android'],
  ['overall/object', 'overall/events', 'overall/template'],
];
const ALONE = ['help', 'sketch'];
const EVERYWHERE = ['CTBaseConst', 'CElementsConst', 'CTConstGames'];

const holds = (folder: string, file: string): boolean => file.startsWith(`${folder}/`);

/** The line of the most exact folder that holds a file; -1 for a file outside all of them. */
function layerOf(file: string): number {
  const folders = LAYERS.flat().filter((folder) => holds(folder, file));
  const [folder] = folders.sort((a, b) => b.length - a.length);
  return LAYERS.findIndex((layer) => layer.includes(folder));
}

function isAllowed(from: string, to: string): boolean {
  if (ALONE.some((folder) => holds(folder, from))) return true;
  if (ALONE.some((folder) => holds(folder, to))) return false;
  const isData = to.startsWith('..');
  return isData || EVERYWHERE.includes(posix.basename(to)) || layerOf(from) <= layerOf(to);
}

/** Imports of a source file, below `src`, that lead up. Types may come from anywhere, and so may what is loaded later. */
export function layerFaults(file: string, code: string): string[] {
  if (layerOf(file) < 0 && !ALONE.some((folder) => holds(folder, file))) return [`${file} lies in no known folder`];
  const imports = code.matchAll(/^(?:import|export)\s+(?!type\b)(?:[^'";]*?\sfrom\s+)?'(\.[^']+)'/gm);
  const targets = [...imports].map(([, path]) => posix.join(posix.dirname(file), path));
  return targets.filter((target) => !isAllowed(file, target)).map((target) => `${file} imports ${target}`);
}
