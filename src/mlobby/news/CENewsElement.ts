import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import type { TEid } from '../../overall/elements/lists/CEListElement';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTNews } from '../../overall/struct/CTNews';

/** A row of the list of news: date and title. */
export class CENewsElement extends CHIconLabel {
  private readonly m_date = this.getHtmlObject('eo_date');

  override initData(eid: TEid, data: unknown = null): boolean {
    super.initData(eid, data);
    this.updateLanguageEl();
    return true;
  }

  getNews(): CTNews | null {
    const data = this.getData();
    return data instanceof CTNews ? data : null;
  }

  override updateLanguageEl(): void {
    const news = this.getNews();
    this.setText(news?.getTitle(CELanguageConst.getCurLanguage()));
    if (this.m_date) this.m_date.textContent = CELanguageConst.getStrDate(news?.getDate() ?? null);
  }
}
