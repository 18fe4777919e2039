import { CTBaseConst } from '../../base/CTBaseConst';
import type { TLetter } from '../../overall/elements/account/CEWinSendMessage';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTDemand } from '../../overall/object/CTDemand';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTMessage } from '../../overall/object/CTMessage';
import { CTNode } from '../../overall/object/CTNode';
import { isolateNick } from '../../overall/object/isolateNick';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { showBox } from '../lobbyWindows';
import { postForm, readReply, showSent, type TReply } from './clubScripts';
import { describeSender } from './describeSender';

const SUPPORT = new CTDemand(() => import('./supportWindow'));

export function onSendSupport(view: CVLobby): void {
  view.openScreen(SUPPORT, (code) => code.openSupport(view, (...sent) => onSendMessage(view, ...sent)));
}

/** A letter that has not arrived is there again when the window opens next: `forget` ends that. */
function onSendMessage(view: CVLobby, letter: TLetter, forget: () => void): void {
  mailLetter(view, letter, -1, (reply) => {
    showSent(view, isMailed(reply), CELanguageConst.MESSAGE_TEXT_SEND, reply);
    if (isMailed(reply)) forget();
  });
}

/** A report without the window. Of the log so many characters go with it; all, unless that is above zero. */
export function sendMessageSupport(view: CVLobby, text: string, log: number, show: boolean, type: string): void {
  const onEnd = (reply: TReply): void => {
    if (show) showSent(view, isMailed(reply), CELanguageConst.MESSAGE_REPORT_SEND, reply);
  };
  mailLetter(view, { m_type: type, m_str: text, m_email: '' }, log, onEnd);
}

function mailLetter(view: CVLobby, letter: TLetter, length: number, onEnd: (reply: TReply) => void): void {
  const setting = CTBaseConst.getParametrStr;
  const isOffer = letter.m_type === CELanguageConst.MESSAGE_TYPE_OFFER;
  const to = setting(isOffer ? CVLobbyConst.EMAIL_SEND_OFFER_MES : CVLobbyConst.EMAIL_SEND_ERROR_MES);
  const game = CTBaseConst.isSingleGame() ? `One_game ${setting('ID_TYPE_GAME')} ` : '';
  const subject = game + CELanguageConst.getMesText(letter.m_type);
  const log = CTBaseConst.readLog().slice(0, length > 0 ? length : undefined);
  const { name, description } = describeSender(view.lobby().user, letter.m_email);
  const text = description + letter.m_str;
  view
    .lobby()
    .mailSend(to, setting('EMAIL_SEND_FROM'), log, name, subject, text, '', (event) => onEnd(readReply(event)));
}

function isMailed({ text }: TReply): boolean {
  return text === 'ok';
}

/** Offers to report somebody else's line of a chat. */
export function onShowWinMessageInfo(view: CVLobby, message: CTMessage): void {
  const user = view.lobby().user;
  if (user?.isLogin && message.m_uid === String(user.id)) return;
  const question = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TEXT_MESSAGE_SEND_SP)
    .replace('{nick}', () => isolateNick(message.m_nick))
    .replace('{uid}', () => message.m_uid);
  const box = showBox(view, {
    text: `${question}\n${message.m_text}`,
    ok: CELanguageConst.LOBBY_NAME_BUTTON_SEND_SP,
    cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
    onOk: () => onSendMessageToSupport(view, message),
  });
  box.addStyle('vmcl_lines');
}

function onSendMessageToSupport(view: CVLobby, { m_lidm, m_uid, m_text }: CTMessage): void {
  const { session, uid } = view.lobby();
  const sender = { key: session?.key ?? '', uid };
  const line = { lidm: String(m_lidm), mes_uid: m_uid, text: CTFunStat.codeURL_COI_1251(m_text), ver: '2' };
  postForm(view, 'URL_SEND_USER_MES', { ...sender, ...line }, (reply) => onAnsverSendMessageToSupport(view, reply));
}

function onAnsverSendMessageToSupport(view: CVLobby, reply: TReply): void {
  const isSent = reply.error === 0 && new CTNode(reply.text).getName() === 'ok';
  showSent(view, isSent, CELanguageConst.MESSAGE_REPORT_SEND, reply);
}
