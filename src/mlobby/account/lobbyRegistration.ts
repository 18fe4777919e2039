import { CTBaseConst } from '../../base/CTBaseConst';
import { canRegister } from '../../overall/elements/account/canRegister';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';

const REGISTRATION = new CTDemand(() => import('./registration'));
const REMINDER = new CTDemand(() => import('./reminder'));

const text = (key: string): string => CELanguageConst.getLanguageStr(key);

export function onShowForgotPass(view: CVLobby): void {
  view.openScreen(REMINDER, (code) => code.openReminder(view));
}

/** Yandex knows its players itself. */
export function onShowRegistration(view: CVLobby): void {
  if (CTBaseConst.isPlatformYandexApp()) view.beginAuthorization();
  else onShowRegistrationEx(view, false);
}

/**
 * A device that has a sign key signs in by it; it registers only if the club does not know that key. Where the club takes
 * no new players, the sign-in opens.
 */
export function onShowRegistrationEx(view: CVLobby, fast: boolean): void {
  view.m_windows.close(CVLobbyConst.WIN_REGISTRATION);
  const open = (): void => {
    if (canRegister(fast)) view.openScreen(REGISTRATION, (code) => code.openRegistration(view, fast));
    else view.beginAuthorization();
  };
  const sign = fast ? view.readCurSign() : '';
  const onUnknown = () => view.lobby().user?.m_fsigning_in || open();
  if (!sign || !view.authorizationMobil(sign, false, onUnknown)) open();
}

/** The rules of the club. */
export function onShowLicense(view: CVLobby): void {
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  const [name, ok] = [CELanguageConst.REGISTRATION_LICENSE_TEXT, CELanguageConst.LOBBY_WINDOW_BUTTON_OK].map(text);
  win.initAsWinText(name, CELanguageConst.getLicenseStr(), ok);
  win.addStyle('vmcl_rules');
  if (CTBaseConst.isReSizeRem()) win.setFullScreenWin();
  view.m_windows.open(win);
}
