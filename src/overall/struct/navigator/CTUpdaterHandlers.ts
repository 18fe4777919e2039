import { CTEvent } from '../../events/CTEvent';
import type { CNCommandPack } from '../../network/CNCommandPack';
import { CNConst } from '../../network/CNConst';
import type { CNHandler } from '../../network/CNHandler';
import type { CTNode } from '../../object/CTNode';
import { CTRequests } from '../CTRequests';
import type { CTHandlerData } from '../games/CTHandlerData';
import { childNode, requestNode } from '../requestNode';
import { CTUpdater } from './CTUpdater';
import { readHands } from './readHands';

/** Which session the server has dropped. */
export interface TLobbyDrop {
  m_id: string;
  m_ip: string;
}

/** Follows the games that the server offers, with their rooms and counts. */
export class CTUpdaterHandlers extends CTUpdater {
  /** The server ends this session; context: `TLobbyDrop`. */
  static readonly EVENT_LOBBY_DROP = 'event_lobby_drop';
  /** The server has waited too long for the player. */
  static readonly EVENT_LOBBY_TIMEOUT = 'event_lobby_timeout';

  /** The list was refused, or has not come in time; `setIn` asks again. */
  static readonly EVENT_LIST_FAIL = 'event_list_fail';

  private m_asked = false;
  private readonly m_requests: CTRequests;

  constructor(
    private readonly m_handler: CNHandler,
    private readonly m_handlers: ReadonlyMap<string, CTHandlerData>,
    /** "g_" and a game number → name of its handler. */
    private readonly m_games: Map<string, string>,
    private readonly m_own = false,
  ) {
    super();
    this.m_requests = new CTRequests(m_handler);
    m_handler.addEventListener(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, CTEvent.CBind(this, this.onAnswer));
    m_handler.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCommand));
  }

  /** Asks for the list once. */
  setIn(): void {
    if (this.m_asked) return;
    const request = requestNode('room', { currency: 'all', type: 'all' });
    this.m_asked = true;
    const onLate = (answer: CTNode | null): void => this.readList(answer, true);
    this.m_requests.send(CNConst.METHOD_HANDLE_LIST, request, (error, answer) => this.onList(error, answer), {
      onLate,
    });
  }

  clear(): void {
    this.m_handler.removeEventListener(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, CTEvent.CBind(this, this.onAnswer));
    this.m_handler.removeEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onCommand));
    this.m_requests.cancel();
    if (this.m_own) this.m_handler.destroy();
    this.listenersClear();
  }

  private onAnswer(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (!event.error) this.readEnd(method, response);
  }

  /** Without an answer the games that an update has named have to do. */
  private onList(error: number, answer: CTNode | null): void {
    if (error) this.m_asked = false;
    if (!error) this.readList(answer, true);
    else if (!this.isIn() && this.games.some(hasRooms)) this.castChange();
    if (this.isIn()) return;
    this.m_asked = false;
    this.eventCast(CTUpdaterHandlers.EVENT_LIST_FAIL, error);
  }

  private onCommand(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    if (method === CNConst.METHOD_LOBBY_UPDATE) this.readList(response, false);
    else this.readEnd(method, response);
  }

  /** An update may name only what has changed, and come before the list: the lobby begins when it knows all games. */
  private readList(answer: CTNode | null, isList: boolean): void {
    const hands = answer && (childNode(answer, 'hands') ?? childNode(answer, 'ok.hands'));
    if (!hands) return;
    readHands(hands, this.m_handlers, this.m_games);
    if (isList || this.isIn() || this.games.every(hasRooms)) this.castChange();
  }

  private get games(): CTHandlerData[] {
    return [...this.m_handlers.values()];
  }

  private readEnd(method: string, answer: CTNode | null): void {
    if (method === CNConst.METHOD_LOBBY_TIMEOUT) this.eventCast(CTUpdaterHandlers.EVENT_LOBBY_TIMEOUT);
    if (method !== CNConst.METHOD_LOBBY_DROP) return;
    const session = answer && childNode(answer, 'session');
    const drop: TLobbyDrop = { m_id: session?.getAttr('id') ?? '', m_ip: session?.getAttr('ip') ?? '' };
    this.eventCast(CTUpdaterHandlers.EVENT_LOBBY_DROP, 0, drop);
  }
}

function hasRooms(game: CTHandlerData): boolean {
  return game.m_rooms.length > 0;
}
