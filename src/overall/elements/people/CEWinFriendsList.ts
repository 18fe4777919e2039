import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTContact } from '../../struct/CTContact';
import { CTSOCUser } from '../../struct/CTSOCUser';
import { CElementsConst } from '../CElementsConst';
import { Button } from '../controls/Button';
import { CEComboList } from '../lists/CEComboList';
import type { TEid } from '../lists/CEListElement';
import type { TSortItems } from '../lists/findPlace';
import { CEDialogWinOk } from '../windows/CEDialogWinOk';
import { CEUserElement } from './CEUserElement';
import { USER_EVENTS } from './userEvents';

type TPerson = CTContact | CTSOCUser;

/**
 * The friends, the black list, or the friends from a social network. The rows hold the account's own records. Their
 * buttons become the contact events with the record, and `EVENT_CLICK_INFO` with the player's id.
 */
export class CEWinFriendsList extends CEDialogWinOk {
  private readonly m_list: CEComboList<CEUserElement>;
  private m_b_add_frnd: Button | null = null;
  private m_black = false;
  private m_social = false;
  private m_untold = false;

  constructor(display: HTMLElement | null) {
    super(display);
    const list = CVObject.getHtmlObj(this.getHtmlObject('eo_body_send_sp'), 'eo_list_view');
    if (!list) throw new Error('The window of contacts has no list');
    CVObject.removeAllChildren(list);
    this.m_list = new CEComboList(list, true, CTBaseConst.getTemplateHTMLs('vm_lib_template_user_el'));
    this.m_list.walkByArrows();
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, this.onClickInfo);
  }

  /** Who is here stands first, then by nick. 1: the first row goes before the second. */
  static compareContact(ael: CEUserElement, bel: CEUserElement): number {
    const [a, b] = [ael.getData() as TPerson, bel.getData() as TPerson];
    if (a.m_online !== b.m_online) return a.m_online ? 1 : -1;
    return Number(a.m_nick < b.m_nick) - Number(b.m_nick < a.m_nick);
  }

  initFB(black: boolean, social = false): void {
    this.initOK();
    this.m_black = black;
    this.m_social = social;
    this.m_b_add_frnd = Button.newButton(this.getHtmlObject('eo_b_add_frnd'));
    // Facebook has no box for invitations
    CVObject.setVisibleD(this.m_b_add_frnd?.display(), social && !CTBaseConst.isSocialsFB());
    if (social) this.listenPress(this.m_b_add_frnd, this.onClickAddFrnd);
    this.updateLanguage();
  }

  override onDestroy(): void {
    this.m_b_add_frnd?.destroy();
    this.m_list.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    const [name, empty] = this.getKeys().map(getText);
    super.updateLanguage(name, getText(CELanguageConst.LOBBY_WINDOW_BUTTON_OK));
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    this.getHtmlObject('eo_list_empty')?.replaceChildren(empty);
    this.m_list.updateLanguage();
    if (this.m_b_add_frnd) this.m_b_add_frnd.label = getText(CELanguageConst.GAMES_WIN_TEXT_GET_FRIENDS);
  }

  /** Shows those of the contacts, by player's id, that belong to this window. */
  setListUser(data: ReadonlyMap<string, CTContact> | null): void {
    const contacts = [...(data?.values() ?? [])].filter(({ m_friend }) => m_friend !== this.m_black);
    contacts.sort((one, other) => Number(one.m_uid) - Number(other.m_uid));
    const sort = this.m_black ? null : CEWinFriendsList.compareContact;
    this.showRows(contacts, sort, (row, contact) => row.setContact(contact, this.m_black));
  }

  getFrndThings5(uid: string): string {
    return CElementsConst.getCacheUsers()?.isThings5(uid)?.m_things ?? '';
  }

  setListSocialFriends(data: ReadonlyMap<string, CTSOCUser> | null): void {
    this.showRows([...(data?.values() ?? [])], CEWinFriendsList.compareContact, (row, friend) => {
      friend.m_things = this.getFrndThings5(friend.m_id);
      row.setSocialFriend(friend);
    });
  }

  /** While the network has not told of the friends, an empty list does not claim that there are none. */
  setUntold(untold: boolean): void {
    this.m_untold = untold;
    this.updateLanguage();
  }

  clearList(): void {
    this.m_list.removeAll();
  }

  onClickInfo(event: CTEvent<string>): void {
    const person = event.target instanceof CEUserElement ? event.target.getData() : null;
    if (!(person instanceof CTContact || person instanceof CTSOCUser)) return;
    const uid = person instanceof CTContact ? person.m_uid : person.m_id;
    const type = USER_EVENTS.get(event.context);
    if (type) this.eventCast(type, 0, person);
    else if (event.context === CEUserElement.EID_PROFILE) this.eventCast(CElementsConst.EVENT_CLICK_INFO, 0, uid);
    else if (event.context === CEUserElement.EID_GOTO) CElementsConst.funGoToLocationFriendSocial(uid);
  }

  onClickAddFrnd(): void {
    CElementsConst.funAddFriendSocial();
  }

  /** Of the title, and of what an empty list says. */
  private getKeys(): string[] {
    if (this.m_untold) return [CELanguageConst.WIN_LIST_SOCIAL_FRNDS, 'CONTACTS_SOCIAL_UNTOLD'];
    if (this.m_social) return [CELanguageConst.WIN_LIST_SOCIAL_FRNDS, 'CONTACTS_NO_SOCIAL'];
    if (this.m_black) return [CELanguageConst.WIN_LIST_BLACK_NAME, 'CONTACTS_NO_BLACK'];
    return [CELanguageConst.WIN_LIST_FRIENDS_NAME, 'CONTACTS_NO_FRIENDS'];
  }

  /** Somebody's coming or going does not close the buttons that the player has opened in a row. */
  private showRows<P>(
    people: readonly P[],
    sort: TSortItems<CEUserElement> | null,
    fill: (row: CEUserElement, person: P) => void,
  ): void {
    const rows = this.m_list.getListElements();
    const open = rows.find((row) => row.isSelect())?.getEid();
    const place = rows.findIndex((row) => row.display()?.contains(this.document().activeElement));
    const focused = rows[place]?.getEid();
    this.clearList();
    this.m_list.clearCash();
    for (const person of people) {
      const row = new CEUserElement(this.m_list.getTemplateEl() as HTMLElement);
      fill(row, person);
      this.m_list.addItemElAppend(row, row.getEid(), person, sort);
    }
    if (open) this.m_list.getItemEid(open)?.setSelect();
    if (focused) this.returnFocus(focused, place);
  }

  /** To the player's row; when that has gone, to the one in its place, or to OK. */
  private returnFocus(eid: TEid, place: number): void {
    const rows = this.m_list.getListElements();
    const heir = this.m_list.getItemEid(eid) ?? rows[place] ?? rows.at(-1) ?? this.m_ok;
    heir?.displayHTML()?.focus({ preventScroll: true });
  }
}

function getText(key: string): string {
  return CELanguageConst.getLanguageStr(key);
}
