import { type BrowserContextOptions, devices, type FrameLocator, type Locator, type Page } from 'playwright';
import { expect, onTestFinished } from 'vitest';
import type { TestClub } from '../club/testClient';
import { findScrolled } from './findScrolled';
import type { Edges, IVisitor } from './IVisitor';
import { openBrowser } from './openBrowser';

const DESK: BrowserContextOptions = { viewport: { width: 1280, height: 800 }, locale: 'ru-RU' };

/** The buttons of the window on top. */
export const OK = '.vm_eo_ok_view';
export const CANCEL = '.vm_eo_cancel_view';

/** Closes what greets a newcomer: the welcome window, or the guide where it opens by itself. */
export const GREETING = `:is(.vmcl_greeting ${CANCEL}, .vmcl_guide .eo_button_close)`;

/** Everybody's password, which no log may show. */
export const PASSWORD = 'open5esame';
/** The password on its way to the club. */
const ENCODED = PASSWORD.replace(/./g, (letter) => `%${letter.charCodeAt(0).toString(16)}`);

/** The browser's remark on a start that takes more than a few seconds, as it does on a busy machine. */
const SLOW_START = /preloaded using link preload but not used within a few seconds/;

/** Milliseconds from the frame that shows what a tap has done to the next tap. */
const TAP_TIME = 600;
const FRAME = 'new Promise((done) => requestAnimationFrame(() => setTimeout(done)))';

let pictures = 0;

/** An upright phone. */
export const PHONE: BrowserContextOptions = { ...devices['Pixel 5'], locale: 'ru-RU' };

/**
 * Somebody who came to a practice club with a browser of their own. The journey fails when the page reports an error,
 * logs the password or scrolls where it should stand.
 */
export class Visitor implements IVisitor {
  private readonly m_errors: string[] = [];
  /** Where the client is shown, when that is a platform's frame. */
  private m_frame: FrameLocator | null = null;
  private m_expected: RegExp | null = null;
  private m_tapped_at = 0;

  private constructor(
    private m_page: Page,
    private readonly m_club: TestClub,
    readonly isTouching: boolean,
  ) {
    this.watch(m_page);
  }

  get page(): Page {
    return this.m_page;
  }

  static async come(club: TestClub, options: BrowserContextOptions = {}): Promise<Visitor> {
    const browser = await openBrowser();
    const context = await browser.newContext({ ...DESK, ...options });
    const visitor = new Visitor(await context.newPage(), club, options.hasTouch ?? false);
    await visitor.skipGreetings();
    onTestFinished(async ({ task }) => {
      if (task.result?.state === 'fail') await visitor.keepPicture(task.name);
      else await visitor.check();
      await context.close();
    });
    return visitor;
  }

  /** Opens the start page. In debug mode errors reach the page, which a release only writes to its log. */
  async open(query = '?debug=1'): Promise<void> {
    this.m_frame = null;
    await this.page.goto(`http://localhost:${this.m_club.port}/${query}`);
  }

  /** Closes the page and opens another, with the browser's clock so many hours on. No greeting is skipped there. */
  async comeBack(hours: number): Promise<void> {
    const context = this.page.context();
    await this.page.close();
    await context.clock.setSystemTime(Date.now() + hours * 3_600_000);
    this.m_page = await context.newPage();
    this.watch(this.page);
    await this.open();
  }

  /** Opens the client inside a platform of the practice club: `openOn('vk', 'user=boris')`. */
  async openOn(platform: string, query = ''): Promise<void> {
    await this.open(`on/${platform}?debug=1&${query}`);
    this.m_frame = this.page.frameLocator('iframe');
    await this.skipGreetings();
  }

  /** The same for Anna, who has been here before and so gets no guide; waits until she is signed in. */
  async enterFrom(platform: string, query = ''): Promise<void> {
    await this.m_club.run('enrol', platform.slice(0, 2), 'anna');
    await this.openOn(platform, query);
    await this.sees('.eo_avatar');
  }

  /** From here on the visitor reads greetings and the guide, and no longer closes them at once. */
  async attendToGreetings(): Promise<void> {
    await this.page.removeLocatorHandler(this.client.locator(GREETING).first());
  }

  /** Signs in through the window; a new name becomes a member. Says yes or no to being remembered. */
  async signIn(name: string, isRemembered = false): Promise<void> {
    await this.fillSignIn(name, PASSWORD);
    await this.press(isRemembered ? OK : CANCEL);
    await this.seesNo(OK);
  }

