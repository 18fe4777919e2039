import { spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { chromium } from 'playwright';
import { findChromium, findFirefox, findWebKit } from './browsers';

// Installs the browsers for the tests where the machine has none: by apt for root on Debian, else Chromium alone, through
// Playwright. Without Firefox or WebKit the tests leave out its journeys; called with "all", this fails then.

interface Browser {
  readonly name: string;
  readonly packages: string[];
  find(): string | undefined;
}

const CHROMIUM: Browser = {
  name: 'Chromium',
  packages: ['chromium'],
  find: () => findChromium() ?? [chromium.executablePath()].find((file) => existsSync(file)),
};
const FIREFOX: Browser = { name: 'Firefox', packages: ['firefox-esr'], find: findFirefox };
const WEBKIT: Browser = { name: 'WebKit', packages: ['webkit2gtk-driver', 'xvfb'], find: findWebKit };

/** Whether the command did its work; it has told itself why not. */
function run(command: string, ...args: string[]): boolean {
  const env = { ...process.env, DEBIAN_FRONTEND: 'noninteractive' };
  return spawnSync(command, args, { stdio: ['ignore', 'inherit', 'inherit'], env }).status === 0;
}

async function installByApt(browsers: Browser[]): Promise<void> {
  // refused while another apt is at work
  for (let tries = 12; tries > 0 && !run('apt-get', 'update'); tries--) await wait(5_000);
  for (const { packages } of browsers) {
    run('apt-get', 'install', '-y', '-o', 'DPkg::Lock::Timeout=120', ...packages);
  }
}

const isMissing = ({ find }: Browser): boolean => !find();
const missing = [CHROMIUM, FIREFOX, WEBKIT].filter(isMissing);
const hasApt = process.getuid?.() === 0 && existsSync('/etc/debian_version');
if (missing.length && hasApt) await installByApt(missing);
else if (missing.includes(CHROMIUM)) run('npx', 'playwright', 'install', 'chromium');

const absent = missing.filter(isMissing);
if (absent.length) console.warn(`Not on this machine, so not tested: ${absent.map(({ name }) => name).join(', ')}`);
if (absent.includes(CHROMIUM) || (absent.length && process.argv.includes('all'))) process.exitCode = 1;
