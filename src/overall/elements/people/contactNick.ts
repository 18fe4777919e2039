import { isolateNick } from '../../object/isolateNick';
import { CTUserInfo } from '../../struct/CTUserInfo';

interface TContact {
  readonly m_nick: string;
  readonly m_status: string;
  readonly m_online: boolean;
}

const ONLINE = '#000000';
const OFFLINE = '#777777';
const OFFLINE_VIP = '#997777';

/** Markup of a nick in a list of contacts, which has a light ground. With `black`, in the black list. */
export function contactNick({ m_nick, m_status, m_online }: TContact, black = false): string {
  const isVip = m_status === CTUserInfo.STATUS_VIP;
  const isBold = !m_online && (isVip || m_status === CTUserInfo.STATUS_CLUB);
  const offline = isVip && !black ? OFFLINE_VIP : OFFLINE;
  const nick = isBold
    ? `<b>${CTUserInfo.convertHtmlText(isolateNick(m_nick))}</b>`
    : CTUserInfo.getHtmlNickBase(m_nick, m_status);
  return `<font color="${m_online && !black ? ONLINE : offline}">${nick}</font>`;
}
