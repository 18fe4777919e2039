import { md5 } from 'js-md5';
import protocol from '../../../protocol.json';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import { CTNode } from '../object/CTNode';
import { CTObject } from '../object/CTObject';
import { rememberSecret } from '../object/maskSecrets';
import { parseIntDef } from '../object/parseIntDef';
import type { CNCommandPack } from './CNCommandPack';
import { CNConst } from './CNConst';
import type { CNDataPack } from './CNDataPack';
import { CNErrors } from './CNErrors';
import { CNHandler, type CNHandlerSession } from './CNHandler';
import { CNHandlers } from './CNHandlers';
import type { CNBody } from './CNHttpRequester';
import { CNLineWatch } from './CNLineWatch';
import { CNRequests, type CNSender } from './CNRequests';
import type { CNCallback } from './callAnswer';
import { decodeBytes } from './signPacket';

/** What the session needs of the network that it belongs to. */
export interface CNSessionConnection {
  /** Where the player came from, who invited him, and the code of the invitation; all escaped. */
  readonly _url_client: string;
  readonly _friend: string;
  readonly _refcode: string;
  /** Where commands are posted; null without a connection. */
  readonly url: string | null;
  urlSend(sessionID: number, sequence: number, url: string, request: CNBody, delay: number | null): void;
  urlSendAsync(url: string, request: CNBody, callback: CNCallback<string> | null, delay: number | null): void;
  /** Takes from the session what leaves next. */
  pollQueues(): void;
}

/**
 * The session with the game server: creates and opens itself, gives every request an id and every answer to who
 * asked, and answers the server's ping. Owned by `CNetwork`.
 */
export class CNSession extends CTObject implements CNHandlerSession {
  static readonly STATE_NONE = 0;
  /** The request that creates or opens the session is under way. */
  static readonly STATE_WAIT = 1;
  static readonly STATE_CREATING = 2;
  static readonly STATE_OPENING = 3;
  static readonly STATE_READY = 4;

  /** For the network root; the error is one of `CNErrors`, no context. */
  static readonly SESSION_EVENT_ERROR = 'EventFatalError';

  static readonly PATH_SESSION = '/session/';
  static readonly PATH_LOBBY = '/lobby/';

  /** Known to both sides; they sign the request that creates the session. */
  static readonly SESSION_DEFAULT = protocol.sid;
  static readonly KEY_DEFAULT = protocol.key;
  static readonly HASH_DEFAULT = protocol.hash;

  /** Milliseconds between two pings of the server. */
  static readonly TIME_RESTORE = 60000;

  private static m_last_id = 0;

  readonly id = ++CNSession.m_last_id;
  private m_state = CNSession.STATE_NONE;
  private m_sid = CNSession.SESSION_DEFAULT;
  private m_key = CNSession.KEY_DEFAULT;
  private m_hash = CNSession.HASH_DEFAULT;
  private m_socket = false;
  private m_http = false;
  private readonly m_requests = new CNRequests();
  private readonly m_handlers = new CNHandlers();
  private readonly m_session_io = this.createOwn(CNSession.PATH_SESSION);
  private readonly m_lobby_io = this.createOwn(CNSession.PATH_LOBBY);
  private readonly m_line = new CNLineWatch(
    CNSession.TIME_RESTORE * 1.5,
    (onReply) => this.askForLife(onReply),
    () => this.onSilence(),
  );
  /** Tells the server which client program this is. */
  private readonly m_mdid = md5(protocol.program);

  constructor(private readonly m_connection: CNSessionConnection) {
    super();
    this.listenTo(this.m_session_io, CNConst.HANDLER_EVENT_RECEIVE_ANSWER, this.onAnswer);
    this.listenTo(this.m_lobby_io, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onCommand);
  }

  get state(): number {
    return this.m_state;
  }

  /** The server's id of the session. */
  get session(): string {
    return this.m_sid;
  }

  get key(): string {
    return this.m_key;
  }

  get hash(): string {
    return this.m_hash;
  }

  get isSocket(): boolean {
    return this.m_socket;
  }

  get isHTTP(): boolean {
    return this.m_http;
  }

  get available(): boolean {
    return this.m_state === CNSession.STATE_READY;
  }

  get isOpening(): boolean {
    return this.available;
  }

  hendlerSession(): CNHandler {
    return this.m_session_io;
  }

  hendlerLobyy(): CNHandler {
    return this.m_lobby_io;
  }

  /** A new handler for a service path; without a path it hears every command. A destroyed session gives dead ones. */
  handlerCreate(path: string | null): CNHandler {
    return this.isDestroy() ? new CNHandler(path) : this.register(new CNHandler(path, this));
  }

  connectNew(socket: boolean, _http: boolean): void {
    if (this.m_state !== CNSession.STATE_NONE) return;
    this.m_socket = socket;
    this.m_http = true;
    this.m_state = CNSession.STATE_CREATING;
    this.m_session_io.httpSend(CNConst.METHOD_CREATE, '<session/>', CNConst.ADRESS_TO_REQUEST);
  }

