import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';
import { CTTimer } from '../events/CTTimer';
import { CTTimerEvent } from '../events/CTTimerEvent';
import { ByteArray } from '../object/ByteArray';
import { CTNode } from '../object/CTNode';
import { parseIntDef } from '../object/parseIntDef';
import { CNHTTPQuery } from '../social/CNHTTPQuery';
import { CNMLQuery } from '../social/CNMLQuery';
import { CNOKQuery } from '../social/CNOKQuery';
import { CNVKQuery } from '../social/CNVKQuery';
import type { CNConnect } from './CNConnect';
import { CNConst } from './CNConst';
import { CNErrors } from './CNErrors';
import { CNHandler } from './CNHandler';
import type { CNBody } from './CNHttpRequester';
import { CNIOControlUrlAsync } from './CNIOControlUrlAsync';
import { CNIOSocket } from './CNIOSocket';
import { CNRequestQueue } from './CNRequestQueue';
import { CNSession, type CNSessionConnection } from './CNSession';
import type { CNCallback } from './callAnswer';
import { framePack } from './packFrame';
import { signPacket } from './signPacket';

const ANSWERS = [
  CNConst.ADRESS_FROM_SERVER_ANSWER,
  CNConst.ADRESS_FROM_PROGRAM_ANSWER,
  CNConst.ADRESS_FROM_REQUEST_ANSWER,
];

/**
 * The root of the network client, one for the whole application. Every failure of the connection ends in a reset and
 * `NET_EVENT_FATAL_ERROR`; nothing reconnects by itself.
 */
export class CNetwork extends CTEventor implements CNSessionConnection {
  /** Milliseconds; at each poll one item of the session's queue leaves. */
  static readonly TIME_POLL = 100;
  /** Milliseconds of reading after which the page gets its turn. */
  static readonly TIME_READ = 10;

