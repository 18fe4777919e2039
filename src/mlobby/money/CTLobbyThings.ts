import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import { CTNode } from '../../overall/object/CTNode';
import { CTThing } from '../../overall/struct/CTThing';
import { requestNode } from '../../overall/struct/requestNode';
import type { CTLobby } from '../CTLobby';
import { CTLobbyConst } from '../CTLobbyConst';

type TParse = (node: CTNode, thing: CTThing | null) => CTThing;

/** The catalogue of virtual goods: a file describes them, the server adds what they cost and when they are sold. */
export class CTLobbyThings {
  private m_things: Map<string, CTThing> | null = null;
  private m_finit = CTThing.TYPE_INIT_NONE;
  private m_loading = false;
  /** There while the server is asked. */
  private m_handler: CNHandler | null = null;
  private m_waiting: (() => void)[] = [];

  constructor(private readonly m_lobby: CTLobby) {}

  isInit(source: number): boolean {
    return (this.m_finit & source) !== 0;
  }

  getThings(): Map<string, CTThing> | null {
    return this.m_things;
  }

  /** Reads the file once; `EVENT_LOADTHINGS` tells when it is there. */
  initXml(): void {
    if (this.m_loading || this.isInit(CTThing.TYPE_INIT_XML)) return;
    this.m_loading = true;
    const core = this.m_lobby.core;
    const id = core.resourceCreate(CTBaseConst.pathGet(CTLobbyConst.PATH_THINGS));
    core.resourceLoad(id, (event) => {
      if (event.type !== core.EVENT_RESOURCE_LOAD) return;
      this.m_loading = false;
      const text = core.resourceGet(id);
      if (event.error || text === null) return;
      const list = new CTNode(text).getNodes('things')?.[0]?.getNodes('thing');
      this.merge(list ?? [], CTThing.parseThingXml);
      this.m_finit |= CTThing.TYPE_INIT_XML;
      this.m_lobby.eventCast(CTLobbyConst.EVENT_LOADTHINGS, 0, this.m_things);
    });
  }

  /** Calls back once the server's list is merged. */
  initServer(callback: (() => void) | null): void {
    const { user, session } = this.m_lobby;
    if (!user?.isLogin) return;
    if (this.isInit(CTThing.TYPE_INIT_SERVER)) {
      callback?.();
      return;
    }
    if (callback) this.m_waiting.push(callback);
    if (this.m_handler) return;
    this.m_handler = session?.handler('/thing/') ?? null;
    const request = requestNode('user', { id: user.m_id });
    const onList = (event: CTEvent<CNCommandPack>): void => this.onList(event);
    const id = this.m_handler?.send('list', request, onList, undefined, CNConst.ADRESS_TO_PROGRAM) ?? -1;
    if (id <= 0) this.endRequest(); // no answer will come
  }

  /** A new session does not answer what the old one was asked. */
  forgetRequest(): void {
    this.m_handler?.destroy();
    this.m_handler = null;
    this.m_waiting = [];
  }

  private onList(event: CTEvent<CNCommandPack>): void {
    const list = event.error ? null : event.context.response?.getNodes('ok.things.thing');
    const isRead = !event.error && (event.context.response?.isNode('ok') ?? false);
    this.merge(list ?? [], CTThing.parseThingServer);
    if (isRead) this.m_finit |= CTThing.TYPE_INIT_SERVER;
    this.endRequest();
  }

  private endRequest(): void {
    const waiting = this.m_waiting;
    this.forgetRequest();
    for (const callback of waiting) callback();
  }

  private merge(list: readonly CTNode[], parse: TParse): void {
    if (!list.length) return;
    this.m_things ??= new Map();
    for (const node of list) {
      const id = node.getAttr('id');
      this.m_things.set(id, parse(node, this.m_things.get(id) ?? null));
    }
  }
}
