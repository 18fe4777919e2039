/*
 * Parses the template page into a detached document and distributes its pieces to the stores
 * behind CTBaseConst and to CElementsConst. The order matters: templates are registered before the
 * smileys are fetched from them, and changes to the page come before the parts concerned are
 * copied. Last, the page's style list is compared with the links of the live document, which are
 * corrected or added to.
 */
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CVObject } from '../visuals/CVObject';
import { CTBaseConst } from './CTBaseConst';

/** Takes templates, lobby parts, game icons, smileys and styles from the text of the template page. */
export function readLobbyPage(text: string): void {
  const page = new DOMParser().parseFromString(text, 'text/html');
  const templates = partOf(page, 'vm_window_sketch');
  // Once detached, the templates are out of reach of the id lookups that follow on the page.
  templates.remove();
  CTBaseConst.addTemplateHTMLs(templates);
  CTBaseConst.readHtmlsIdLobby(page.documentElement);
  const games = partOf(page, 'vm_panel_navigator').getElementsByClassName('eo_games_list_img')[0];
  if (games) CTBaseConst.initGamesImgHtmls(games);
  CElementsConst.initSmails(CTBaseConst.getTemplateHTMLs('vm_panel_emoji_smiles'));
  partOf(page, 'VM_lobby_tabs_container').replaceChildren();
  CTBaseConst.addHtmlsIdLobby(partOf(page, 'VM_panel_controls'), 'VM_panel_controls');
  const base = partOf(page, 'VM_base_container');
  // Has to precede the next call, which keeps a clone: a change made to the element afterwards
  // would not reach the screens.
  if (CTBaseConst.isVelmoraWeb()) CVObject.setVisibleD(CVObject.getElementObj(base, 'eo_site_jur_info'), true);
  CTBaseConst.addHtmlsIdLobby(base, 'VM_base_container');
  for (const item of partOf(page, 'VM_id_css_style_list').children) refreshStyle(item);
}

function partOf(page: Document, id: string): HTMLElement {
  const part = page.getElementById(id);
  // A missing required part stops the reading here, with its id in the message, rather than
  // failing later on a null.
  if (!part) throw new Error(`The template page has no ${id}`);
  return part;
}

/** The page may come from a cache; its styles then still are those of the version in use. */
function refreshStyle(item: Element): void {
  const path = item.textContent?.trim();
  if (item.localName !== 'li' || !path) return;
  const address = CTBaseConst.pathGet(path);
  const id = item.getAttribute('data-cssid') ?? '';
  const link = document.getElementById(id);
  if (link instanceof HTMLLinkElement) {
    // The href property reads back as an absolute address, so the path is resolved before the
    // comparison. An equal link is left alone, which avoids loading the same style sheet again.
    if (link.href !== new URL(address, document.baseURI).href) link.href = address;
  } else if (item.getAttribute('data-add-is-none') === '1') {
    document.head.append(Object.assign(document.createElement('link'), { id, rel: 'stylesheet', href: address }));
  }
}
