import { CNConst } from './CNConst';
import { CNDataPack } from './CNDataPack';
import { CNHandler } from './CNHandler';
import type { CNSignature } from './packFrame';
import { TOutgoing } from './TOutgoing';

/** Which handler waits for an answer, and under which id it knows the request. */
export interface TIncoming {
  handlerID: number;
  commandID: number;
}

/** The session in whose name a request leaves. */
export interface CNSender extends CNSignature {
  id: number;
}

/** A pack takes no further command once it is this long, in characters. */
const MAX_PACKET_LENGTH = 30000;

/** The requests of one session: those that wait to leave and those that wait for their answer. */
export class CNRequests {
  /** Sender of a request that gets no answer. */
  static readonly NO_HANDLER = 0;

  private _innerID = 0;
  private _commandID = 0;
  private _packID = 0;
  private _urlID = 0;
  private m_queue: TOutgoing[] = [];
  /** The request that creates or opens the session; it passes all others. */
  private m_system: TOutgoing | null = null;
  private readonly m_answers = new Map<number, Map<number, TIncoming>>([
    [CNHandler.TYPE_SEND_SOCKET, new Map()],
    [CNHandler.TYPE_SEND_HTTP, new Map()],
    [CNHandler.TYPE_SEND_URL, new Map()],
  ]);

  /** Gives the id under which the sender knows the request. */
  add(handlerID: number, path: string, adress: string, request: string, kind: number, system: boolean): number {
    const socket = kind === CNHandler.TYPE_SEND_SOCKET;
    const type = socket ? CNConst.HANDLER_EVENT_CMD_SEND : CNConst.HANDLER_EVENT_HTTP_SEND;
    const item = new TOutgoing(type, handlerID, ++this._innerID, path, request, adress);
    if (system && !this.m_system) this.m_system = item;
    else this.m_queue.push(item);
    return item.commandID;
  }

  /** A request to a URL leaves at once; `sequence` finds its answer. */
  addUrl(handlerID: number): { commandID: number; sequence: number } {
    const commandID = ++this._innerID;
    const sequence = ++this._urlID;
    this.m_answers.get(CNHandler.TYPE_SEND_URL)?.set(sequence, { handlerID, commandID });
    return { commandID, sequence };
  }

  /** The request that creates or opens the session, if it has not left yet. */
  takeSystem(sender: CNSender): CNDataPack | null {
    const item = this.m_system;
    this.m_system = null;
    return item && this.take(item, [], sender);
  }

  /** The next request of the queue; a WebSocket request takes those behind it along. */
  takeNext(sender: CNSender): CNDataPack | null {
    const item = this.m_queue.shift();
    return item ? this.take(item, this.m_queue, sender) : null;
  }

  /** Each answer is given out once. */
  takeAnswer(id: number, kind: number): TIncoming | null {
    const answers = this.m_answers.get(kind);
    const incoming = answers?.get(id) ?? null;
    answers?.delete(id);
    return incoming;
  }

  clear(): void {
    this._innerID = this._commandID = this._packID = this._urlID = 0;
    this.m_queue = [];
    this.m_system = null;
    for (const answers of this.m_answers.values()) answers.clear();
  }

  private take(first: TOutgoing, followers: TOutgoing[], sender: CNSender): CNDataPack {
    const { id, sid, hash, key } = sender;
    if (first.type === CNConst.HANDLER_EVENT_HTTP_SEND) {
      const command = this.expectAnswer(first, CNHandler.TYPE_SEND_HTTP);
      const { type, request, pathMethod, adress } = first;
      return new CNDataPack(id, sid, hash, key, command, type, request, command, pathMethod, adress);
    }
    const { text, last } = this.joinCommands(first, followers);
    return new CNDataPack(id, sid, hash, key, ++this._packID, first.type, text, -1, null, last.adress);
  }

  private joinCommands(first: TOutgoing, followers: TOutgoing[]): { text: string; last: TOutgoing } {
    let last = first;
    let text = this.printCommand(first);
    while (text.length < MAX_PACKET_LENGTH && followers[0]?.type === first.type) {
      last = followers.shift() as TOutgoing;
      text += this.printCommand(last);
    }
    return { text, last };
  }

  private printCommand(item: TOutgoing): string {
    const id = this.expectAnswer(item, CNHandler.TYPE_SEND_SOCKET);
    return `<${item.adress} id="${id}" path="${item.pathMethod}">${item.request}</${item.adress}>`;
  }

  /** Gives the id under which the server answers. */
  private expectAnswer({ handlerID, commandID }: TOutgoing, kind: number): number {
    const id = ++this._commandID;
    if (handlerID !== CNRequests.NO_HANDLER) this.m_answers.get(kind)?.set(id, { handlerID, commandID });
    return id;
  }
}