  /** Queues a request until the network takes it; -1 when it can't leave this way. */
  send(handlerID: number, pathMethod: string, adress: string, request: string, kind: number): number {
    const socket = kind === CNHandler.TYPE_SEND_SOCKET && this.m_socket;
    const http = kind === CNHandler.TYPE_SEND_HTTP && this.m_http;
    if (!socket && !http) return -1;
    if (socket && this.available && handlerID !== CNRequests.NO_HANDLER) this.m_line.expectAnswer();
    // Browsers slow timers down in a hidden page, to one a minute, and the poller too.
    if (document.hidden) queueMicrotask(() => this.m_connection.pollQueues());
    return this.m_requests.add(handlerID, pathMethod, adress, request, kind, this.isSystem(pathMethod));
  }

  urlSend(handlerID: number, url: string, request: CNBody, delay: number | null): number {
    const { commandID, sequence } = this.m_requests.addUrl(handlerID);
    this.m_connection.urlSend(this.id, sequence, url, request, delay);
    return commandID;
  }

  urlSendAsync(
    url: string,
    request: CNBody = null,
    callback: CNCallback<string> | null = null,
    delay: number | null = null,
  ): void {
    this.m_connection.urlSendAsync(url, request, callback, delay);
  }

  /** What leaves next; before the session is ready only the request that creates or opens it. */
  readProxyfied(): CNDataPack | null {
    if (this.available) return this.m_requests.takeNext(this.sender);
    const pack = this.m_requests.takeSystem(this.sender);
    if (!pack) return null;
    if (this.m_state === CNSession.STATE_OPENING) this.m_line.expectPing();
    this.m_state = CNSession.STATE_WAIT;
    return pack;
  }

  /** The server has said something, if only a part of it. */
  hear(): void {
    this.m_line.hear();
  }

  receiveAnswer(id: number, answer: CTNode | string | null, error: number, kind: number): void {
    const incoming = this.m_requests.takeAnswer(id, kind);
    const handler = incoming && this.m_handlers.get(incoming.handlerID);
    if (!handler) return;
    const refused = !error && answer instanceof CTNode && answer.isName('error');
    handler.receiveAnswer(incoming.commandID, answer, refused ? parseIntDef(answer.getAttr('code')) : error, kind);
  }

  /** A command reaches the handlers of its path, then those without a path. */
  cmdReceive(command: CTNode): void {
    const path = command.getAttr('path');
    const end = path.lastIndexOf('/') + 1;
    const method = path.slice(end);
    if (!method) return;
    for (const handler of this.m_handlers.listen(path.slice(0, end))) handler.cmdReceive(method, command);
  }

  /** Asks the server to close the session; `SESSION_EVENT_CLOSE` follows. */
  onSessionClose(): void {
    const request = `<session sid="${this.m_sid}" key="${this.m_key}" hsh="${this.m_hash}"/>`;
    this.m_session_io.httpSend(CNConst.METHOD_CLOSE, request, CNConst.ADRESS_TO_PROGRAM);
  }

  /** Opens a value that the server scrambled with the session's key. */
  decode(text: string): string {
    return decodeBytes(text, this.m_key);
  }

  /** Back to the beginning. All handlers end but, as a rule, the session's own two. */
  clear(keepOwn = true): void {
    const own = keepOwn ? [this.m_session_io, this.m_lobby_io] : [];
    this.m_state = CNSession.STATE_NONE;
    this.m_socket = this.m_http = false;
    this.m_line.stop();
    this.m_requests.clear();
    this.setIdentity(CNSession.SESSION_DEFAULT, CNSession.KEY_DEFAULT, CNSession.HASH_DEFAULT);
    const all = this.m_handlers.takeAll();
    for (const handler of own) {
      handler.forgetRequests();
      this.m_handlers.add(handler);
    }
    // Last, as their owners may act at once.
    for (const handler of all) if (!own.includes(handler)) handler.destroy();
  }

  override onDestroy(): void {
    this.clear(false);
    this.m_line.destroy();
    super.onDestroy();
  }

  override toString(): string {
    return `[CNSession id:${this.id}, state:${this.m_state}, hash:${this.m_hash}, session:${this.m_sid}, key:***]`;
  }

  private get sender(): CNSender {
    return { id: this.id, sid: this.m_sid, key: this.m_key, hash: this.m_hash };
  }

  private createOwn(path: string): CNHandler {
    const handler = new CNHandler(path);
    handler.init(this);
    return this.register(handler);
  }

  private register(handler: CNHandler): CNHandler {
    this.m_handlers.add(handler);
    handler.addEventListener(CNConst.HANDLER_EVENT_DESTROY, CTEvent.CBind(this, this.onHandlerDestroy));
    return handler;
  }

