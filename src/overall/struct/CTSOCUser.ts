/** A person in a social network: the player, or a friend, who may also play here. */
export class CTSOCUser {
  /** The club's user id; empty until the server has told it. */
  m_id = '';
  /** Id on the network, without a prefix. */
  m_vuid: string;
  m_first_name = '';
  m_last_name = '';
  m_nickname = '';
  m_sex = '';
  m_bdate = '';
  m_city = '';
  m_country = '';
  /** Address of the photo on the network. */
  m_photo = '';
  /** Nick, picture number, status and things in the club. */
  m_nick = '';
  m_avatar = 0;
  m_status = '';
  m_things = '';
  m_reg = false;
  m_online = false;

  constructor(vuid = '') {
    this.m_vuid = vuid;
  }
}
