import type { CTNode } from '../overall/object/CTNode';
import { CTCacheHtmlTemlates } from '../overall/template/CTCacheHtmlTemlates';
import { CTBasePlatform } from './CTBasePlatform';

/** Where the club's files lie, what its server configured, and the page parts from which screens are built. */
export class CTBaseFiles extends CTBasePlatform {
  /** Versions under these names are added to every game page and to every game's text table. */
  static readonly NAME_VERSIONS_ADD_CTGAME = 'HTMLVerALL';
  static readonly NAME_VERSIONS_ADD_L_GAME = 'LangXMLVerALL';
  static readonly ID_TYPE_CLIENT = 'ID_TYPE_CLIENT';
  static readonly SYSTEMS_REG_SOCIALS = 'SYSTEMS_REG_SOCIALS';

  private static m_base_url = '';
  private static m_base_dir = '';
  private static m_connect_url = '';
  private static readonly m_versions = new Map<string, string>();
  private static readonly m_params = new Map<string, string>();
  private static readonly m_templates = new CTCacheHtmlTemlates();
  private static readonly m_lobby_parts = new Map<string, HTMLElement>();
  private static readonly m_game_icons = new Map<string, HTMLElement>();

  static setBaseUrl(url: string | null): void {
    CTBaseFiles.m_base_url = url ?? CTBaseFiles.m_base_url;
  }

  static getBaseUrl(): string {
    return CTBaseFiles.m_base_url;
  }

  static setBaseDir(dir: string | null): void {
    CTBaseFiles.m_base_dir = dir ?? CTBaseFiles.m_base_dir;
  }

  static setConnectUrl(url: string | null): void {
    CTBaseFiles.m_connect_url = url ?? CTBaseFiles.m_connect_url;
  }

  static getConnectUrl(): string {
    return CTBaseFiles.m_connect_url;
  }

  static pathSet(name: string, version: string): void {
    CTBaseFiles.m_versions.set(name, version);
  }

  static pathPresent(name: string): boolean {
    return CTBaseFiles.m_versions.has(name);
  }

  /** The address of a file of the client. It stays the same for the life of the page, so it also serves as a key. */
  static pathGet(name: string, addBase = true): string {
    const path = CTBaseFiles.pathGetEx(name, addBase);
    if (!CTBaseFiles.isPlatformYandexApp()) return path;
    const result = path.replace(/^\//, '');
    CTBaseFiles.logDEB(`pathGet result = ${result}`)();
    return result;
  }

  /** The address of a file that changes without a new client, such as the news: applications fetch it from the web. */
  static pathGetNet(name: string): string {
    return CTBaseFiles.pathGetEx(name, true, CTBaseFiles.isPlatformAndroidApp() || CTBaseFiles.isPlatformYandexApp());
  }

  static pathGetEx(name: string, addBase = true, connectBase = false): string {
    const clientBase = CTBaseFiles.m_base_url + CTBaseFiles.m_base_dir;
    const base = addBase ? (connectBase ? CTBaseFiles.m_connect_url : clientBase) : '';
    const path = (base.endsWith('/') && name.startsWith('/') ? base.slice(0, -1) : base) + name;
    const version = CTBaseFiles.versionOf(name);
    return version ? `${path}?ver=${version}` : path;
  }

  private static versionOf(name: string): string {
    const of = (key: string) => CTBaseFiles.m_versions.get(key) ?? '';
    const page = name.includes('.html') ? of(CTBaseFiles.NAME_VERSIONS_ADD_CTGAME) : '';
    const texts = name.includes('_l.xml') ? of(CTBaseFiles.NAME_VERSIONS_ADD_L_GAME) : '';
    // the versions file names its folders without a leading slash
    return (of(name) || of(name.replace(/^\//, ''))) + page + texts;
  }

  /** Takes the values that the server configured from the element `urls` of "config/net.xml". */
  static parseParamUrl(urls: CTNode): void {
    for (const url of urls.getNodes('url') ?? []) {
      const id = url.getAttr('id');
      if (id) CTBaseFiles.m_params.set(id, url.getAttr('value'));
    }
  }

  static getParametrStr(id: string): string {
    return CTBaseFiles.m_params.get(id) ?? '';
  }

  static isAvalibleRegSocila(network: string): boolean {
    return CTBaseFiles.getParametrStr(CTBaseFiles.SYSTEMS_REG_SOCIALS).includes(network);
  }

  static isRegVK(): boolean {
    return CTBaseFiles.isAvalibleRegSocila('vkontakte');
  }

  static isRegML(): boolean {
    return CTBaseFiles.isAvalibleRegSocila('mail');
  }

  static isRegFB(): boolean {
    return CTBaseFiles.isAvalibleRegSocila('facebook');
  }

  static isRegOK(): boolean {
    return CTBaseFiles.isAvalibleRegSocila('odnoklassniki');
  }

  static isRegTW(): boolean {
    return CTBaseFiles.isAvalibleRegSocila('twitter');
  }

  static getHelpFrameStr(): string {
    return CTBaseFiles.getParametrStr('HELP_FRAME_LIST');
  }

  static isHelpFrame(): boolean {
    return CTBaseFiles.getHelpFrameStr() !== '';
  }

  static addTemplateHTMLs(container: Element): void {
    CTBaseFiles.m_templates.addTemplateHTMLs(container);
  }

  /** A fresh copy of a template, null when no page has it. */
  static getTemplateHTMLs(id: string): HTMLElement | null {
    return CTBaseFiles.m_templates.getTemplateHTMLs(id);
  }

  static readHtmlsIdLobby(root: Element): void {
    const screens = ['list_rooms', 'game_tools_right', 'games_div', 'global_chat_div', 'turnirs_div'];
    const more = ['turnir_div', 'chempions_div', 'tops_div', 'news_div'];
    for (const name of [...screens, ...more]) CTBaseFiles.addHtmlsIdLobby(root, `VM_lobby_${name}`);
  }

  /** Keeps a copy of a part of the page to which `element` belongs; a missing part replaces an earlier one. */
  static addHtmlsIdLobby(element: Element, id: string): void {
    const part = element.ownerDocument.getElementById(id);
    if (part) CTBaseFiles.m_lobby_parts.set(id, part.cloneNode(true) as HTMLElement);
    else CTBaseFiles.m_lobby_parts.delete(id);
  }

  static getHtmlsIdLobby(id: string): HTMLElement | null {
    return CTCacheHtmlTemlates.copy(CTBaseFiles.m_lobby_parts.get(id));
  }

  static initGamesImgHtmls(list: Element): void {
    for (const item of list.getElementsByClassName('eo_cvpanel_el')) {
      const id = item.getAttribute('data-sid');
      const icon = item.getElementsByClassName('eo_icon')[0]?.cloneNode(true) as HTMLElement | undefined;
      if (!id || !icon) continue;
      icon.id = '';
      const source = icon.getAttribute('src');
      if (CTBaseFiles.isPlatformYandexApp() && source?.startsWith('/')) icon.setAttribute('src', source.slice(1));
      CTBaseFiles.m_game_icons.set(id, icon);
    }
  }

  static getGameImg(id: string): HTMLElement | null {
    return (CTBaseFiles.m_game_icons.get(id)?.cloneNode(true) as HTMLElement | undefined) ?? null;
  }

  /** Screens ask for their styles here; all of them come with the start page. */
  static loadCSSFile(_element: Element, _id: string): void {
    return;
  }
}
