import { CTBaseConst } from '../../base/CTBaseConst';
import { CELKUserInfoSee } from '../../overall/elements/lk/CELKUserInfoSee';
import { CEUserElement } from '../../overall/elements/people/CEUserElement';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { parseIntDef } from '../../overall/object/parseIntDef';
import type { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import { CTRequests } from '../../overall/struct/CTRequests';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { requestNode } from '../../overall/struct/requestNode';
import { CTUser } from '../../overall/struct/user/CTUser';
import { showBox } from '../lobbyWindows';
import { TAB } from './cabinetTab';
import type { ICabinet, IProfile } from './ICabinet';
import { PROFILE_PARTS, type TProfilePart } from './profileParts';

/** Another player's profile in a cabinet: what the cache holds shows at once, the rest is asked for tab by tab. */
export class CTOtherProfile extends CTObject implements IProfile {
  m_data: CTUserInfo;
  readonly actions = new Map<string, () => void>([
    [CELKUserInfoSee.EID_OPEN_PAY, () => this.onOpenPay()],
    [CEUserElement.EID_P_CHAT, () => this.m_win.m_lobby.onClickPravatMess(this.m_id, this.m_data.m_nick)],
    [CEUserElement.EID_CONTACT, () => this.user?.doAddContact(this.m_id, true)],
    [CEUserElement.EID_BLACK, () => this.user?.doAddContact(this.m_id, false)],
    [CEUserElement.EID_CONTACT_DEL, () => this.user?.doDelContact(this.m_id, true)],
    [CEUserElement.EID_BLACK_DEL, () => this.user?.doDelContact(this.m_id, false)],
  ]);
  private readonly m_handler_lk: CTRequests | null;
  private readonly m_shown = new Set<TProfilePart>();

  constructor(
    private readonly m_win: ICabinet,
    private readonly m_id: string,
    private readonly m_handler_thing: CTRequests | null,
  ) {
    super();
    const handler = m_win.m_session.handler('/user/');
    const { m_tab1_info_see, m_tab2_profile } = m_win.m_tabs;
    this.m_handler_lk = handler && new CTRequests(handler);
    this.m_data = this.getKnown();
    m_tab1_info_see.updateData(this.m_data, false);
    m_tab2_profile.init(this.m_data, false);
    this.showThings(this.m_data);
    if (this.user) this.listenTo(this.user, CTUser.EVENT_FB_LIST_UPDATE, () => m_tab1_info_see.updateFBList());
    this.load(TAB.INFO);
    if (CTBaseConst.isSocials()) this.load(TAB.INFO_DOP);
  }

  override onDestroy(): void {
    this.m_handler_lk?.destroy();
    super.onDestroy();
  }

  load(tab: string): void {
    for (const part of PROFILE_PARTS.filter((one) => one.tab === tab)) {
      const fresh = part.getFresh(this.cache, this.m_id);
      if (!fresh) this.ask(part);
      else if (!this.m_shown.has(part)) this.show(part, fresh);
    }
  }

  getThingsOwner(): CTUserInfo | null {
    return this.cache.isItemsUser(this.m_id);
  }

  showThings(owner: CTUserInfo): void {
    this.m_win.m_tabs.m_tab5_thing.updateData(owner, false);
  }

  /** Offers to report the profile to support. */
  complain(): void {
    showBox(this.m_win.m_lobby, {
      text: CELanguageConst.getLanguageStr(CELanguageConst.WIN_LK_SEND_TO_SUPPORT_QUESTION),
      ok: CELanguageConst.LOBBY_GAME_TOOLS_SEND,
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
      onOk: () => this.sendComplaint(),
    });
  }

  private get user(): CTUser | null {
    return this.m_win.m_lobby.lobby().user;
  }

  private get cache(): CTCacheUsers {
    return this.m_win.m_lobby.lobby().cacheUsers;
  }

  /** What lists, seats and chats have told of the player. */
  private getKnown(): CTUserInfo {
    const known = this.cache.isNick(this.m_id);
    if (!known) return new CTUserInfo();
    const { m_id, m_nick, m_status, m_avatar, m_things } = known;
    return Object.assign(new CTUserInfo(), { m_id, m_nick, m_status, m_avatar, m_things });
  }

  /** A failure leaves the tab as it is; its next opening asks again. */
  private ask(part: TProfilePart): void {
    const isThings = part.tab === TAB.THINGS;
    const request = requestNode('user', isThings ? { id: this.m_id, order: 'time' } : { id: this.m_id, type: 'fun' });
    const onAnswer = (answer: CTNode | null): void => {
      const data = answer && part.read(this.m_win.m_lobby.lobby(), this.m_id, answer);
      if (data) this.show(part, data);
    };
    const options = { kind: CNHandler.TYPE_SEND_HTTP, onLate: onAnswer };
    const requests = isThings ? this.m_handler_thing : this.m_handler_lk;
    requests?.send(part.method, request, (error, answer) => onAnswer(error ? null : answer), options);
  }

  private show(part: TProfilePart, data: CTUserInfo): void {
    this.m_shown.add(part);
    part.show?.(this.m_win.m_tabs, data);
    if (part.tab !== TAB.INFO && part.tab !== TAB.INFO_DOP) return;
    this.m_data = data;
    this.m_win.m_tabs.m_tab1_info_see.updateData(data, this.cache.isInfo(this.m_id) !== null);
  }

  private onOpenPay(): void {
    if (CTBaseConst.isSocials() || !this.user?.isLogin || !this.m_data.m_id) return;
    this.m_win.m_lobby.onShowBalancePay(null, this.m_data.m_nick, parseIntDef(this.m_id, 0));
  }

  private sendComplaint(): void {
    const { m_nick: nick, m_name: name, m_hobby: hobby, m_credo: credo, m_meet: meet } = this.m_data;
    const fields = Object.entries({ uid: this.m_id, nick, name, hobby, credo, meet });
    const lines = [`User uid = ${this.user?.id ?? 0}  send complain about profile to support:`, ''];
    const text = [...lines, ...fields.map(([field, value]) => `${field} = ${value}`)].join('\n');
    this.m_win.m_lobby.sendMessageSupport('', text, -1, true, CELanguageConst.MESSAGE_TYPE_BADPLAYER);
  }
}