  private onHandlerDestroy(event: CTEvent): void {
    this.m_handlers.remove(event.target as CNHandler);
  }

  /** Such a request passes all others that wait. */
  private isSystem(pathMethod: string): boolean {
    const { STATE_CREATING, STATE_OPENING, PATH_SESSION } = CNSession;
    if (this.m_state === STATE_CREATING) return pathMethod === PATH_SESSION + CNConst.METHOD_CREATE;
    return this.m_state === STATE_OPENING && pathMethod === PATH_SESSION + CNConst.METHOD_OPEN;
  }

  private setIdentity(sid: string, key: string, hash: string): void {
    this.m_sid = sid;
    this.m_key = key;
    this.m_hash = hash;
  }

  /** Over the line, and beside it, where any reply will do. */
  private askForLife(onReply: () => void): void {
    if (!this.available) return;
    this.ask(CNConst.METHOD_HANDLE_LIST, '<room currency="all" type="all"/>'); // which every server answers
    this.urlSendAsync(`${this.m_connection.url}?${Date.now()}`, null, onReply);
  }

  private fail(error: number): void {
    this.eventCast(CNSession.SESSION_EVENT_ERROR, error);
  }

  private onAnswer(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (event.error) {
      if (this.m_state === CNSession.STATE_WAIT) this.fail(CNErrors.ERROR_NO_OPEN_SESSION);
    } else if (method === CNConst.METHOD_CREATE) this.onCreate(response);
    else if (method === CNConst.METHOD_OPEN) this.onOpen(response);
    else if (method === CNConst.METHOD_CLOSE) this.onClose();
  }

  private onCreate(answer: CTNode | null): void {
    const session = new CTNode();
    if (answer?.isName('ok')) answer.getNode('session', session);
    const given = ['sid', 'key', 'hsh'].map((name) => session.getAttr(name));
    const known = [CNSession.SESSION_DEFAULT, CNSession.KEY_DEFAULT, CNSession.HASH_DEFAULT];
    if (given.some((value, index) => !value || value === known[index])) {
      this.fail(CNErrors.ERROR_NO_OPEN_SESSION);
      return;
    }
    const [sid, key, hash] = given;
    rememberSecret(key);
    this.setIdentity(sid, key, hash);
    this.m_state = CNSession.STATE_OPENING;
    this.sendOpen();
  }

  private sendOpen(): void {
    const { _url_client, _refcode, _friend } = this.m_connection;
    CTBaseConst.logDEB('mdid')();
    const request =
      `<session sid="${this.m_sid}" key="${this.m_key}" url="${_url_client}" code="${_refcode || 'none'}" ` +
      `myfriend="${_friend}" project="${CTBaseConst.ID_PROJECT}" mdid="${this.m_mdid}" />`;
    this.m_session_io.sockSend(CNConst.METHOD_OPEN, request, CNConst.ADRESS_TO_PROGRAM);
  }

  private onOpen(answer: CTNode | null): void {
    if (answer?.isNode('ok.hands')) this.replayHands(answer);
    // Who heard of the games may have reset the network.
    if (this.m_state !== CNSession.STATE_WAIT) return;
    this.m_state = CNSession.STATE_READY;
    this.m_line.expectPing();
    this.eventCast(CNConst.SESSION_EVENT_CREATE);
  }

  /** The answer may bring the list of games along; the lobby gets it as if the server had sent it by itself. */
  private replayHands(answer: CTNode): void {
    const command = new CTNode();
    answer.copyNode('ok', command);
    command.setName(CNConst.ADRESS_FROM_SERVER);
    command.addAttr('id', answer.getAttr('id'));
    command.addAttr('path', CNSession.PATH_LOBBY + CNConst.METHOD_LOBBY_UPDATE);
    this.cmdReceive(command);
  }

  private onClose(): void {
    this.eventCast(CNConst.SESSION_EVENT_CLOSE);
    // As a rule the network has reset the session by now, and somebody may have opened it again.
    if (this.available) this.clear();
  }

  private onCommand(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    const timer = new CTNode();
    if (method !== CNConst.METHOD_PING || !response?.getNode('timer', timer)) return;
    const value = parseIntDef(timer.getAttr('value'));
    if (!value) return;
    // Until the session is ready the answer to open is awaited, not a ping.
    if (this.available) this.m_line.expectPing();
    this.ask('pong', `<timer value="${value}"/>`);
  }

  /** Of the lobby's service; what it answers counts only as a sign of life. */
  private ask(method: string, request: string): void {
    const { ADRESS_TO_SERVER } = CNConst;
    const path = CNSession.PATH_LOBBY + method;
    this.send(CNRequests.NO_HANDLER, path, ADRESS_TO_SERVER, request, CNHandler.TYPE_SEND_SOCKET);
  }

  private onSilence(): void {
    this.fail(this.available ? CNErrors.ERROR_SERVER_OUT : CNErrors.ERROR_NO_OPEN_SESSION);
  }
}
