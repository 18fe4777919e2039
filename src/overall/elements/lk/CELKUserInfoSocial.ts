import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import type { CTUserInfo } from '../../struct/CTUserInfo';
import type { CTUserSelfInfo } from '../../struct/CTUserSelfInfo';
import { CElementsConst } from '../CElementsConst';
import { readBirthday } from './birthday';
import { CEBirthdayChoice } from './CEBirthdayChoice';
import { CELKUserInfo } from './CELKUserInfo';
import { fillChoice } from './fillChoice';

/** The first page of the own cabinet inside a social network: what the network tells is shown, and changed there. */
export class CELKUserInfoSocial extends CELKUserInfo {
  protected override readonly m_fixed = ['mail', 'phone', 'gender', 'save'];
  private readonly m_furl = this.requirePart<HTMLInputElement>('eo_furl_soc_v');
  private readonly m_country = this.newChoice('eo_country_val');
  private readonly m_gender_soc = this.newChoice('eo_gender_soc_val');
  private readonly m_birthday = new CEBirthdayChoice(
    this.newChoice('eo_day_val'),
    this.newChoice('eo_mont_val'),
    this.newChoice('eo_yar_val'),
  );

  constructor(element: Element) {
    super(element);
    element.classList.add(CELKUserInfo.CLASS_SOCIAL);
    this.m_birthday.enabled = this.m_country.enabled = this.m_gender_soc.enabled = false;
    this.watch(this.m_furl, CTEvent.EVENT_CHANGE, () => this.mark('furl', this.m_furl.checked !== this.m_data.m_furl));
    this.updateLanguage();
  }

  override init(data: CTUserSelfInfo, edit = true): void {
    super.init(data, edit);
    this.m_furl.checked = data.m_furl;
    this.m_birthday.setBridge(readBirthday(data.m_birthday));
    this.m_country.setSelectedItem(data.m_country);
    this.m_gender_soc.setSelectedItem(data.m_gender);
    this.requirePart<HTMLInputElement>('eo_name_val').value = data.m_name;
    this.requirePart<HTMLInputElement>('eo_city_val').value = data.m_city;
  }

  override updateLanguage(): void {
    const { WIN_LK_FURL, WIN_LK_INFO_PARAM, WIN_LK_AVATAR_UPDATE, WIN_LK_AVATAR_LOAD } = CELanguageConst;
    const network = CElementsConst.getSocilName(CTBaseConst.SOCIAL_CLIENT);
    const texts = {
      eo_furl_soc_l: WIN_LK_FURL,
      eo_info_change: WIN_LK_INFO_PARAM,
      vmcl_lk_load: CTBaseConst.isSocialsOK() ? WIN_LK_AVATAR_UPDATE : WIN_LK_AVATAR_LOAD,
    };
    super.updateLanguage();
    for (const [className, key] of Object.entries(texts)) {
      const part = this.requirePart(className);
      part.removeAttribute('data-vm-text');
      part.textContent = CELanguageConst.getLanguageStr(key).replace('{social}', network);
    }
    this.m_birthday.updateLanguage();
    fillChoice(this.m_country, CELanguageConst.getCountries());
    fillChoice(this.m_gender_soc, CELanguageConst.getGenders());
  }

  override setData(data: CTUserInfo): void {
    super.setData(data);
    if (this.m_changed.has('furl')) data.m_furl = this.m_furl.checked;
  }
}
