import type { Visitor } from '../Visitor';

/** An entry of Chromium's trace. Times are in µs; `tdur` is what the thread really worked, without waiting for a core. */
interface Entry {
  readonly name: string;
  readonly pid: number;
  readonly tid: number;
  readonly ts: number;
  readonly dur?: number;
  readonly tdur?: number;
  readonly args?: { readonly data?: { readonly url?: string } };
}

const CATEGORIES = ['devtools.timeline', 'disabled-by-default-devtools.timeline'];

const work = (entry: Entry): number => (entry.tdur ?? entry.dur ?? 0) / 1000;
const holds = (outer: Entry, inner: Entry): boolean =>
  outer !== inner && outer.ts <= inner.ts && inner.ts < outer.ts + (outer.dur ?? 0);
const sum = (entries: Entry[]): number => entries.reduce((total, entry) => total + work(entry), 0);

/** What the page's own thread did for a while, in ms of processor time. The scripts that drive the page do not count. */
export class Trace {
  private constructor(
    private readonly m_entries: Entry[],
    private readonly m_calls: Entry[],
  ) {}

  static async record({ page }: Visitor, act: () => Promise<void>): Promise<Trace> {
    const browser = page.context().browser();
    if (!browser) throw new Error('a page without a browser');
    await browser.startTracing(page, { categories: CATEGORIES });
    await act();
    const all: Entry[] = JSON.parse((await browser.stopTracing()).toString()).traceEvents;
    const calls = all.filter(
      ({ name, args }) => name === 'FunctionCall' && /\/code\/(?!startWorker)/.test(args?.data?.url ?? ''),
    );
    const [first] = calls;
    if (!first) throw new Error('the client did nothing');
    const isOwn = ({ pid, tid }: Entry): boolean => pid === first.pid && tid === first.tid;
    const own = calls.filter(isOwn);
    return new Trace(
      all.filter(isOwn),
      own.filter((call) => !own.some((other) => holds(other, call))),
    );
  }

  get script(): number {
    return sum(this.m_calls);
  }

  /** What presses and messages set off, with the layouts that they forced. */
  get scriptOfEvents(): number {
    const timed = [...this.named('FireAnimationFrame'), ...this.named('TimerFire')];
    return sum(this.m_calls.filter((call) => !timed.some((entry) => holds(entry, call))));
  }

  get scriptPerFrame(): number {
    const frames = this.named('FireAnimationFrame').filter((frame) => this.m_calls.some((call) => holds(frame, call)));
    const tasks = this.named('RunTask').filter((task) => frames.some((frame) => holds(task, frame)));
    return tasks.length > 0 ? sum(frames) / tasks.length : 0;
  }

  /** Script, layout or painting alike. */
  get longestTask(): number {
    return Math.max(...this.named('RunTask').map(work));
  }

  private named(name: string): Entry[] {
    return this.m_entries.filter((entry) => entry.name === name);
  }
}
