import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEWinMessagePriv } from '../../overall/elements/messages/CEWinMessagePriv';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import type { CTSession } from '../../overall/struct/CTSession';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { readLine, type TChatLine } from '../chat/chatLines';
import { DEMANDED_TABS } from '../demandedTabs';
import type { ILobbyPart } from '../ILobbyPart';
import { CTContactsWait } from './CTContactsWait';
import { CTUnreadLines } from './CTUnreadLines';
import type { CVNavigatorPrivatMes } from './CVNavigatorPrivatMes';
import {
  MARKER_ANYFREND,
  MARKER_DISABLE,
  MARKER_NOTICES,
  MARKER_TUR_BLOCK,
  type TPrivateLine,
  toPrivateLine,
} from './privateLines';
import { sayWriters } from './sayWriters';

const PID = CVLobbyConst.PID_TAB_PRIVATE_MES;

/**
 * Takes the private lines from a session's first moment, refuses what the player's settings refuse, and keeps the rest
 * until the tab's code has come. The lobby owns it: the conversations outlive a lost connection in it.
 */
export class CTPrivateInbox implements ILobbyPart {
  private m_handler: CNHandler | null = null;
  /** Somebody has signed in since the last sign-out, and the lines are theirs. */
  private m_is_known = false;
  private readonly m_contacts = new CTContactsWait();
  private readonly m_unread = new CTUnreadLines();
  private m_waiting: TPrivateLine[] = [];
  /** The window of a tab that went with its session. */
  private m_kept: { readonly win: CEWinMessagePriv; readonly wasShown: boolean } | null = null;

  constructor(private readonly m_view: CVLobby) {}

