import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { Button } from '../../overall/elements/controls/Button';
import { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { canChooseOldClient, chooseOldClient } from '../account/oldClient';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';
import { writeWebSite } from '../writeWebSite';

const { getLanguageStr } = CELanguageConst;

/** Offers the guide to somebody who is here for the first time. */
export function openHelloHelpNavigator(view: CVLobby): void {
  const isCramped = isSmallDevice() && (view.m_kept.isFirstVisit || CTBaseConst.MOBILE_VERTICAL);
  if (isCramped || isNewVersion(view) || !CTBaseConst.isHelpFrame()) return;
  const { PROVODNIK_WIN_0_NAME, PROVODNIK_WIN_ALL_INFO, PROVODNIK_B_NEXT } = CELanguageConst;
  const text = markupOf(PROVODNIK_WIN_ALL_INFO);
  const win = newGreeting(view, PROVODNIK_WIN_0_NAME, text, PROVODNIK_B_NEXT, view.openHelpNavigator);
  openGreeting(view, win, 'hello', openHelloHelpNavigator);
}

/** Tells where things are: on a phone at the first visit, else when the start page says that the client is new. */
export function openWinNewVersion(view: CVLobby): void {
  const isPhone = isSmallDevice() && view.m_kept.isFirstVisit;
  if (isPhone ? view.m_logindata : !isNewVersion(view)) return;
  const { LOBBY_NAME_WINDOW_MESSAGE, PROVODNIK_WIN_NEW_VERSION, PROVODNIK_B_HELP } = CELanguageConst;
  const text = isPhone ? phoneText() : markupOf(PROVODNIK_WIN_NEW_VERSION);
  const win = newGreeting(view, LOBBY_NAME_WINDOW_MESSAGE, text, PROVODNIK_B_HELP, view.setActiveHelp);
  if (!CTBaseConst.isMobilDevice()) win.addLeftButton(oldClientControl(view));
  openGreeting(view, win, 'new_version', openWinNewVersion);
}

/** One that is still shown comes anew in another language. */
function openGreeting(view: CVLobby, win: CEDialogWinBase, name: string, again: (view: CVLobby) => void): void {
  view.m_windows.openUnasked(win, { name, relabel: () => win.parent && again(view) });
}

const isSmallDevice = (): boolean => CTBaseConst.isMobilDevice() && CTBaseConst.isReSizeRem();
const isNewVersion = (view: CVLobby): boolean =>
  parseIntDef(view.lobby().core.paramGet('window_new_version') ?? '', 0) > 0;

/** `name` and `ok` are text keys. */
function newGreeting(view: CVLobby, name: string, markup: string, ok: string, onOk: () => void): CEDialogWinBase {
  const [title, label, close] = [name, ok, CELanguageConst.PROVODNIK_B_CLOSE].map((key) => getLanguageStr(key));
  const win = new CEDialogWinBase(view.load(CElementsConst.VM_DIALOG_WIN_BASE));
  win.initAsWinText(title, markup, label, true, false, true, CTEvent.CBind(view, onOk), null, close);
  win.addStyle('vmcl_greeting');
  return win;
}

function markupOf(key: string): string {
  return getLanguageStr(key)
    .replaceAll('{br}', '<br>')
    .replace('{svg_menu}', () => iconOf('menu', 640, 'prf_navigator_bmenu'))
    .replace('{svg_settings}', () => iconOf('cog', 512, 'prf_navigator_bsettings'));
}

/** The icon of a button in a sentence, read out as the text of `key`. */
function iconOf(name: string, width: number, key: string): string {
  const spoken = `role="img" aria-label="${getLanguageStr(key)}"`;
  const svg = `<svg class="vmcl_help_icon_height_60" ${spoken} viewBox="0 0 ${width} 512"><use href="#vm_lobby_icon_${name}"/></svg>`;
  return `<span class="vmcl_inline"><span class="vmcl_help_icon_1">${svg}</span></span>`;
}

function phoneText(): string {
  const link = Object.assign(document.createElement('a'), { target: '_blank', rel: 'noopener' });
  const site = writeWebSite(link) ? link.outerHTML : '';
  const note = markupOf(CELanguageConst.PROVODNIK_WIN_WEBSITE_INFO).replace('{web_site}', () => site);
  const text = markupOf(CELanguageConst.PROVODNIK_WIN_MOBILE_INFO);
  return text.replace('{website_info}', () => (CTBaseConst.isGooglePlay() ? note : ''));
}

/** The way back to the previous client: a link on the club's own site, a wish to the page around us in a network. */
function oldClientControl(view: CVLobby): Button | null {
  if (CTBaseConst.isSocials() && !canChooseOldClient()) return null;
  const element = CTBaseConst.isSocials()
    ? Object.assign(document.createElement('button'), { type: 'button' })
    : Object.assign(document.createElement('a'), { href: '/index.php', target: '_self' });
  element.className = 'btn btn-outline-secondary vmcl_left';
  const button = new Button(element);
  button.label = getLanguageStr('LOBBY_SETTINGS_OLD_VER_BUTTON');
  if (CTBaseConst.isSocials()) button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(view, view.onClickOldVer));
  return button;
}

export function onClickOldVer(view: CVLobby): void {
  const key = chooseOldClient() ? 'LOBBY_SETTINGS_OLD_VER_ACTIVE' : 'LOBBY_SETTINGS_OLD_VER_ERROR';
  showBox(view, { text: getLanguageStr(key) });
}
