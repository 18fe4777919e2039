import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { NO_YEAR, readBirthday } from './birthday';
import { CELKUserInfoSee } from './CELKUserInfoSee';

/** The first page of another player's profile inside a social network, where nobody pays for another. */
export class CELKUserInfoSeeSocial extends CELKUserInfoSee {
  constructor(element: Element) {
    super(element);
    element.classList.add(CELKUserInfoSee.CLASS_SOCIAL);
    CVObject.setDisplayNone(this.requirePart('eo_open_pay'));
  }

  override updateLanguage(): void {
    const { m_name, m_birthday, m_country, m_city } = this.m_data;
    super.updateLanguage();
    this.showValues({
      eo_name_val: m_name,
      eo_bridge_val: getBirthdayText(m_birthday),
      eo_country_val: CELanguageConst.getNameCountry(m_country),
      eo_city_val: m_city,
    });
  }

  /** Only pages in the network around the client. From friends there a page is no secret. */
  protected override isLinkHidden(): boolean {
    const { m_furl, m_vuid, m_id } = this.m_data;
    if (CTUserInfo.getVUIDCode(m_vuid) !== CTBaseConst.SOCIAL_CLIENT) return true;
    return m_furl && !CElementsConst.isFriendsSoc(m_vuid, m_id);
  }
}

function getBirthdayText(stored: string): string {
  if (!readBirthday(stored)) return '----';
  return stored.replace(`${NO_YEAR}-`, '....-');
}
