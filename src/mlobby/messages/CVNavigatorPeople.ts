import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEWinFriendsList } from '../../overall/elements/people/CEWinFriendsList';
import { USER_EVENTS } from '../../overall/elements/people/userEvents';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVLobby } from '../CVLobby';
import { CVNavigatorWinTab } from '../CVNavigatorWinTab';
import { pressPlayer } from '../chat/pressPlayer';
import { showBox } from '../lobbyWindows';

/** A tab with a floating window of people, whose rows hold records of the kind `P`. It does what their buttons ask. */
export abstract class CVNavigatorPeople<P> extends CVNavigatorWinTab {
  protected m_win: CEWinFriendsList | null = null;

  override onDestroy(): void {
    this.m_win = null;
    super.onDestroy();
  }

  onClickInfo(event: CTEvent<string>): void {
    this.m_lobby?.showProfile(event.context, this.m_lobby.layerModal());
  }

  onClickFBTools({ type, context }: CTEvent<P>): void {
    const [eid] = [...USER_EVENTS].find(([, one]) => one === type) ?? [];
    if (!this.m_lobby || !eid) return;
    // on a small screen the conversation fills a tab, which this window would cover
    if (type === CElementsConst.EVENT_SEND_PRIVAT_MESSAGE && CTBaseConst.isReSizeRem()) this.hideWindow();
    const view = this.m_lobby;
    const person = this.playerOf(context);
    const press = (): void => pressPlayer(view, eid, person);
    if (type === CElementsConst.EVENT_CLICK_DEL_FRIEND) askFirst(view, person.m_nick, press);
    else press();
  }

  protected abstract playerOf(person: P): Pick<CTUserInfo, 'm_id' | 'm_nick'>;

  protected initList(win: HTMLElement, lobby: CVLobby, black: boolean, social: boolean): boolean {
    const list = new CEWinFriendsList(lobby.load('vm_dialog_win_fb_list'));
    this.m_win = list;
    list.initFB(black, social);
    if (!this.init(win, lobby, list)) return false;
    list.unSetFullScreenWin();
    this.listenTo(list, CElementsConst.EVENT_CLICK_INFO, this.onClickInfo);
    this.listenTo(list, CElementsConst.EVENT_OK, this.hideWindow);
    for (const type of USER_EVENTS.values()) this.listenTo(list, type, this.onClickFBTools);
    return true;
  }
}

/** The row goes with the friend, and one who is away can't be found again. */
function askFirst(view: CVLobby, text: string, onOk: () => void): void {
  const { COMMENT_LOBBY_DEL_FRIEND: name, LOBBY_WINDOW_BUTTON_YES: ok } = CELanguageConst;
  showBox(view, { name, text, ok, cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_NO, onOk });
}
