import { CTBaseConst } from '../../base/CTBaseConst';
import { Button } from '../../overall/elements/controls/Button';
import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { fetchText } from '../fetchText';
import { CEHelpElement } from './CEHelpElement';
import { CTHelp } from './CTHelp';

/** The help window: the topics of the club's help pages, and the page of the chosen one. The help tab owns it. */
export class CEWinHelp extends CEDialogWinOk {
  static readonly PATH_HELP_HTML = 'help/';
  static readonly DEF_FILE_HELP = 'help.html';
  static readonly CLASS_ITEM = 'eo_help_item';

  private m_lobby: CVLobby | null = null;
  private m_fun_help_frame: (() => void) | null = null;
  /** Pages still to load; the last is the next. */
  private m_list_files: string[] = [];
  private m_helps: CTHelp[] = [];
  private readonly m_text_news = this.requirePart('eo_text_help');
  private readonly m_title_div = this.requirePart('eo_new_header');
  private readonly m_title_news = this.requirePart('eo_help_name');
  private readonly m_b_open_help_frame = Button.newButton(this.getHtmlObject('vm_eo_open_help_frame'));
  private readonly m_list_news = new CEComboList<CEHelpElement>(this.requirePart('eo_list_all_helps'));

  /** Without `fun_help_frame`, which opens the guide, the window has no button for it. */
  initHelp(lobby: CVLobby, fun_help_frame: (() => void) | null = null): void {
    this.m_lobby = lobby;
    this.m_fun_help_frame = fun_help_frame;
    if (CTBaseConst.isMobilDevice()) {
      CVObject.setVisibleD(this.m_title_div, false);
      this.m_text_news.style.height = '100%';
    }
    this.initOK();
    this.updateLanguage();
    CVObject.setVisibleD(this.m_b_open_help_frame?.display(), !!fun_help_frame);
    this.listenPress(this.m_b_open_help_frame, this.onClickOpenHelpFrame);
    this.m_list_news.walkByArrows();
    this.listenTo(this.m_list_news, CTEvent.EVENT_CLICK, this.onItemClick);
  }

  override onDestroy(): void {
    this.m_b_open_help_frame?.destroy();
    this.m_list_news.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    const { getLanguageStr, LOBBY_WINDOW_TAB_HELPS, LOBBY_WINDOW_BUTTON_OK, LOBBY_OPEN_HELP_FRAME } = CELanguageConst;
    super.updateLanguage(getLanguageStr(LOBBY_WINDOW_TAB_HELPS), getLanguageStr(LOBBY_WINDOW_BUTTON_OK));
    if (this.m_display) CELanguageConst.labelParts(this.m_display);
    if (this.m_b_open_help_frame) this.m_b_open_help_frame.label = getLanguageStr(LOBBY_OPEN_HELP_FRAME);
    this.m_list_news.updateLanguage();
    this.showSelected();
  }

  /** Loads the pages that the club names, one after another, and then lists their topics. */
  loadHelps(): void {
    const names = (CTBaseConst.getParametrStr('HELP_LIST_URLS') || CEWinHelp.DEF_FILE_HELP).split(',').filter(Boolean);
    this.m_list_files = names.map((name) => CEWinHelp.PATH_HELP_HTML + name).reverse();
    this.m_helps = [];
    this.nextLoadFile();
  }

  private nextLoadFile(): void {
    const files = this.m_list_files;
    const path = files.at(-1);
    if (!path) this.setNews(this.m_helps);
    else if (this.m_lobby) {
      fetchText(this.m_lobby.lobby().core, CTBaseConst.pathGet(path), (text) => {
        if (!this.isDestroy() && files === this.m_list_files) this.onLoadHelpHTML(text);
      });
    }
  }

  private onLoadHelpHTML(text: string | null): void {
    const path = this.m_list_files.pop();
    if (!text) CTBaseConst.logDEB('onLoadHelpHTML', `No LOAD ${path}`)();
    // a page that is read this way runs no scripts and fetches nothing
    const page = new DOMParser().parseFromString(text ?? '', 'text/html');
    for (const item of page.querySelectorAll(`.${CEWinHelp.CLASS_ITEM}`)) {
      const help = new CTHelp();
      convertUrls(item);
      if (help.parsingHelp(item, this.m_helps.length)) this.m_helps.push(help);
    }
    this.nextLoadFile();
  }

  private setNews(helps: readonly CTHelp[]): void {
    const list = this.m_list_news;
    list.removeAll();
    for (const help of helps) {
      const element = list.getTemplateEl();
      if (element && help.isActive()) list.addItemElAppend(new CEHelpElement(element), String(help.getID()), help);
    }
    list.selectInd(0);
    this.showSelected();
  }

  private showSelected(): void {
    const help = this.m_list_news.getSelect()?.getHelp();
    if (help) this.setHelp(help);
  }

  private setHelp(help: CTHelp): void {
    const language = CELanguageConst.getCurLanguage();
    this.m_title_news.textContent = help.getTitle(language);
    this.m_text_news.replaceChildren(help.getElement(language) ?? '');
    this.m_text_news.scrollTop = 0;
  }

  private onItemClick(event: CTEvent<string>): void {
    if (event.target === this.m_list_news.getSelect()) return;
    this.m_list_news.selectEid(event.context);
    this.showSelected();
  }

  private onClickOpenHelpFrame(): void {
    this.m_fun_help_frame?.();
  }
}

/** A picture has one address for its own page, and another for the client's. */
function convertUrls(item: Element): void {
  for (const picture of item.querySelectorAll('img.eo_delete_slesh')) {
    const address = picture.getAttribute('data-src');
    if (address) picture.setAttribute('src', address);
  }
}
