import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTContact } from '../../struct/CTContact';
import { CTSOCUser } from '../../struct/CTSOCUser';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CEAvatar } from './CEAvatar';
import { contactNick } from './contactNick';
import { showOneOf } from './showOneOf';
import { getRelation } from './userRelation';

const MAX_RATE = 6;

/**
 * A player in a list. "click" tells what is wanted of the player: one of the `EID_` names; the target is the row. Its
 * data is a copy of a `CTUserInfo`, or the account's own `CTContact` or `CTSOCUser`.
 */
export class CEUserElement extends CHIconLabel {
  static readonly EID_PROFILE = 'profile';
  static readonly EID_P_CHAT = 'p_chat';
  static readonly EID_CONTACT = 'contact';
  static readonly EID_CONTACT_DEL = 'contact_del';
  static readonly EID_BLACK = 'black';
  static readonly EID_BLACK_DEL = 'black_del';
  static readonly EID_GOTO = 'goto';
  /** The picture, or the nick of a highlighted row. */
  static readonly EID_AVATAR = 'avatar';

  protected m_avatar: CEAvatar | null = null;
  protected m_control: HTMLElement | null = null;
  protected readonly m_buttons = new Map<string, CHIconLabel>();
  protected m_nick: HTMLElement | null = null;
  private m_left: HTMLElement | null = null;
  private m_left_frnd: HTMLElement | null = null;
  private m_left_frnd_soc: HTMLElement | null = null;
  protected m_left_wait: HTMLElement | null = null;
  private m_star: Element | null = null;
  private m_self = false;
  private m_highlight = false;
  /** A button or the picture was pressed since the row was highlighted. */
  private m_pressed = false;

