import { CTEvent } from '../../events/CTEvent';
import { CNHandler } from '../../network/CNHandler';
import { CTNode } from '../../object/CTNode';
import { CTCacheUsers } from '../CTCacheUsers';
import { CTUser } from './CTUser';

interface Sent {
  id: number;
  path: string;
  handler: number;
  request: CTNode;
}

/** For tests: a user whose services the test plays itself, in any order it likes. */
export class TestAccount {
  readonly sent: Sent[] = [];
  /** The refund windows that the lobby was asked for: mask and seconds. */
  readonly windows: [number, number][] = [];
  atTable = false;
  readonly user: CTUser;
  private readonly m_handlers: CNHandler[] = [];
  private m_last_id = 0;

  constructor() {
    const lobby = {
      handlers: new Map([['durak', {}]]),
      network: null,
      getCodeGame: (id: string) => (id === '7' ? 'durak' : 'chess'),
      isLocationGame: () => this.atTable,
      showWindowRefundPay: (mask: number, seconds: number) => this.windows.push([mask, seconds]),
    };
    this.user = new CTUser(new CTCacheUsers(), {
      lobby,
      id: 'sid',
      key: 'secretkey',
      handler: (path) => this.open(path),
      decode: (text) => text,
    });
  }

  /** A member with the id 5, signed in. */
  static signedIn(): TestAccount {
    const account = new TestAccount();
    account.signIn();
    return account;
  }

  signIn(): void {
    this.user.doLogin('anna', 'secret', '1');
    this.answer('author', '<ok><user id="5" limit="1"/></ok>');
  }

  /** Answers the oldest request of that method that still waits. */
  answer(method: string, xml: string, error = 0): void {
    const at = this.sent.findIndex(({ path }) => path.endsWith(`/${method}`));
    if (at < 0) throw new Error(`nobody asked for ${method}`);
    const [{ id, handler }] = this.sent.splice(at, 1);
    this.m_handlers.find((one) => one.id === handler)?.receiveAnswer(id, new CTNode(xml), error);
  }

  /** Sends a command of the server, with a number when it has one, to every handler of its path. */
  push(path: string, xml: string, id: number | null = null): void {
    const method = path.slice(path.lastIndexOf('/') + 1);
    const service = path.slice(0, -method.length);
    const number = id === null ? '' : ` id="${id}"`;
    for (const handler of this.m_handlers.filter((one) => one.path === service)) {
      handler.cmdReceive(method, new CTNode(`<csc${number}>${xml}</csc>`));
    }
  }

  /** The methods of the requests that wait for an answer. */
  waiting(): string[] {
    return this.sent.map(({ path }) => path.slice(path.lastIndexOf('/') + 1));
  }

  /** Notes the events of these types as they come: type, error and context. */
  record(...types: string[]): [string, number, unknown][] {
    const events: [string, number, unknown][] = [];
    for (const type of types) {
      const note = (event: CTEvent) => events.push([event.type, event.error, event.context]);
      this.user.addEventListener(type, CTEvent.CBind(null, note));
    }
    return events;
  }

  private open(path: string): CNHandler {
    const handler = new CNHandler(path, {
      id: 1,
      isSocket: true,
      isHTTP: true,
      send: (id, pathMethod, _adress, request) => {
        this.sent.push({ id: ++this.m_last_id, path: pathMethod, handler: id, request: new CTNode(request) });
        return this.m_last_id;
      },
      urlSend: () => -1,
    });
    this.m_handlers.push(handler);
    return handler;
  }
}
