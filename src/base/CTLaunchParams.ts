import { CTBaseConst } from './CTBaseConst';

/** The launch parameters and the files' versions as the core (`CBase`, which extends this) offers them. */
export class CTLaunchParams {
  private readonly m_params = new Map<string, string>();
  /** Only those that came in the query of the page address, as they stood there. */
  private readonly m_url_params = new Map<string, string>();
  private m_url = 'unknown';

  get version(): number {
    return CTBaseConst.VERSION;
  }

  get local(): boolean {
    return CTBaseConst.local;
  }

  localSet(local: boolean): void {
    CTBaseConst.localSet(local);
  }

  paramSet(name: string, value: string): void {
    this.m_params.set(name, value);
  }

  paramSetUrl(name: string, value: string): void {
    this.m_url_params.set(name, value);
  }

  paramGet(name: string): string | null {
    return this.m_params.get(name) ?? null;
  }

  paramPresent(name: string): boolean {
    return this.m_params.has(name);
  }

  /** Every launch parameter, whatever its source. */
  paramList(): ReadonlyMap<string, string> {
    return this.m_params;
  }

  /** Copies the parameters of the page address into `target` and tells how many there are. */
  getLoaderParams(target: Map<string, string> | null): number {
    if (!target) return 0;
    for (const [name, value] of this.m_url_params) target.set(name, value);
    return this.m_url_params.size;
  }

  urlSet(url: string): void {
    this.m_url = url;
  }

  urlGet(): string {
    return this.m_url;
  }

  pathSet(name: string, version: string): void {
    CTBaseConst.pathSet(name, version);
  }

  pathPresent(name: string): boolean {
    return CTBaseConst.pathPresent(name);
  }

  pathGet(name: string, addBase = true): string {
    return CTBaseConst.pathGet(name, addBase);
  }
}
