import { expect } from 'vitest';

/** Prints what was measured beside its limit. A figure above the limit fails the run, after the others were taken. */
export function figure(name: string, value: number, limit: number, unit = ''): void {
  const shown = String(Math.round(value * 100) / 100);
  const mark = value <= limit ? ' ' : '!';
  process.stdout.write(`${mark} ${name.padEnd(58)}${shown.padStart(8)} ${unit.padEnd(3)} at most ${limit}\n`);
  expect.soft(value, name).toBeLessThanOrEqual(limit);
}
