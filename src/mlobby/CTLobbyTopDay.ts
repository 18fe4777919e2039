import { CTEvent } from '../overall/events/CTEvent';
import type { CNCommandPack } from '../overall/network/CNCommandPack';
import { CNConst } from '../overall/network/CNConst';
import type { CNHandler } from '../overall/network/CNHandler';
import { CTTopDayCash } from '../overall/struct/CTTopDayCash';
import type { CTTopDayDataAll } from '../overall/struct/CTTopDayDataAll';
import { childNode, requestNode } from '../overall/struct/requestNode';
import type { CTLobby } from './CTLobby';
import { CTLobbyConst } from './CTLobbyConst';
import type { ILobbyPart } from './ILobbyPart';

const METHOD = 'topday';
/** Milliseconds between two requests for the same game while no complete answer comes. */
const PAUSE = 120_000;

/** Asks the server for the best players of the day, seldom, and keeps what it says. */
export class CTLobbyTopDay implements ILobbyPart {
  private m_cache = new CTTopDayCash();
  private m_handler: CNHandler | null = null;

  constructor(private readonly m_lobby: CTLobby) {}

  /** Goes on with a new session. */
  open(): void {
    this.m_handler?.destroy();
    this.m_handler = this.m_lobby.session?.handler('/top/') ?? null;
    this.m_handler?.addEventListener(CNConst.HANDLER_EVENT_RECEIVE_ANSWER, CTEvent.CBind(this, this.onAnswer));
  }

  /** The lists say what the player has reached. */
  forget(): void {
    this.m_cache = new CTTopDayCash();
  }

  /** What is known of a game; when that is not enough, the server is asked. */
  get(game: string): CTTopDayDataAll | null {
    const known = this.m_cache.isTop(game);
    if (!known) this.send(game);
    return known;
  }

  send(game: string): void {
    const user = this.m_lobby.user;
    if (!user?.isLogin || !this.m_handler) return;
    const now = Date.now();
    const sent = this.m_cache.m_time_send.get(game);
    if (sent !== undefined && now - sent < PAUSE) return;
    this.m_cache.m_time_send.set(game, now);
    const last = this.m_cache.isBadLast(game) ? '1' : '0';
    const request = requestNode('top', { game, uid: user.id, last, date: this.m_cache.getCurDate() });
    this.m_handler.send(METHOD, request, null, undefined, CNConst.ADRESS_TO_PROGRAM);
  }

  onAnswer(event: CTEvent<CNCommandPack>): void {
    const { method, response } = event.context;
    const data = method === METHOD && response ? childNode(response, 'ok') : null;
    const top = data && this.m_cache.setData(data, this.m_lobby.user?.id ?? 0);
    if (!top) return;
    this.m_cache.m_time_send.set(top.m_gid, 0);
    this.m_lobby.dispatchEvent(new CTEvent(CTLobbyConst.EVENT_RECIVER_TOPDAY, 0, top));
  }
}
