import { CEWinRememberPass, type TReminder } from '../../overall/elements/account/CEWinRememberPass';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import type { CVLobby } from '../CVLobby';
import { closeWindow, showBox } from '../lobbyWindows';
import { postForm, showSent, type TReply } from './clubScripts';
import { readFullAnswer } from './readRegistration';

const TYPE_EMAIL = '1';
const TYPE_LOGIN = '2';

/** Has the club mail a password to a player who has forgotten theirs. */
export function openReminder(view: CVLobby): void {
  const win = new CEWinRememberPass(view.load(CEWinRememberPass.DEF_ID_WINDOW_REMEMBER_PASS));
  win.initRemember();
  win.updateLanguagePass(
    CELanguageConst.getLanguageStr(CELanguageConst.WIN_FORGOT_PASS_TEXT),
    CELanguageConst.getLanguageStr(CELanguageConst.WIN_FORGOT_PASS_LOGIN),
  );
  const listener = CTEvent.CBind(view, (event: CTEvent<TReminder>) => onForgotPass(view, win, event));
  win.addEventListeners(CElementsConst.EVENT_OK, listener, CElementsConst.EVENT_CANCLE, listener);
  view.m_windows.open(win);
}

function onForgotPass(view: CVLobby, win: CEWinRememberPass, event: CTEvent<TReminder>): void {
  closeWindow(win);
  if (event.type !== CElementsConst.EVENT_OK) return;
  const fields = { type: event.context.m_mail ? TYPE_EMAIL : TYPE_LOGIN, value: event.context.m_text };
  postForm(view, 'URL_SCRIPT_FORGOTPASS', fields, (reply) => onAnswerForgot(view, reply));
}

function onAnswerForgot(view: CVLobby, reply: TReply): void {
  if (readFullAnswer(reply).error === CTUserConst.ERROR_UNKNOWN_USER) {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    showBox(view, { text: CELanguageConst.getLanguageStr(CELanguageConst.WIN_FORGOT_PASS_UNKNOWN) });
    return;
  }
  showSent(view, reply.error === 0 && reply.text === 'ok', CELanguageConst.MESSAGE_FORGOT_SEND, reply);
}