  open(session: CTSession): void {
    this.m_handler?.destroy();
    this.m_handler = session.handler('/chat/');
    this.m_handler?.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(this, this.onReceive));
  }

  /** What is left from before a reload waits like a held line: the player may have come back into a tournament. */
  startSession(uid: string): void {
    for (const line of this.m_unread.takeLeft(uid)) {
      this.m_unread.add(line);
      CElementsConst.addPrivatMessSteck(line);
    }
    document.addEventListener('visibilitychange', this.storeUnread);
  }

  endSession(): void {
    this.m_contacts.stop();
    this.m_handler?.destroy();
    this.m_handler = null;
  }

  /** Also what a tournament holds back. */
  forget(): void {
    this.m_contacts.clear();
    if (!this.m_is_known) return;
    this.m_is_known = false;
    CElementsConst.setDisableBlockChat();
    this.m_waiting = [];
    this.takeWindow()?.destroy();
    this.m_unread.forget();
    this.destroy();
  }

  destroy(): void {
    document.removeEventListener('visibilitychange', this.storeUnread);
  }

  /** The same player finds the tab's button again, with the number of unread lines. */
  onAuthorization(): void {
    const { user } = this.m_view.lobby();
    this.m_is_known = true;
    if (this.m_kept?.wasShown) this.m_view.m_user_tools?.openTab(PID, true);
    this.markTab((this.m_kept?.win.getUnread() ?? 0) + this.m_waiting.length);
    if (this.m_kept || this.m_waiting.length > 0) this.wakeTab();
    if (user) this.m_contacts.start(user);
  }

  /** Hands over the tab as soon as its code is there; a guest has to sign in first. */
  needTab(then: (tab: CVNavigatorPrivatMes) => void): void {
    if (this.m_view.lobby().user?.isLogin) this.m_view.needTab(PID, (tab) => then(tab as CVNavigatorPrivatMes));
    else this.m_view.beginAuthorization();
  }

  /** Lines of one partner, or of all. */
  countUnread(uid = ''): number {
    const pending = [...this.m_waiting, ...(CElementsConst.getPrivatMessSteck() as TPrivateLine[])];
    const shown = (this.getTab() ?? this.m_kept?.win)?.getUnread(uid) ?? 0;
    return shown + pending.filter(({ m_uid }) => !uid || m_uid === uid).length;
  }

  /** Counts so many lines on the tab's button. */
  markTab(count: number): void {
    for (let left = count; left > 0; left--) this.m_view.m_user_tools?.addMarker(PID, true);
  }

  /** Shows lines that the player may read now. */
  deliver(lines: readonly TPrivateLine[]): void {
    const tab = this.getTab();
    const isWaiting = (uid: string): boolean => this.m_waiting.some(({ m_uid }) => m_uid === uid);
    sayWriters(lines, (uid) => tab?.isFollowed(uid) ?? isWaiting(uid));
    if (tab) tab.showStackMessage(lines);
    else if (lines.length > 0) {
      this.m_waiting.push(...lines);
      if (!this.m_is_known) return;
      this.markTab(lines.filter(({ m_black }) => !m_black).length);
      this.wakeTab();
    }
  }

  takeWaiting(): TPrivateLine[] {
    return this.m_waiting.splice(0);
  }

  keepWindow(win: CEWinMessagePriv, wasShown: boolean): void {
    this.m_kept = { win, wasShown };
  }

  takeWindow(): CEWinMessagePriv | null {
    const win = this.m_kept?.win ?? null;
    this.m_kept = null;
    return win;
  }

  private getTab(): CVNavigatorPrivatMes | null {
    return this.m_view.getNavigator(PID) as CVNavigatorPrivatMes | null;
  }

  /** Without a word, for a game may be running: after a failure the lines wait for a press on the tab's button. */
  private wakeTab(): void {
    const demand = DEMANDED_TABS.get(PID);
    const make = (): void => {
      const isWanted = this.m_handler && this.m_view.lobby().user?.isLogin && !this.m_view.m_tabs.isAwaited(PID);
      if (demand?.code && isWanted) this.needTab(() => undefined);
    };
    if (demand?.code) make();
    else void demand?.load().then(make);
  }

  private onReceive({ error, context: { method, response } }: CTEvent<CNCommandPack>): void {
    if (error || !response) return;
    const [message, user] = ['message', 'user'].map((name) => childNode(response, name));
    if (method === CNConst.METHOD_CHAT_MESSAGE && message && isPrivate(message))
      this.m_contacts.run(() => this.onMessage(message));
    if (method === CNConst.METHOD_CHAT_USRBAN && user) this.m_contacts.run(() => this.onBan(user.getAttr('uid')));
  }

  /** A marker is never answered: two players who refuse each other would go on for ever. */
  private onMessage(message: CTNode): void {
    const uid = message.getAttr('uid');
    const isMarker = MARKER_NOTICES.has(message.getAttr('param'));
    const line = readLine(message);
    if (isMarker) this.onMarker(line);
    else if (!line) this.refuse(uid, MARKER_DISABLE);
    else if (CTBaseConst.isChatAnyContact() && !CElementsConst.isFriend(uid)) this.refuse(uid, MARKER_ANYFREND);
    else this.onLine(line);
  }

  private onMarker(line: TChatLine | null): void {
    if (line) this.deliver([this.learn(line)]);
  }

  private onLine(line: TChatLine): void {
    const record = this.learn(line);
    if (record.m_black) return;
    this.m_unread.add(record);
    if (CElementsConst.isVisibleMessChat(line.uid)) this.deliver([record]);
    else {
      CElementsConst.addPrivatMessSteck(record);
      this.refuse(line.uid, MARKER_TUR_BLOCK);
    }
    this.storeUnread();
  }

  /** A hidden page may be gone without another word; one that is left or loaded anew is hidden first. */
  private readonly storeUnread = (): void => {
    if (document.hidden) this.m_unread.store((uid) => this.countUnread(uid));
  };

  private onBan(uid: string): void {
    for (const line of this.m_unread.getFrom(uid)) line.m_text = line.m_text.replace(/\S/gu, '*');
    this.getTab()?.blockUser(uid);
  }

  /** The lobby's cache learns who has written. */
  private learn(line: TChatLine): TPrivateLine {
    const { uid, nick, status, color } = line;
    const cache = this.m_view.lobby().cacheUsers;
    const known = cache.isChat(uid);
    if (known?.m_nick !== nick) cache.addChat(uid, nick, status, color, known?.m_ids, true);
    return toPrivateLine(line, CElementsConst.isBlack(uid), CElementsConst.getLocalTime(true));
  }

  private refuse(uid: string, param: string): void {
    const text = CElementsConst.encodeChatMessage('System mess');
    const message = requestNode('message', { param, uid, mult: 0, text });
    this.m_handler?.sockSend(CNConst.METHOD_CHAT_MESSAGE, message, '', ({ context }) => {
      this.getTab()?.showUndelivered(context.response);
    });
  }
}

function isPrivate(message: CTNode): boolean {
  return !message.isAttr('roomid') && message.isAttr('mult') && readInt(message, 'mult') === 0;
}
