import { textAt } from '../social/outside';
import { CTSOCUser } from './CTSOCUser';

/** A person as VK describes them; city and country are VK's ids. */
export class CTVKUser extends CTSOCUser {
  m_timezone = '';
  m_screen_name = '';

  static parseVK(obj: unknown, user = new CTVKUser()): CTVKUser {
    const idOf = (place: string) => textAt(obj, place, 'id').replace(/^0$/, '');
    user.m_vuid = textAt(obj, 'id');
    user.m_first_name = textAt(obj, 'first_name');
    user.m_last_name = textAt(obj, 'last_name');
    user.m_photo = textAt(obj, 'photo_200') || textAt(obj, 'photo_100') || textAt(obj, 'photo');
    user.m_nickname = textAt(obj, 'nickname');
    user.m_sex = textAt(obj, 'sex');
    user.m_bdate = textAt(obj, 'bdate');
    user.m_city = idOf('city');
    user.m_country = idOf('country');
    user.m_timezone = textAt(obj, 'timezone');
    user.m_screen_name = textAt(obj, 'screen_name');
    return user;
  }
}
