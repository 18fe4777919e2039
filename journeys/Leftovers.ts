import type { CDPSession } from 'playwright';
import type { Visitor } from './Visitor';

/** What a page holds once the garbage is gone. */
interface Held {
  readonly elements: number;
  readonly listeners: number;
  readonly timers: number;
  readonly objects: number;
}

const COUNT_TIMERS = `(() => {
  const running = new Set();
  const { setInterval: start, clearInterval: stop } = window;
  window.setInterval = (...call) => {
    const timer = start(...call);
    running.add(timer);
    return timer;
  };
  window.clearInterval = (timer) => {
    running.delete(timer);
    stop(timer);
  };
  window.countTimers = () => running.size;
})()`;

/** The client's log holds its last hundred entries with all they tell of, now more, now less: plain ones take their place. */
const FILL_LOG = `for (let entry = 0; entry < 100; entry++) dispatchEvent(new ErrorEvent('error'))`;

/** Watches what a page keeps when the same thing happens on it again and again. */
export class Leftovers {
  private readonly m_rounds: Held[] = [];

  private constructor(private readonly m_tools: CDPSession) {}

  /** To be called before the visitor opens the page. */
  static async watch({ page }: Visitor): Promise<Leftovers> {
    await page.addInitScript(COUNT_TIMERS);
    const tools = await page.context().newCDPSession(page);
    await tools.send('Performance.enable');
    return new Leftovers(tools);
  }

  async endRound(): Promise<void> {
    await this.evaluate(FILL_LOG);
    await this.m_tools.send('HeapProfiler.collectGarbage');
    const { metrics } = await this.m_tools.send('Performance.getMetrics');
    const read = (name: string): number => metrics.find((metric) => metric.name === name)?.value ?? 0;
    this.m_rounds.push({
      elements: read('Nodes'),
      listeners: read('JSEventListeners'),
      timers: await this.evaluate('countTimers()'),
      objects: await this.countObjects(),
    });
  }

  /** How much more the page held at least in the last rounds than in those before; the first ones only warm up. */
  get growth(): Held {
    const half = Math.ceil(this.m_rounds.length / 3);
    const [, early = [], late = []] = [0, 1, 2].map((part) => this.m_rounds.slice(part * half, (part + 1) * half));
    const grown = (name: keyof Held): number =>
      Math.min(...late.map((held) => held[name])) - Math.min(...early.map((held) => held[name]));
    return {
      elements: grown('elements'),
      listeners: grown('listeners'),
      timers: grown('timers'),
      objects: grown('objects'),
    };
  }

  /** How much more the page held after each round than after the one before, the first round apart. */
  stepsOf(name: keyof Held): number[] {
    const counts = this.m_rounds.slice(1).map((held) => held[name]);
    return counts.slice(1).map((count, round) => count - (counts[round] ?? 0));
  }

  private async evaluate(expression: string): Promise<number> {
    const { result } = await this.m_tools.send('Runtime.evaluate', { expression });
    return result.value;
  }

  /** Everything of the language itself: records, lists, functions. Handles on the page's parts come and go by chance. */
  private async countObjects(): Promise<number> {
    const objectGroup = 'count';
    const { result } = await this.m_tools.send('Runtime.evaluate', { expression: 'Object.prototype', objectGroup });
    const prototypeObjectId = result.objectId ?? '';
    const { objects } = await this.m_tools.send('Runtime.queryObjects', { prototypeObjectId, objectGroup });
    const functionDeclaration = `function () {
      const handles = [Node, CSSStyleDeclaration, DOMTokenList, HTMLCollection, NodeList];
      return this.filter((one) => !handles.some((kind) => one instanceof kind)).length;
    }`;
    const counted = await this.m_tools.send('Runtime.callFunctionOn', {
      objectId: objects.objectId,
      functionDeclaration,
    });
    await this.m_tools.send('Runtime.releaseObjectGroup', { objectGroup });
    return counted.result.value;
  }
}
