/*
 * Prints the frame of a table of measurements around a test run and sums up at its end. Failures
 * that begin with OVER_LIMIT are only counted, since their rows are already shown; all others are
 * printed in full as things that could not be measured.
 */
import { availableParallelism, loadavg } from 'node:os';
import type { Reporter, SerializedError, TestModule, TestRunEndReason } from 'vitest/node';

/** Begins the message of a failure that the table shows already. */
export const OVER_LIMIT = 'over its limit: ';

const RULE = `${'-'.repeat(98)}\n`;

/**
 * Padding never cuts, so a name longer than 72 signs pushes the numbers to the right.
 */
export const tableRow = (name: string, value: string, limit: string, verdict = ''): string =>
  `${`${name.padEnd(72)}${value.trim().padStart(10)}${limit.trim().padStart(10)}  ${verdict}`.trimEnd()}\n`;

const write = (text: string): unknown => process.stdout.write(text);

/** The head and the foot of the table; `figure` prints the rows as they are taken. */
export class FiguresTable implements Reporter {
  private m_load = 0;

  onTestRunStart(): void {
    write(`${tableRow('', 'measured', 'at most')}${RULE}`);
  }

  onTestCaseResult(): void {
    // Keeps the highest one-minute average, as the load may have fallen by the end.
    this.m_load = Math.max(this.m_load, loadavg()[0]);
  }

  onTestRunEnd(modules: readonly TestModule[], unhandled: readonly SerializedError[], reason: TestRunEndReason): void {
    const tests = modules.flatMap((module) => [...module.children.allTests()]);
    const errors = [
      ...unhandled,
      ...modules.flatMap((module) => module.errors()),
      ...tests.flatMap((test) => test.result().errors ?? []),
    ];
    const broken = errors.filter(({ message }) => !message.startsWith(OVER_LIMIT));
    write(RULE);
    for (const error of broken) write(`Could not be measured: ${error.stack ?? error.message}\n\n`);
    if (errors.length > broken.length) write(`Figures over their limit: ${errors.length - broken.length}.\n`);
    // A run can end without errors and still not pass, for instance when it is interrupted.
    if (errors.length === 0) write(reason === 'passed' ? 'All limits hold.\n' : 'Not everything was measured.\n');
    write(`Load up to ${this.m_load.toFixed(1)} on ${availableParallelism()} cores; times swell on a busy machine.\n`);
  }
}
