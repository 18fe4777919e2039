import { CTUserInfo } from './CTUserInfo';

/** What the cache holds of one user, and when each group of fields came: milliseconds since 1970, 0 for never. */
export class CachUser {
  /** Handed out, not copied: whoever holds it sees what comes later. */
  readonly m_data = new CTUserInfo();
  m_time_nick = 0;
  m_time_status = 0;
  m_time_online = 0;
  m_time_avatar = 0;
  m_time_things5 = 0;
  m_time_chat = 0;
  m_time_info_game = 0;
  m_time_info = 0;
  m_time_personal = 0;
  m_time_stat = 0;
  m_time_stat_tur = 0;
  m_time_things = 0;
  m_time_rating = 0;
}
