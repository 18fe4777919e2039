import { CElementsConst } from '../../elements/CElementsConst';
import { CNConst } from '../../network/CNConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { CTContact } from '../CTContact';
import { CTUserInfo } from '../CTUserInfo';
import { childNode, readInt, readText, requestNode } from '../requestNode';
import { CTUserArea, type TRoute } from './CTUserArea';
import { CTUserConst } from './CTUserConst';
import type { TAsking } from './CTUserRequests';

/** The server answers so when the contact is on the list, or off it, already. */
const ERROR_NOTHING_TO_DO = 12;

/** Friends and black list: who is on them, and who of them is online. */
export class CTUserContacts extends CTUserArea {
  override readonly answers = new Map<string, TRoute>([
    ['prof_fb', (answer, error) => this.onProfileFB(answer, error)],
    ['/chat/contact_online', (answer, error) => this.onOpenContacts(answer, error)],
    ['/chat/contact_obtain', (answer, error) => this.onGetContacts(answer, error)],
    ['/chat/contact_offline', (_, error) => this.onCloseContacts(error)],
    ['/chat/contact_add', (answer, error) => this.onAddContact(answer, error)],
    ['/chat/contact_del', (answer, error) => this.onDelContact(answer, error)],
  ]);
  override readonly commands = new Map<string, TRoute>([['/chat/contactstate', (push) => this.onContactState(push)]]);

  /** The lists themselves, with every load of the profile. The first ones begin to follow who is online. */
  onProfileFB(answer: CTNode, error: number): void {
    const user = this.m_user;
    if (!user.m_first_load_profil) this.begin();
    if (error) user.trace('profile FB load error', error);
    const data = error ? null : childNode(answer, 'ok');
    if (!data) return;
    const before = user.m_contacts;
    user.m_contacts = new Map();
    for (const node of data.getNodes('friendslist.user') ?? []) this.addListed(node, true, before);
    for (const node of data.getNodes('enemieslist.user') ?? []) this.addListed(node, false, before);
    CElementsConst.initFunFriendsBlack(
      (uid) => user.isFriend(uid),
      (uid) => user.isBlack(uid),
    );
    user.dispatchEvent(CTUserConst.EVENT_FB_LIST_UPDATE);
  }

  /** Asks for the own contacts: one of the `METHOD_CHAT_CONTACTS_` methods. */
  ask(method: string): boolean {
    return this.m_user.isLogin && this.send(method, {});
  }

  doAddContact(uid: string, friend: boolean): void {
    const user = this.m_user;
    if (!user.isLogin || !user.m_fopenn_contacts) return;
    const limit = friend ? CTUserInfo.getMaxRowFriends(user.m_status) : CTUserInfo.getMaxRowBlack(user.m_status);
    if (user.getCountList(friend) < limit) this.sendChange(CNConst.METHOD_CHAT_CONTACT_ADD, uid, friend);
    else user.dispatchEvent(friend ? CTUserConst.EVENT_FB_MAX_FRIENDS : CTUserConst.EVENT_FB_MAX_BLACK);
  }

  doDelContact(uid: string, friend: boolean): void {
    if (!this.m_user.isLogin || !this.m_user.m_fopenn_contacts) return;
    this.sendChange(CNConst.METHOD_CHAT_CONTACT_DEL, uid, friend);
  }

  onOpenContacts(answer: CTNode, error: number): void {
    const data = error ? null : childNode(answer, 'ok');
    if (data) this.parseOpenContacts(data);
  }

  /** Another connection of this player may have followed the contacts before; if not, this one begins. */
  onGetContacts(answer: CTNode, error: number): void {
    const data = error ? null : childNode(answer, 'ok');
    if (data && !this.parseOpenContacts(data)) this.ask(CNConst.METHOD_CHAT_CONTACTS_OPEN);
  }

  onCloseContacts(error: number): void {
    if (!error) this.m_user.m_fopenn_contacts = false;
  }

