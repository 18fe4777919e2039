import { CTEvent, type TListener } from '../overall/events/CTEvent';
import { CTEventor } from '../overall/events/CTEventor';
import { CTNode } from '../overall/object/CTNode';
import type { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';
import type { CTBaseDataLoad } from './CTBaseDataLoad';

/** A file of SVG symbols. It is parsed once, and lies on the page while anybody uses it. */
export class CTSvgLib extends CTEventor {
  static readonly STATE_NONE = 0;
  static readonly STATE_LOAD = 1;
  static readonly STATE_OK = 2;
  static readonly STATE_ERROR = 3;

  private static readonly ERROR_FILE = 2;
  private static readonly ERROR_XML = 3;

  private m_state: number = CTSvgLib.STATE_NONE;
  private m_svg: Element | null = null;
  private readonly m_users = new Set<object>();

  constructor(
    /** The path without a version, such as "sketch/lobby.svg". */
    readonly id: string,
    private readonly m_core: CBase,
    readonly local = false,
  ) {
    super();
  }

  get state(): number {
    return this.m_state;
  }

  isLoad(): boolean {
    return this.m_state === CTSvgLib.STATE_OK && this.m_svg !== null;
  }

  isDOM(): boolean {
    return this.m_users.size > 0;
  }

  /** The listener gets one "load" with the error, 0 when the library is there. */
  loadLib(listener: TListener | null): boolean {
    if (this.isLoad()) {
      if (listener) CTEvent.CBind_apply(listener, new CTEvent(CTEvent.EVENT_LOAD));
      return true;
    }
    if (listener) this.addEventListener(CTEvent.EVENT_LOAD, listener);
    if (this.m_state === CTSvgLib.STATE_LOAD) return true;
    this.m_state = CTSvgLib.STATE_LOAD;
    const id = this.m_core.resourceCreate(this.m_core.pathGet(this.id));
    return this.m_core.resourceLoad(id, (event) => this.onLoad(event));
  }

  addUser(user: object): boolean {
    if (!this.isLoad()) return false;
    if (!this.isDOM() && !this.m_core.addSVGElement(this.m_svg)) return false;
    this.m_users.add(user);
    return true;
  }

  delUser(user: object): boolean {
    if (!this.isLoad()) return false;
    if (this.m_users.delete(user) && !this.isDOM()) this.m_core.delSVGElement(this.m_svg);
    return true;
  }

  private onLoad(event: CTEvent<CTBaseDataLoad>): void {
    if (event.type !== this.m_core.EVENT_RESOURCE_LOAD) return;
    // The tree stands in for the text, and a text that is no library is fetched anew by the next attempt.
    this.m_core.resourceRemov(this.m_core.pathGet(this.id));
    if (event.error !== 0 || !event.context.data) {
      this.onLoadError(CTSvgLib.ERROR_FILE);
      return;
    }
    const svg = new CTNode(event.context.data).getXMLNode();
    if (!(svg instanceof Element)) {
      this.onLoadError(CTSvgLib.ERROR_XML);
      return;
    }
    this.m_svg = svg;
    this.m_state = CTSvgLib.STATE_OK;
    this.dispatchEventClear(new CTEvent(CTEvent.EVENT_LOAD));
  }

  private onLoadError(error: number): void {
    CTBaseConst.logDEB(`CTSvgLib::onLoadError = ${error}`, this.id)();
    this.m_state = CTSvgLib.STATE_ERROR;
    this.m_svg = null;
    this.dispatchEventClear(new CTEvent(CTEvent.EVENT_LOAD, error));
  }
}
