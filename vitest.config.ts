import { playwright } from '@vitest/browser-playwright';
import { defineConfig, type TestProjectInlineConfiguration } from 'vitest/config';
import { findChromium, findFirefox, findWebKit } from './build/browsers.ts';
import { sitePlugin } from './build/sitePlugin.ts';

/** Plays the journeys of these names in one of the browsers. */
function walkIn(engine: 'chromium' | 'firefox' | 'webkit', ...names: string[]): TestProjectInlineConfiguration {
  return {
    test: {
      name: engine === 'chromium' ? 'journeys' : engine,
      environment: 'node',
      provide: { engine },
      include: names.map((name) => `journeys/${name}.test.ts`),
      expect: { poll: { timeout: 30_000 } },
      // what WebDriver says when WebKit itself has died
      retry: { count: 1, condition: /^invalid session id/ },
      // each drives up to three browsers
      maxWorkers: '60%',
      sequence: { groupOrder: 2 },
    },
  };
}

/** Sign-in and lost connections, typing, the lobby, the chats, card tables and boards, on desktops and phones. */
const IN_FIREFOX = ['everyEngine', 'account', 'boards', 'cabinet', 'people', 'table', 'tableAcross'];

export default defineConfig({
  test: {
    // Opens practice clubs for the tests that ask for one.
    globalSetup: './club/testSetup.ts',
    silent: 'passed-only',
    // A loaded machine takes longer than the default minute to start a browser. Within a project this has no effect.
    browser: { connectTimeout: 240_000 },
    projects: [
      {
        plugins: [sitePlugin()],
        publicDir: false,
        test: {
          name: 'client',
          include: ['src/**/*.test.ts'],
          setupFiles: './src/overall/object/patience.fixture.ts',
          testTimeout: 60_000,
          expect: { poll: { timeout: 10_000 } },
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({
              launchOptions: {
                executablePath: findChromium(),
                args: [
                  '--disable-background-networking',
                  '--disable-component-update',
                  '--autoplay-policy=no-user-gesture-required',
                ],
              },
            }),
            instances: [{ browser: 'chromium' }],
          },
        },
      },
      {
        test: {
          name: 'node',
          environment: 'node',
          // whole games at the practice club's tables, on a busy machine
          testTimeout: 60_000,
          expect: { poll: { timeout: 10_000 } },
          include: ['club/**/*.test.ts', 'build/**/*.test.ts'],
          // One project after the other: side by side they take no less time, and starve each other's clocks.
          sequence: { groupOrder: 1 },
        },
      },
      walkIn('chromium', '**/*'),
      ...(findFirefox() ? [walkIn('firefox', ...IN_FIREFOX)] : []),
      ...(findWebKit() ? [walkIn('webkit', 'everyEngine')] : []),
    ],
  },
});
