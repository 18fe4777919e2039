import { existsSync, readdirSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const CHROMIUM = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome'];
const FIREFOX = ['firefox-esr', 'firefox'];

/** The browser for tests: the one named by CHROMIUM, else the first on the PATH; undefined leaves the choice to Playwright. */
export function findChromium(): string | undefined {
  return process.env.CHROMIUM || findProgram(CHROMIUM);
}

export function findFirefox(): string | undefined {
  return process.env.FIREFOX || findProgram(FIREFOX);
}

function findProgram(names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return folders.flatMap((folder) => names.map((name) => join(folder, name))).find((file) => existsSync(file));
}

/** The browser that WebKitWebDriver drives, if both are installed, and the program that gives it a screen. */
export function findWebKit(): string | undefined {
  if (!findProgram(['WebKitWebDriver']) || !findProgram(['Xvfb'])) return undefined;
  const folders = readdirSync('/usr/lib').map((folder) => join('/usr/lib', folder, 'webkit2gtk-4.1', 'MiniBrowser'));
  return folders.find((file) => existsSync(file));
}
