import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent, type TListener } from '../events/CTEvent';
import { CNConst } from '../network/CNConst';
import { CNErrors } from '../network/CNErrors';
import type { CNetwork } from '../network/CNetwork';
import type { CNHandler } from '../network/CNHandler';
import type { CNSession } from '../network/CNSession';
import { CTObject } from '../object/CTObject';
import type { CTCacheUsers } from './CTCacheUsers';
import { CTUser } from './user/CTUser';
import type { CTUserLobby, CTUserSession } from './user/CTUserSession';

/** What the facade needs of the application controller that owns it. */
export interface CTSessionControl {
  network(): CNetwork | null;
  lobby(): CTUserLobby & { readonly cacheUsers: CTCacheUsers };
}

/** Context of the facade's events. */
export interface CTSessionContext {
  space: CTSession;
}

const NOT_OPENED: readonly number[] = [
  CNErrors.ERROR_NO_CONFIG_CHANNEL,
  CNErrors.ERROR_NO_CONNECT_CHANNEL,
  CNErrors.ERROR_NO_OPEN_SESSION,
];

/**
 * The session as the rest of the client sees it: opens it, owns the signed-in user and makes the service handlers.
 * After a loss the application controller builds a new one.
 */
export class CTSession implements CTUserSession {
  /** The session is open, or with an error could not be opened. Context: `CTSessionContext`. */
  static readonly EVENT_OPEN = 'sessionOpen';
  /** A working connection is lost; the error is one of `CNErrors`. Context: `CTSessionContext`. */
  static readonly EVENT_DISCONNECT = 'sessionDisconnect';

  /** The session's own handlers, there from the first `doOpen` on. */
  m_lobbyIO: CNHandler | null = null;
  m_sessionIO: CNHandler | null = null;
  private m_session: CNSession | null = null;
  private m_dispatcher: CTObject | null = null;
  private m_user: CTUser | null = null;

  constructor(private readonly m_control: CTSessionControl) {
    const console = CTBaseConst.getConsole();
    console.add('so', this.doOpen, this, 'Open session - get key (Открытие сессии, получение ключей)');
    console.add('sc', this.doClose, this, 'Close session (Закрытие сессии)');
  }

  get control(): CTSessionControl {
    return this.m_control;
  }

  get lobby(): ReturnType<CTSessionControl['lobby']> {
    return this.m_control.lobby();
  }

  /** The signed-in user; there from the first successful open until the end of the facade. */
  get user(): CTUser | null {
    return this.m_user;
  }

  get isOpen(): boolean {
    return !!this.m_session?.available;
  }

  /** The server's id of the session. */
  get id(): string | null {
    return this.m_session?.session ?? null;
  }

  get key(): string | null {
    return this.m_session?.key ?? null;
  }

  get hash(): string | null {
    return this.m_session?.hash ?? null;
  }

  /** Ends in `EVENT_OPEN`, possibly before it returns; false when the session is open already. */
  doOpen(): boolean {
    const network = this.m_control.network();
    if (this.isOpen || !network) return false;
    const session = network.getSession();
    this.m_session = session;
    network.addEventListener(CNConst.NET_EVENT_FATAL_ERROR, CTEvent.CBind(this, this.onFatalError));
    session.addEventListener(CNConst.SESSION_EVENT_CREATE, CTEvent.CBind(this, this.onReady));
    network.sessionConnect();
    this.m_lobbyIO = session.hendlerLobyy();
    this.m_sessionIO = session.hendlerSession();
    CTBaseConst.getConsole().log('session opening...');
    return true;
  }

  doClose(): void {
    CTBaseConst.getConsole().log('session closing...');
    if (!this.isOpen) return;
    this.m_user?.doLogout();
    this.m_session?.onSessionClose();
  }

  destroy(): void {
    this.m_user?.destroy();
    this.m_user = null;
    this.m_dispatcher = CTObject.destroyCVObject(this.m_dispatcher);
    this.m_control
      .network()
      ?.removeEventListener(CNConst.NET_EVENT_FATAL_ERROR, CTEvent.CBind(this, this.onFatalError));
    this.m_session?.removeEventListener(CNConst.SESSION_EVENT_CREATE, CTEvent.CBind(this, this.onReady));
  }

  /** A new handler for a service path, which the caller destroys; none before the first `doOpen`. */
  handler(path: string | null = null): CNHandler | null {
    return this.m_session?.handlerCreate(path) ?? null;
  }

  /** Opens a value that the server scrambled with the session's key. */
  decode(text: string): string | null {
    return (text && this.m_session?.decode(text)) || null;
  }

  addEventListener(type: string, record: TListener): void {
    this.dispatcher.addEventListener(type, record);
  }

  removeEventListener(type: string, record: TListener): void {
    this.m_dispatcher?.removeEventListener(type, record);
  }

  dispatchEvent(type: string, error = 0): void {
    const context: CTSessionContext = { space: this };
    this.dispatcher.eventCast(type, error, context);
  }

  private get dispatcher(): CTObject {
    this.m_dispatcher ??= new CTObject();
    return this.m_dispatcher;
  }

  private onReady(): void {
    this.m_user?.destroy();
    this.m_user = new CTUser(this.lobby.cacheUsers, this);
    CTBaseConst.getConsole().log('session create ok key=***');
    this.dispatchEvent(CTSession.EVENT_OPEN);
  }

  private onFatalError(event: CTEvent): void {
    const type = NOT_OPENED.includes(event.error) ? CTSession.EVENT_OPEN : CTSession.EVENT_DISCONNECT;
    this.dispatchEvent(type, event.error);
  }
}
