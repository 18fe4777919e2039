import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTContact } from '../../overall/struct/CTContact';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorPeople } from './CVNavigatorPeople';

/** The tab of the friends, or of the black list. Its window follows the account's contacts, also while it is closed. */
export class CVNavigatorFBList extends CVNavigatorPeople<CTContact> {
  private m_black = false;

  initFB(win: HTMLElement, lobby: CVLobby, black: boolean): boolean {
    this.m_black = black;
    if (!this.initList(win, lobby, black, false)) return false;
    const user = lobby.lobby().user;
    for (const type of [CTUserConst.EVENT_FB_LIST_UPDATE, CTUserConst.EVENT_FB_STATUS_UPDATE]) {
      if (user) this.listenTo(user.dispatcher, type, this.updateFBList);
    }
    CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    for (const uid of user?.m_contacts?.keys() ?? []) this.renameContact(uid);
    this.updateFBList();
    return true;
  }

  override onDestroy(): void {
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    super.onDestroy();
  }

  updateFBList(): void {
    this.m_win?.setListUser(this.m_lobby?.lobby().user?.m_contacts ?? null);
  }

  onUpdateUser(event: CTEvent<string>): void {
    if (this.renameContact(event.context)?.m_friend === !this.m_black) this.updateFBList();
  }

  protected playerOf({ m_uid, m_nick }: CTContact): { m_id: string; m_nick: string } {
    return { m_id: m_uid, m_nick };
  }

  /** Gives a contact the nick and the status that the lobby has heard last; null when there is nothing to give. */
  private renameContact(uid: string): CTContact | null {
    const lobby = this.m_lobby?.lobby();
    const contact = lobby?.user?.m_contacts?.get(uid);
    const known = contact && lobby?.cacheUsers.isNick(uid);
    return known ? Object.assign(contact, { m_nick: known.m_nick, m_status: known.m_status }) : null;
  }
}
