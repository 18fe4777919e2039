import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import type { CTSOCUser } from '../../overall/struct/CTSOCUser';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorPeople } from '../messages/CVNavigatorPeople';

type TFriends = ReadonlyMap<string, CTSOCUser>;

/** The tab of the friends from the network around the client who play here. It follows them while it is closed, too. */
export class CVNavigatorPanelFriends extends CVNavigatorPeople<CTSOCUser> {
  /** The account's own records, by their ids in the network. */
  private readonly m_friends = new Map<string, CTSOCUser>();

  initSocFriends(win: HTMLElement, lobby: CVLobby): boolean {
    if (!this.initList(win, lobby, false, true)) return false;
    const user = lobby.lobby().user;
    if (!user || !CTBaseConst.isSocials()) return true;
    this.listenTo(user.dispatcher, CTUserConst.EVENT_FRIENDS_LIST_UPDATE, this.onUpdateList);
    if (user.isLoadFriendsList()) this.show(user.getFriendsList());
    return true;
  }

  override onActiveWindow(): void {
    const user = this.m_lobby?.lobby().user;
    this.m_win?.setUntold(!user?.isLoadFriendsList() && user?.getFriendsList()?.size !== 0);
    super.onActiveWindow();
  }

  onUpdateList(event: CTEvent<TFriends | null>): void {
    this.show(event.context);
  }

  protected playerOf(friend: CTSOCUser): CTSOCUser {
    return friend;
  }

  private show(changed: TFriends | null): void {
    if (!changed) return;
    for (const [id, friend] of changed) this.m_friends.set(id, friend);
    this.m_win?.setListSocialFriends(this.m_friends);
  }
}
