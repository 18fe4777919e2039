import { CTBaseConst } from '../../base/CTBaseConst';
import { CEWinRegistration, type TRegistration } from '../../overall/elements/account/CEWinRegistration';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { readTyped, type TTypedFields, typeFields } from '../../overall/elements/windows/typedFields';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUser } from '../../overall/struct/user/CTUser';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { showBox } from '../lobbyWindows';
import { askScript, postForm, type TReply } from './clubScripts';
import { ERROR_ANSWER, readFastAnswer, readFullAnswer, type TRegistered } from './readRegistration';
import { keepNewSign, offerRestore } from './signWindows';

const ERROR_DOMAIN = 2007;
const ERROR_MAIL = 2009;
/** Milliseconds after which an unanswered fast registration frees its window, as an unanswered form does. */
const TIME_ANSWER = 20_000;
/** The form asks for neither. */
const NO_GENDER = '0';
const NO_BIRTHDAY = '1899-1-1';

const text = (key: string): string => CELanguageConst.getLanguageStr(key);

export function openRegistration(view: CVLobby, fast: boolean): void {
  const { DEF_ID_WINDOW_FAST_REGISTRATION, DEF_ID_WINDOW_REGISTRATION } = CEWinRegistration;
  const win = new CEWinRegistration(view.load(fast ? DEF_ID_WINDOW_FAST_REGISTRATION : DEF_ID_WINDOW_REGISTRATION));
  win.initRegistr(fast);
  label(win);
  win.addEventListeners(
    CElementsConst.EVENT_OK,
    CTEvent.CBind(view, (event: CTEvent<TRegistration>) => onRegistration(view, win, event.context)),
    CElementsConst.EVENT_CANCLE,
    CTEvent.CBind(view, () => onCancel(view)),
    CEWinRegistration.EVENT_SHOW_LICENSE,
    CTEvent.CBind(view, view.onShowLicense),
    CEWinRegistration.EVENT_NEW_CODE,
    CTEvent.CBind(view, () => getRegCode(view)),
  );
  view.m_windows.open(win, { name: CVLobbyConst.WIN_REGISTRATION, relabel: () => label(win) });
  keepTyped(view, win, fast);
  getRegCode(view);
}

/** All but the picture's code is there again after a lost connection. */
function keepTyped(view: CVLobby, win: CEWinRegistration, fast: boolean): void {
  const id = CVLobbyConst.WIN_REGISTRATION;
  const typed = view.m_forms.take<TTypedFields>(id);
  if (typed) typeFields(win.display(), typed);
  const reopen = (): void => openRegistration(view, fast);
  view.m_forms.watch(win, { id, getTyped: () => readTyped(win.display()), reopen, isPlain: true });
}

function label(win: CEWinRegistration): void {
  win.updateLanguageReg(
    text(CELanguageConst.REGISTRATION_EMAIL),
    text(CELanguageConst.REGISTRATION_NICK),
    text(CELanguageConst.REGISTRATION_LICENSE_TEXT),
    text(CELanguageConst.REGISTRATION_LICENSE_YES),
    text(CELanguageConst.REGISTRATION_CODE),
  );
}

function closeRegistration(view: CVLobby): void {
  view.m_windows.close(CVLobbyConst.WIN_REGISTRATION);
}

/** What the player wanted an account for is dropped, too. */
function onCancel(view: CVLobby): void {
  view.m_sign_in.dropWish();
  closeRegistration(view);
}

/** Asks for a picture with a code. */
function getRegCode(view: CVLobby): void {
  const query = `x=${view.lobby().session?.id ?? ''}&${CElementsConst.getNoChahe()}`;
  askScript(view, 'URL_SCRIPT_CODE', query, null, (reply) => onGetRegCode(view, reply));
}

function onGetRegCode(view: CVLobby, { error, text: name }: TReply): void {
  const win = view.m_win_registr;
  if (error || !name || name.includes('ERROR')) win?.showNoCode();
  else win?.setCode(`${CTBaseConst.getParametrStr('URL_PATH_CODE')}/${encodeURIComponent(name)}.jpeg`, name);
}

