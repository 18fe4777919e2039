import type { CELongUsers } from '../../overall/elements/people/CELongUsers';
import type { TListedUser } from '../../overall/elements/people/CEUserRow';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSteps } from '../../overall/object/CTSteps';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTLobby } from '../CTLobby';

/** So many people are read in one go: a slow phone does that within a frame or two. */
const SLICE = 250;

/** The people in the room of the lobby chat: what the server tells of them, for the list and the lobby's cache. */
export class CTChatPeople {
  /** What the room tells while its people are still being read waits for them. */
  private readonly m_steps = new CTSteps();

  constructor(
    private readonly m_list: CELongUsers,
    private readonly m_lobby: CTLobby,
  ) {}

  clear(): void {
    this.m_steps.clear();
    this.m_list.setUsers(new Map());
  }

  /** Everybody who is in the room. */
  setUsers(nodes: readonly CTNode[]): void {
    const users = new Map<string, TListedUser>();
    const add = (user: CTUserInfo | null): void => {
      if (user) users.set(user.m_id, this.toEntry(user));
    };
    this.clear();
    add(this.getSelf());
    for (let from = 0; from < nodes.length; from += SLICE) {
      this.m_steps.run(() => {
        for (const node of nodes.slice(from, from + SLICE)) add(this.learn(node));
      });
      if (nodes.length > SLICE) this.m_steps.pause();
    }
    this.m_steps.run(() => this.m_list.setUsers(users));
  }

  enter(node: CTNode): void {
    this.m_steps.run(() => this.show(this.learn(node)));
  }

  leave(node: CTNode): void {
    this.m_steps.run(() => {
      const user = CTUserInfo.parseUserChat(node);
      if (user) this.store(user, false);
      this.m_list.delUser(node.getAttr('uid'));
    });
  }

  /** Who speaks is here, also when the list does not know it. */
  showSpeaker(uid: string): void {
    this.m_steps.run(() => {
      if (!this.m_list.hasUser(uid)) this.show(this.m_lobby.cacheUsers.isChat(uid));
    });
  }

  /** The cache has learnt something new of a player. */
  update(uid: string): void {
    if (this.m_list.hasUser(uid)) this.show(this.m_lobby.cacheUsers.isNick(uid));
  }

  updateSelf(): void {
    this.m_steps.run(() => {
      if (this.m_list.hasUser(this.m_lobby.uid)) this.show(this.getSelf());
    });
  }

  private show(user: CTUserInfo | null): void {
    if (user) this.m_list.setUser(this.toEntry(user.clone()));
  }

  private toEntry(user: CTUserInfo): TListedUser {
    return { user, self: user.m_id === this.m_lobby.uid };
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

  /** What others may know of the signed-in player; null for a guest. */
  private getSelf(): CTUserInfo | null {
    const user = this.m_lobby.user;
    if (!user?.isLogin) return null;
    const { m_id, m_vuid, m_nick, m_color, m_status, m_ids, m_avatar, m_things } = user;
    return Object.assign(new CTUserInfo(), { m_id, m_vuid, m_nick, m_color, m_status, m_ids, m_avatar, m_things });
  }
}
