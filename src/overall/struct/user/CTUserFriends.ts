import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CNConst } from '../../network/CNConst';
import { CTDemand } from '../../object/CTDemand';
import type { CTNode } from '../../object/CTNode';
import { CTSOCUser } from '../CTSOCUser';
import { CTUserInfo } from '../CTUserInfo';
import { childNode, readInt, readText } from '../requestNode';
import type { CTFriendsLoader } from './CTFriendsLoader';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst } from './CTUserConst';
import type { TNetwork } from './socialCalls';

const LOADER = new CTDemand(() => import('./CTFriendsLoader'));

/**
 * The player's friends in the network around the client, by their ids there, and what the club says of those who play
 * here. `CTFriendsLoader` asks the network for them.
 */
export class CTUserFriends extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    [`/chat/${CNConst.METHOD_USER_FRIENDS_LIST}`, (answer, error) => this.onSendFriends(answer, error)],
  ]);
  override readonly commands = new Map<string, TRoute>([
    [`/chat/${CNConst.METHOD_CHAT_FRIENDS_SOC_ONLINE}`, (push) => this.onOnline(push)],
  ]);
  /** All of them; null until the network has told. */
  m_soc_friends: Map<string, CTSOCUser> | null = null;
  /** Those who use the application. */
  m_soc_friends_app: Map<string, CTSOCUser> | null = null;
  /** The others, as far as they have a photo. */
  m_list_visible_frnds: CTSOCUser[] | null = null;
  /** Profiles of those who use the application have come. */
  m_fload_friends_app = false;
  private m_loader: CTFriendsLoader | null = null;

  reset(): void {
    this.m_loader?.stop();
    this.m_loader = null;
    this.m_soc_friends = null;
    this.m_soc_friends_app = null;
    this.m_list_visible_frnds = null;
    this.m_fload_friends_app = false;
  }

  doGetFriends(network: TNetwork): void {
    void LOADER.load().then((code) => {
      if (!code || !this.m_user.isLogin) return;
      this.m_loader ??= new code.CTFriendsLoader(this.m_user, this, network);
      this.m_loader.doGetFriends();
    });
  }

  /** From here on lists and tables mark the friends. */
  installHooks(): void {
    CElementsConst.initFunFriendsSoc(
      (vuid) => this.isFriendSoc(vuid),
      (vuid) => this.getFriendSoc(vuid),
    );
  }

  /** The id may carry the network's prefix. */
  isFriendSoc(vuid: string): boolean {
    return this.getFriendSoc(vuid) !== null;
  }

  getFriendSoc(vuid: string): CTSOCUser | null {
    const id = CTUserInfo.getVUIDSocial(vuid);
    return (id && (this.m_soc_friends?.get(id) ?? this.m_soc_friends_app?.get(id))) || null;
  }

  sendEventFriendsUpdate(changed: readonly CTSOCUser[]): void {
    if (changed.length === 0 || !CTBaseConst.isSocials()) return;
    const records = new Map(changed.map((friend) => [friend.m_vuid, friend]));
    this.m_list_visible_frnds = this.m_list_visible_frnds?.filter(({ m_vuid }) => !records.has(m_vuid)) ?? null;
    this.m_user.dispatchEvent(CTUserConst.EVENT_FRIENDS_LIST_UPDATE, 0, records);
  }

  /** These players of the club have left. */
  setOffline(uids: readonly string[]): void {
    const gone = [...(this.m_soc_friends_app?.values() ?? [])].filter(({ m_id }) => uids.includes(m_id));
    for (const friend of gone) friend.m_online = false;
    this.sendEventFriendsUpdate(gone);
  }

  updateUserFriends(uid: string): void {
    const cache = this.m_user.m_p_cache_usr;
    const known = cache.isNick(uid);
    const friend = known?.m_vuid ? this.m_soc_friends_app?.get(CTUserInfo.getVUIDSocial(known.m_vuid)) : null;
    if (!known || !friend) return;
    const { m_status, m_avatar } = cache.isStatus(uid) ?? friend;
    if (friend.m_nick === known.m_nick && friend.m_status === m_status && friend.m_avatar === m_avatar) return;
    this.sendEventFriendsUpdate([Object.assign(friend, { m_nick: known.m_nick, m_status, m_avatar })]);
  }

  /** Who the friends are in the club. */
  private onSendFriends(answer: CTNode, error: number): void {
    const list = error ? null : childNode(answer, 'ok.friends');
    if (!list || !this.m_soc_friends_app) return;
    for (const node of list.getNodes('frnd') ?? []) {
      const vid = node.getAttr('vid');
      const friend = this.takeFriend(this.m_soc_friends_app, vid);
      friend.m_id = node.getAttr('id');
      friend.m_nick = readText(node, 'nick');
      friend.m_avatar = readInt(node, 'icon');
      friend.m_status = node.getAttr('status');
      friend.m_online = readInt(node, 'ison') > 0;
      this.cache(friend, vid);
    }
    this.m_loader?.doGetInfoUidsApp();
  }

  /** A friend has come, perhaps for the first time. */
  private onOnline(push: CTNode): void {
    const node = childNode(push, 'user');
    if (!node || !this.m_soc_friends_app) return;
    const { m_vuid: vid, m_id, m_nick, m_avatar, m_status, m_things } = CTUserInfo.parseUserDesc(node);
    const isKnown = this.m_soc_friends_app.has(CTUserInfo.getVUIDSocial(vid));
    const friend = this.takeFriend(this.m_soc_friends_app, vid);
    Object.assign(friend, { m_id, m_nick, m_avatar, m_status, m_online: true });
    this.m_user.m_p_cache_usr.addThings5(m_id, m_things); // the row that is drawn next reads them there
    if (isKnown) this.sendEventFriendsUpdate([friend]);
    this.cache(friend, vid);
    this.m_user.m_p_cache_usr.addOnline(m_id, true);
    if (!isKnown) this.m_loader?.addAppFriend(friend.m_vuid);
  }

  private takeFriend(friends: Map<string, CTSOCUser>, vid: string): CTSOCUser {
    const id = CTUserInfo.getVUIDSocial(vid);
    const friend = friends.get(id) ?? new CTSOCUser(id);
    friends.set(id, friend);
    return friend;
  }

  /** The values are taken first and the avatar leads: a new nick or status in the cache calls `updateUserFriends`. */
  private cache({ m_id, m_nick, m_avatar, m_status }: CTSOCUser, vid: string): void {
    const cache = this.m_user.m_p_cache_usr;
    const record = cache.addAvatar(m_id, m_avatar);
    cache.addNick(m_id, m_nick);
    cache.addStatus(m_id, m_status);
    if (record) record.m_vuid = vid;
  }
}
