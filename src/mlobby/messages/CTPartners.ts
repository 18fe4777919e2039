import type { CEWinMessagePriv } from '../../overall/elements/messages/CEWinMessagePriv';
import { CNConst } from '../../overall/network/CNConst';
import { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import type { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { requestNode } from '../../overall/struct/requestNode';
import type { CTLobby } from '../CTLobby';
import { readInfo } from '../cabinet/readProfile';

/** Keeps the nicks and pictures in the conversations as the lobby's cache, or else the club, knows them. */
export class CTPartners {
  private readonly m_requests: CTRequests | null;
  private readonly m_cache: CTCacheUsers;

  constructor(
    private readonly m_win: CEWinMessagePriv,
    private readonly m_lobby: CTLobby,
    handler: CNHandler | null,
  ) {
    this.m_cache = m_lobby.cacheUsers;
    this.m_requests = handler && new CTRequests(handler);
  }

  destroy(): void {
    this.m_requests?.destroy();
  }

  /** `nick` counts for a player of whom little is known. */
  open(uid: string, nick: string): void {
    const known = this.m_cache.isInfoGame(uid) ?? this.m_cache.isAvatar(uid);
    const user = (known ?? this.m_cache.isStatus(uid))?.clone() ?? new CTUserInfo();
    this.m_win.addUserTab(known ? user : Object.assign(user, { m_id: uid, m_nick: nick }));
    if (!known) this.updateAvatar(uid, false);
  }

  /** Asks for a picture that the cache lacks; with `refresh` one that it has is shown anew. */
  updateAvatar(uid: string, refresh: boolean): void {
    const known = this.m_cache.isAvatar(uid);
    if (known && refresh) this.m_win.updateAvatarUser(known);
    if (known || this.m_requests?.isWaiting(uid)) return;
    const request = requestNode('user', { id: uid, type: 'fun' });
    const onEnd = (error: number, answer: CTNode | null): void => this.onInfo(uid, error ? null : answer);
    this.m_requests?.send(CNConst.METHOD_USER_INFO, request, onEnd, { topic: uid, kind: CNHandler.TYPE_SEND_HTTP });
  }

  updateNick(uid: string): void {
    const user = this.m_cache.isNick(uid);
    if (user) this.m_win.updateDataUser(user, false);
  }

  private onInfo(uid: string, answer: CTNode | null): void {
    const user = answer && readInfo(this.m_lobby, uid, answer);
    if (user) this.m_win.updateAvatarUser(user);
  }
}
