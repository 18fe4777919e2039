import { textAt } from '../social/outside';
import { CTSOCUser } from './CTSOCUser';

/** A person as Mail.ru describes them; the country is an id, the city a name. */
export class CTMLUser extends CTSOCUser {
  /** Address of their page. */
  m_link = '';

  static parseML(obj: unknown, user = new CTMLUser()): CTMLUser {
    user.m_vuid = textAt(obj, 'uid');
    user.m_first_name = textAt(obj, 'first_name');
    user.m_last_name = textAt(obj, 'last_name');
    user.m_sex = textAt(obj, 'sex');
    user.m_nickname = textAt(obj, 'nick');
    user.m_bdate = textAt(obj, 'birthday');
    user.m_photo = textAt(obj, 'pic');
    user.m_link = textAt(obj, 'link');
    user.m_country = textAt(obj, 'location', 'country', 'id');
    user.m_city = textAt(obj, 'location', 'city', 'name');
    return user;
  }
}
