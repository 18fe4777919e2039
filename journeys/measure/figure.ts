import { expect } from 'vitest';
import { OVER_LIMIT, tableRow } from './FiguresTable';

/** Prints what was measured beside its limit. A figure above the limit fails the run, after the others were taken. */
export function figure(name: string, value: number, limit: number, unit = ''): void {
  const shown = value.toFixed(Number.isInteger(value) || value >= 100 ? 0 : value < 1 ? 2 : 1);
  process.stdout.write(tableRow(name, `${shown} ${unit}`, `${limit} ${unit}`, value <= limit ? 'ok' : 'OVER'));
  expect.soft(value, `${OVER_LIMIT}${name}`).toBeLessThanOrEqual(limit);
}
