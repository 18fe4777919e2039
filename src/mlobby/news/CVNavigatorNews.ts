import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTNews } from '../../overall/struct/CTNews';
import type { CTSharedData } from '../../overall/struct/store/CTSharedData';
import type { CVLobby } from '../CVLobby';
import { CVLobbyConst } from '../CVLobbyConst';
import { CVNavigatorPage } from '../CVNavigatorPage';
import { CENewsElement } from './CENewsElement';
import { hasUnseenNews, listedNews, newestId, readSeenId, saveSeenId } from './seenNews';

/** The tab with the club's news: their list, and the text of the chosen one. */
export class CVNavigatorNews extends CVNavigatorPage {
  private m_shared!: CTSharedData;
  private m_list!: CEComboList<CENewsElement>;
  private m_new_id_news = 0;
  /** The newest id that is known to have been on screen. */
  private m_last_id_news = 0;

  constructor() {
    super(CVLobbyConst.PID_TAB_NEWS);
  }

  init(win: Element, lobby: CVLobby): boolean {
    if (!this.createPage(win, 'VM_lobby_news_div')) return false;
    this.m_shared = lobby.lobby().getShared();
    this.m_list = new CEComboList(this.requirePart('eo_list_all_news'));
    this.m_list.walkByArrows();
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, this.onItemClick);
    return true;
  }

  override onDestroy(): void {
    this.m_list?.destroy();
    super.onDestroy();
  }

  setNews(news: readonly CTNews[] | null): void {
    if (!news) return;
    this.m_list.removeAll();
    for (const item of listedNews(news)) this.addRow(item);
    this.m_new_id_news = newestId(news);
    this.m_list.selectInd(0);
    this.setVest();
    if (this.parent && readSeenId(this.m_shared) < this.m_new_id_news) this.onActiveWindow();
    else if (hasUnseenNews(this.m_shared, news)) this.dispatchEvent(new CTEvent(CElementsConst.EVENT_SELECTS_TAB));
  }

  override onActiveWindow(): void {
    if (this.m_last_id_news === this.m_new_id_news) return;
    this.m_last_id_news = this.m_new_id_news;
    saveSeenId(this.m_shared, this.m_new_id_news);
  }

  updateLanguage(): void {
    this.m_list.updateLanguage();
    this.setVest();
  }

  private addRow(news: CTNews): void {
    const element = this.m_list.getTemplateEl();
    if (element) this.m_list.addItemElAppend(new CENewsElement(element), String(news.getID()), news);
  }

  /** Shows the chosen item. Its text is the club's own markup; its links leave the player in the club. */
  private setVest(): void {
    const news = this.m_list.getSelect()?.getNews();
    const language = CELanguageConst.getCurLanguage();
    this.requirePart('eo_new_name').textContent = news?.getTitle(language) ?? '';
    const text = this.requirePart('eo_text_new');
    text.innerHTML = news?.getText(language).replaceAll('\n', '<br>') ?? '';
    for (const link of text.querySelectorAll('a')) link.target ||= '_blank';
  }

  /** By the row, not by its id: a file may give two items the same. */
  private onItemClick({ target }: CTEvent): void {
    if (!(target instanceof CENewsElement) || target === this.m_list.getSelect()) return;
    this.m_list.selectInd(this.m_list.getListElements().indexOf(target));
    this.setVest();
    this.requirePart('eo_new_info').scrollTop = 0;
  }
}
