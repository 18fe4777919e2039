import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../elements/CElementsConst';
import { CNConst } from '../../network/CNConst';
import { parseIntDef } from '../../object/parseIntDef';
import { CTSOCUser } from '../CTSOCUser';
import { requestNode } from '../requestNode';
import type { CTUser } from './CTUser';
import { CTUserConst } from './CTUserConst';
import type { CTUserFriends } from './CTUserFriends';
import { askRights, friendsSource, type IFriendsSource, type TNetwork, watchRights } from './socialCalls';
import { clientType } from './socialRequests';

/** So many profiles are asked for at once. */
const BATCH = 100;
/** So many friends who do not play here get their profiles. */
const MAX_OTHERS = 51;

/** Asks the network around the client for the friends of one sign-in: all, those who play here, and their profiles. */
export class CTFriendsLoader {
  /** Null after the sign-out: late answers count for nothing. */
  private m_source: IFriendsSource | null;
  /** Ids whose profiles are still to be fetched: of those who play here, and of the others. */
  private readonly m_list_friends_info: string[] = [];
  private m_list_get_info: string[] = [];
  private readonly m_unwatch: (() => void) | null;

  constructor(
    private readonly m_user: CTUser,
    private readonly m_friends: CTUserFriends,
    private readonly m_network: TNetwork,
  ) {
    this.m_source = friendsSource(m_network, m_user.lobby.okquery ?? null);
    this.m_unwatch = m_network === 'vk' ? watchRights((bits) => this.onSettingsChanged(bits)) : null;
  }

  stop(): void {
    this.m_source = null;
    this.m_unwatch?.();
  }

  doGetFriends(): void {
    if (this.hasRight()) this.m_source?.askFriends((friends) => this.m_source && this.onGetFriends(friends));
  }

  /** Asks VK for those of the access bits that are not granted yet. Its box would cover a game that was just resumed. */
  doGetSetingsVK(bits: number): void {
    const missing = bits & ~this.m_user.m_api_settings;
    if (missing && !this.m_user.m_freplace) askRights(missing);
  }

  /** Somebody has begun to play here. */
  addAppFriend(id: string): void {
    this.m_list_friends_info.push(id);
    this.doGetInfoUidsApp();
  }

  doGetInfoUidsApp(): void {
    this.doGetInfoUids(this.m_list_friends_info, (people) => {
      this.m_friends.m_soc_friends_app ??= new Map();
      const changed = takeProfiles(this.m_friends.m_soc_friends_app, people);
      this.m_friends.m_fload_friends_app = true;
      this.m_friends.sendEventFriendsUpdate(changed);
      if (this.m_list_friends_info.length > 0) this.doGetInfoUidsApp();
    });
  }

  /** VK tells of friends only once the player allows it, which is asked for here. */
  private hasRight(): boolean {
    if (this.m_network !== 'vk' || this.m_user.isVKSetingsFriend()) return true;
    this.doGetSetingsVK(CTUserConst.USER_ACCEPT_SETINGS_FRIENDS);
    return false;
  }

  private onSettingsChanged(bits: string): void {
    this.m_user.m_api_settings = parseIntDef(bits);
    if (this.m_user.isVKSetingsFriend()) {
      // the list of all friends leads on to those who play here
      if (!this.m_friends.m_soc_friends) this.doGetFriends();
      else if (!this.m_friends.m_soc_friends_app) this.doGetFriendsApp();
    }
    this.m_user.dispatchEvent(CElementsConst.EVENT_CHANGE_SETINGS_SOC, 0, this.m_user.m_api_settings);
  }

  private onGetFriends(friends: CTSOCUser[]): void {
    this.m_friends.m_soc_friends ??= new Map();
    for (const friend of friends) if (friend.m_vuid) this.m_friends.m_soc_friends.set(friend.m_vuid, friend);
    this.m_friends.installHooks();
    this.m_user.dispatchEvent(CTUserConst.EVENT_FB_LIST_UPDATE);
    this.doGetFriendsApp();
  }

  private doGetFriendsApp(): void {
    if (this.hasRight()) this.m_source?.askAppUsers((ids) => this.m_source && this.onGetFriendsApp(ids));
  }

  private onGetFriendsApp(ids: string[]): void {
    this.m_friends.m_soc_friends_app ??= new Map();
    for (const id of ids.filter(Boolean)) {
      this.m_friends.m_soc_friends_app.set(id, new CTSOCUser(id));
      this.m_list_friends_info.push(id);
    }
    this.doSendFriends();
    const others = this.getOthers().slice(0, MAX_OTHERS);
    this.m_list_get_info = others.map(({ m_vuid }) => m_vuid);
    if (others.length > 0) this.doGetInfoUidsNoApp();
  }

  /** Asks the club who the friends are there. */
  private doSendFriends(): void {
    const friends = inOrder(this.m_friends.m_soc_friends_app);
    if (friends.length === 0) return;
    const prefix = CTBaseConst.SOCIAL_CLIENT + clientType();
    const request = requestNode('friends', { id: this.m_user.m_id });
    for (const { m_vuid } of friends) request.addNode(requestNode('frnd', { id: prefix + m_vuid }));
    this.m_user.m_contactsIO.sockSend(CNConst.METHOD_USER_FRIENDS_LIST, request, CNConst.ADRESS_TO_PROGRAM);
  }

  private doGetInfoUidsNoApp(): void {
    this.doGetInfoUids(this.m_list_get_info, (people) => {
      this.m_friends.m_soc_friends ??= new Map();
      takeProfiles(this.m_friends.m_soc_friends, people);
      if (this.m_list_get_info.length > 0) this.doGetInfoUidsNoApp();
      else this.showOthers();
    });
  }

  private showOthers(): void {
    const visible = this.getOthers().filter(({ m_photo }) => m_photo);
    this.m_friends.m_list_visible_frnds = visible;
    this.m_user.dispatchEvent(CTUserConst.EVENT_FRIENDS_VISIBLE_UPDATE, 0, visible);
  }

  private doGetInfoUids(queue: string[], then: (people: CTSOCUser[]) => void): void {
    this.m_source?.askProfiles(queue.splice(0, BATCH).join(','), (people) => this.m_source && then(people));
  }

  private getOthers(): CTSOCUser[] {
    const { m_soc_friends, m_soc_friends_app } = this.m_friends;
    return inOrder(m_soc_friends).filter(({ m_vuid }) => !m_soc_friends_app?.has(m_vuid));
  }
}

/** As an object orders its keys: small whole numbers ascending, then the other ids as they came. */
function inOrder(friends: ReadonlyMap<string, CTSOCUser> | null): CTSOCUser[] {
  return Object.values(Object.fromEntries(friends ?? []));
}

/** Gives the records that were there already. */
function takeProfiles(friends: Map<string, CTSOCUser>, people: readonly CTSOCUser[]): CTSOCUser[] {
  const changed: CTSOCUser[] = [];
  for (const { m_vuid, m_first_name, m_last_name, m_nickname, m_photo } of people) {
    if (!m_vuid) continue;
    const known = friends.get(m_vuid);
    const friend = known ?? new CTSOCUser(m_vuid);
    friends.set(m_vuid, Object.assign(friend, { m_first_name, m_last_name, m_photo }, m_nickname && { m_nickname }));
    if (known) changed.push(known);
  }
  return changed;
}
