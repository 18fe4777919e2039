/** One entry of the player's friends list or black list. */
export class CTContact {
  constructor(
    public m_id = '',
    public m_uid = '',
    public m_nick = '',
    public m_status = '',
    /** False: on the black list. */
    public m_friend = true,
    public m_online = false,
  ) {}

  setContact(id = '', uid = '', nick = '', status = '', friend = true, online = false): void {
    this.m_id = id;
    this.m_uid = uid;
    this.m_nick = nick;
    this.m_status = status;
    this.m_friend = friend;
    this.m_online = online;
  }
}
