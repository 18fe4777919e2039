import { CTBaseConst } from '../../base/CTBaseConst';
import { CTTimer } from '../events/CTTimer';
import { CTTimerEvent } from '../events/CTTimerEvent';
import type { ByteArray } from '../object/ByteArray';
import { CTObject } from '../object/CTObject';
import { CNConnect } from './CNConnect';
import { CNDirectLink } from './CNDirectLink';
import { CNWorkerLink } from './CNWorkerLink';
import type { ISocketLink, ISocketOwner } from './ISocketLink';
import { printText, printTree } from './printText';
import { proxyOrder } from './proxyOrder';
import { TUniversalReceiver } from './TUniversalReceiver';

const PACK_END = '\0';
/** By state: none, connecting, failed, ready, dropped. */
const STATE_PRIORITIES = [8, 4, 20, 0, 16];

/**
 * The one connection to the game server: a WebSocket to one of the proxies, over which whole packs come and go.
 * Owned by `CNetwork`.
 */
export class CNIOSocket extends CTObject implements ISocketOwner {
  static readonly STATE_NONE = 0;
  static readonly STATE_CONNECTING = 1;
  /** Every proxy failed. */
  static readonly STATE_FAIL = 2;
  static readonly STATE_READY = 3;
  /** Dropped after it was ready. */
  static readonly STATE_RECONNECT = 4;

  /** The first connection is ready, or with error 1 impossible. */
  static readonly EVENT_CONNECT = 'chnConnect';
  /** The connection dropped after it was ready. */
  static readonly EVENT_RECONNECT = 'chnReconnect';
  /** Cleared with notice, or with error 1: no proxy is left after a drop. */
  static readonly EVENT_DISCONNECT = 'chnDisconnect';
  /** One more pack waits to be read. */
  static readonly EVENT_DATA = 'chnData';
  /** Something has come, if only a part of a pack. */
  static readonly EVENT_HEARD = 'chnHeard';

  static readonly ERROR_CONNECT_FAIL = 1;
  /** Milliseconds that a repeated attempt may take. */
  static readonly TIMEOUT_CONNECT = 7000;
  /** The same for the first attempt: a slow line alone shall not cost the better proxy. */
  static readonly TIMEOUT_FIRST = 15_000;
  static readonly THROW_NOPROXIES = 'No proxy list provided.';

  private static _globalID = 0;

  readonly id = ++CNIOSocket._globalID;
  private readonly _proxies: CNConnect[];
  /** Indexes of the proxies still to be tried. */
  private _sequence: number[] = [];
  private _current: CNConnect | null = null;
  private _incoming: string[] = [];
  private _state = CNIOSocket.STATE_NONE;
  private _fworker = canUseWorker();
  private _link: ISocketLink | null = null;
  private readonly _timeout = new CTTimer(CNIOSocket.TIMEOUT_CONNECT, 1);
  private readonly _receiver = new TUniversalReceiver();

  constructor(proxies: readonly CNConnect[]) {
    super();
    this._proxies = proxies.filter((proxy) => proxy instanceof CNConnect && (proxy.hasSocket() || proxy.hasHTTP()));
    this.listenTo(this._timeout, CTTimerEvent.TIMER, this.onSocketError);
    window.addEventListener('online', this.onNetworkBack);
  }

  get state(): number {
    return this._state;
  }

  addProxy(proxy: CNConnect): void {
    if (!this._proxies.some((old) => old.compare(proxy))) this._proxies.push(proxy);
  }

  hasProxies(): boolean {
    return this._proxies.length > 0;
  }

  hasSocket(): boolean {
    return !!this._current?.hasSocket();
  }

  /** Once a proxy is chosen there is always an address to post to. */
  hasHTTP(): boolean {
    return !!this._current;
  }

  /** Lower is better: the proxy in use, then how near the channel is to being ready. */
  get priority(): number {
    return (this._current?.priority ?? 0) + STATE_PRIORITIES[this._state];
  }

  /** Where commands are posted. */
  get url(): string | null {
    const proxy = this.readyProxy;
    return proxy && (proxy.url || `${isSecure() ? 'https' : 'http'}://${proxy.host}:${proxy.port}`);
  }

  get host(): string | null {
    return this.readyProxy?.host ?? null;
  }

  get port(): number | null {
    return this.readyProxy?.port ?? null;
  }

  /** Tries the proxies one after another, or only the one at `index`. False while connecting or ready. */
  connect(index = -1): boolean {
    if (!this.hasProxies()) throw new Error(CNIOSocket.THROW_NOPROXIES);
    if (this._state === CNIOSocket.STATE_CONNECTING || this._state === CNIOSocket.STATE_READY) return false;
    this._state = CNIOSocket.STATE_CONNECTING;
    this._sequence = this._proxies[index] ? [index] : proxyOrder(this._proxies);
    this._current = this._proxies[this._sequence.shift() ?? 0];
    if (!this._current.hasSocket()) this.setReady();
    else if (!this.openSocket(CNIOSocket.TIMEOUT_FIRST)) this.tryNext();
    return true;
  }

  /** Drops everything; only with `notify` anybody hears of it. */
  clear(notify = false): void {
    const active = this._state !== CNIOSocket.STATE_NONE && this._state !== CNIOSocket.STATE_FAIL;
    this._incoming = [];
    this._sequence = [];
    this._current = null;
    this.dropLink();
    this._state = CNIOSocket.STATE_NONE;
    if (notify && active) this.eventCast(CNIOSocket.EVENT_DISCONNECT);
  }

