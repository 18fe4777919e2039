import { CTCacheHtmlTemlates } from '../overall/template/CTCacheHtmlTemlates';
import { isPlatformYandexApp } from './hostPlatform';

// The parts of the lobby's page from which screens are built; each is handed out as a copy. Offered by `CTBaseConst`.

const templates = new CTCacheHtmlTemlates();
const lobbyParts = new Map<string, HTMLElement>();
const gameIcons = new Map<string, HTMLElement>();

export function addTemplateHTMLs(container: Element): void {
  templates.addTemplateHTMLs(container);
}

/** A fresh copy of a template, null when no page has it. */
export function getTemplateHTMLs(id: string): HTMLElement | null {
  return templates.getTemplateHTMLs(id);
}

export function readHtmlsIdLobby(root: Element): void {
  const screens = ['list_rooms', 'game_tools_right', 'games_div', 'global_chat_div', 'turnirs_div'];
  const more = ['turnir_div', 'chempions_div', 'tops_div', 'news_div'];
  for (const name of [...screens, ...more]) addHtmlsIdLobby(root, `VM_lobby_${name}`);
}

/** Keeps a copy of a part of the page to which `element` belongs; a missing part replaces an earlier one. */
export function addHtmlsIdLobby(element: Element, id: string): void {
  const part = element.ownerDocument.getElementById(id);
  if (part) lobbyParts.set(id, part.cloneNode(true) as HTMLElement);
  else lobbyParts.delete(id);
}

export function getHtmlsIdLobby(id: string): HTMLElement | null {
  return CTCacheHtmlTemlates.copy(lobbyParts.get(id));
}

export function initGamesImgHtmls(list: Element): void {
  for (const item of list.getElementsByClassName('eo_cvpanel_el')) {
    const id = item.getAttribute('data-sid');
    const icon = item.getElementsByClassName('eo_icon')[0]?.cloneNode(true) as HTMLElement | undefined;
    if (!id || !icon) continue;
    icon.id = '';
    const source = icon.getAttribute('src');
    if (isPlatformYandexApp() && source?.startsWith('/')) icon.setAttribute('src', source.slice(1));
    gameIcons.set(id, icon);
  }
}

export function getGameImg(id: string): HTMLElement | null {
  return (gameIcons.get(id)?.cloneNode(true) as HTMLElement | undefined) ?? null;
}

/** Screens ask for their styles here; all of them come with the start page. */
export function loadCSSFile(_element: Element, _id: string): void {
  return;
}
