/*
 * Checks which imports layerFaults reports and which it lets through, on paths and short sources
 * given as text, so no file needs to exist.
 */
import { expect, test } from 'vitest';
import { layerFaults } from './layerFaults.ts';

// Each row is read as overall/elements/CEAvatar.ts, at index 4 of LAYERS; mlobby is at 1, and 4 <=
// 1 fails.
test.each([
  ["import { CVLobby } from '../../mlobby/CVLobby';", ['overall/elements/CEAvatar.ts imports mlobby/CVLobby']],
  ["import {\n  CVLobby,\n} from '../../mlobby/CVLobby';", ['overall/elements/CEAvatar.ts imports mlobby/CVLobby']],
  ["import { printSVG } from '../../sketch/preview';", ['overall/elements/CEAvatar.ts imports sketch/preview']],
  ["import type { CVLobby } from '../../mlobby/CVLobby';", []],
  ["const { CVLobby } = await import('../../mlobby/CVLobby');", []],
  ["import { CVObject } from '../../visuals/CVObject';", []],
  ["import { CTUser } from '../struct/CTUser';", []],
  ["import { CTBaseConst } from '../../base/CTBaseConst';", []],
])('%s', (code, faults) => {
  expect(layerFaults('overall/elements/CEAvatar.ts', code)).toEqual(faults);
});

test('the games build on their framework, not the other way round', () => {
  // The longest folder decides: games/sdk is at 3, games/durak falls to games at 2, so only the
  // first direction passes.
  expect(layerFaults('games/durak/CTDurak.ts', "import { CTTable } from '../sdk/CTTable';")).toEqual([]);
  expect(layerFaults('games/sdk/CTTable.ts', "import { CTDurak } from '../durak/CTDurak';")).toHaveLength(1);
});

test('a file outside the known folders is a fault', () => {
  expect(layerFaults('new/thing.ts', '')).toEqual(['new/thing.ts lies in no known folder']);
});