  /** An empty element makes a row that `fill` can complete later; until then it only keeps its state. */
  constructor(display: Element, uid = '') {
    super(display, uid);
    this.findParts();
    this.listenElement(this.getElement(), CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    this.clearAll();
  }

  override onDestroy(): void {
    this.unSelect();
    this.unlistenElement(this.getElement(), CTEvent.EVENT_KEYDOWN, this.onKeyDown);
    for (const part of [...this.m_buttons.values(), this.m_avatar]) part?.destroy();
    super.onDestroy();
  }

  override clearAll(): void {
    super.clearAll();
    this.m_self = false;
    this.updateLanguageEl();
    this.updateFB();
    this.unSelect();
    CVObject.setVisibleD(this.m_star, false);
  }

  override updateLanguageEl(): void {
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    for (const [eid, button] of this.m_buttons) button.setTitle(CELanguageConst.getLanguageStr(TITLES.get(eid) ?? ''));
  }

  isEmpty(): boolean {
    return !this.m_display?.firstChild;
  }

  /** Gives an empty row the content of `template`, which shows what the row has learnt so far. */
  fill(template: Element, fstar = false): void {
    if (this.m_display) CVObject.appendLUL(this.m_display, ...template.childNodes);
    this.findParts();
    this.updateLanguageEl();
    if (this.m_highlight) this.setSelect(); // the nick takes clicks now
    const data = this.getData();
    if (data instanceof CTUserInfo) this.setObj(data, this.m_self ? data.m_id : '', fstar);
  }

  /** The row shows the signed-in player. */
  isSelf(): boolean {
    return this.m_self;
  }

  /** A press highlights the row, so that its buttons show; one of them ends that. */
  override onItemClick(_event?: Event): void {
    if (!this.m_highlight) this.setSelect();
    else if (this.m_pressed) this.unSelect();
  }

  /** On a phone the buttons may lie beyond the edge. The row that was open before has closed by now, which moves this one. */
  onClickWindow(event: Event): void {
    const row = this.getElement();
    if (row.contains(event.target as Node)) row.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    else this.unSelect();
  }

  onClickNick(): void {
    this.castClick(CEUserElement.EID_AVATAR);
  }

  onClickButton(event: CTEvent<string>): void {
    this.m_pressed = true;
    this.castClick(event.context);
  }

  onClickAvatar(): void {
    this.m_pressed = true;
    this.castClick(CEUserElement.EID_AVATAR);
  }

  override setSelect(): void {
    super.setSelect();
    this.m_highlight = true;
    this.m_pressed = false;
    this.listenElement(this.document(), CTEvent.MOUSE_CLICK, this.onClickWindow);
    this.listenElement(this.m_nick, CTEvent.MOUSE_CLICK, this.onClickNick);
  }

  override unSelect(): void {
    super.unSelect();
    this.m_highlight = false;
    this.unlistenElement(this.document(), CTEvent.MOUSE_CLICK, this.onClickWindow);
    this.unlistenElement(this.m_nick, CTEvent.MOUSE_CLICK, this.onClickNick);
  }

  /** Shows what the player is to the signed-in one: the marks, and the buttons that fit. */
  updateFB(): void {
    const data = this.getData();
    const { friend, social, black } = getRelation(data);
    const isContactList = !(data instanceof CTSOCUser);
    const { EID_CONTACT, EID_CONTACT_DEL, EID_BLACK, EID_BLACK_DEL } = CEUserElement;
    if (isContactList) {
      showOneOf(this.m_buttons.get(EID_CONTACT), this.m_buttons.get(EID_CONTACT_DEL), friend);
      showOneOf(this.m_buttons.get(EID_BLACK), this.m_buttons.get(EID_BLACK_DEL), black);
    } else for (const eid of [EID_CONTACT, EID_CONTACT_DEL, EID_BLACK, EID_BLACK_DEL]) this.showButton(eid, false);
    CVObject.setVisibleD(this.m_left_frnd, isContactList && friend);
    CVObject.setVisibleD(this.m_left_frnd_soc, isContactList && social && !friend);
    CVObject.setVisibleD(this.m_left, !social && !friend);
  }

  /** The own row has no buttons. */
  updateSelfId(selfid = ''): void {
    this.m_self = this.getEid() === selfid;
    CVObject.setVisibleD(this.m_control, !this.m_self);
    CVObject.setVisible(this.m_left, !this.m_self);
  }

  /** The row keeps the record. With `fstar` it shows the player's grade in the game at hand. */
  setObj(data: CTUserInfo, selfid = '', fstar = false): void {
    this.setData(data);
    this.setEid(data.m_id);
    this.setNick(data.getHtmlNick());
    this.setAvatar(data);
    this.updateSelfId(selfid);
    this.updateFB();
    if (fstar) this.m_star?.setAttribute('class', `vmcl_satr_rate_${rateOf(data)}`);
    CVObject.setVisibleD(this.m_star, fstar);
  }

  /** An entry of the friends list, or with `black` of the black list. */
  setContact(data: CTContact, black = false): void {
    CVObject.setVisibleD(this.m_avatar?.display(), false);
    this.setData(data);
    this.setEid(data.m_uid);
    this.updateSelfId();
    this.updateFB();
    this.setNick(contactNick(data, black));
    if (black) CVObject.setVisibleD(this.m_left, true);
    else {
      CVObject.setVisibleD(this.m_left_frnd, false);
      this.showOnline(data.m_online);
    }
  }

  /** A friend from the social network who plays here. */
  setSocialFriend(data: CTSOCUser): void {
    this.setData(data);
    this.setEid(data.m_id);
    this.setAvatar(data);
    this.updateSelfId();
    this.updateFB();
    this.setNick(contactNick(data));
    this.showButton(CEUserElement.EID_GOTO, data.m_online);
    this.showOnline(data.m_online);
  }

  /** The keyboard's way to what a press on the picture does. */
  protected onKeyDown(event: KeyboardEvent): void {
    if (event.target !== this.getElement() || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    this.castClick(CEUserElement.EID_AVATAR);
  }

  protected castClick(eid: string): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, eid, null, this));
  }

  private findParts(): void {
    if (this.isEmpty()) return;
    this.m_control = this.getHtmlObject('eo_control_buttons');
    this.m_nick = this.getHtmlObject('eo_nick');
    this.m_left = this.getHtmlObject('eo_left');
    this.m_left_frnd = this.getHtmlObject('eo_left_frnd');
    this.m_left_frnd_soc = this.getHtmlObject('eo_left_frnd_soc');
    this.m_left_wait = this.getHtmlObject('eo_left_wait');
    this.m_star = this.getHtmlObject<Element>('eo_star_grate');
    const avatar = this.getHtmlObject('eo_avatar');
    this.m_avatar = avatar && new CEAvatar(avatar, false);
    this.m_avatar?.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickAvatar));
    for (const eid of TITLES.keys()) this.createButton(eid);
    CVObject.setDisplayNone(this.m_left_wait);
    this.showButton(CEUserElement.EID_GOTO, false);
  }

  private createButton(eid: string): void {
    const part = CVObject.getHtmlObj(this.m_control, `eo_${eid === CEUserElement.EID_P_CHAT ? 'private_chat' : eid}`);
    if (!part) return;
    const button = new CHIconLabel(part, eid);
    button.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickButton));
    this.m_buttons.set(eid, button);
  }

  private showButton(eid: string, shown: boolean): void {
    CVObject.setVisibleD(this.m_buttons.get(eid)?.display(), shown);
  }

  /** `markup` has the player's text escaped. */
  private setNick(markup: string): void {
    if (!this.m_nick) return;
    this.m_nick.innerHTML = markup;
    this.getElement().setAttribute('aria-label', this.m_nick.textContent);
  }

  private setAvatar({ m_avatar, m_id, m_things }: CTUserInfo | CTSOCUser): void {
    const url = CElementsConst.getUrlAvatar(m_avatar, CTFunStat.parseIntDef(m_id), false);
    CVObject.setVisibleD(this.m_avatar?.display(), true);
    this.m_avatar?.setImage(url, m_id, m_things);
  }

  private showOnline(online: boolean): void {
    CVObject.setVisibleD(this.m_left, true);
    this.m_left?.classList.toggle('cl_contact_online', online);
    this.m_left?.classList.toggle('cl_contact_offline', !online);
    this.m_left?.setAttribute('data-vm-title', online ? 'CONTACTS_ONLINE' : 'CONTACTS_OFFLINE');
    this.updateLanguageEl();
  }
}

/** The buttons with the keys of their tooltips. */
const TITLES = new Map<string, string>([
  [CEUserElement.EID_PROFILE, CELanguageConst.COMMENT_LOBBY_USER_INFO],
  [CEUserElement.EID_P_CHAT, CELanguageConst.COMMENT_LOBBY_PRIVATE_MESSAGE],
  [CEUserElement.EID_CONTACT, CELanguageConst.COMMENT_LOBBY_ADD_FRIEND],
  [CEUserElement.EID_CONTACT_DEL, CELanguageConst.COMMENT_LOBBY_DEL_FRIEND],
  [CEUserElement.EID_BLACK, CELanguageConst.COMMENT_LOBBY_ADD_BLACK],
  [CEUserElement.EID_BLACK_DEL, CELanguageConst.COMMENT_LOBBY_DEL_BLACK],
  [CEUserElement.EID_GOTO, CELanguageConst.LOBBY_GOTO_LOCATION_USER],
]);

function rateOf({ m_grating }: CTUserInfo): number {
  const rate = Math.trunc(m_grating);
  return rate >= 1 && rate <= MAX_RATE ? rate : 0;
}
