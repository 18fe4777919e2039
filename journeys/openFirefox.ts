import { userInfo } from 'node:os';
import { type Browser, firefox, type Page } from 'playwright';
import { findFirefox } from '../build/browsers';

/** The driver's line to the browser. */
interface DriverLine {
  readonly sessionId: string;
  send(command: string, values: object): Promise<unknown>;
}

interface DriverBrowser {
  readonly _browserSession: DriverLine;
}

/** What the driver holds of a part of the page. */
interface DriverPart {
  evaluateInUtility(call: ([tools, part]: [unknown, ScrolledPart]) => void, value: null): Promise<unknown>;
}

interface ScrolledPart {
  scrollIntoView(how: object): void;
}

interface DriverPage {
  readonly delegate: {
    readonly _session: DriverLine;
    scrollRectIntoViewIfNeeded(part: DriverPart): Promise<string>;
  };
  readonly touchscreen: { readonly _raw: { tap(progress: unknown, x: number, y: number): Promise<void> } };
}

/** Sound from the start, and a mouse that can hover. */
const SETTINGS = {
  'media.autoplay.default': 0,
  'ui.primaryPointerCapabilities': 6,
  'ui.allPointerCapabilities': 6,
};

/**
 * An ordinary Firefox, as it is installed. Playwright's driver for it is young: it sends a command that this browser lacks,
 * its taps do nothing, and each press scrolls what it can until the part stands in the middle. That is put right here.
 */
export async function openFirefox(): Promise<Browser> {
  const browser = await firefox.launch({
    channel: 'moz-firefox',
    executablePath: findFirefox(),
    firefoxUserPrefs: SETTINGS,
    // root may be given somebody else's home, as in a CI's container, and Firefox would not start there
    env: { ...process.env, HOME: userInfo().homedir },
  });
  skipColourScheme(reachDriver<DriverBrowser>(browser)._browserSession);
  browser.on('context', (context) => context.on('page', (page) => mendPage(reachDriver<DriverPage>(page))));
  return browser;
}

/** The driver runs in this process; a client's object leads to its own part of it. */
function reachDriver<T>(part: Browser | Page): T {
  const { _connection: connection } = part as unknown as { _connection: { toImpl(of: unknown): T } };
  return connection.toImpl(part);
}

function skipColourScheme(line: DriverLine): void {
  const send = line.send.bind(line);
  line.send = async (command, values) =>
    command === 'emulation.setMediaFeaturesOverride' ? {} : send(command, values);
}

function mendPage({ delegate, touchscreen }: DriverPage): void {
  touchscreen._raw.tap = (_progress, x, y) => tap(delegate._session, Math.round(x), Math.round(y));
  delegate.scrollRectIntoViewIfNeeded = (part) =>
    part
      .evaluateInUtility(([, one]) => one.scrollIntoView({ block: 'nearest', inline: 'nearest' }), null)
      .then(
        () => 'done',
        () => 'error:notconnected',
      );
}

async function tap(line: DriverLine, x: number, y: number): Promise<void> {
  const press = ['pointerDown', 'pointerUp'].map((type) => ({ type, button: 0 }));
  const actions = [{ type: 'pointerMove', x, y }, ...press];
  const finger = { type: 'pointer', id: 'finger', parameters: { pointerType: 'touch' }, actions };
  await line.send('input.performActions', { context: line.sessionId, actions: [finger] });
}
