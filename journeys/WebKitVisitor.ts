import { type BrowserContextOptions, devices } from 'playwright';
import { expect, onTestFinished } from 'vitest';
import type { TestClub } from '../club/testClient';
import type { Edges, IVisitor } from './IVisitor';
import { CANCEL, GREETING, OK, PASSWORD } from './Visitor';
import { ENTER, type PagePart, WebKitPage } from './WebKitPage';

/** A part of the page that can be seen. */
interface SeenPart extends Edges {
  readonly text: string;
  /** Whether a press on its middle reaches it. */
  readonly isFree: boolean;
}

/** Somebody who came to a practice club with an iPhone, or with Safari on a desktop. */
export class WebKitVisitor implements IVisitor {
  private constructor(
    private readonly m_page: WebKitPage,
    private readonly m_club: TestClub,
    readonly isTouching: boolean,
  ) {}

  static async come(
    club: TestClub,
    { hasTouch = false, viewport }: BrowserContextOptions = {},
  ): Promise<WebKitVisitor> {
    const { userAgent } = devices[hasTouch ? 'iPhone 13' : 'Desktop Safari'] ?? {};
    const page = await WebKitPage.open({ ...(viewport ?? { width: 1280, height: 800 }), userAgent: userAgent ?? '' });
    onTestFinished(async ({ task }) => {
      const picture = `test-results/webkit_${task.name.replace(/\W+/g, '_')}.png`;
      if (task.result?.state === 'fail') await page.keepPicture(picture);
      else expect(await page.readErrors(), 'errors on the page').toEqual([]);
    });
    return new WebKitVisitor(page, club, hasTouch);
  }

  /** Opens the start page, and closes what greets a newcomer. */
  async open(): Promise<void> {
    await this.m_page.go(`http://localhost:${this.m_club.port}/?debug=1`);
    await this.press(GREETING);
  }

  async signIn(name: string): Promise<void> {
    await this.press('.eo_login');
    await this.press('input.vm_eo_login');
    await this.m_page.type(name);
    await this.press('input.vm_eo_password');
    await this.m_page.type(PASSWORD);
    await this.press(OK);
    await this.press(CANCEL);
  }

  async press(selector: string): Promise<void> {
    const { left, right, top, bottom } = await this.findFree(selector);
    await this.m_page.click((left + right) / 2, (top + bottom) / 2);
  }

  async tap(selector: string): Promise<boolean> {
    const [part] = await this.findSeen(selector);
    if (part) await this.m_page.click(part.left + 8, part.top + 8);
    return part !== undefined;
  }

  type(text: string): Promise<void> {
    return this.m_page.type(text);
  }

  async say(text: string): Promise<void> {
    await this.press('.eo_input_text');
    await this.type(text + ENTER);
  }

  async isSeen(selector: string): Promise<boolean> {
    return (await this.findSeen(selector)).length > 0;
  }

  async sees(selector: string): Promise<void> {
    await expect.poll(() => this.isSeen(selector), { message: `sees ${selector}` }).toBe(true);
  }

  async reads(selector: string, text: string): Promise<void> {
    const read = async (): Promise<string> => (await this.findSeen(selector)).map((part) => part.text).join('\n');
    await expect.poll(read, { message: `reads ${selector}` }).toContain(text);
  }

  findEdges(selector: string): Promise<Edges[]> {
    return this.findSeen(selector);
  }

  /** Waits until the part stands still and a press reaches it. */
  private async findFree(selector: string): Promise<Edges> {
    let [last, now]: (SeenPart | undefined)[] = [];
    const look = async (): Promise<boolean> => {
      [last, now] = [now, (await this.findSeen(selector))[0]];
      return now?.isFree === true && now.left === last?.left && now.top === last.top;
    };
    await expect.poll(look, { message: `can press ${selector}` }).toBe(true);
    return now as Edges;
  }

  private findSeen(selector: string): Promise<SeenPart[]> {
    return this.m_page.run(findSeenParts, selector);
  }
}

function findSeenParts(page: PagePart, selector: string): SeenPart[] {
  const parts = [...page.querySelectorAll(`:is(${selector}):not([inert], [inert] *)`)];
  return parts.flatMap((part) => {
    const { left, right, top, bottom } = part.getBoundingClientRect();
    if (left === right || top === bottom || !part.checkVisibility({ visibilityProperty: true })) return [];
    const hit = page.ownerDocument.elementFromPoint((left + right) / 2, (top + bottom) / 2);
    return [
      {
        left,
        right,
        top,
        bottom,
        text: part.textContent,
        isFree: part.contains(hit) && !part.closest('[aria-disabled="true"]'),
      },
    ];
  });
}
