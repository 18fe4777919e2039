/*
 * Prepares a save of the profile in two steps. `savedProfile` merges the pending edit with the
 * account and changes neither; `saveRequest` writes the result as a `user` node, in the form that
 * `readAccount` reads.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTNode } from '../../object/CTNode';
import { CTUserInfo } from '../CTUserInfo';
import { requestNode } from '../requestNode';
import type { CTUser } from './CTUser';

/** The fields of the account as a save leaves them. */
export type SavedProfile = ReturnType<typeof savedProfile>;

/** What the pending edit makes of the profile: an empty text keeps the old one, but for some in a social network. */
export function savedProfile(user: CTUser) {
  // Gender and colour are taken from the edit without a fallback, so the edit should begin as a
  // copy of the account, as `CTUserUpdate` makes it with `setInfo`. For the avatar 0 is a value of
  // its own, and only a negative one keeps the old.
  const edit = user.m_newData;
  // Inside a network an empty birthday, city, hobby, credo or meet clears the field; elsewhere an
  // empty city leaves a stored "Kiev" in place.
  const social = CTBaseConst.isSocials();
  return {
    m_login: edit.m_login || user.m_login,
    m_password: edit.m_password || user.m_password,
    m_nick: edit.m_nick || user.m_nick,
    m_name: edit.m_name || user.m_name,
    m_email: edit.m_email || user.m_email,
    m_gender: edit.m_gender,
    m_birthday: social ? edit.m_birthday : edit.m_birthday || user.m_birthday,
    m_phone: edit.m_phone || user.m_phone,
    m_avatar: edit.m_avatar >= 0 ? edit.m_avatar : user.m_avatar,
    m_color: edit.m_color,
    m_country: edit.m_country || user.m_country,
    m_language: edit.m_language || user.m_language,
    m_city: social ? edit.m_city : edit.m_city || user.m_city,
    m_hobby: social ? edit.m_hobby : edit.m_hobby || user.m_hobby,
    m_credo: social ? edit.m_credo : edit.m_credo || user.m_credo,
    m_meet: social ? edit.m_meet : edit.m_meet || user.m_meet,
    m_furl: social ? edit.m_furl : user.m_furl,
    m_lurl: edit.m_lurl || user.m_lurl,
  };
}

export function saveRequest(user: CTUser, saved: SavedProfile): CTNode {
  // Called without its class, so it must not depend on `this`.
  const code = CTFunStat.codeURL_COI_1251;
  // A colour of 0xffffff goes as "ffffff" and a missing country as "000". A condition that is
  // false spreads to nothing, so its attributes are absent rather than empty.
  return requestNode('user', {
    login: code(saved.m_login),
    password: code(saved.m_password),
    nick: code(saved.m_nick),
    name: code(saved.m_name),
    email: code(saved.m_email),
    gender: saved.m_gender,
    birthday: saved.m_birthday,
    phone: saved.m_phone,
    avatar: saved.m_avatar,
    color: saved.m_color.toString(16),
    country: saved.m_country || '000',
    language: saved.m_language,
    city: code(saved.m_city),
    hobby: code(saved.m_hobby),
    credo: code(saved.m_credo),
    meet: code(saved.m_meet),
    ...(CTBaseConst.isSocials() && { furl: saved.m_furl ? '1' : '0' }),
    ...(CTBaseConst.isSocialsAll() && {
      aid: user.m_aid,
      vuid: CTUserInfo.getVUIDSocial(user.m_vuid),
      akey: user.m_auth_key,
    }),
  });
}
