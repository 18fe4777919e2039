import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { parseIntDef } from '../../object/parseIntDef';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CEAvatar } from '../people/CEAvatar';
import { CEUserElement } from '../people/CEUserElement';
import { showOneOf } from '../people/showOneOf';
import { CELKTab } from './CELKTab';
import { CELKUserInfo } from './CELKUserInfo';

/** The first page of another player's profile. */
export class CELKUserInfoSee extends CELKTab {
  static readonly EID_OPEN_PAY = 'open_pay';

  protected m_data = new CTUserInfo();
  /** False while the record holds only what lists and seats have told. */
  private m_whole = false;
  private readonly m_avatar = this.own(new CEAvatar(this.requirePart('eo_avatar'), false));
  private readonly m_link = this.requirePart<HTMLAnchorElement>('eo_url_social');
  private readonly m_contact = this.newAction('eo_contact', CEUserElement.EID_CONTACT, null);
  private readonly m_contact_del = this.newAction('eo_contact_del', CEUserElement.EID_CONTACT_DEL, null);
  private readonly m_black = this.newAction('eo_black', CEUserElement.EID_BLACK, null);
  private readonly m_black_del = this.newAction('eo_black_del', CEUserElement.EID_BLACK_DEL, null);

  constructor(element: Element) {
    super(element);
    this.newAction('eo_private_chat', CEUserElement.EID_P_CHAT, null);
    this.newAction('eo_status_name', CELKUserInfo.EID_STATUS_INFO, CTSoundConst.SOUND_TYPE_CLICK_LINK);
    this.newAction('eo_open_market', CELKUserInfo.EID_OPEN_MARKET);
    this.newAction('eo_open_pay', CELKUserInfoSee.EID_OPEN_PAY);
    this.watch(this.m_link, CTEvent.EVENT_CLICK, (event) => this.onClickLink(event));
    this.updateFBList();
  }

  updateData(data: CTUserInfo, whole = true): void {
    this.m_data = data;
    this.m_whole = whole;
    this.updateFBList();
    this.updateLanguage();
    this.m_avatar.setName(data.getHtmlNick());
    const url = CElementsConst.getUrlAvatar(data.m_avatar, parseIntDef(data.m_id, 0));
    this.m_avatar.setImage(data.m_avatar < 0 ? CElementsConst.AVATAR_NONE_SRC_URL : url, data.m_id, data.m_things);
    const address = this.getAddress();
    CVObject.setVisibleD(this.m_link, !!address);
    Object.assign(this.m_link, { href: address || '#', target: address && '_blank' });
  }

  updateLanguage(): void {
    const data = this.m_data;
    this.showValues({
      eo_uid_val: data.m_id,
      eo_nick_val: data.m_nick,
      eo_status_val: CELanguageConst.getStatusName(data.m_status),
      eo_gender_val: CELanguageConst.getGenderName(data.m_gender),
      eo_rating_val: this.m_whole ? String(data.m_rating) : '',
      eo_regdat_val: data.m_regdate,
      eo_language_val: CELanguageConst.getLangName(data.m_language),
    });
    CVObject.setVisibleD(this.requirePart('vmcl_lk_rating'), !CTBaseConst.isSingleGame());
    const network = CElementsConst.getSocilName(CTUserInfo.getVUIDCode(data.m_vuid));
    const link = CELanguageConst.getLanguageStr(CELanguageConst.WIN_LK_FURL_GO);
    this.m_link.textContent = link.replace('{social}', network);
  }

  updateFBList(): void {
    const uid = this.m_data.m_id;
    CVObject.setVisible(this.requirePart('eo_control_buttons'), uid !== '');
    showOneOf(this.m_contact, this.m_contact_del, uid !== '' && CElementsConst.isFriend(uid));
    showOneOf(this.m_black, this.m_black_del, uid !== '' && CElementsConst.isBlack(uid));
  }

  /** By the classes of their fields. */
  protected showValues(values: Readonly<Record<string, string>>): void {
    for (const [className, value] of Object.entries(values))
      this.requirePart<HTMLInputElement>(className).value = value;
  }

  protected isLinkHidden(): boolean {
    return this.m_data.m_furl;
  }

  /** The player's page in their network; empty: none to show. */
  private getAddress(): string {
    const { m_vuid, m_lurl } = this.m_data;
    return this.isLinkHidden() || m_vuid.length <= 2 ? '' : CTUserInfo.getUrlLKSocial(m_vuid, m_lurl);
  }

  private onClickLink(event: Event): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_CLICK_LINK);
    if (this.getAddress()) return;
    event.preventDefault();
    event.stopPropagation();
  }
}
