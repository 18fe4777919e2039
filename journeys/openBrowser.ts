import { type Browser, chromium } from 'playwright';
import { afterAll, vi } from 'vitest';
import { findChromium } from '../build/chromium';

// a busy machine takes its time; whatever hangs ends earlier, with the name of the part that did not come
vi.setConfig({ testTimeout: 300_000, hookTimeout: 60_000 });

let browser: Promise<Browser> | undefined;

/** One browser for all visitors of a test file; each has a profile of their own in it. */
export function openBrowser(): Promise<Browser> {
  browser ??= chromium.launch({ executablePath: findChromium(), args: ['--autoplay-policy=no-user-gesture-required'] });
  return browser;
}

afterAll(async () => (await browser)?.close());
