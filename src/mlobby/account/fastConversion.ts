import { CTAndroidAPI } from '../../android/CTAndroidAPI';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CEFRegConvert, type TSendConvert } from '../../overall/elements/account/CEFRegConvert';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';
import { postForm, type TReply } from './clubScripts';
import { askApplication } from './lobbySign';

const UNREADABLE = 1;
const ADDRESS_TAKEN = 2004;

/** Lets the player of a fast account give it an e-mail address and a password. */
export function startFRegConvert(view: CVLobby): void {
  const user = view.lobby().user;
  if (!user?.isLogin || !CTBaseConst.isFastReg(user.login)) return;
  const win = new CEFRegConvert(view.load(CEFRegConvert.DEF_ID_WINDOW_REG_CONVERT));
  win.startInit();
  const onOk = ({ error, context }: CTEvent<string>) => error === 0 && onSendConvertLogin(view, user, win, context);
  win.addEventListener(CElementsConst.EVENT_OK, CTEvent.CBind(view, onOk));
  view.m_windows.open(win, { name: 'conversion' });
}

function onSendConvertLogin(view: CVLobby, user: CTUser, win: CEFRegConvert, email: string): void {
  const { login, password } = user;
  const language = CELanguageConst.getCurLanguage();
  const fields = { key: view.lobby().session?.key ?? '', login, email, sign: view.readCurSign(), password, language };
  postForm(view, 'URL_SEND_FREG_CONVERT', fields, (reply) => {
    if (win.isDestroy()) return;
    const error = readResult(reply);
    if (error) win.ansverShowError(error);
    else win.startInsetPas(sendSetConvertFReg(view, user));
  });
}

function sendSetConvertFReg(view: CVLobby, user: CTUser): TSendConvert {
  /** The password that went out without an answer. If the address is taken now, then by this account. */
  let unanswered = '';
  return (email, password, onAnswer) => {
    const fields = { key: view.lobby().session?.key ?? '', uid: String(user.id), email, password };
    postForm(view, 'URL_SEND_SET_CONVERT', fields, (reply) => {
      const result = readResult(reply);
      const error = result === ADDRESS_TAKEN && password === unanswered ? 0 : result;
      if (reply.error) {
        unanswered = password;
        // there the key is tried first, and these only when the club no longer knows it
        if (CTBaseConst.isPlatformAndroidApp()) view.lobby().getShared().setFSave(true, email, password);
      }
      onAnswer(error);
      if (error) return;
      takeLogin(view, user, email, password);
      showBox(view, { text: CELanguageConst.getLanguageStr('FREG_WIN_DONE').replace('{email}', () => email) });
    });
  };
}

/** Only now that the club knows them: a login remembered earlier might never exist. */
function takeLogin(view: CVLobby, user: CTUser, email: string, password: string): void {
  Object.assign(user, { m_login: email, m_email: email, m_password: password });
  view.lobby().getShared().setFSave(true, email, password, null);
  if (!CTBaseConst.isPlatformAndroidApp()) return;
  askApplication(CTAndroidAPI.deleteRegSign);
  askApplication(CTAndroidAPI.createNoSignKey);
}

function readResult({ error, text }: TReply): number {
  if (error) return error;
  const answer = new CTNode(`<answer>${text}</answer>`);
  const refusal = childNode(answer, 'error');
  if (refusal) return readInt(refusal, 'id') || UNREADABLE;
  return childNode(answer, 'ok') ? 0 : UNREADABLE;
}
