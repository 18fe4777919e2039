import { CTBaseConst } from '../../base/CTBaseConst';

/** Milliseconds after which code that has not come counts as missing. */
const TIME_LOAD = 20_000;

/**
 * Code that is fetched when it is first needed: `const SETTINGS = new CTDemand(() => import('./CEWinSettings'))`.
 * What the player waits for is opened through `openScreen` of the lobby, which shows the wait and tells of a failure.
 */
export class CTDemand<M extends object> {
  private m_code: M | null = null;
  private m_load: Promise<M | null> | null = null;

  constructor(private readonly m_import: () => Promise<M>) {}

  /** Null until it has come. */
  get code(): M | null {
    return this.m_code;
  }

  /** Joins a load under way; after a failure, which gives null, it starts anew. */
  load(): Promise<M | null> {
    this.m_load ??= this.fetch();
    return this.m_load;
  }

  private async fetch(): Promise<M | null> {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const silence = new Promise<never>((_, reject) => {
      timer = setTimeout(() => reject(new Error('no answer')), TIME_LOAD);
    });
    try {
      this.m_code = await Promise.race([this.m_import(), silence]);
    } catch (error) {
      CTBaseConst.logDEB('CTDemand', String(error))();
      this.m_load = null;
    }
    clearTimeout(timer);
    return this.m_code;
  }
}
