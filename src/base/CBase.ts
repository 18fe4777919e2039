import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CNHttpFileLoader } from '../overall/network/CNHttpFileLoader';
import { CTBaseConst } from './CTBaseConst';
import { CTBaseDataLoad } from './CTBaseDataLoad';
import { CTSvgLib } from './CTSvgLib';
import { TResource, type TResourceListener } from './TResource';

const SVG_CONTAINER = 'vm_svg_dynamic_load_containers';

/**
 * The core: knows the launch parameters, loads the client's files, one at a time in the order of the requests, keeps
 * them in memory, and holds the SVG libraries that screens use. The application controller owns the only one.
 */
export class CBase {
  /** A file has arrived or failed; context: `CTBaseDataLoad`. */
  static readonly EVENT_RESOURCE_LOAD = 'coreResLoad';
  static readonly EVENT_RESOURCE_PROGRESS = 'coreResProgr';
  static readonly ERROR_NONE = 0;
  static readonly ERROR_RESOURCE_FAIL = 2;

  private readonly m_params = new Map<string, string>();
  /** Only those that came in the query of the page address, as they stood there. */
  private readonly m_url_params = new Map<string, string>();
  private m_url = 'unknown';
  private readonly m_loader = new CNHttpFileLoader(false);
  private readonly m_resources = new Map<number, TResource>();
  private readonly m_ids = new Map<string, number>();
  private m_last_id = 0;
  private readonly m_queue: TResource[] = [];
  /** What the loader is fetching; null when it is ready. */
  private m_current: TResource | null = null;
  private readonly m_svg_libs = new Map<string, CTSvgLib>();
  private m_window: Element | null = null;
  private m_svg_container: Element | null = null;

  constructor() {
    this.m_loader.addEventListener(CNHttpFileLoader.EVENT_DATA, CTEvent.CBind(this, this.onData));
    this.m_loader.addEventListener(CNHttpFileLoader.EVENT_PROGRESS, CTEvent.CBind(this, this.onProgress));
  }

  get EVENT_RESOURCE_LOAD(): string {
    return CBase.EVENT_RESOURCE_LOAD;
  }

  get EVENT_RESOURCE_PROGRESS(): string {
    return CBase.EVENT_RESOURCE_PROGRESS;
  }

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

  /** The root element of the client. */
  get window(): Element | null {
    return this.m_window;
  }

  windowSet(root: Element): void {
    this.m_window = root;
    this.m_svg_container = root.ownerDocument.getElementById(SVG_CONTAINER);
  }

  /** Puts a library on the page, where the screens' references to its symbols find it. */
  addSVGElement(element: Element | null): boolean {
    if (!element?.id || !this.m_svg_container) return false;
    if (!this.isSVGContainer(element)) this.m_svg_container.append(element);
    return true;
  }

  delSVGElement(element: Element | null): boolean {
    if (!element || !this.isSVGContainer(element)) return false;
    element.remove();
    return true;
  }

  isSVGContainer(element: Element | null): boolean {
    return this.m_svg_container !== null && element?.parentNode === this.m_svg_container;
  }

  /** The id for a full address, the same at every call. */
  resourceCreate(path: string, type: string | null = null): number {
    const known = this.m_ids.get(path);
    if (known !== undefined) return known;
    const id = ++this.m_last_id;
    this.m_ids.set(path, id);
    this.m_resources.set(id, new TResource(id, path, type ?? undefined));
    return id;
  }

  /**
   * Fetches a file, or answers from memory; the listener never hears of it before this returns, unless a fetch fails
   * at once.
   */
  resourceLoad(id: number, listener: TResourceListener | null = null): boolean {
    const resource = this.m_resources.get(id);
    if (!resource) return false;
    const listeners = listener ? [listener] : [];
    if (resource.state === TResource.READY) {
      const event = loadEvent(resource, CBase.ERROR_NONE);
      CTBaseConst.addFunRunQueryFreeCursor(() => callAll(listeners, event), null);
    } else if (resource.state === TResource.LOADING) {
      resource.listener?.push(...listeners);
    } else {
      resource.listener = listeners;
      resource.state = TResource.LOADING;
      this.m_queue.push(resource);
      this.loadNext();
    }
    return true;
  }

  resourceGet(id: number): string | null {
    return this.m_resources.get(id)?.data ?? null;
  }

  isResource(path: string): boolean {
    return this.m_ids.has(path);
  }

  /** Forgets a file; the next request fetches it anew. */
  resourceRemov(path: string): void {
    const id = this.m_ids.get(path);
    if (id === undefined) return;
    this.m_ids.delete(path);
    this.m_resources.delete(id);
  }

  /** The listener gets "load", at once when the library is there already. The path comes without a version. */
  loadSvgLib(path: string, listener: TListener | null = null, local = false): boolean {
    if (!path) return false;
    let lib = this.m_svg_libs.get(path);
    if (!lib) {
      lib = new CTSvgLib(path, this, local);
      this.m_svg_libs.set(path, lib);
    }
    return lib.loadLib(listener);
  }

  /** A loaded library stays on the page while it has users. */
  addUseLib(path: string, user: object): boolean {
    return this.m_svg_libs.get(path)?.addUser(user) ?? false;
  }

  delUseLib(path: string, user: object): boolean {
    return this.m_svg_libs.get(path)?.delUser(user) ?? false;
  }

  private loadNext(): void {
    if (this.m_current) return;
    this.m_current = this.m_queue.shift() ?? null;
    if (this.m_current) this.m_loader.load(this.m_current.path);
  }

  private onProgress(event: CTEvent<ProgressEvent>): void {
    const resource = this.m_current;
    if (!resource) return;
    const data = new CTBaseDataLoad(resource.id, event.context.loaded, event.context.total);
    callAll(resource.listener, new CTEvent(CBase.EVENT_RESOURCE_PROGRESS, CBase.ERROR_NONE, data));
  }

  private onData(event: CTEvent): void {
    const resource = this.m_current;
    if (!resource) return;
    const listeners = resource.listener;
    this.m_current = null;
    resource.listener = null; // a listener may ask for the same file again
    if (event.error === 0) resource.data = this.m_loader.read();
    resource.state = event.error === 0 ? TResource.READY : TResource.FAILED;
    try {
      callAll(listeners, loadEvent(resource, event.error === 0 ? CBase.ERROR_NONE : CBase.ERROR_RESOURCE_FAIL));
    } finally {
      this.loadNext(); // also when a listener throws in debug mode
    }
  }
}

function loadEvent(resource: TResource, error: number): CTEvent<CTBaseDataLoad> {
  return new CTEvent(CBase.EVENT_RESOURCE_LOAD, error, new CTBaseDataLoad(resource.id, 0, 0, resource.data));
}

function callAll(listeners: readonly TResourceListener[] | null, event: CTEvent<CTBaseDataLoad>): void {
  for (const listener of [...(listeners ?? [])]) CTEvent.CBind_apply(CTEvent.CBind(null, listener), event);
}
