import { type Browser, chromium } from 'playwright';
import { afterAll, inject, vi } from 'vitest';
import { findChromium } from '../build/browsers';
import { openFirefox } from './openFirefox';

declare module 'vitest' {
  interface ProvidedContext {
    /** The browser that a test project brings to its journeys. */
    engine?: 'chromium' | 'firefox' | 'webkit';
  }
}

// a busy machine takes its time; whatever hangs ends earlier, with the name of the part that did not come
vi.setConfig({ testTimeout: 300_000, hookTimeout: 60_000 });

let browser: Promise<Browser> | undefined;

/** One browser for all visitors of a test file; each has a profile of their own in it. */
export function openBrowser(): Promise<Browser> {
  browser ??= inject('engine') === 'firefox' ? openFirefox() : openChromium();
  return browser;
}

function openChromium(): Promise<Browser> {
  return chromium.launch({ executablePath: findChromium(), args: ['--autoplay-policy=no-user-gesture-required'] });
}

afterAll(async () => (await browser)?.close());