  private readonly m_poller = new CTTimer(CNetwork.TIME_POLL);
  private readonly m_channel: CNIOSocket;
  private m_session = new CNSession(this);
  private readonly m_requests = new CNRequestQueue((...result) => this.onRequestResult(...result));
  private readonly m_urls = new CNIOControlUrlAsync();
  private readonly m_critical = new CNHTTPQuery();
  private readonly m_vkquery = new CNVKQuery();
  private readonly m_mlquery = new CNMLQuery();
  private readonly m_okquery = new CNOKQuery();
  /** Grows with every reset. */
  private m_resets = 0;
  /** The rest of the pack in progress; it ends with its session. */
  private m_unread: CTNode[] = [];
  private m_read_timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    proxies: readonly CNConnect[],
    _scripts: Readonly<Record<string, string>> | null = null,
    readonly _url_client = 'unknown',
    readonly _friend = '',
    readonly _refcode = '',
  ) {
    super();
    this.m_channel = new CNIOSocket(proxies);
    this.m_poller.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.pollQueues));
    this.subscribe();
  }

  get url(): string | null {
    return this.m_channel.url;
  }

  /** The current session; another one after `clearAll`. */
  getSession(): CNSession {
    return this.m_session;
  }

  handlerCreate(path: string | null): CNHandler {
    return this.m_session.handlerCreate(path);
  }

  /** Starts or continues the connection; ends in `SESSION_EVENT_CREATE` of the session or in a fatal error. */
  sessionConnect(): void {
    const { state } = this.m_channel;
    if (!this.m_channel.hasProxies()) this.fatalError(CNErrors.ERROR_NO_CONFIG_CHANNEL);
    else if (state === CNIOSocket.STATE_READY) this.startSession();
    else if (state !== CNIOSocket.STATE_CONNECTING) this.m_channel.connect();
  }

  /** For the session: a request of one of its handlers. `delay` in milliseconds. */
  urlSend(sessionID: number, sequence: number, url: string, request: CNBody, delay: number | null): void {
    this.m_requests.add({ id: sessionID, sequence, data: request, delay }, url);
  }

  /** A request outside the session, beside all others. `delay` in milliseconds. */
  urlSendAsync(
    url: string,
    request: CNBody = null,
    callback: CNCallback<string> | null = null,
    delay: number | null = null,
  ): void {
    this.m_urls.urlSend(url, request, delay, callback);
  }

  /** An error report: needs neither session nor channel. */
  sendHTTPCritical(url: string, request: CNBody, callback: CNCallback<string> | null, method: string): void {
    this.m_critical.addQueryRequest(url, request, callback, method);
  }

  initVKQuery(
    sid: string,
    appID: number,
    viewerID: number,
    secret: string,
    url: string = CNConst.VK_DEFAULT_URL_API,
    test = false,
  ): CNVKQuery {
    this.m_vkquery.init(sid, appID, viewerID, secret, url, test);
    return this.m_vkquery;
  }

  initMLQuery(
    sessionKey: string,
    appID: string,
    userID: string,
    privateKey: string,
    url: string = CNConst.ML_DEFAULT_URL_API,
  ): CNMLQuery {
    this.m_mlquery.init(sessionKey, appID, userID, privateKey, url);
    return this.m_mlquery;
  }

  initOKQuery(applicationKey: string, sessionKey: string, userID: string, secretKey: string, server = ''): CNOKQuery {
    this.m_okquery.init(applicationKey, sessionKey, userID, secretKey, server);
    return this.m_okquery;
  }

  /** Drops the connection and everything that waits; the session's own two handlers stay. */
  clear(): void {
    this.reset(() => this.m_session.clear());
  }

  /** The same with a new session, so that every handler has to be made anew. */
  clearAll(): void {
    this.reset(() => {
      const old = this.m_session;
      this.m_session = new CNSession(this);
      // Who loses a handler now and asks for another gets one of the new session.
      old.destroy();
    });
  }

  override toString(): string {
    return '[CNetwork]';
  }

  private reset(resetSession: () => void): void {
    this.m_resets++;
    this.m_unread = [];
    clearTimeout(this.m_read_timer);
    this.m_poller.reset();
    for (const [eventor, type, record] of this.listeners) eventor.removeEventListener(type, record);
    this.m_channel.clear();
    this.m_requests.clear();
    this.m_urls.clear();
    resetSession();
    this.subscribe();
  }

  private subscribe(): void {
    for (const [eventor, type, record] of this.listeners) eventor.addEventListener(type, record);
    this.m_poller.start();
  }

  private get listeners(): [CTEventor, string, ReturnType<typeof CTEvent.CBind>][] {
    const bind = (method: (event: CTEvent) => void) => CTEvent.CBind(this, method);
    return [
      [this.m_channel, CNIOSocket.EVENT_CONNECT, bind(this.onConnect)],
      [this.m_channel, CNIOSocket.EVENT_DISCONNECT, bind(this.onDisconnect)],
      [this.m_channel, CNIOSocket.EVENT_RECONNECT, bind(this.onReconnect)],
      [this.m_channel, CNIOSocket.EVENT_DATA, bind(this.onData)],
      [this.m_channel, CNIOSocket.EVENT_HEARD, bind(this.onHeard)],
      [this.m_session, CNSession.SESSION_EVENT_ERROR, bind(this.onSessionError)],
      [this.m_session, CNConst.SESSION_EVENT_CLOSE, bind(this.clear)],
    ];
  }

  private onConnect(event: CTEvent): void {
    if (event.error) this.fatalError(CNErrors.ERROR_NO_CONNECT_CHANNEL, event);
    else this.startSession();
  }

  private onDisconnect(event: CTEvent): void {
    this.fatalError(CNErrors.ERROR_DISCONNECT_CHANNEL, event);
  }

  private onReconnect(event: CTEvent): void {
    const { ERROR_DISCONNECT_CHANNEL, ERROR_NO_OPEN_SESSION } = CNErrors;
    const resets = this.m_resets;
    this.readFor(Number.POSITIVE_INFINITY); // the server's last words may say why, and end the session themselves
    if (resets !== this.m_resets) return;
    CTBaseConst.logDEB('!!!!! onSetReconnectTime ')();
    this.fatalError(this.m_session.available ? ERROR_DISCONNECT_CHANNEL : ERROR_NO_OPEN_SESSION, event);
  }

  private onSessionError(event: CTEvent): void {
    this.fatalError(event.error, event);
  }

  private startSession(): void {
    const socket = this.m_channel.hasSocket();
    const http = this.m_channel.hasHTTP();
    if (!socket || !http) this.fatalError(CNErrors.ERROR_NO_CONFIG_CHANNEL, this.m_channel);
    else if (!this.m_session.available) this.m_session.connectNew(socket, http);
    this.hurryOpening();
  }

  /** The requests that open a session wait for each other's answers; they need not wait for the poller as well. */
  private hurryOpening(): void {
    if (!this.m_session.available) this.pollQueues();
  }

  pollQueues(): void {
    const { url, state } = this.m_channel;
    const item = state === CNIOSocket.STATE_READY ? this.m_session.readProxyfied() : null;
    if (!item) return;
    if (item.type === CNConst.HANDLER_EVENT_HTTP_SEND) this.m_requests.add(item, url ?? '');
    else if (item.type === CNConst.HANDLER_EVENT_CMD_SEND) {
      const pack = new ByteArray();
      pack.writeUTFBytes(framePack(item.data, item.sequence, item));
      this.m_channel.send(pack);
    } else this.mercyError(CNErrors.ERROR_LOGIC_PROGRAMM, item);
  }

  private onRequestResult(
    sessionID: number,
    id: number,
    answer: CTNode | string | null,
    error: number,
    kind: number,
  ): void {
    if (sessionID === this.m_session.id) this.m_session.receiveAnswer(id, answer, error, kind);
    else this.mercyError(CNErrors.ERROR_UNKNOWN_PACK, `answer for session ${sessionID}`);
    this.hurryOpening();
  }

  private onHeard(): void {
    this.m_session.hear();
  }

  /** Much news at once is read in parts, between which the page is drawn and takes presses. */
  private onData(): void {
    this.readFor(document.hidden ? Number.POSITIVE_INFINITY : CNetwork.TIME_READ);
  }

  /** Reads what has arrived, in its order. What is left after so many milliseconds waits for the next task. */
  private readFor(time: number): void {
    const end = performance.now() + time;
    clearTimeout(this.m_read_timer);
    while (this.findUnread()) {
      this.readChild(this.m_unread.shift() as CTNode);
      if (performance.now() < end) continue;
      this.m_read_timer = setTimeout(() => this.onData());
      return;
    }
  }

  /** Opens the next pack when the last one is through. False when nothing waits. */
  private findUnread(): boolean {
    while (this.m_unread.length === 0) {
      const text = this.m_channel.read();
      if (text === null) return false;
      const pack = new CTNode(text);
      if (pack.isName('pack') && this.isSigned(pack)) this.m_unread = pack.getChildren() ?? [];
      else this.mercyError(CNErrors.ERROR_UNKNOWN_PACK, text);
    }
    return true;
  }

  private isSigned(pack: CTNode): boolean {
    const { session, key } = this.m_session;
    return signPacket(pack.getAttr('len'), pack.getAttr('rox'), session, key) === pack.getAttr('val');
  }

  private readChild(child: CTNode): void {
    const error = new CTNode();
    if (child.isName(CNConst.ADRESS_FROM_SERVER)) this.m_session.cmdReceive(child);
    else if (ANSWERS.some((name) => child.isName(name))) {
      const code = child.getNode('error', error) ? parseIntDef(error.getAttr('code')) : 0;
      this.m_session.receiveAnswer(parseIntDef(child.getAttr('id')), child, code, CNHandler.TYPE_SEND_SOCKET);
    } else this.mercyError(CNErrors.ERROR_UNKNOWN_PACK, child);
  }

  /** Everybody who hears of it finds the network reset. */
  private fatalError(error: number, context: object | null = null): void {
    CTBaseConst.logDEB(`!!! fatalError ERROR = ${error}`, `    add = ${context}`)();
    this.clear();
    this.eventCast(CNConst.NET_EVENT_FATAL_ERROR, error);
  }

  /** A fault that costs no more than the data it is about. */
  private mercyError(error: number, context: object | string): void {
    CTBaseConst.logDEB(`mercyError ERROR = ${error}`, `    add = ${context}`)();
  }
}
