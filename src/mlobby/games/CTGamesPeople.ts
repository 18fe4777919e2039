import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTEventor } from '../../overall/events/CTEventor';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { changeContact } from '../chat/changeContact';

/** Players as the panels of the games tab show them, and what the player can do with them there. */
export class CTGamesPeople {
  constructor(private readonly m_view: CVLobby) {}

  get user(): CTUser | null {
    return this.m_view.lobby().user;
  }

  get cache(): CTCacheUsers {
    return this.m_view.lobby().cacheUsers;
  }

  isLogin(): boolean {
    return this.user?.isLogin ?? false;
  }

  /** The own id; empty for a guest. */
  getSelfId(): string {
    return this.isLogin() ? String(this.user?.id) : '';
  }

  /** The records of players; `key` names those whom nobody has described yet. */
  getUsers(uids: readonly string[], key: string = CELanguageConst.LOBBY_PLAYER_NAME_UNKNOWN): CTUserInfo[] {
    return uids.map((uid) => this.cache.isInfoGame(uid) ?? nameless(uid, CELanguageConst.getLanguageStr(key)));
  }

  /** Answers the presses in a panel's list of players. */
  listen(tools: CTEventor | null): void {
    const change = (event: CTEvent<CTUserInfo>, friend: boolean, add: boolean): void =>
      changeContact(this.m_view, event.context.m_id, friend, add);
    const friend = (event: CTEvent<CTUserInfo>): void => change(event, true, true);
    const noFriend = (event: CTEvent<CTUserInfo>): void => change(event, true, false);
    const black = (event: CTEvent<CTUserInfo>): void => change(event, false, true);
    const noBlack = (event: CTEvent<CTUserInfo>): void => change(event, false, false);
    tools?.addEventListeners(
      CElementsConst.EVENT_CLICK_INFO,
      CTEvent.CBind(this, (event: CTEvent<string>) => CElementsConst.showWinUserInfo(event.context)),
      CElementsConst.EVENT_SEND_PRIVAT_MESSAGE,
      CTEvent.CBind(this, (event: CTEvent<CTUserInfo>) =>
        this.m_view.onClickPravatMess(event.context.m_id, event.context.m_nick),
      ),
      CElementsConst.EVENT_CLICK_ADD_FRIEND,
      CTEvent.CBind(this, friend),
      CElementsConst.EVENT_CLICK_DEL_FRIEND,
      CTEvent.CBind(this, noFriend),
      CElementsConst.EVENT_CLICK_ADD_BLACK,
      CTEvent.CBind(this, black),
      CElementsConst.EVENT_CLICK_DEL_BLACK,
      CTEvent.CBind(this, noBlack),
    );
  }
}

function nameless(uid: string, nick: string): CTUserInfo {
  return Object.assign(new CTUserInfo(), { m_id: uid, m_nick: nick });
}
