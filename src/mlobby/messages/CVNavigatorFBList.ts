import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEWinFriendsList } from '../../overall/elements/people/CEWinFriendsList';
import { USER_EVENTS } from '../../overall/elements/people/userEvents';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTContact } from '../../overall/struct/CTContact';
import { CTUserEvents } from '../../overall/struct/user/CTUserEvents';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorWinTab } from '../CVNavigatorWinTab';
import { pressPlayer } from '../chat/pressPlayer';

/** The tab of the friends, or of the black list. Its window follows the account's contacts, also while it is closed. */
export class CVNavigatorFBList extends CVNavigatorWinTab {
  private m_win: CEWinFriendsList | null = null;
  private m_black = false;

  initFB(win: HTMLElement, lobby: CVLobby, black: boolean): boolean {
    const list = new CEWinFriendsList(lobby.load('vm_dialog_win_fb_list'));
    this.m_black = black;
    this.m_win = list;
    list.initFB(black);
    if (!this.init(win, lobby, list)) return false;
    list.unSetFullScreenWin();
    this.listenTo(list, CElementsConst.EVENT_CLICK_INFO, this.onClickInfo);
    this.listenTo(list, CElementsConst.EVENT_OK, this.hideWindow);
    for (const type of USER_EVENTS.values()) this.listenTo(list, type, this.onClickFBTools);
    const user = lobby.lobby().user;
    for (const type of [CTUserEvents.EVENT_FB_LIST_UPDATE, CTUserEvents.EVENT_FB_STATUS_UPDATE]) {
      if (user) this.listenTo(user.dispatcher, type, this.updateFBList);
    }
    CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    for (const uid of user?.m_contacts?.keys() ?? []) this.renameContact(uid);
    this.updateFBList();
    return true;
  }

  override onDestroy(): void {
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    this.m_win = null;
    super.onDestroy();
  }

  updateFBList(): void {
    this.m_win?.setListUser(this.m_lobby?.lobby().user?.m_contacts ?? null);
  }

  onUpdateUser(event: CTEvent<string>): void {
    if (this.renameContact(event.context)?.m_friend === !this.m_black) this.updateFBList();
  }

  onClickInfo(event: CTEvent<string>): void {
    this.m_lobby?.showProfile(event.context, this.m_lobby.layerModal());
  }

  onClickFBTools({ type, context: { m_uid, m_nick } }: CTEvent<CTContact>): void {
    const [eid] = [...USER_EVENTS].find(([, one]) => one === type) ?? [];
    if (!this.m_lobby || !eid) return;
    // on a small screen the conversation fills a tab, which this window would cover
    if (type === CElementsConst.EVENT_SEND_PRIVAT_MESSAGE && CTBaseConst.isReSizeRem()) this.hideWindow();
    pressPlayer(this.m_lobby, eid, { m_id: m_uid, m_nick });
  }

  /** Gives a contact the nick and the status that the lobby has heard last; null when there is nothing to give. */
  private renameContact(uid: string): CTContact | null {
    const lobby = this.m_lobby?.lobby();
    const contact = lobby?.user?.m_contacts?.get(uid);
    const known = contact && lobby?.cacheUsers.isNick(uid);
    return known ? Object.assign(contact, { m_nick: known.m_nick, m_status: known.m_status }) : null;
  }
}
