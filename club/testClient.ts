import { inject } from 'vitest';

declare module 'vitest' {
  interface ProvidedContext {
    /** Where `testSetup.ts` opens and commands practice clubs. */
    clubControl: string;
  }
}

/** What a test can choose about its club: see `ClubOptions`. `minute` is in ms. */
export interface TestOptions {
  minute?: number;
  seed?: number;
  handsAtOpen?: boolean;
  hasRobots?: boolean;
  hasTimetable?: boolean;
  /** Serves the built client as well. */
  hasClient?: boolean;
}

/** A practice club of a test's own. */
export interface TestClub {
  readonly host: string;
  readonly port: number;
  /** Address for commands over HTTP. */
  readonly http: string;
  /**
   * Runs a command of the club's terminal, such as `run('balance', 'anna', 500)` or `run('refuse', '/lobby/hlist', 17)`,
   * and gives its result. `stop` and `start` close and open the port; members stay. `renew` puts a fresh club there.
   */
  run<T = unknown>(command: string, ...words: (string | number)[]): Promise<T>;
  close(): Promise<void>;
}

/** Opens a club on a free port, for tests in the browser and in Node alike. Close it at the end. */
export async function openTestClub(options: TestOptions = {}): Promise<TestClub> {
  const port = await ask<number>('open', [options]);
  const run = <T>(command: string, ...words: (string | number)[]): Promise<T> => ask<T>(`${port}`, [command, ...words]);
  const close = (): Promise<void> => ask<void>('close', [port]);
  return { host: 'localhost', port, http: `http://localhost:${port}/net`, run, close };
}

async function ask<T>(path: string, values: unknown[]): Promise<T> {
  const answer = await fetch(`${inject('clubControl')}/${path}`, { method: 'POST', body: JSON.stringify(values) });
  const { result, error } = (await answer.json()) as { result: T; error?: string };
  if (error) throw new Error(`practice club: ${error}`);
  return result;
}