  /** After a reload the window is open for who was signed in. */
  async fillSignIn(name: string, password: string, isOpen = false): Promise<void> {
    if (!isOpen) await this.press('.eo_login');
    await this.find('input.vm_eo_login').fill(name);
    await this.find('input.vm_eo_password').fill(password);
    await this.press(OK);
  }

  type(text: string): Promise<void> {
    return this.page.keyboard.type(text);
  }

  /** Writes a line into the chat in view. */
  async say(text: string): Promise<void> {
    await this.find('.eo_input_text').press('End');
    await this.type(text);
    await this.page.keyboard.press('Enter');
  }

  /** The first part of the page with that selector which can be seen and is not locked. */
  find(selector: string): Locator {
    return this.findAll(selector).first();
  }

  async press(selector: string): Promise<void> {
    const part = this.find(selector);
    if (!this.isTouching) return part.click();
    // two taps in less time would count as one with a second
    await this.page.waitForTimeout(Math.max(0, this.m_tapped_at + TAP_TIME - Date.now()));
    await part.tap();
    await this.page.evaluate(FRAME).catch(() => 'the page has gone with the tap');
    this.m_tapped_at = Date.now();
  }

  /** At its corner: cards cover each other. */
  async tap(selector: string): Promise<boolean> {
    const [part] = await this.findEdges(selector);
    if (!part) return false;
    const { mouse, touchscreen } = this.page;
    const [x, y] = [part.left + 8, part.top + 8];
    await (this.isTouching ? touchscreen.tap(x, y) : mouse.click(x, y));
    return true;
  }

  isSeen(selector: string): Promise<boolean> {
    return this.find(selector).isVisible();
  }

  async sees(selector: string): Promise<void> {
    await this.find(selector).waitFor();
  }

  async seesNo(selector: string): Promise<void> {
    await expect
      .poll(() => this.client.locator(selector).filter({ visible: true }).count(), { timeout: 30_000 })
      .toBe(0);
  }

  async reads(selector: string, text: string | RegExp): Promise<void> {
    await this.client.locator(selector).filter({ visible: true, hasText: text }).first().waitFor();
  }

  findEdges(selector: string): Promise<Edges[]> {
    return this.findAll(selector).evaluateAll((parts) => parts.map((one) => one.getBoundingClientRect().toJSON()));
  }

  /** From here on errors of this kind belong to the journey. */
  expectErrors(kind: RegExp): void {
    this.m_expected = kind;
  }

  private get client(): Page | FrameLocator {
    return this.m_frame ?? this.page;
  }

  private findAll(selector: string): Locator {
    return this.client.locator(`${selector}:not([inert], [inert] *)`).filter({ visible: true });
  }

  private watch(page: Page): void {
    page.setDefaultTimeout(30_000);
    page.on('pageerror', (error) => this.m_errors.push(error.stack ?? error.message));
    page.on('console', (message) => {
      const text = `${message.text()} ${message.location().url}`;
      const isSecret = text.includes(PASSWORD) || text.includes(ENCODED);
      const isError = ['error', 'warning'].includes(message.type()) && !SLOW_START.test(text);
      if (isSecret || isError) this.m_errors.push(text);
    });
  }

  /** By events for mouse and finger, not by a real press: the sign-in window may cover a greeting. */
  private skipGreetings(): Promise<void> {
    const buttons = this.client.locator(GREETING);
    const close = (): Promise<unknown> =>
      buttons
        .evaluateAll((all) =>
          all.map((one) => ['mousedown', 'click'].map((type) => one.dispatchEvent(new Event(type)))),
        )
        .catch(() => 'the page has gone meanwhile');
    return this.page.addLocatorHandler(buttons.first(), close, { noWaitAfter: true });
  }

  /** Shows what the visitor saw last in a journey that failed. */
  private async keepPicture(name: string): Promise<void> {
    await this.page.screenshot({ path: `test-results/${name.replace(/\W+/g, '_')}_${++pictures}.png` });
  }

  private async check(): Promise<void> {
    const errors = this.m_errors.filter((error) => !this.m_expected?.test(error));
    expect(errors, 'errors on the page').toEqual([]);
    expect(await findScrolled(this.client), 'parts that scroll').toEqual([]);
  }
}