  /** Sends one whole pack; nothing happens unless the channel is ready. */
  send(pack: ByteArray): void {
    if (this._state !== CNIOSocket.STATE_READY || !this._link) return;
    CTBaseConst.logDEB('>>> SOCKET_SEND', () => printText(pack.data))();
    this._link.send(pack.data + PACK_END);
  }

  /** Takes the oldest pack that has arrived. */
  read(): string | null {
    return this._incoming.shift() ?? null;
  }

  onSocketConnect(): void {
    const repeated = this._state === CNIOSocket.STATE_RECONNECT;
    this._timeout.reset();
    this._state = CNIOSocket.STATE_READY;
    if (!repeated) this.eventCast(CNIOSocket.EVENT_CONNECT);
  }

  onSocketClose(): void {
    this._state = CNIOSocket.STATE_RECONNECT;
    this.eventCast(CNIOSocket.EVENT_RECONNECT);
  }

  /** The browser may have come to another network: there the old connection is dead, and nobody says so. */
  private readonly onNetworkBack = (): void => {
    if (this._state === CNIOSocket.STATE_READY) this.onSocketClose();
  };

  /** Also called when an attempt has taken too long. */
  onSocketError(): void {
    if (this._state === CNIOSocket.STATE_READY) this.onSocketClose();
    else if (this._link) this.tryNext();
  }

  /** The attempt goes on in this thread, and so do all later ones. */
  onWorkerError(): void {
    this._fworker = false;
    if (this._state === CNIOSocket.STATE_READY) {
      this.onSocketClose();
      return;
    }
    this.dropLink();
    if (!this.openSocket(this._timeout.delay)) this.tryNext();
  }

  /** A frame may hold several packs, or a part of one. */
  onSocketData(frame: string): void {
    this.eventCast(CNIOSocket.EVENT_HEARD);
    const out = { val: false };
    if (!this._receiver.receive(frame, frame.length)) {
      this.closeBroken();
      return;
    }
    while (this._receiver.isComplete(out)) {
      if (!out.val) return;
      const packet = this._receiver.getPacket();
      // Out of the buffer before anybody hears of it: a listener may clear the channel.
      this._receiver.cutPacket();
      this.takePacket(packet);
    }
    this.closeBroken();
  }

  override onDestroy(): void {
    window.removeEventListener('online', this.onNetworkBack);
    this.clear();
    super.onDestroy();
  }

  override toString(): string {
    return `[CNIOSocket id:${this.id}, state:${this._state}, proxies:${this._proxies}]`;
  }

  private get readyProxy(): CNConnect | null {
    return this._state === CNIOSocket.STATE_READY ? this._current : null;
  }

  /** The attempt may take so many milliseconds. False when the WebSocket can't even be made. */
  private openSocket(time: number): boolean {
    const url = `${isSecure() ? 'wss' : 'ws'}://${this._current?.host}:${this._current?.port}`;
    try {
      this._link = this._fworker ? new CNWorkerLink(url, this) : new CNDirectLink(url, this);
    } catch (error) {
      CTBaseConst.logDEB(`No WebSocket to ${url}`, String(error))();
      if (!this._fworker) return false;
      this._fworker = false;
      return this.openSocket(time);
    }
    this._timeout.delay = time;
    this._timeout.start();
    return true;
  }

  private tryNext(): void {
    this.dropLink();
    const next = this._proxies[this._sequence.shift() ?? -1];
    const hadSocket = this.hasSocket();
    if (next) this._current = next;
    if (!next || (this._state === CNIOSocket.STATE_RECONNECT && next.hasSocket() !== hadSocket)) this.setFailed();
    else if (!next.hasSocket()) this.setReady();
    else if (!this.openSocket(CNIOSocket.TIMEOUT_CONNECT)) this.tryNext();
  }

  private setReady(): void {
    this._state = CNIOSocket.STATE_READY;
    this.eventCast(CNIOSocket.EVENT_CONNECT);
  }

  private setFailed(): void {
    const dropped = this._state === CNIOSocket.STATE_RECONNECT;
    this._state = CNIOSocket.STATE_FAIL;
    const type = dropped ? CNIOSocket.EVENT_DISCONNECT : CNIOSocket.EVENT_CONNECT;
    this.eventCast(type, CNIOSocket.ERROR_CONNECT_FAIL);
  }

  private dropLink(): void {
    this._link?.close();
    this._link = null;
    this._timeout.reset();
    this._receiver.close();
  }

  /** What comes can't be read any more, so the connection is lost. */
  private closeBroken(): void {
    CTBaseConst.logDEB('<<< SOCKET_RECEIVE ERROR no pack', this._receiver.getData())();
    this.dropLink();
    this.onSocketClose();
  }

  private takePacket(packet: string): void {
    const text = packet.endsWith(PACK_END) ? packet.slice(0, -1) : packet;
    CTBaseConst.logDEB('<<< SOCKET_RECEIVE ', () => printTree(text) ?? `ERROR PARSE XML: ${text}`)();
    this._incoming.push(text);
    this.eventCast(CNIOSocket.EVENT_DATA);
  }
}

function isSecure(): boolean {
  return window.location.protocol !== 'http:';
}

function canUseWorker(): boolean {
  const { isMicrosoftEdge, isSafariApple, isAppleIphone, isMobilDevice, isFirefox } = CTBaseConst;
  const refused = [isMicrosoftEdge, isSafariApple, isAppleIphone, isMobilDevice, isFirefox];
  return 'Worker' in window && !refused.some((test) => test.call(CTBaseConst));
}
