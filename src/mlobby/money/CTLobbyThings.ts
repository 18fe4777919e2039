import { CTBaseConst } from '../../base/CTBaseConst';
import { CNConst } from '../../overall/network/CNConst';
import { CTNode } from '../../overall/object/CTNode';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTThing } from '../../overall/struct/CTThing';
import { requestNode } from '../../overall/struct/requestNode';
import type { CTLobby } from '../CTLobby';
import { CTLobbyConst } from '../CTLobbyConst';
import { fetchText } from '../fetchText';

type TParse = (node: CTNode, thing: CTThing | null) => CTThing;

/** The catalogue of virtual goods: a file describes them, the server adds what they cost and when they are sold. */
export class CTLobbyThings {
  private m_things: Map<string, CTThing> | null = null;
  private m_finit = CTThing.TYPE_INIT_NONE;
  /** There while the server is asked. */
  private m_requests: CTRequests | null = null;
  private m_waiting: (() => void)[] = [];

  constructor(private readonly m_lobby: CTLobby) {}

  isInit(source: number): boolean {
    return (this.m_finit & source) !== 0;
  }

  getThings(): Map<string, CTThing> | null {
    return this.m_things;
  }

  /** Reads the file once; `EVENT_LOADTHINGS` tells when it is there. */
  initXml(onFail?: () => void): void {
    if (this.isInit(CTThing.TYPE_INIT_XML)) return;
    fetchText(this.m_lobby.core, CTBaseConst.pathGet(CTLobbyConst.PATH_THINGS), (text) => {
      if (this.isInit(CTThing.TYPE_INIT_XML)) return;
      if (text === null) {
        onFail?.();
        return;
      }
      const list = new CTNode(text).getNodes('things')?.[0]?.getNodes('thing');
      this.merge(list ?? [], CTThing.parseThingXml);
      this.m_finit |= CTThing.TYPE_INIT_XML;
      this.m_lobby.eventCast(CTLobbyConst.EVENT_LOADTHINGS, 0, this.m_things);
    });
  }

  /** Calls back once the server's list is merged, or has not come. */
  initServer(callback: (() => void) | null): void {
    const { user, session } = this.m_lobby;
    if (!user?.isLogin) return;
    if (this.isInit(CTThing.TYPE_INIT_SERVER)) {
      callback?.();
      return;
    }
    if (callback) this.m_waiting.push(callback);
    if (this.m_requests) return;
    const handler = session?.handler('/thing/');
    this.m_requests = handler ? new CTRequests(handler) : null;
    const request = requestNode('user', { id: user.m_id });
    const onList = (error: number, answer: CTNode | null): void => this.onList(error ? null : answer);
    if (this.m_requests) this.m_requests.send('list', request, onList, { adress: CNConst.ADRESS_TO_PROGRAM });
    else this.endRequest();
  }

  /** A new session does not answer what the old one was asked. */
  forgetRequest(): void {
    this.m_requests?.destroy();
    this.m_requests = null;
    this.m_waiting = [];
  }

  private onList(answer: CTNode | null): void {
    this.merge(answer?.getNodes('ok.things.thing') ?? [], CTThing.parseThingServer);
    if (answer?.isNode('ok')) this.m_finit |= CTThing.TYPE_INIT_SERVER;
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