function onRegistration(view: CVLobby, win: CEWinRegistration, form: TRegistration): void {
  const user = view.lobby().user;
  if (!user) return;
  const onEnd = (answer: TRegistered) => onSetRegistration(view, win, form.login ?? '', answer);
  win.lock();
  if (win.isFastReg() && CTBaseConst.isPlatformAndroidApp()) sendFast(view, user, form, onEnd);
  else sendFull(view, user, form, onEnd);
}

function sendFull(view: CVLobby, user: CTUser, form: TRegistration, onEnd: (answer: TRegistered) => void): void {
  const { code, hash, login = '', nick } = form;
  const key = view.lobby().session?.key ?? '';
  const browser = { language: CELanguageConst.getCurLanguage(), loctopday: view.m_loc_str };
  const fields = { code, hash, key, login, nick, gender: NO_GENDER, birthday: NO_BIRTHDAY, ...browser };
  if (!user.isLogin) user.m_login = login;
  postForm(view, 'URL_SCRIPT_REGISTRATION', fields, (reply) => onEnd(readFullAnswer(reply)));
}

/** An answer that comes after the time still counts: it holds the only key to the new account. */
function sendFast(view: CVLobby, user: CTUser, form: TRegistration, onEnd: (answer: TRegistered) => void): void {
  const fail = () => onEnd({ error: ERROR_ANSWER, sign: '' });
  const friend = view.lobby().getUrlParam('myfriend');
  const timer = setTimeout(fail, TIME_ANSWER);
  const isSent = user.doRegistrationAndroid(form.nick, NO_GENDER, form.code, form.hash, friend, (event) => {
    clearTimeout(timer);
    onEnd(readFastAnswer(event.error, event.context.response));
  });
  if (isSent) return;
  clearTimeout(timer);
  fail();
}

function onSetRegistration(view: CVLobby, win: CEWinRegistration, email: string, answer: TRegistered): void {
  win.unLock();
  if (answer.error) {
    if (win === view.m_win_registr) onRefused(view, win, email, answer.error);
    return;
  }
  closeRegistration(view);
  if (answer.sign) keepNewSign(view, answer.sign);
  else askForPassword(view, email);
}

function askForPassword(view: CVLobby, email: string): void {
  view.m_kept.noteNewLogin(email);
  if (!view.lobby().user?.isLogin) view.beginAuthorization(view.m_fun_end_authoriz, email);
  showBox(view, { text: text(CELanguageConst.REGISTRATION_MESSAGE_SEND_EMAIL).replace('{email}', () => email) });
}

function onRefused(view: CVLobby, win: CEWinRegistration, email: string, error: number): void {
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_ERROR);
  if (error === CTUser.ERROR_REGISTRATION_UNIQUE && win.isFastReg()) {
    closeRegistration(view);
    offerRestore(view);
  } else if (error === ERROR_DOMAIN) {
    CTBaseConst.logDEB('Domain email set blocked:', email)();
    view.onShowError('This domain email set blocked');
  } else if (askAnew(view, win, error)) getRegCode(view);
  else {
    // the account may be there, and its password in the mail
    const isSilence = error === CNErrors.ERROR_NET_IO && !win.isFastReg();
    view.onShowError(text(isSilence ? 'REGISTRATION_NO_ANSWER' : CELanguageConst.LOBBY_ERROR_REGISTRATION));
  }
}

/** Tells of a refusal that has used the picture up; false for any other. */
function askAnew(view: CVLobby, win: CEWinRegistration, error: number): boolean {
  if (error === CTUser.ERROR_REGISTRATION_CODE) {
    win.showErrorCode(text(CELanguageConst.REGISTRATION_ERROR_INCORECTED_CODE));
  } else if (error === CTUser.ERROR_REGISTRATION_UNIQUE) {
    win.showErrorEmail(text(CELanguageConst.LOBBY_ERROR_REGISTRATION_UNIQUE_LOGIN));
  } else if (error === CTUser.ERROR_REGISTRATION_UNIQUE_NICK) {
    win.showErrorNick(text(CELanguageConst.LOBBY_ERROR_REGISTRATION_UNIQUE_NICK));
  } else if (error === ERROR_MAIL) view.onShowError('Error send to email');
  else return false;
  return true;
}
