import { execFileSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { chromium } from 'playwright';
import { findChromium } from './chromium';

/** Installs a Chromium for the tests where the machine has none: by apt for root on Debian, else through Playwright. */
function install(): void {
  const run = (command: string, ...args: string[]): unknown => execFileSync(command, args, { stdio: 'inherit' });
  if (process.getuid?.() === 0 && existsSync('/etc/debian_version')) {
    run('apt-get', 'update');
    run('apt-get', 'install', '-y', 'chromium');
  } else {
    run('npx', 'playwright', 'install', 'chromium');
  }
}

if (!findChromium() && !existsSync(chromium.executablePath())) install();
