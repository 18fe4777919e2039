import { expect } from 'vitest';
import { OVER_LIMIT, tableRow } from './FiguresTable';

const rounded = (value: number): string =>
  value.toFixed(Number.isInteger(value) || value >= 100 ? 0 : value < 1 ? 2 : 1);

/** Prints what was measured beside its limit. A figure above the limit fails the run, after the others were taken. */
export function figure(name: string, value: number, limit: number, unit = ''): void {
  const verdict = value <= limit ? 'ok' : 'OVER';
  process.stdout.write(tableRow(name, `${rounded(value)} ${unit}`, `${limit} ${unit}`, verdict));
  expect.soft(value, `${OVER_LIMIT}${name}`).toBeLessThanOrEqual(limit);
}

/** Prints, under a figure, what it leaves out of its count. */
export function aside(name: string, value: number, unit = ''): void {
  process.stdout.write(tableRow(`  ${name}`, `${rounded(value)} ${unit}`, ''));
}
