import { CTEvent } from '../events/CTEvent';
import type { CTNode } from '../object/CTNode';
import { CTObject } from '../object/CTObject';
import { CNCommandPack } from './CNCommandPack';
import { CNConst } from './CNConst';
import type { CNBody } from './CNHttpRequester';
import { type CNCallback, callAnswer } from './callAnswer';
import { pathValidate } from './pathValidate';

/** What a handler needs of the session that it belongs to. */
export interface CNHandlerSession {
  readonly id: number;
  readonly isSocket: boolean;
  readonly isHTTP: boolean;
  send(handlerID: number, pathMethod: string, adress: string, request: string, kind: number): number;
  urlSend(handlerID: number, url: string, request: CNBody, delay: number | null): number;
}

interface TContext {
  method: string;
  request: unknown;
}

/**
 * Speaks with one service of the game server, named by its path. Made by `handler` of `CTSession`; who asked for it
 * listens to `HANDLER_EVENT_RECEIVE_ANSWER` and `HANDLER_EVENT_CMD_RECEIVE` and destroys it.
 */
export class CNHandler extends CTObject {
  /** WebSocket when there is one, else HTTP. */
  static readonly TYPE_SEND_ANY = 0;
  static readonly TYPE_SEND_SOCKET = 1;
  static readonly TYPE_SEND_HTTP = 2;
  /** A plain request to a URL of the club's web server. */
  static readonly TYPE_SEND_URL = 3;

  private static m_last_id = 0;

  readonly id = ++CNHandler.m_last_id;
  readonly path: string | null;
  private m_closing = false;
  private readonly m_contexts = new Map<number, TContext>();
  private readonly m_callbacks = new Map<number, CNCallback>();

  constructor(
    path: string | null,
    private m_session: CNHandlerSession | null = null,
  ) {
    super();
    this.path = pathValidate(path);
  }

  /** Binds a handler that was made without a session; false when it is bound already. */
  init(session: CNHandlerSession): boolean {
    if (this.m_session) return false;
    this.m_session = session;
    return true;
  }

  get available(): boolean {
    return !!this.m_session;
  }

  /** Gives the request's id, or -1 when nothing was sent and no answer will come. `delay` in milliseconds. */
  send(
    method: string,
    request: unknown = null,
    callback: CNCallback | null = null,
    kind: number = CNHandler.TYPE_SEND_ANY,
    adress = '',
    delay: number | null = null,
  ): number {
    if (!this.m_session) return -1;
    if (!method) throw new Error('No method provided.');
    const id = this.pass(this.m_session, method, request, kind, adress, delay);
    if (id <= 0) return -1;
    if (callback) this.m_callbacks.set(id, callback);
    this.m_contexts.set(id, { method, request });
    return id;
  }

  sockSend(method: string, request: unknown = null, adress = '', callback: CNCallback | null = null): number {
    return this.send(method, request, callback, CNHandler.TYPE_SEND_SOCKET, adress);
  }

  httpSend(method: string, request: unknown = null, adress = '', callback: CNCallback | null = null): number {
    return this.send(method, request, callback, CNHandler.TYPE_SEND_HTTP, adress);
  }

  /** The answer reaches the callback only; its response is a text. */
  urlSend(
    url: string,
    request: CNBody = null,
    callback: CNCallback<string> | null = null,
    delay: number | null = null,
  ): number {
    return this.send(url, request, callback as CNCallback | null, CNHandler.TYPE_SEND_URL, '', delay);
  }

  /** For the session: an answer to one of this handler's requests. */
  receiveAnswer(
    id: number,
    answer: CTNode | string | null = null,
    error = 0,
    kind: number = CNHandler.TYPE_SEND_SOCKET,
  ): void {
    const context = this.m_contexts.get(id);
    if (!this.m_session || !context) return;
    this.m_contexts.delete(id);
    const { method, request } = context;
    const pack = new CNCommandPack(method, request, answer, this.m_session.id, this.id, kind, id);
    const callback = this.m_callbacks.get(id);
    this.m_callbacks.delete(id);
    if (callback) {
      callAnswer(callback, new CTEvent(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, error, pack as CNCommandPack));
    }
    if (kind !== CNHandler.TYPE_SEND_URL) this.eventCast(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, error, pack);
  }

  /** For the session: a command of the server for this handler's path. */
  cmdReceive(method: string, command: CTNode | null = null): void {
    if (!this.m_session) return;
    const kind = CNHandler.TYPE_SEND_SOCKET;
    const pack = new CNCommandPack(method, null, command, this.m_session.id, this.id, kind);
    this.eventCast(CNConst.HANDLER_EVENT_CMD_RECEIVE, 0, pack);
  }

  /** The session hears of the end first, while the handler's listeners are still there. */
  override destroy(): void {
    if (this.m_closing) return;
    this.m_closing = true;
    this.m_session = null;
    this.eventCast(CNConst.HANDLER_EVENT_DESTROY);
    this.forgetRequests();
    super.destroy();
  }

  /** For the session: its ids start anew, and the answers under way will not come. */
  forgetRequests(): void {
    this.m_contexts.clear();
    this.m_callbacks.clear();
  }

  override toString(): string {
    return `[CNHandler id:${this.id}, path:${this.path}]`;
  }

  private pass(
    session: CNHandlerSession,
    method: string,
    request: unknown,
    kind: number,
    adress: string,
    delay: number | null,
  ): number {
    const any = kind === CNHandler.TYPE_SEND_ANY;
    const path = `${this.path ?? ''}${method}`;
    if (kind === CNHandler.TYPE_SEND_SOCKET || (any && session.isSocket)) {
      const to = adress || CNConst.ADRESS_TO_SERVER;
      return session.send(this.id, path, to, serializeData(request), CNHandler.TYPE_SEND_SOCKET);
    }
    if (kind === CNHandler.TYPE_SEND_HTTP || (any && session.isHTTP)) {
      const to = adress || CNConst.ADRESS_TO_PROGRAM;
      return session.send(this.id, path, to, serializeData(request), CNHandler.TYPE_SEND_HTTP);
    }
    if (kind === CNHandler.TYPE_SEND_URL) return session.urlSend(this.id, method, request as CNBody, delay);
    return -1;
  }
}

function serializeData(request: unknown): string {
  return request === null || request === undefined ? '' : String(request);
}