  onAddContact(answer: CTNode, error: number): void {
    const data = this.readChange(answer, error);
    const type = data?.getAttr('type');
    if (!data || (type !== 'friend' && type !== 'enemy')) return;
    const user = this.m_user;
    const uid = data.getAttr('user');
    const nick = readText(data, 'nick');
    const status = user.m_p_cache_usr.isStatus(uid)?.m_status ?? '';
    user.m_p_cache_usr.addNick(uid, nick);
    user.m_contacts ??= new Map();
    const contact = user.m_contacts.get(uid) ?? new CTContact(user.m_id);
    contact.setContact(contact.m_id, uid, nick, status, type === 'friend', data.getAttr('state') === 'online');
    user.m_contacts.set(uid, contact);
    user.dispatchEvent(CTUserConst.EVENT_FB_LIST_UPDATE);
  }

  onDelContact(answer: CTNode, error: number): void {
    const data = this.readChange(answer, error);
    if (!data || !this.m_user.m_contacts?.delete(data.getAttr('user'))) return;
    this.m_user.dispatchEvent(CTUserConst.EVENT_FB_LIST_UPDATE);
  }

  /** Players came or went. */
  onContactState(push: CTNode): void {
    const users = push.getNodes('user') ?? [];
    const touched = users.filter((node) => this.setOnline(node.getAttr('uid'), node.getAttr('state')));
    if (touched.length > 0) this.m_user.dispatchEvent(CTUserConst.EVENT_FB_STATUS_UPDATE);
    const gone = users.filter((node) => node.getAttr('state') === 'offline');
    this.m_user.m_friends.setOffline(gone.map((node) => node.getAttr('uid')));
  }

  private begin(): void {
    const user = this.m_user;
    user.m_first_load_profil = true;
    this.ask(user.m_freplace ? CNConst.METHOD_CHAT_CONTACTS_LIST : CNConst.METHOD_CHAT_CONTACTS_OPEN);
    if (!user.lobby.isLocationGame() && user.isBalanceFun()) user.setBalanceRefund();
  }

  /** A list that comes again says nothing of who is online, so that stays as it was. */
  private addListed(node: CTNode, friend: boolean, before: Map<string, CTContact> | null): void {
    const uid = node.getAttr('uid');
    const nick = readText(node, 'nick');
    const status = node.getAttr('status');
    const online = before?.get(uid)?.m_online ?? false;
    this.m_user.m_p_cache_usr.addNick(uid, nick);
    this.m_user.m_p_cache_usr.addStatus(uid, status);
    this.m_user.m_contacts?.set(uid, new CTContact(node.getAttr('id'), uid, nick, status, friend, online));
  }

  private parseOpenContacts(data: CTNode): boolean {
    const contacts = childNode(data, 'contacts');
    if (!contacts || !this.isOwn(contacts) || !contacts.isNode('friends')) return false;
    for (const node of contacts.getNodes('friends.contact') ?? []) {
      this.setOnline(node.getAttr('user'), node.getAttr('state'));
    }
    this.m_user.m_fopenn_contacts = true;
    this.m_user.dispatchEvent(CTUserConst.EVENT_FB_STATUS_UPDATE);
    return true;
  }

  /** False when the user is no contact. */
  private setOnline(uid: string, state: string): boolean {
    const contact = this.m_user.m_contacts?.get(uid);
    if (contact && (state === 'online' || state === 'offline')) contact.m_online = state === 'online';
    return contact !== undefined;
  }

  private readChange(answer: CTNode, error: number): CTNode | null {
    const isRefused = error !== 0 && error !== ERROR_NOTHING_TO_DO;
    if (isRefused) this.m_user.dispatchEvent(CTUserConst.EVENT_NO_ANSWER, error);
    const data = isRefused ? null : childNode(answer, 'ok.contact');
    return data && this.isOwn(data) ? data : null;
  }

  private isOwn(data: CTNode): boolean {
    return readInt(data, 'id') === CTFunStat.parseIntDef(this.m_user.m_id);
  }

  private sendChange(method: string, uid: string, friend: boolean): void {
    const onSilence = () => this.m_user.dispatchEvent(CTUserConst.EVENT_NO_ANSWER);
    this.send(method, { user: uid, type: friend ? 'friend' : 'enemy' }, { tries: 1, onSilence });
  }

  private send(method: string, attributes: Record<string, string>, asking: TAsking = {}): boolean {
    const request = requestNode('contact', { id: this.m_user.m_id, ...attributes });
    const { m_requests, m_contactsIO } = this.m_user;
    return m_requests.send(m_contactsIO, method, request, { ...asking, adress: CNConst.ADRESS_TO_PROGRAM });
  }
}
