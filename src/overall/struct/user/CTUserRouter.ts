import { CTEvent } from '../../events/CTEvent';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CNConst } from '../../network/CNConst';
import type { CNHandler } from '../../network/CNHandler';
import { CTNode } from '../../object/CTNode';
import type { CTUser } from './CTUser';
import type { CTUserArea, TRoute } from './CTUserArea';

/** Everything else concerns an account, so it is dropped when it arrives after the sign-out. */
const WITHOUT_ACCOUNT = ['author', 'logout'];

/** Owns the user's handlers of the server's services, and brings what arrives there to the area that takes it. */
export class CTUserRouter {
  private readonly m_handlers: CNHandler[] = [];
  private readonly m_answers: ReadonlyMap<string, TRoute>;
  private readonly m_commands: ReadonlyMap<string, TRoute>;

  constructor(
    private readonly m_user: CTUser,
    areas: readonly CTUserArea[],
  ) {
    this.m_answers = new Map(areas.flatMap((area) => [...area.answers]));
    this.m_commands = new Map(areas.flatMap((area) => [...area.commands]));
  }

  destroy(): void {
    for (const handler of this.m_handlers) handler.destroy();
  }

  open(path: string): CNHandler {
    const handler = this.m_user.session.handler(path);
    if (!handler) throw new Error(`CTUser: no service ${path}`);
    handler.addEventListener(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, CTEvent.CBind(this, this.onHttpReceive, path));
    handler.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCmdReceive, path));
    this.m_handlers.push(handler);
    return handler;
  }

  private onHttpReceive(event: CTEvent<CNCommandPack>, path: string): void {
    this.receive(this.m_answers, event, path);
  }

  private onCmdReceive(event: CTEvent<CNCommandPack>, path: string): void {
    this.receive(this.m_commands, event, path);
  }

  private receive(routes: ReadonlyMap<string, TRoute>, event: CTEvent<CNCommandPack>, path: string): void {
    const pack = event.context;
    const route = routes.get(path + pack.method) ?? routes.get(pack.method);
    const isWanted = this.m_user.isLogin || WITHOUT_ACCOUNT.includes(pack.method);
    if (isWanted) route?.(new CTNode(pack.response), event.error, pack);
    this.m_user.trace('in:', pack);
  }
}
