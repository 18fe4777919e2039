import { defineConfig } from 'vitest/config';
import { FiguresTable } from './FiguresTable.ts';

// `npm run measure`: one thing at a time, so that nothing else is in the figures
export default defineConfig({
  logLevel: 'error',
  test: {
    globalSetup: './club/testSetup.ts',
    include: ['journeys/measure/*.measure.ts'],
    expect: { poll: { timeout: 30_000 } },
    fileParallelism: false,
    reporters: [new FiguresTable()],
  },
});
