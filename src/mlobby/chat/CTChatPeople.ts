import type { CEListUsers } from '../../overall/elements/people/CEListUsers';
import type { CTNode } from '../../overall/object/CTNode';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTLobby } from '../CTLobby';
import type { TChatLine } from './chatLines';
import { sortChatUsers } from './sortChatUsers';

/** The people in the room of the lobby chat: what the server tells of them, for the list and the lobby's cache. */
export class CTChatPeople {
  constructor(
    private readonly m_list: CEListUsers,
    private readonly m_lobby: CTLobby,
  ) {}

  clear(): void {
    this.m_list.clearList();
  }

  /** Everybody who is in the room. */
  setUsers(nodes: readonly CTNode[]): void {
    this.m_list.clearList();
    const known = nodes.map((node) => this.learn(node)).filter((user) => user !== null);
    const users = new Map(known.map((user) => [user.m_id, user]));
    const self = this.getSelf();
    if (self && !users.has(self.m_id)) users.set(self.m_id, self);
    this.m_list.setElsSort(users, this.getSelfId(), sortChatUsers);
  }

  enter(node: CTNode): void {
    const user = this.learn(node);
    if (!user || this.m_list.updateUser(user, this.getSelfId())) return;
    this.m_list.addEl(user, this.getSelfId(), sortChatUsers);
  }

  leave(node: CTNode): void {
    const user = CTUserInfo.parseUserChat(node);
    if (user) this.store(user, false);
    this.m_list.delEl(node.getAttr('uid'));
  }

  /** Learns from a line who has written it; gives the writer's status, which the line may leave out. */
  hear({ uid, nick, status, color }: TChatLine): string {
    const cache = this.m_lobby.cacheUsers;
    const known = cache.isChat(uid);
    const current = status || (known?.m_status ?? '');
    if (!nick && !current) return ''; // the club has written it
    if (!known || known.m_nick !== nick || known.m_status !== current) {
      cache.addChat(uid, nick, current, color, known?.m_ids, true);
    }
    return current;
  }

  /** Who speaks is here, also when the list does not know it. */
  showSpeaker(uid: string): void {
    const user = this.m_list.getItemEid(uid) ? null : this.m_lobby.cacheUsers.isChat(uid);
    if (user) this.m_list.addEl(user, '', sortChatUsers);
  }

  /** The cache has learnt something new of a player. */
  update(uid: string): void {
    const user = this.m_lobby.cacheUsers.isNick(uid);
    if (user) this.m_list.updateUser(user, this.getSelfId());
  }

  updateSelf(): void {
    const self = this.getSelf();
    if (self) this.m_list.updateUser(self, self.m_id);
  }

  /** Null for a node that describes nobody. */
  private learn(node: CTNode): CTUserInfo | null {
    const user = CTUserInfo.parseUserChat(node);
    if (!user) return null;
    this.store(user, true);
    this.m_lobby.cacheUsers.addAvatar(user.m_id, user.m_avatar);
    this.m_lobby.cacheUsers.addThings5(user.m_id, user.m_things);
    return user;
  }

  private store({ m_id, m_nick, m_status, m_color, m_ids, m_vuid }: CTUserInfo, online: boolean): void {
    this.m_lobby.cacheUsers.addChat(m_id, m_nick, m_status, m_color, m_ids, online, m_vuid);
  }

  private getSelfId(): string {
    return this.m_lobby.user?.isLogin ? String(this.m_lobby.user.id) : '';
  }

  /** What others may know of the signed-in player; null for a guest. */
  private getSelf(): CTUserInfo | null {
    const user = this.m_lobby.user;
    if (!user?.isLogin) return null;
    const { m_id, m_vuid, m_nick, m_color, m_status, m_ids, m_avatar, m_things } = user;
    return Object.assign(new CTUserInfo(), { m_id, m_vuid, m_nick, m_color, m_status, m_ids, m_avatar, m_things });
  }
}
